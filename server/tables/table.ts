// A card table: its seats, the start of a hand, and its end. The rules are in `hand.ts`, the time limits in `turns.ts`. A
// seat is kept during a hand while its player reconnects.

import { patternOf } from '#protocol/cards.ts';
import type { Family, MessageFields, MessageName } from '#protocol/messages.ts';
import type { Happenings } from '../happenings.ts';
import { say, type Outgoing } from '../messages.ts';
import { Pace } from '../pace.ts';
import type { Player } from '../player.ts';
import { give, ON_THE_WIRE, take } from '../purse.ts';
import { capFor, moneyOf, type Room } from '../rooms.ts';
import type { GameServer } from '../server.ts';
import { scoreTitle } from './career.ts';
import { tellRound } from './challenge.ts';
import { chances, seatsOf, turned, type Deal } from './deal.ts';
import { tellEnd } from './ending.ts';
import { Hand, type Act, type Happening, type Move, type Seat } from './hand.ts';
import type { House } from './house.ts';
import { meet, metBy, newPersona, type Persona } from './persona.ts';
import { recordOf } from './record.ts';
import { forgetHand, giveBack, noteChange, noteHand } from './running.ts';
import { seatRecord, type Sitter } from './sitters.ts';
import { openFactors, type SkillUse } from './skills.ts';
import { startCounter } from './tableProps.ts';
import { seatNews, entryOf, tellSeatNews, tellDeal, tellHappening, tellRecovery } from './tell.ts';
import { Turns } from './turns.ts';

export type Phase = 'gather' | 'hand' | 'after';

export interface TableState {
  gameType: number;
  phase: Phase;
  sitters: (Sitter | null)[];
  /** Title score of this hand, by seat and source. */
  points: { type: number; score: number }[][];
}

/** Rate limit for thrown props: a burst, then one every so many milliseconds. */
const [THROW_BURST, THROW_EVERY_MS] = [10, 3_000];
/** Rate limit for phrases. The client also waits this long between two of them. */
const [PHRASE_BURST, PHRASE_EVERY_MS] = [4, 3_000];

/** How long the table waits for the players of the last hand. */
const NEXT_HAND_MS = 6_000;

/** For tests: fixed cards for the next hands of a server. The first player with an account gets the first ones. */
export const decks = new WeakMap<GameServer, Deal[]>();

export class Table {
  readonly state: TableState;
  hand: Hand | null = null;
  /** The players of the running hand, including those who have left a blood game early. */
  dealtIn: readonly (Sitter | null)[];
  readonly turns: Turns;
  readonly chance: (below: number) => number;
  /** When each player last sent a chat message, in milliseconds since 1970. */
  readonly spokenAt = new Map<number, number>();
  /** Thrown props cover cards and buttons of the player they hit, so they are limited. */
  readonly throws: Pace<number>;
  /** Phrases can't be muted, so they are limited. */
  readonly words: Pace<number>;
  /** Hero skills used in this hand. */
  skills: SkillUse[] = [];
  /** Player → the hand's limit as last sent to the client. */
  private readonly toldCaps = new Map<number, number>();
  /** Beans to pay for props thrown in this hand. */
  private readonly charges = new Map<Player, number>();
  protected stopGathering: (() => void) | null = null;
  /** When the waiting time of the table ends, in milliseconds since 1970. */
  private gathersAt = 0;

  constructor(
    readonly server: GameServer,
    readonly room: Room,
    /** Called when a seat becomes free. */
    protected readonly onFree: (uid: number) => void,
  ) {
    const seats = seatsOf(patternOf(room.gameType));
    this.state = {
      gameType: room.gameType,
      phase: 'gather',
      sitters: Array.from({ length: seats }, () => null),
      points: [],
    };
    this.dealtIn = this.state.sitters;
    this.chance = chances(this.newSeed());
    this.throws = new Pace(server.clock, THROW_EVERY_MS, THROW_BURST);
    this.words = new Pace(server.clock, PHRASE_EVERY_MS, PHRASE_BURST);
    this.turns = new Turns(this);
  }

  /** Long enough that a client can't find it by trying. */
  protected newSeed(): string {
    return Array.from({ length: 4 }, () => Math.floor(this.server.random() * 2 ** 32).toString(36)).join('-');
  }

  get pattern(): number {
    return patternOf(this.room.gameType);
  }

  seatOf(uid: number): Seat {
    return this.state.sitters.findIndex((sitter) => sitter?.uid === uid);
  }

  /** The player in a seat; null for bots and free seats. */
  playerAt(seat: Seat): Player | null {
    return this.state.sitters[seat] ? this.accountAt(seat) : null;
  }

  /** The player whose hand this is, even after leaving; null for bots. */
  accountAt(seat: Seat): Player | null {
    const sitter = this.dealtIn[seat];
    return sitter && !sitter.persona ? this.server.player(sitter.uid) : null;
  }

  get players(): Player[] {
    return this.state.sitters.flatMap((_, seat) => this.playerAt(seat) ?? []);
  }

  moneyAt(seat: Seat): number {
    return this.accountAt(seat)?.data('purse')[moneyOf(this.room)] ?? this.dealtIn[seat]?.persona?.purse ?? 0;
  }

  /** The most that a hand can win or lose with these players. */
  get cap(): number {
    return this.hand?.options.cap ?? capFor(this.players, this.room);
  }

  tellAll<F extends Family, N extends MessageName<F>>(family: F, name: N, fields: MessageFields<F, N>): void {
    for (const player of this.players) player.push(family, name, fields);
  }

  // Coming and going

  get hasRoom(): boolean {
    return this.state.phase === 'gather' && this.state.sitters.includes(null);
  }

  sit(sitter: Sitter): Seat {
    const free = this.state.sitters.flatMap((other, seat) => (other ? [] : [seat]));
    const seat = free[this.chance(free.length)]!;
    this.state.sitters[seat] = sitter;
    return seat;
  }

  /** Gives the player a seat. False if all are taken. */
  join(player: Player): boolean {
    if (!this.hasRoom) return false;
    const seat = this.sit({ uid: player.uid, persona: null, ready: true, auto: false });
    this.tellOthers(seat);
    this.gather();
    return true;
  }

  protected tellOthers(seat: Seat): void {
    this.tellOfArrival(seat, say('common', 'S2C_SOMEONE_MATCH', seatRecord(this, seat)));
  }

  protected tellOfArrival(seat: Seat, arrival: Outgoing): void {
    const { uid } = this.state.sitters[seat]!;
    const messages = [arrival, ...seatNews(this)];
    for (const player of this.players) if (player.uid !== uid) for (const message of messages) player.send(message);
  }

  isWaiting(player: Player): boolean {
    return this.state.phase === 'gather' && this.state.sitters[this.seatOf(player.uid)]!.ready;
  }

  /** Marks the player as ready for another hand at this table. */
  stay(player: Player): void {
    const { state } = this;
    state.sitters[this.seatOf(player.uid)]!.ready = true;
    if (state.phase !== 'after') return this.gather();
    state.phase = 'gather';
    this.hand = null;
    for (const sitter of state.sitters) {
      if (sitter?.persona && !this.wantsToStay(sitter.persona)) this.leave(sitter.uid);
    }
    this.gatherWithin(NEXT_HAND_MS);
    this.gather();
  }

  private wantsToStay({ purse }: Persona): boolean {
    const { min, max } = this.room;
    return purse >= min && (max === 0 || purse <= max) && this.chance(10) > 0;
  }

  /** Frees the seat. False while the player has to finish a hand. */
  leave(uid: number): boolean {
    const seat = this.seatOf(uid);
    if (seat < 0) return true;
    if (this.isPlaying(seat)) return false;
    // A player who is out of a blood game can leave. Money won or lost so far is final.
    if (this.state.phase === 'hand') this.closeBooks(seat);
    this.state.sitters[seat] = null;
    this.onFree(uid);
    this.tellAll('nuvocom', 'S2C_SOMEONE_QUIT', { uid });
    if (this.state.phase === 'hand') return true;
    if (this.players.length === 0) this.close();
    else if (this.state.phase === 'gather') this.gather();
    return true;
  }

  isPlaying(seat: Seat): boolean {
    return this.state.phase === 'hand' && this.hand!.state.places[seat] === 0;
  }

  // Friend rooms differ here

  /** The number of a friend room; 0 for other tables. */
  readonly number: number = 0;

  /** All players have a card counter, even if they own none. */
  get countsForAll(): boolean {
    return false;
  }

  /** Players can send each other recordings. */
  get hasVoices(): boolean {
    return false;
  }

  /** Whether the player has to finish here before playing elsewhere. */
  holds(player: Player): boolean {
    return this.isPlaying(this.seatOf(player.uid));
  }

  /** Whether the seat is kept while the player reconnects: before the deal, during the hand, and when already out. */
  awaits(player: Player): boolean {
    return this.seatOf(player.uid) >= 0 && (this.state.phase === 'hand' || this.isWaiting(player));
  }

  /** Called when a player's connection is lost. */
  onAway(player: Player): void {
    if (!this.awaits(player)) this.leave(player.uid);
  }

  /**
   * Sends everything about the seat and the running hand. Called when the player sits down, reconnects or reloads the page.
   */
  tellSeat(player: Player, isTransition = 0): void {
    this.tellRoom(player, isTransition);
    tellSeatNews(this, [player]);
    if (this.state.phase !== 'hand') return;
    this.setAuto(this.seatOf(player.uid), false);
    this.tellHand(player);
  }

  protected tellRoom(player: Player, isTransition: number): void {
    if (this.room.isChallenge) tellRound(player);
    this.toldCaps.set(player.uid, this.cap);
    player.send(entryOf(this, player, isTransition));
  }

  tellHand(player: Player): void {
    tellRecovery(this, player);
  }

  /** Handles a player's ready button. False: this table leaves it to the matchmaking. */
  prepare(_player: Player, _isReady: boolean): boolean {
    return false;
  }

  protected close(): void {
    this.stopGathering?.();
    this.turns.stopAll();
  }

  /** Adds bots one by one until the table is full, then deals. */
  protected gather(): void {
    const { sitters } = this.state;
    if (sitters.some((sitter) => sitter && !sitter.ready)) return;
    this.gatherWithin(sitters.includes(null) ? 300 + this.chance(900) : 700);
  }

  /** Starts the waiting time. A running one is never extended, so that players who come and go can't delay the others. */
  private gatherWithin(ms: number): void {
    const at = this.server.clock.now() + ms;
    if (this.stopGathering && this.gathersAt <= at) return;
    this.stopGathering?.();
    this.gathersAt = at;
    this.stopGathering = this.server.after(ms, () => {
      this.stopGathering = null;
      for (const sitter of this.state.sitters) if (sitter && !sitter.ready) this.leave(sitter.uid);
      if (this.players.length === 0) return;
      if (this.state.sitters.includes(null)) this.invite();
      else this.start();
    });
  }

  protected invite(): void {
    this.sitBot();
    this.gather();
  }

  private sitBot(): void {
    const present = this.state.sitters.flatMap((_, seat) => {
      const { name, head } = seatRecord(this, seat);
      return [name ?? '', head ?? ''];
    });
    const taken = [...present, ...this.players.flatMap(metBy)];
    const persona = newPersona(this.room, this.players, taken, this.server.site, this.chance);
    this.tellOthers(this.sit({ uid: persona.uid, persona, ready: true, auto: false }));
  }

  // The hand

  /** Bots take the seats of players who have left meanwhile. */
  protected start(): void {
    for (const { uid, online } of this.players) if (!online) this.leave(uid);
    if (this.players.length === 0) return;
    while (this.state.sitters.includes(null)) this.sitBot();
    this.stopGathering?.();
    this.stopGathering = null;
    // The limit depends on the players and may have changed since a player sat down.
    for (const player of this.players) if (this.toldCaps.get(player.uid) !== this.cap) this.tellRoom(player, 0);
    this.begin();
  }

  protected begin(house?: House): void {
    const { bet, baseMultiple, fee, min: least } = this.room;
    const purses = this.state.sitters.map((_, seat) => this.moneyAt(seat));
    this.state.phase = 'hand';
    this.state.points = purses.map(() => []);
    this.dealtIn = [...this.state.sitters];
    this.skills = [];
    this.charges.clear();
    this.server.ifLost(() => this.abandon());
    // Friends may meet again in the lobby, so they are not remembered.
    const others = this.dealtIn.flatMap((one) => one!.persona?.name ?? (this.number ? [] : String(one!.uid)));
    for (const player of this.players) {
      noteHand(player, moneyOf(this.room));
      meet(
        player,
        others.filter((one) => one !== String(player.uid)),
      );
    }
    for (const sitter of this.state.sitters) sitter!.counts = false;
    const stacked = decks.get(this.server)?.shift();
    const own = this.state.sitters.findIndex((sitter) => !sitter!.persona);
    this.hand = new Hand({
      pattern: this.pattern,
      seed: this.newSeed(),
      bet,
      baseMultiple,
      fee,
      cap: capFor(this.players, this.room),
      purses,
      cards: stacked && turned(stacked, own),
      house,
      opens: openFactors(this),
      least,
    });
    tellDeal(this, false);
    this.turns.endDealLater();
  }

  /** A player's move. False if it is against the rules. */
  act(uid: number, act: Act): boolean {
    const seat = this.seatOf(uid);
    return seat >= 0 && this.move({ seat, act });
  }

  move(move: Move, byServer = false): boolean {
    const { hand } = this;
    if (!hand || this.state.phase !== 'hand') return false;
    this.countMoney();
    const happenings = hand.apply(move);
    if (!happenings) return false;
    this.turns.stop(move.seat);
    this.tellOn(happenings, byServer);
    return true;
  }

  private tellOn(happenings: Happening[], byServer: boolean): void {
    this.server.ifLost(() => this.abandon());
    for (const happening of happenings) this.onHappening(happening, byServer);
    if (this.state.phase === 'hand') this.turns.update(this.hand!);
  }

  /** Updates the hand when a player has spent or received money elsewhere. True if a waiting hand can go on. */
  countMoney(): boolean {
    const { purses } = this.hand!.state;
    const changed = purses.flatMap((known, seat) => {
      const money = this.moneyAt(seat);
      return money === known ? [] : (this.hand!.apply({ seat, act: { kind: 'purse', money } }) ?? []);
    });
    if (changed.length > 0) this.tellOn(changed, true);
    return changed.length > 0;
  }

  private onHappening(happening: Happening, byServer: boolean): void {
    if (happening.what === 'over') {
      this.players.forEach(forgetHand);
      return this.end();
    }
    tellHappening(this, happening, byServer);
    // The clients calculate the payment themselves, so the totals must come after it.
    if (happening.what === 'paid') this.pay(happening.from, happening.to, happening.money);
    scoreTitle(this, happening);
    if (happening.what === 'dealt') this.turns.endDealLater();
  }

  private pay(from: Seat, to: Seat, money: number): void {
    this.changeMoney(from, -money);
    this.changeMoney(to, money);
  }

  /** Charges a player for a thrown prop. If beans are at stake in the hand, they are taken after it. */
  charge(player: Player, beans: number): boolean {
    const isForBeans = this.number === 0 && moneyOf(this.room) === 'beans';
    if (!isForBeans || !this.isPlaying(this.seatOf(player.uid))) return take(player, { beans });
    const all = beans + (this.charges.get(player) ?? 0);
    if (player.data('purse').beans < all) return false;
    this.charges.set(player, all);
    return true;
  }

  private note(seat: Seat, by: number): void {
    const present = this.playerAt(seat);
    if (present) noteChange(present, by);
  }

  /** Makes all payments of this seat final, also for the seats that paid or received them. */
  private closeBooks(seat: Seat): void {
    forgetHand(this.accountAt(seat)!);
    for (const { from, to, money } of this.hand!.state.payments) {
      if (from === seat) this.note(to, -money);
      if (to === seat) this.note(from, money);
    }
  }

  private changeMoney(seat: Seat, by: number): void {
    const money = moneyOf(this.room);
    const { uid, persona } = this.dealtIn[seat]!;
    if (persona) {
      const before = persona.purse;
      persona.purse += by;
      this.tellMoney(uid, { money, before, after: persona.purse });
    } else if (by >= 0) give(this.server.player(uid), { [money]: by });
    else if (!take(this.server.player(uid), { [money]: -by })) throw new Error(`${uid} cannot pay ${-by} ${money}`);
    this.note(seat, by);
  }

  /** Tells the other players a seat's money, also after purchases and gifts. */
  tellMoney(uid: number, { money, before, after }: Happenings['money']): void {
    if (money !== moneyOf(this.room)) return;
    const change = { uid, type: ON_THE_WIRE[money], money: after, chMoneyNew: after - before };
    for (const other of this.players) if (other.uid !== uid) other.push('common', 'S2C_UPDATE_MONEY', change);
  }

  protected end(): void {
    const { settlement } = this.hand!.state;
    settlement!.purses.forEach((purse, seat) => this.changeMoney(seat, purse - this.moneyAt(seat)));
    for (const [player, beans] of this.charges) take(player, { beans: Math.min(beans, player.data('purse').beans) });
    tellEnd(this, settlement!);
    this.state.phase = 'after';
    this.dealtIn = this.state.sitters;
    for (const sitter of this.state.sitters) {
      if (sitter) Object.assign(sitter, { ready: sitter.persona !== null, auto: false });
    }
    for (const player of this.players) if (!player.online) this.leave(player.uid);
    if (this.players.length === 0) this.close();
  }

  /** Breaks off the hand after an error, such as a full disk: nothing of it counts. */
  private abandon(): void {
    if (!this.hand) return;
    const { players } = this;
    this.server.log.error(`a hand was broken off; to play it again: ${JSON.stringify(recordOf(this.hand))}`);
    this.state.phase = 'after';
    this.dealtIn = this.state.sitters;
    this.hand = null;
    this.turns.stopAll();
    this.server.after(0, () => this.breakOff());
    // If this fails as well, the refund waits for the next login.
    for (const player of players) this.server.after(0, () => giveBack(player));
  }

  /** Sends all players away from the table. */
  protected breakOff(): void {
    for (const player of this.players) {
      this.leave(player.uid);
      player.push('nuvocom', 'S2C_QUITROOM', {});
    }
  }

  /** Lets the server play for the seat, or the player take over again. */
  setAuto(seat: Seat, auto: boolean): void {
    const sitter = this.state.sitters[seat];
    if (!sitter || sitter.auto === auto || this.state.phase !== 'hand') return;
    sitter.auto = auto;
    this.tellAll('common', 'S2C_SOMEONE_AUTO', { sid: seat + 1, act: auto ? 0 : 1 });
    if (auto) return;
    if (this.turns.isRunning(seat)) this.turns.run(seat, this.hand!);
    const player = this.playerAt(seat);
    if (player && !sitter.counts && !this.hand!.isBidding) startCounter(this, player);
  }
}
