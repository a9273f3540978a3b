// A friend room: a table with a number, where friends play a series of hands for points. Bots take the free seats and leave
// when another friend comes. Friends keep their seats while they reconnect. A snapshot of the room survives a restart of the
// server.

import { FRIEND_ROOM, GamePattern } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { scoreOf, totalsOf } from '#protocol/series.ts';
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
import { type Friend, isOverdue, nextStep, SHORT_WAIT_MS, type WaitingRoom } from './waiting.ts';

/** More than any hand can cost. */
const ENOUGH_POINTS = 1_000_000_000;
/** Milliseconds between the last friend's getting ready and the deal, and before each bot sits down. */
const PAUSE_MS = 1_000;
/**
 * How long a room stays open when nobody is connected: before the series, and during it, when the friends may be having a
 * meal.
 */
const EMPTY_MS = 10 * 60_000;
const SERIES_EMPTY_MS = 2 * 60 * 60_000;
/** Tells a player who wants to leave that this is possible after the hand, and for how many seconds it is shown. */
const [LEAVES_SOON, NOTICE_SECONDS] = ['本局结束后，您将离开房间', 5];
/** Clients send a heartbeat every few seconds. After a longer silence the player counts as away. */
const SILENCE_MS = 8_000;
/** How often a waiting room checks who is away. */
const CHECK_EVERY_MS = 2_000;

type HandResult = NonNullable<MessageFields<'roomCard', 'S2C_ROOM_ENDGAMEM'>['tSeats']>[number];

/** A snapshot of a room between two hands, to reopen it after a restart of the server. */
export interface Kept {
  number: number;
  terms: Terms;
  hands: HandResult[];
  last: { first: Seat; winner: Seat };
  isStarted: boolean;
  sitters: ({ uid: number; persona: Persona | null } | null)[];
  /** Missing in snapshots of earlier versions. */
  cheers?: [uid: number, figure: number][];
  /** Players who have not closed the last series' ranking. Missing in snapshots of earlier versions. */
  readers?: number[];
  /** When the snapshot was made, in milliseconds. Missing in snapshots of earlier versions. */
  at?: number;
}

/** Whether the server was down for so long that the friends will not come back. */
export const isForsaken = ({ at = Number.POSITIVE_INFINITY }: Kept, now: number): boolean => now - at > SERIES_EMPTY_MS;

declare global {
  interface AccountSections {
    /** Stored with the room's owner, so that a series survives a restart of the server. */
    friendRoom: { isOpen: boolean; room: Kept | null };
  }
}

export class FriendTable extends Table {
  readonly vote: Vote;
  /** The results of the series so far. */
  hands: HandResult[] = [];
  /** Whether the first hand was dealt. From then on leaving takes a vote. */
  isStarted = false;
  /** Who bid first in the last hand, and who played the last card. */
  private last = { first: NOBODY, winner: NOBODY };
  /** Player → the cheering figure that the player has bought, for as long as the player stays. */
  private readonly cheers = new Map<number, number>();
  private readonly notes = new Map<number, Friend>();
  /** When the next bot sits down or the hand begins. A reconnect does not postpone it. */
  private pausesUntil: number | null = null;
  /** Players who leave the series after the current hand. */
  private readonly leaving = new Set<number>();
  /** Players who have not closed the last series' ranking. */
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
    return ENOUGH_POINTS;
  }

  // Coming and going

  /**
   * Whether the player can sit down: on the player's own seat, a free one, or one that a bot or an absent friend gives up.
   */
  hasSeatFor({ uid }: Player): boolean {
    if (this.seatOf(uid) >= 0) return true;
    // Updates who is away: somebody may have reconnected meanwhile.
    this.lookAround();
    return this.state.sitters.includes(null) || this.whoMakesRoom !== undefined;
  }

  private get whoMakesRoom(): Sitter | undefined {
    if (isOverdue(this.friends, this.waitingRoom, this.server.clock.now())) return undefined;
    const sitters = this.state.sitters.filter((sitter) => sitter !== null);
    return sitters.find(({ persona }) => persona) ?? sitters.find((sitter) => this.makesRoom(sitter));
  }

  private makeRoom(): void {
    const other = this.whoMakesRoom!;
    if (other.persona && this.isStarted) this.state.sitters[this.seatOf(other.uid)] = null;
    else if (other.persona) this.leave(other.uid);
    // The friend's page may only be asleep, and still show the table.
    else this.leaveBehind(this.server.player(other.uid));
  }

  /**
   * Seats a player; call `hasSeatFor` first. During a hand the server plays for the player until `tellSeat` has sent the
   * cards.
   */
  enter(player: Player): void {
    const { uid } = player;
    if (this.seatOf(uid) < 0) {
      if (!this.state.sitters.includes(null)) this.makeRoom();
      const isInHand = this.state.phase === 'hand';
      const seat = this.sit({ uid, persona: null, ready: isInHand, auto: isInHand });
      if (isInHand) {
        this.dealtIn = [...this.state.sitters];
        noteHand(player, moneyOf(this.room));
      }
      this.noteOf(uid).waitsSince = this.server.clock.now();
      this.tellOthers(seat);
      this.keep();
    }
    this.gather();
  }

  private noteOf(uid: number): Friend {
    const now = this.server.clock.now();
    const note = this.notes.get(uid) ?? { uid, readyAt: null, waitsSince: now, awaySince: null, wasSlow: false };
    this.notes.set(uid, note);
    return note;
  }

  private get friends(): Friend[] {
    return this.players.map(({ uid }) => this.noteOf(uid));
  }

  isGoneFor(uid: number, ms: number): boolean {
    return this.server.clock.now() - (this.noteOf(uid).awaySince ?? Infinity) >= ms;
  }

  /** Updates who is away: without a connection, or without a heartbeat. */
  lookAround(): void {
    const now = this.server.clock.now();
    for (const friend of this.friends) {
      const { heard = 0 } = this.server.connectionOf(friend.uid) ?? {};
      if (now - heard <= SILENCE_MS) this.noteBack(friend);
      else friend.awaySince ??= heard || now;
    }
  }

  /**
   * A friend who got ready and then went away, for example to share the room's number, starts the others' waiting time anew.
   */
  private noteBack(friend: Friend): void {
    if (friend.readyAt !== null && this.isGoneFor(friend.uid, SHORT_WAIT_MS)) friend.readyAt = this.server.clock.now();
    friend.awaySince = null;
  }

  /** Shows the others who is away, between hands only. */
  private showAway(): void {
    for (const sitter of this.state.sitters) {
      const isAway = sitter !== null && !sitter.persona && this.isGoneFor(sitter.uid, 0);
      if (!sitter || sitter.auto === isAway) continue;
      sitter.auto = isAway;
      for (const player of this.players) this.tellAway(sitter, player);
    }
  }

  private tellAway({ uid, auto }: Sitter, player: Player): void {
    if (player.uid === uid) return;
    player.push('common', 'S2C_SOMEONE_AUTO', { sid: sidOf(this.seatOf(uid)), act: auto ? 0 : 1 });
  }

  /**
   * Before the series, friends who are away give up their seats. The owner does not, who may be sharing the room's number.
   */
  private makesRoom({ uid }: Sitter): boolean {
    return !this.isStarted && uid !== this.ownerUid && this.isGoneFor(uid, SHORT_WAIT_MS);
  }

  /** Saves a snapshot with which a restarted server can reopen the room. */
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

  /** Restores the room from its snapshot after a restart. An interrupted hand is dealt again when all players are back. */
  reopen({ hands, last, isStarted, sitters, cheers = [], readers = [] }: Kept): void {
    Object.assign(this, { hands, last, isStarted });
    // Snapshots of earlier versions don't say who played.
    for (const { seats } of hands) seats!.forEach((share, seat) => (share.uid ??= sitters[seat]?.uid ?? 0));
    for (const [uid, figure] of cheers) this.cheers.set(uid, figure);
    for (const uid of readers) this.readers.add(uid);
    sitters.forEach((sitter, seat) => {
      this.state.sitters[seat] = sitter && { ...sitter, ready: sitter.persona !== null, auto: false };
    });
    if (isStarted) this.state.phase = 'after';
    for (const player of this.players) this.onAway(player);
  }

  /** Drops the running hand after an error, and restores seats and series from the last snapshot. */
  protected override breakOff(): void {
    this.endHand();
    const { room } = this.owner;
    if (room) this.reopen(structuredClone(room));
    for (const player of this.players) this.tellSeat(player);
  }

  /** Shows the bought cheering figure to everybody in the room. */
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
    for (const notes of [this.notes, this.readers, this.cheers, this.leaving]) notes.delete(uid);
    this.vote.forget(uid);
    const [next] = this.players;
    if (uid === this.ownerUid) {
      Object.assign(this.owner, { isOpen: false, room: null });
      if (next) this.ownerUid = next.uid;
    }
    if (next) this.keep();
    return true;
  }

  /** The seat stays reserved: the connection may drop while the player shares the room's number with a friend. */
  override onAway({ uid }: Player): void {
    this.noteOf(uid).awaySince ??= this.server.clock.now();
    this.closeWhenEmpty();
    this.vote.onAway();
    this.gather();
  }

  private closeWhenEmpty(): void {
    this.stopClosing?.();
    this.stopClosing = this.server.after(this.isStarted ? SERIES_EMPTY_MS : EMPTY_MS, () => {
      if (!this.players.some(({ online }) => online)) this.dissolve();
    });
  }

  /** Closes the room. After a vote, players who are away see the ranking when they come back. */
  dissolve(byVote = false): void {
    // Players who end a hand by themselves get no refund.
    if (this.state.phase === 'hand') this.players.forEach(forgetHand);
    this.stopClosing?.();
    this.close();
    this.isStarted = false;
    this.endHand();
    // The owner leaves first, so that the others' clients can name the reason.
    const { ownerUid } = this;
    for (const player of this.players.toSorted((a, b) => Number(b.uid === ownerUid) - Number(a.uid === ownerUid))) {
      if (byVote && !player.online && this.hands.length > 0) this.readers.add(player.uid);
      else this.sendAway(player);
    }
    if (this.players.length === 0) return;
    this.keep();
    this.closeWhenEmpty();
  }

  /** Lets a player leave the series after the current hand. A bot takes the seat. */
  letGo(uid: number): void {
    this.leaving.add(uid);
    const player = this.server.player(uid);
    if (this.state.phase === 'hand')
      player.push('common', 'S2C_NOTICE', { content: LEAVES_SOON, time: NOTICE_SECONDS });
    else this.sendAway(player);
  }

  private sendAway(player: Player): void {
    this.leave(player.uid);
    player.push('nuvocom', 'S2C_QUITROOM', {});
  }

  /** Removes a player who is away from the table. The player can follow the others later, even after reloading the page. */
  private leaveBehind(player: Player): void {
    this.sendAway(player);
    matchmakers.get(this.server)!.leaveBehind(player, this);
  }

  private endHand(): void {
    this.state.phase = 'after';
    this.dealtIn = this.state.sitters;
    for (const friend of this.friends) Object.assign(friend, { readyAt: null, waitsSince: this.server.clock.now() });
    for (const sitter of this.state.sitters)
      if (sitter) Object.assign(sitter, { ready: sitter.persona !== null, auto: false });
  }

  override tellSeat(player: Player): void {
    const wasAway = this.isGoneFor(player.uid, 0);
    this.noteBack(this.noteOf(player.uid));
    if (this.state.phase !== 'hand') this.showAway();
    super.tellSeat(player);
    if (this.readers.has(player.uid)) {
      // The ranking is shown over the last hand's table, as long as all its players are still here.
      if (this.hand?.state.settlement && !this.state.sitters.includes(null)) this.tellHand(player);
      this.tellResults(player, totalsOf(this.shares));
    }
    // The results so far, which the client needs if a vote ends the series. After the vote its owner can leave, and the
    // friends stay.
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
      // A player can own a card counter even if the room has none.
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
        const { uid } = this.dealtIn[seat]!;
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
    const friend = this.noteOf(player.uid);
    friend.readyAt = isReady ? (friend.readyAt ?? this.server.clock.now()) : null;
    sitter.ready = isReady;
    this.tellAll('common', 'S2C_VIZ_PREPARE', { uid: player.uid, type: isReady ? 1 : 0 });
    // The client has just closed the last hand and cleared its seats, so it needs the others' states again.
    for (const other of this.state.sitters) {
      if (other?.auto) this.tellAway(other, player);
      if (other?.ready && other !== sitter) player.push('common', 'S2C_VIZ_PREPARE', { uid: other.uid, type: 1 });
    }
    this.gather();
    return true;
  }

  private get waitingRoom(): WaitingRoom {
    const { isStarted, ownerUid } = this;
    const { sitters } = this.state;
    const hasBot = sitters.some((sitter) => sitter?.persona);
    return { isStarted, ownerUid, hasFreeSeat: sitters.includes(null), hasBot };
  }

  protected override gather(): void {
    this.stopGathering?.();
    if (this.state.phase === 'hand') return;
    this.lookAround();
    this.showAway();
    const now = this.server.clock.now();
    const step = nextStep(this.friends, this.waitingRoom, now);
    if (step.what === 'leave behind') {
      this.leaveBehind(this.server.player(step.uid));
      this.gather();
      return;
    }
    if (step.what === 'wait') this.pausesUntil = null;
    else this.pausesUntil ??= now + PAUSE_MS;
    const until = step.what === 'wait' ? Math.min(step.until, now + CHECK_EVERY_MS) : this.pausesUntil!;
    if (now < until) {
      this.stopGathering = this.server.after(until - now, () => this.gather());
      return;
    }
    this.pausesUntil = null;
    if (step.what === 'hand') this.start();
    else this.invite();
  }

  private noteSlow(): void {
    const { friends } = this;
    const first = Math.min(...friends.map(({ readyAt }) => readyAt ?? Infinity));
    for (const friend of friends) {
      friend.wasSlow = (friend.readyAt ?? Infinity) > first + SHORT_WAIT_MS;
      friend.readyAt = null;
    }
  }

  protected override start(): void {
    this.noteSlow();
    this.readers.clear();
    if (!this.isStarted) {
      this.hands = [];
      this.keep();
    }
    this.isStarted = true;
    for (const sitter of this.state.sitters) sitter!.auto = false;
    this.begin(houseFor(this.terms, this.last));
    // The server plays for players who are away.
    for (const { uid } of this.players) if (this.isGoneFor(uid, 0)) this.setAuto(this.seatOf(uid), true);
  }

  // The end of a hand

  private presentScore(seat: Seat): number {
    return this.isStarted ? this.scoreOf(seat) : 0;
  }

  private get shares() {
    return this.hands.map(({ seats }) => seats!);
  }

  private scoreOf(seat: Seat): number {
    return scoreOf(this.dealtIn[seat]!.uid, this.shares);
  }

  protected override end(): void {
    const { hands: cards, landlord, factors, first, settlement } = this.hand!.state;
    const { changes, wins, multiples } = settlement!;
    this.last = { first, winner: cards.findIndex((hand) => hand.length === 0) };
    this.hands.push({
      seats: changes.map((changeScore, seat) => ({
        sid: sidOf(seat),
        uid: this.dealtIn[seat]!.uid,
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
      this.tellResults(player, isOver ? totalsOf(this.shares) : [], factors.spring > 1 ? 1 : 0);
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

  private tellResults(player: Player, endSeats: ReturnType<typeof totalsOf>, spring = 0): void {
    player.push('roomCard', 'S2C_ROOM_ENDGAMEM', { tSeats: this.hands, endSeats, spring });
  }
}
