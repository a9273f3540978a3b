// A friend room: a table with a number, whose players play a series of hands for points. Computer players take the seats
// that stay free, and make room for a friend who comes before the series begins.

import { FRIEND_ROOM } from '../../client/protocol/cards.ts';
import type { MessageFields } from '../../client/protocol/messages.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';
import { playbackFor } from '../tables/ending.ts';
import type { Seat } from '../tables/hand.ts';
import { NOBODY } from '../tables/multiple.ts';
import type { Persona } from '../tables/persona.ts';
import { logGame } from '../tables/playLog.ts';
import { recordOf } from '../tables/record.ts';
import { forgetHand } from '../tables/running.ts';
import { nameAt, seatRecord, type Sitter } from '../tables/sitters.ts';
import { Table } from '../tables/table.ts';
import { tellCounter } from '../tables/tableProps.ts';
import { bottomFactor, handFor, sidOf, tellBottom } from '../tables/tell.ts';
import { TIMES } from '../tables/turns.ts';
import { houseFor, tableFor, type Terms } from './terms.ts';
import { Vote } from './Vote.ts';

/** More than any hand can cost. */
const POINTS = 1_000_000_000;
/** Milliseconds that free seats wait for friends once all who are there are ready, and between two computer players. */
const FOR_FRIENDS = 6_000;
const FOR_COMPANY = 1_500;
const FOR_HAND = 700;
/** A room without anybody closes after so long; friends in the middle of a series may want to eat first. */
const EMPTY = 10 * 60_000;
const PAUSE = 2 * 60 * 60_000;
/** How long the others wait for a friend whose line is gone: before the first hand, and between two. */
const PATIENCE = 30_000;
const SHORT_PATIENCE = 8_000;

type HandResult = NonNullable<MessageFields<'roomCard', 'S2C_ROOM_ENDGAMEM'>['tSeats']>[number];

type Totals = MessageFields<'roomCard', 'S2C_ROOM_ENDGAMEM'>['endSeats'];

/** A room between two hands. */
export interface Kept {
  number: number;
  terms: Terms;
  hands: HandResult[];
  last: { first: Seat; winner: Seat };
  isStarted: boolean;
  sitters: ({ uid: number; persona: Persona | null } | null)[];
  /** Absent in rooms that older servers kept. */
  cheers?: [uid: number, figure: number][];
}

declare global {
  interface AccountSections {
    /** The room of its owner, so that a series outlives the server. */
    friendRoom: { isOpen: boolean; room: Kept | null };
  }
}

export class FriendTable extends Table {
  readonly vote: Vote;
  /** The hands of the series. */
  hands: HandResult[] = [];
  /** The first hand was dealt: from now on leaving takes a vote. */
  isStarted = false;
  /** Who called first in the last hand, and who went out. */
  private last = { first: NOBODY, winner: NOBODY };
  /** The figures that cheer friends on, by their numbers. They stay as long as the friends. */
  private readonly cheers = new Map<number, number>();
  /** Since when somebody is away. */
  private readonly away = new Map<number, number>();
  /** Who has not left the ranking of the last series behind. */
  private readonly readers = new Set<number>();
  private stopClosing: (() => void) | null = null;

  constructor(
    server: GameServer,
    override readonly number: number,
    public ownerUid: number,
    readonly terms: Terms,
    onFree: (uid: number) => void,
  ) {
    super(server, tableFor(terms), onFree);
    this.vote = new Vote(this);
  }

  override get countsForAll(): boolean {
    return this.terms.recordCard === 1;
  }

  override moneyAt(): number {
    return POINTS;
  }

  // Coming and going

  /** False when friends have all seats. */
  enter(player: Player): boolean {
    if (this.seatOf(player.uid) < 0) {
      if (this.isStarted) return false;
      const { sitters } = this.state;
      const company =
        sitters.find((sitter) => sitter?.persona) ?? sitters.find((sitter) => sitter && this.makesRoom(sitter));
      if (!sitters.includes(null) && company) this.leave(company.uid);
      if (!this.state.sitters.includes(null)) return false;
      const seat = this.sit({ uid: player.uid, persona: null, ready: false, auto: false });
      this.tellOthers(seat);
      this.keep();
    }
    this.gather();
    return true;
  }

  private isGoneFor(uid: number, ms: number): boolean {
    return this.server.clock.now() - (this.away.get(uid) ?? Number.POSITIVE_INFINITY) >= ms;
  }

  /** A friend who went away before the series. The owner only shares the number somewhere. */
  private makesRoom({ uid }: Sitter): boolean {
    return uid !== this.ownerUid && this.isGoneFor(uid, PATIENCE);
  }

  /** What a new start of the server needs to open the room again. */
  private keep(): void {
    const { number, hands, last, isStarted, state } = this;
    const terms = { ...this.terms };
    const sitters = state.sitters.map((sitter) => sitter && { uid: sitter.uid, persona: sitter.persona });
    const room = structuredClone({ number, terms, hands, last, isStarted, sitters, cheers: [...this.cheers] });
    Object.assign(this.owner, { isOpen: true, room });
  }

  private get owner(): AccountSections['friendRoom'] {
    return this.server.player(this.ownerUid).data('friendRoom');
  }

  /** After a new start: the hand that was broken off begins anew as soon as everybody is back. */
  reopen({ hands, last, isStarted, sitters, cheers = [] }: Kept): void {
    Object.assign(this, { hands, last, isStarted });
    for (const [uid, figure] of cheers) this.cheers.set(uid, figure);
    sitters.forEach((sitter, seat) => {
      this.state.sitters[seat] = sitter && { ...sitter, ready: sitter.persona !== null, auto: false };
    });
    if (isStarted) this.state.phase = 'after';
    for (const player of this.players) this.onAway(player);
  }

  /** Everybody sees whose blessing this friend has bought. */
  bless({ uid }: Player, figure: number): void {
    this.cheers.set(uid, figure);
    this.keep();
    for (const other of this.players)
      if (other.uid !== uid) other.push('common', 'S2C_BROADCAST_ZHUWEI_BUY', { id: figure, uid });
  }

  protected override tellOthers(seat: Seat): void {
    this.tellOfArrival(seat, say('roomCard', 'S2C_SOMEONE_ENTERROOM', seatRecord(this, seat)));
  }

  override holds(player: Player): boolean {
    return this.seatOf(player.uid) >= 0;
  }

  override awaits(player: Player): boolean {
    return this.holds(player);
  }

  override leave(uid: number): boolean {
    if (this.isStarted || !super.leave(uid)) return false;
    this.away.delete(uid);
    this.readers.delete(uid);
    this.cheers.delete(uid);
    const [next] = this.players;
    if (uid === this.ownerUid) {
      Object.assign(this.owner, { isOpen: false, room: null });
      if (next) this.ownerUid = next.uid;
    }
    if (next) this.keep();
    return true;
  }

  /** The seat stays: who shares the number with a friend may lose the connection meanwhile. */
  override onAway({ uid }: Player): void {
    this.away.set(uid, this.server.clock.now());
    this.stopClosing?.();
    this.stopClosing = this.server.after(this.isStarted ? PAUSE : EMPTY, () => {
      if (!this.players.some(({ online }) => online)) this.dissolve();
    });
    this.vote.onAway();
    this.gather();
  }

  /** Everybody leaves. */
  dissolve(): void {
    const { players } = this;
    // Who ends a hand himself has nothing to get back.
    if (this.state.phase === 'hand') players.forEach(forgetHand);
    this.stopClosing?.();
    this.close();
    this.isStarted = false;
    this.state.phase = 'after';
    for (const { uid } of players) this.leave(uid);
    for (const player of players) player.push('nuvocom', 'S2C_QUITROOM', {});
  }

  override tellSeat(player: Player): void {
    const wasAway = this.away.delete(player.uid);
    super.tellSeat(player);
    if (this.readers.has(player.uid)) this.tellResults(player, this.totals);
    // A vote may end the series: then everybody sees who was ahead.
    else if (this.isStarted) player.push('roomCard', 'S2C_RECORD_INFO', { tSeats: this.hands });
    this.vote.tellTo(player, wasAway);
    this.gather();
  }

  protected override tellRoom(player: Player): void {
    const { terms, state, room } = this;
    player.push('roomCard', 'S2C_ENTER_ROOMCARD', {
      ...terms,
      isResume: state.phase === 'hand' ? 1 : 0,
      isBroken: state.phase !== 'hand' && player.data('running').isOn ? 1 : 0,
      gameType: FRIEND_ROOM,
      ownerUid: this.ownerUid,
      isStartGame: this.isStarted ? 1 : 0,
      curCount: this.isStarted ? this.hands.length : 0,
      jdzMode: terms.callDZMode,
      baseScore: room.bet,
      baseMultiple: room.baseMultiple,
      bottomMultiple: bottomFactor(this),
      seats: state.sitters.flatMap((sitter, seat) =>
        sitter
          ? [
              {
                ...seatRecord(this, seat),
                score: this.isStarted ? this.scoreOf(seat) : 0,
                cheer: this.cheers.get(sitter.uid) ?? 0,
              },
            ]
          : [],
      ),
      time: TIMES,
      // Some may own a counter where the room gives none.
      recordCard: 1,
      hasCounter: this.countsForAll ? 1 : 0,
    });
  }

  override tellHand(player: Player): void {
    const { seats, ...hand } = handFor(this, player);
    const { points, scores } = this.hand!.state;
    player.push('roomCard', 'S2C_ROOM_RECOVERGAME', {
      ...hand,
      nowMaxScore: points,
      seats: seats.map((one, seat) => {
        const { uid } = this.company[seat]!;
        return { ...one, uid, score: this.scoreOf(seat), jdzScore: scores[seat] };
      }),
    });
    tellBottom(this, player);
    tellCounter(this, player);
  }

  // Between hands

  override prepare(player: Player, isReady: boolean): boolean {
    const sitter = this.state.sitters[this.seatOf(player.uid)];
    if (!sitter || this.state.phase === 'hand') return true;
    this.state.phase = 'gather';
    this.readers.delete(player.uid);
    sitter.ready = isReady;
    this.tellAll('common', 'S2C_VIZ_PREPARE', { uid: player.uid, type: isReady ? 1 : 0 });
    this.gather();
    return true;
  }

  /** Everybody who is there is ready: the free seats are taken, then the hand begins. */
  protected override gather(): void {
    this.stopGathering?.();
    const { sitters, phase } = this.state;
    const late = this.players.filter(({ uid }) => !sitters[this.seatOf(uid)]!.ready);
    const isWaiting = late.some(({ online }) => online);
    if (phase === 'hand' || isWaiting || !this.players.some(({ online }) => online)) return;
    const patience = this.isStarted ? SHORT_PATIENCE : PATIENCE;
    if (late.some(({ uid }) => !this.isGoneFor(uid, patience))) {
      this.stopGathering = this.server.after(1000, () => this.gather());
      return;
    }
    const isFull = !sitters.includes(null);
    const hasCompany = sitters.some((sitter) => sitter?.persona);
    const wait = isFull ? FOR_HAND : hasCompany ? FOR_COMPANY : FOR_FRIENDS;
    this.stopGathering = this.server.after(wait, () => (isFull ? this.start() : this.invite()));
  }

  protected override start(): void {
    if (!this.isStarted) {
      this.hands = [];
      this.keep();
    }
    this.isStarted = true;
    this.readers.clear();
    this.begin(houseFor(this.terms, this.last));
    // The server plays for those who are away.
    for (const { uid, online } of this.players) if (!online) this.setAuto(this.seatOf(uid), true);
  }

  // The end of a hand

  private scoreOf(seat: Seat): number {
    return this.hands.reduce((sum, { seats }) => sum + (seats![seat]!.changeScore ?? 0), 0);
  }

  protected override end(): void {
    const { hands: cards, landlord, factors, first, settlement } = this.hand!.state;
    const { changes, wins } = settlement!;
    this.last = { first, winner: cards.findIndex((hand) => hand.length === 0) };
    this.hands.push({
      seats: changes.map((changeScore, seat) => ({
        sid: sidOf(seat),
        name: nameAt(this, seat),
        head: seatRecord(this, seat).head,
        changeScore,
        isDZ: seat === landlord ? 1 : 0,
        isWin: wins[seat] ? 1 : 0,
        cards: cards[seat]!,
      })),
    });
    const isOver = this.hands.length >= this.terms.pCount;
    const record = recordOf(this.hand!);
    const shuffle = this.terms.shuffleCards === 1 ? 1 : 0;
    for (const player of this.players) {
      const seat = this.seatOf(player.uid);
      const isDz = seat === landlord ? 1 : 0;
      logGame(player, { gameType: FRIEND_ROOM, coin: changes[seat]!, isDz, finishIndex: 0, shuffle }, wins[seat]!);
      player.push('common', 'S2C_PLAYBACK_INFO', playbackFor(this, record, seat));
      this.tellResults(player, isOver ? this.totals : [], factors.spring > 1 ? 1 : 0);
      if (isOver) this.readers.add(player.uid);
    }
    this.state.phase = 'after';
    this.company = this.state.sitters;
    for (const sitter of this.state.sitters) Object.assign(sitter!, { ready: sitter!.persona !== null, auto: false });
    if (isOver) {
      this.isStarted = false;
      this.vote.cancel();
    }
    this.keep();
  }

  private tellResults(player: Player, endSeats: Totals, spring = 0): void {
    player.push('roomCard', 'S2C_ROOM_ENDGAMEM', { tSeats: this.hands, endSeats, spring });
  }

  private get totals(): Totals {
    return this.state.sitters.map((_, seat) => ({
      name: nameAt(this, seat),
      head: seatRecord(this, seat).head,
      score: this.scoreOf(seat),
      winCount: this.hands.filter(({ seats }) => seats![seat]!.isWin === 1).length,
    }));
  }
}
