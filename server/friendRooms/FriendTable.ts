// A friend room: a table with a number, whose players play a series of hands for points. Computer players take the seats
// that stay free, and make room for a friend who comes later.

import { FRIEND_ROOM, GamePattern } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { Deed, done } from '../farm/deeds.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { moneyOf } from '../rooms.ts';
import type { GameServer } from '../server.ts';
import { playbackFor } from '../tables/ending.ts';
import type { Seat } from '../tables/hand.ts';
import { matchmakers } from '../tables/matchmakers.ts';
import { NOBODY } from '../tables/multiple.ts';
import type { Persona } from '../tables/persona.ts';
import { logGame } from '../tables/playLog.ts';
import { recordOf } from '../tables/record.ts';
import { forgetHand, noteHand } from '../tables/running.ts';
import { nameAt, seatRecord, type Sitter } from '../tables/sitters.ts';
import { Table } from '../tables/table.ts';
import { tellCounter } from '../tables/tableProps.ts';
import { bottomFactor, handFor, sidOf, tellBottom } from '../tables/tell.ts';
import { TIMES } from '../tables/turns.ts';
import { houseFor, tableFor, type Terms } from './terms.ts';
import { Vote } from './Vote.ts';

/** More than any hand can cost. */
const POINTS = 1_000_000_000;
/**
 * Milliseconds that a free seat waits for a friend once all who are there are ready: while nobody has come yet, his number
 * may still be on its way to them all.
 */
const FOR_FRIENDS = 3 * 60_000;
const FOR_THE_LAST = 20_000;
const FOR_COMPANY = 1_500;
const FOR_HAND = 700;
/** A room without anybody closes after so long; friends in the middle of a series may want to eat first. */
const EMPTY = 10 * 60_000;
const PAUSE = 2 * 60 * 60_000;
/** How long the others wait for a friend who is away: before the first hand, and between two. */
const PATIENCE = 30_000;
const SHORT_PATIENCE = 16_000;
/** And for one who is here, but does not get ready; or for the owner, who shares the room's number somewhere. */
const LONG_PATIENCE = 60_000;
/** And for one who comes back after that, or who has just kept them waiting for more than `PATIENCE`. */
const LAST_CHANCE = 15_000;
/** Who is ready waits no longer than this, whoever comes and goes; and two of them no longer than that. */
const LONGEST_WAIT = 5 * 60_000;
const LONGEST_FOR_TWO = 2 * 60_000;
/** For who wants to leave, and how many seconds he can read it. */
const [LEAVES_SOON, NOTICE] = ['本局结束后，您将离开房间', 5];
/** A client says something every few seconds, unless its machine sleeps. */
const SILENCE = 8_000;
/** How often the room looks for who was away. */
const GLANCE = 2_000;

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
  /** Who has not left the ranking of the last series behind. Absent in the same rooms. */
  readers?: number[];
  /** When all this was so, in milliseconds. Absent in some more. */
  at?: number;
}

/** The server has rested for so long that its friends have gone their ways. */
export const isForsaken = ({ at = Number.POSITIVE_INFINITY }: Kept, now: number): boolean => now - at > PAUSE;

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
  /** Since when somebody is asked to get ready, and since when he is. */
  private readonly asked = new Map<number, number>();
  private readonly readyAt = new Map<number, number>();
  /** Who kept the others waiting before this hand. */
  private readonly slow = new Set<number>();
  /** Who is ready has waited for long enough: nobody who comes puts off the hand any more. */
  private isUp = false;
  /** Since when friends know of a free seat. */
  private freeSince: number | null = null;
  /** What comes next at the table, and when. */
  private next: { what: 'company' | 'hand'; at: number } | null = null;
  /** Who leaves in the middle of the series, as soon as no hand runs. */
  private readonly leaving = new Set<number>();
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

  override get hasVoices(): boolean {
    return this.terms.voiceSpeaker === 1;
  }

  override moneyAt(): number {
    return POINTS;
  }

  // Coming and going

  /** Whether there is a seat for him: his own, a free one, or that of somebody who makes room. */
  hasSeatFor({ uid }: Player): boolean {
    if (this.seatOf(uid) >= 0) return true;
    // Somebody who was away for a moment may have been back for long.
    this.lookAround();
    return this.state.sitters.includes(null) || this.whoMakesRoomFor(uid) !== undefined;
  }

  /** Nobody does for a friend who comes again, or just as a hand begins that has been put off for long. */
  private whoMakesRoomFor(uid: number): Sitter | undefined {
    const sitters = this.isUp || this.asked.has(uid) ? [] : this.state.sitters.filter((sitter) => sitter !== null);
    return sitters.find(({ persona }) => persona) ?? sitters.find((sitter) => this.makesRoom(sitter));
  }

  private makeRoomFor(uid: number): void {
    const other = this.whoMakesRoomFor(uid)!;
    if (other.persona && this.isStarted) this.state.sitters[this.seatOf(other.uid)] = null;
    else if (other.persona) this.leave(other.uid);
    // His page may only sleep: it still shows him at the table.
    else this.leaveBehind(this.server.player(other.uid));
  }

  /** Once it has a seat for him. In a hand the server plays his cards until he has been told of them. */
  enter(player: Player): void {
    const { uid } = player;
    if (this.seatOf(uid) < 0) {
      if (!this.state.sitters.includes(null)) this.makeRoomFor(uid);
      const isInHand = this.state.phase === 'hand';
      const seat = this.sit({ uid, persona: null, ready: isInHand, auto: isInHand });
      if (isInHand) {
        this.company = [...this.state.sitters];
        noteHand(player, moneyOf(this.room));
      }
      this.asked.set(uid, this.server.clock.now() - (this.asked.has(uid) ? LONG_PATIENCE - LAST_CHANCE : 0));
      this.tellOthers(seat);
      this.keep();
    }
    this.gather();
  }

  isGoneFor(uid: number, ms: number): boolean {
    return this.server.clock.now() - (this.away.get(uid) ?? Number.POSITIVE_INFINITY) >= ms;
  }

  /** Notes whose line is gone, and whose machine sleeps. */
  lookAround(): void {
    const now = this.server.clock.now();
    for (const { uid } of this.players) {
      const { heard = 0 } = this.server.connectionOf(uid) ?? {};
      if (now - heard <= SILENCE) this.away.delete(uid);
      else if (!this.away.has(uid)) this.away.set(uid, heard || now);
    }
  }

  /** Between two hands the others see who is away. */
  private showAway(): void {
    for (const sitter of this.state.sitters) {
      const isAway = sitter !== null && this.away.has(sitter.uid);
      if (!sitter || sitter.auto === isAway) continue;
      sitter.auto = isAway;
      for (const player of this.players) this.tellAway(sitter, player);
    }
  }

  private tellAway({ uid, auto }: Sitter, player: Player): void {
    if (player.uid === uid) return;
    player.push('common', 'S2C_SOMEONE_AUTO', { sid: sidOf(this.seatOf(uid)), act: auto ? 0 : 1 });
  }

  /** A friend who went away before the series. The owner only shares the number somewhere. */
  private makesRoom({ uid }: Sitter): boolean {
    return !this.isStarted && uid !== this.ownerUid && this.isGoneFor(uid, PATIENCE);
  }

  /** What a new start of the server needs to open the room again. */
  private keep(): void {
    const { number, hands, last, isStarted, state } = this;
    const terms = { ...this.terms };
    const sitters = state.sitters.map((sitter) => sitter && { uid: sitter.uid, persona: sitter.persona });
    const notes = { cheers: [...this.cheers], readers: [...this.readers], at: this.server.clock.now() };
    const room = structuredClone({ number, terms, hands, last, isStarted, sitters, ...notes });
    Object.assign(this.owner, { isOpen: true, room });
  }

  private get owner(): AccountSections['friendRoom'] {
    return this.server.player(this.ownerUid).data('friendRoom');
  }

  /** After a new start: the hand that was broken off begins anew as soon as everybody is back. */
  reopen({ hands, last, isStarted, sitters, cheers = [], readers = [] }: Kept): void {
    Object.assign(this, { hands, last, isStarted });
    for (const [uid, figure] of cheers) this.cheers.set(uid, figure);
    for (const uid of readers) this.readers.add(uid);
    sitters.forEach((sitter, seat) => {
      this.state.sitters[seat] = sitter && { ...sitter, ready: sitter.persona !== null, auto: false };
    });
    if (isStarted) this.state.phase = 'after';
    for (const player of this.players) this.onAway(player);
  }

  /** The series stands as it did before the hand, and so do the seats. */
  protected override breakOff(): void {
    this.endHand();
    const { room } = this.owner;
    if (room) this.reopen(structuredClone(room));
    for (const player of this.players) this.tellSeat(player);
  }

  /** Everybody sees whose blessing this friend has bought. */
  bless({ uid }: Player, figure: number): void {
    this.cheers.set(uid, figure);
    this.keep();
    for (const other of this.players)
      if (other.uid !== uid) other.push('common', 'S2C_BROADCAST_ZHUWEI_BUY', { id: figure, uid });
  }

  protected override tellOthers(seat: Seat): void {
    const arrival = { ...seatRecord(this, seat), score: this.presentScore(seat) };
    this.tellOfArrival(seat, say('roomCard', 'S2C_SOMEONE_ENTERROOM', arrival));
  }

  override holds(player: Player): boolean {
    return this.seatOf(player.uid) >= 0;
  }

  override awaits(player: Player): boolean {
    return this.holds(player);
  }

  override leave(uid: number): boolean {
    if ((this.isStarted && !this.leaving.has(uid)) || !super.leave(uid)) return false;
    for (const notes of [this.away, this.readyAt, this.slow, this.readers, this.cheers, this.leaving])
      notes.delete(uid);
    this.vote.forget(uid);
    this.freeSince ??= this.server.clock.now();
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
    if (!this.away.has(uid)) this.away.set(uid, this.server.clock.now());
    this.closeWhenEmpty();
    this.vote.onAway();
    this.gather();
  }

  private closeWhenEmpty(): void {
    this.stopClosing?.();
    this.stopClosing = this.server.after(this.isStarted ? PAUSE : EMPTY, () => {
      if (!this.players.some(({ online }) => online)) this.dissolve();
    });
  }

  /** Everybody leaves. After a vote, who is away finds the ranking of the series when he comes back. */
  dissolve(byVote = false): void {
    // Who ends a hand himself has nothing to get back.
    if (this.state.phase === 'hand') this.players.forEach(forgetHand);
    this.stopClosing?.();
    this.close();
    this.isStarted = false;
    this.endHand();
    // The owner first: so the others know why they leave.
    const { ownerUid } = this;
    for (const player of this.players.toSorted((a, b) => Number(b.uid === ownerUid) - Number(a.uid === ownerUid))) {
      if (byVote && !player.online && this.hands.length > 0) this.readers.add(player.uid);
      else this.sendAway(player);
    }
    if (this.players.length === 0) return;
    this.keep();
    this.closeWhenEmpty();
  }

  /** Friends may want to go on, but nobody is held for the whole evening: a computer player takes his seat. */
  letGo(uid: number): void {
    this.leaving.add(uid);
    const player = this.server.player(uid);
    if (this.state.phase === 'hand') player.push('common', 'S2C_NOTICE', { content: LEAVES_SOON, time: NOTICE });
    else this.sendAway(player);
  }

  private sendAway(player: Player): void {
    this.leave(player.uid);
    player.push('nuvocom', 'S2C_QUITROOM', {});
  }

  /** He may follow, also when he comes with a new page. */
  private leaveBehind(player: Player): void {
    this.sendAway(player);
    matchmakers.get(this.server)!.leaveBehind(player, this);
  }

  private endHand(): void {
    this.state.phase = 'after';
    this.company = this.state.sitters;
    this.readyAt.clear();
    for (const { uid } of this.players) this.asked.set(uid, this.server.clock.now());
    for (const sitter of this.state.sitters)
      if (sitter) Object.assign(sitter, { ready: sitter.persona !== null, auto: false });
  }

  override tellSeat(player: Player): void {
    const wasAway = this.away.delete(player.uid);
    if (this.state.phase !== 'hand') this.showAway();
    super.tellSeat(player);
    if (this.readers.has(player.uid)) {
      // The records lie over the table of the last hand, as long as all who played it are there.
      if (this.hand?.state.settlement && !this.state.sitters.includes(null)) this.tellHand(player);
      this.tellResults(player, this.totals);
    }
    // A vote may end the series: then everybody sees who was ahead. After one the owner may leave, and his friends stay.
    else if (this.isStarted || (player.uid === this.ownerUid && this.hands.length > 0))
      player.push('roomCard', 'S2C_RECORD_INFO', { tSeats: this.hands });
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
                score: this.presentScore(seat),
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
    if (this.readers.delete(player.uid)) this.keep();
    if (!isReady) this.readyAt.delete(player.uid);
    else if (!sitter.ready) this.readyAt.set(player.uid, this.server.clock.now());
    sitter.ready = isReady;
    this.tellAll('common', 'S2C_VIZ_PREPARE', { uid: player.uid, type: isReady ? 1 : 0 });
    // He has just left the last hand behind, and whatever it said of the seats.
    for (const other of this.state.sitters) {
      if (other?.auto) this.tellAway(other, player);
      if (other?.ready && other !== sitter) player.push('common', 'S2C_VIZ_PREPARE', { uid: other.uid, type: 1 });
    }
    this.gather();
    return true;
  }

  /**
   * Once somebody is ready, the others have their time to get ready, too, then friends have theirs to take the free seats.
   * What is left is for computer players, and the hand begins.
   */
  protected override gather(): void {
    this.stopGathering?.();
    if (this.state.phase === 'hand') return;
    this.lookAround();
    this.showAway();
    const now = this.server.clock.now();
    const ready = [...this.readyAt].flatMap(([uid, time]) => (this.away.has(uid) ? [] : time));
    if (ready.length === 0) {
      this.isUp = false;
      // Who is ready and shares the number somewhere waits for nobody meanwhile: his friends may just have come.
      for (const uid of this.readyAt.keys()) if (this.isGoneFor(uid, PATIENCE)) this.readyAt.set(uid, now);
      // The others see when he is back.
      if (this.away.size > 0) this.stopGathering = this.server.after(GLANCE, () => this.gather());
      return;
    }
    const [begun, second = now] = ready.toSorted((a, b) => a - b) as [number, number?];
    this.isUp = now - begun >= LONGEST_WAIT || now - second >= LONGEST_FOR_TWO;
    const late = this.players.filter(({ uid }) => !this.readyAt.has(uid));
    const mayGoOn = this.mayGoOnWithout(late, ready.length);
    // Those who are late have their time from then on.
    if (!mayGoOn) for (const uid of this.readyAt.keys()) this.readyAt.set(uid, now);
    const awaited = this.players.filter((player) => late.includes(player) || this.isSharing(player));
    if (!mayGoOn || (!this.isUp && awaited.some(({ uid }) => now < this.waitsUntil(uid, begun)))) {
      this.next = null;
      this.stopGathering = this.server.after(1000, () => this.gather());
    } else if (late.length > 0 && !this.isStarted) {
      for (const player of late) this.leaveBehind(player);
      this.gather();
    } else if (!this.state.sitters.includes(null)) this.goOn('hand', now + FOR_HAND);
    else if (this.isUp || this.isStarted || this.state.sitters.some((sitter) => sitter?.persona))
      this.goOn('company', now + FOR_COMPANY);
    else {
      const patience = this.players.length > 1 ? FOR_THE_LAST : FOR_FRIENDS;
      this.next = null;
      this.goOn('company', Math.max(now, Math.max(begun, this.freeSince ?? 0) + patience));
    }
  }

  /** A new series is for those who want it. But one guest does not send home whose room it is: he may go himself. */
  private mayGoOnWithout(late: readonly Player[], ready: number): boolean {
    const patience = (uid: number): number => (this.sharesNumber(uid) ? LONGEST_WAIT : 0);
    const here = late.filter(({ uid }) => !this.isGoneFor(uid, patience(uid))).length;
    return this.isStarted || ready > here || this.readyAt.has(this.ownerUid);
  }

  private sharesNumber(uid: number): boolean {
    return uid === this.ownerUid && this.hands.length === 0;
  }

  /** Whether he is ready or not. */
  private isSharing({ uid }: Player): boolean {
    return this.sharesNumber(uid) && this.away.has(uid);
  }

  /** Until when those who are ready wait for a friend who is not. */
  private waitsUntil(uid: number, begun: number): number {
    const away = this.away.get(uid);
    const asked = this.asked.get(uid) ?? 0;
    const patience = this.isStarted && this.slow.has(uid) ? LAST_CHANCE : LONG_PATIENCE;
    const longest = Math.max(begun, asked) + patience;
    if (away === undefined || this.sharesNumber(uid)) return longest;
    // His line may break again and again. Who missed the end of a series finds his seat, and who has won, a little longer.
    return Math.min(longest, this.isStarted ? away + SHORT_PATIENCE : Math.max(away, asked) + PATIENCE);
  }

  /** Nobody puts off what comes next by coming back or getting ready once more. */
  private goOn(what: 'company' | 'hand', at: number): void {
    if (this.next?.what !== what) this.next = { what, at };
    this.stopGathering = this.server.after(Math.max(0, this.next!.at - this.server.clock.now()), () => {
      this.next = null;
      if (what === 'hand') this.start();
      else this.invite();
    });
  }

  private noteSlow(): void {
    const begun = Math.min(...this.readyAt.values());
    this.slow.clear();
    for (const { uid } of this.players)
      if ((this.readyAt.get(uid) ?? Number.POSITIVE_INFINITY) > begun + PATIENCE) this.slow.add(uid);
  }

  protected override start(): void {
    this.noteSlow();
    this.readers.clear();
    if (!this.isStarted) {
      this.hands = [];
      this.keep();
    }
    this.isStarted = true;
    this.freeSince = null;
    this.isUp = false;
    this.asked.clear();
    for (const sitter of this.state.sitters) sitter!.auto = false;
    this.begin(houseFor(this.terms, this.last));
    // The server plays for those who are away.
    for (const uid of this.away.keys()) this.setAuto(this.seatOf(uid), true);
  }

  // The end of a hand

  /** Whoever takes a seat in the middle of a series plays on with its points. */
  private presentScore(seat: Seat): number {
    return this.isStarted ? this.scoreOf(seat) : 0;
  }

  private scoreOf(seat: Seat): number {
    return this.hands.reduce((sum, { seats }) => sum + (seats![seat]!.changeScore ?? 0), 0);
  }

  protected override end(): void {
    const { hands: cards, landlord, factors, first, settlement } = this.hand!.state;
    const { changes, wins, multiples } = settlement!;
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
      player.server.happened.tell('playedWithFriends', player, {
        gameType: FRIEND_ROOM,
        pattern: GamePattern.CLASSIC,
        wins: wins[seat]!,
        multiple: multiples[seat]!,
        change: 0,
      });
      if (wins[seat] && factors.spring > 1) done(player, Deed.Spring);
      player.push('common', 'S2C_PLAYBACK_INFO', playbackFor(this, record, seat));
      this.tellResults(player, isOver ? this.totals : [], factors.spring > 1 ? 1 : 0);
      if (isOver) this.readers.add(player.uid);
    }
    this.endHand();
    if (isOver) {
      this.isStarted = false;
      this.vote.cancel();
      this.leaving.clear();
    }
    this.keep();
    for (const uid of this.leaving) this.sendAway(this.server.player(uid));
  }

  private tellResults(player: Player, endSeats: Totals, spring = 0): void {
    player.push('roomCard', 'S2C_ROOM_ENDGAMEM', { tSeats: this.hands, endSeats, spring });
  }

  /** Also of those who have left. Who has won more hands comes before a friend with as many points. */
  private get totals(): Totals {
    const totals = this.hands.at(-1)!.seats!.map(({ name, head }, seat) => ({
      name,
      head,
      score: this.scoreOf(seat),
      winCount: this.hands.filter(({ seats }) => seats![seat]!.isWin === 1).length,
    }));
    return totals.sort((one, other) => other.winCount - one.winCount);
  }
}
