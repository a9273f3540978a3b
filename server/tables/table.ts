// A card table: who sits there, whose turn it is and until when. Its state is plain data; the hand is played in `hand.ts`.
import type { Family, MessageFields, MessageName } from '../../client/protocol/messages.ts';
import { GamePattern } from '../../client/protocol/cards.ts';
import type { Player } from '../player.ts';
import { give, take } from '../purse.ts';
import { moneyOf, patternOf, type Room } from '../rooms.ts';
import type { GameServer } from '../server.ts';
import { scoreTitle } from './career.ts';
import { chances, seatsOf, turned, type Deal } from './deal.ts';
import { tellEnd } from './ending.ts';
import { Hand, NOBODY, type Act, type Happening, type Move, type Seat } from './hand.ts';
import * as mind from './mind.ts';
import { newPersona, type Persona } from './persona.ts';
import { tellDeal, tellHappening } from './tell.ts';
import { viewOf } from './view.ts';

export interface Sitter {
  uid: number;
  /** Null for a player with an account. */
  persona: Persona | null;
  ready: boolean;
  /** The server plays for this seat. */
  auto: boolean;
}

export type Phase = 'gather' | 'hand' | 'after';

export interface TableState {
  gameType: number;
  phase: Phase;
  sitters: (Sitter | null)[];
  /** Title score of this hand by seat, in its parts. */
  points: { type: number; score: number }[][];
  /** When the clock of a seat runs out, in milliseconds since 1970; 0 it has none. */
  until: number[];
}

/** Seconds for each step, as the client counts them. */
export const TIMES = { jdz: 10, double: 5, op: 20, op2: 5, prepareTime: 20, robotMatchtime: 5 };
/** What the client needs to show before a clock starts, in milliseconds. */
const DEAL_TIME: Partial<Record<number, number>> = {
  [GamePattern.skyFloorWild]: 5_000,
  [GamePattern.fourPlayers]: 2_800,
};
const USUAL_DEAL_TIME = 2_400;
const REVEAL_TIME: Partial<Record<number, number>> = { [GamePattern.wild]: 3_500, [GamePattern.skyFloorWild]: 3_500 };
const USUAL_REVEAL_TIME = 1_000;
/** A play that the player made in the last moment may still be on its way. */
const LATENESS = 1_000;
const AUTO_DELAY = 900;
/** How long the table waits for the players of the last hand. */
const NEXT_HAND_WITHIN = 6_000;

/** Cards for the next hands of a server, for tests. The first hand of cards is for the first player with an account. */
export const decks = new WeakMap<GameServer, Deal[]>();

export class Table {
  readonly state: TableState;
  hand: Hand | null = null;
  /** Who plays the hand, also after leaving a blood game early. */
  private company: readonly (Sitter | null)[];
  private readonly chance: (below: number) => number;
  private readonly clocks = new Map<Seat, () => void>();
  private stopGathering: (() => void) | null = null;

  constructor(
    readonly server: GameServer,
    readonly room: Room,
    /** Told when somebody no longer sits here. */
    private readonly onFree: (uid: number) => void,
  ) {
    const seats = seatsOf(patternOf(room));
    this.state = {
      gameType: room.gameType,
      phase: 'gather',
      sitters: Array.from({ length: seats }, () => null),
      points: [],
      until: Array.from({ length: seats }, () => 0),
    };
    this.company = this.state.sitters;
    this.chance = chances(this.newSeed());
  }

  /** Long enough that nobody can try them all. */
  private newSeed(): string {
    return Array.from({ length: 4 }, () => Math.floor(this.server.random() * 2 ** 32).toString(36)).join('-');
  }

  get pattern(): number {
    return patternOf(this.room);
  }

  seatOf(uid: number): Seat {
    return this.state.sitters.findIndex((sitter) => sitter?.uid === uid);
  }

  /** The player in a seat; null for computer players and free seats. */
  playerAt(seat: Seat): Player | null {
    const sitter = this.state.sitters[seat];
    return sitter && !sitter.persona ? this.server.player(sitter.uid) : null;
  }

  get players(): Player[] {
    return this.state.sitters.flatMap((_, seat) => this.playerAt(seat) ?? []);
  }

  moneyAt(seat: Seat): number {
    const sitter = this.company[seat];
    if (!sitter) return 0;
    return sitter.persona?.purse ?? this.server.player(sitter.uid).data('purse')[moneyOf(this.room)];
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

  /** Takes the player in. Answers false when all seats are taken. */
  join(player: Player): boolean {
    if (!this.hasRoom) return false;
    const seat = this.sit({ uid: player.uid, persona: null, ready: true, auto: false });
    this.tellOthers(seat);
    this.gather();
    return true;
  }

  private tellOthers(seat: Seat): void {
    const { uid } = this.state.sitters[seat]!;
    for (const player of this.players) {
      if (player.uid !== uid) player.push('common', 'S2C_SOMEONE_MATCH', seatRecord(this, seat));
    }
  }

  /** Ready for another hand at the same table. */
  stay(player: Player): void {
    const { state } = this;
    state.sitters[this.seatOf(player.uid)]!.ready = true;
    if (state.phase !== 'after') return;
    state.phase = 'gather';
    this.hand = null;
    for (const sitter of state.sitters) {
      if (sitter?.persona && !this.wantsToStay(sitter.persona)) this.leave(sitter.uid);
    }
    this.stopGathering?.();
    this.stopGathering = this.server.after(NEXT_HAND_WITHIN, () => {
      for (const sitter of state.sitters) if (sitter && !sitter.ready) this.leave(sitter.uid);
      this.gather();
    });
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
    this.state.sitters[seat] = null;
    this.onFree(uid);
    this.tellAll('nuvocom', 'S2C_SOMEONE_QUIT', { uid });
    if (this.players.length === 0) this.close();
    else if (this.state.phase === 'gather') this.gather();
    return true;
  }

  isPlaying(seat: Seat): boolean {
    return this.state.phase === 'hand' && this.hand!.state.places[seat] === 0;
  }

  private close(): void {
    this.stopGathering?.();
    for (const stop of this.clocks.values()) stop();
    this.clocks.clear();
  }

  /** Fills the table one by one, then deals. */
  private gather(): void {
    if (this.state.sitters.some((sitter) => sitter && !sitter.ready)) return;
    this.stopGathering?.();
    const isFull = !this.state.sitters.includes(null);
    const wait = isFull ? 700 : 300 + this.chance(900);
    this.stopGathering = this.server.after(wait, () => (isFull ? this.start() : this.invite()));
  }

  private invite(): void {
    const names = this.state.sitters.map((_, seat) => nameAt(this, seat));
    const persona = newPersona(this.room, names, this.chance);
    this.tellOthers(this.sit({ uid: persona.uid, persona, ready: true, auto: false }));
    this.gather();
  }

  // The hand

  private start(): void {
    const away = this.players.filter((player) => !player.online);
    for (const { uid } of away) this.leave(uid);
    if (away.length > 0) return;
    const { bet, baseMultiple, fee, cap } = this.room;
    const purses = this.state.sitters.map((_, seat) => this.moneyAt(seat));
    this.state.phase = 'hand';
    this.state.points = purses.map(() => []);
    this.company = [...this.state.sitters];
    const stacked = decks.get(this.server)?.shift();
    const own = this.state.sitters.findIndex((sitter) => !sitter!.persona);
    this.hand = new Hand({
      pattern: this.pattern,
      seed: this.newSeed(),
      bet,
      baseMultiple,
      fee,
      cap,
      purses,
      cards: stacked && turned(stacked, own),
    });
    tellDeal(this, false);
    this.endDealLater();
  }

  private endDealLater(): void {
    const time = DEAL_TIME[this.pattern] ?? USUAL_DEAL_TIME;
    this.startClock(NOBODY, time, () => this.move({ seat: NOBODY, act: { kind: 'dealt' } }));
  }

  /** A player's own act. False when it is against the rules. */
  act(uid: number, act: Act): boolean {
    const seat = this.seatOf(uid);
    return seat >= 0 && this.move({ seat, act });
  }

  private move(move: Move, byServer = false): boolean {
    const { hand } = this;
    if (!hand || this.state.phase !== 'hand') return false;
    this.countMoney(hand);
    const happenings = hand.apply(move);
    if (!happenings) return false;
    this.stopClock(move.seat);
    for (const happening of happenings) this.onHappening(happening, byServer);
    this.runClocks();
    return true;
  }

  /** Players may spend or win money elsewhere meanwhile. */
  private countMoney(hand: Hand): void {
    hand.state.purses.forEach((known, seat) => {
      const money = this.moneyAt(seat);
      if (!this.company[seat]!.persona && money !== known) this.applyPurse(hand, seat, money);
    });
  }

  private applyPurse(hand: Hand, seat: Seat, money: number): void {
    const happenings = hand.apply({ seat, act: { kind: 'purse', money } }) ?? [];
    for (const happening of happenings) this.onHappening(happening, true);
  }

  private onHappening(happening: Happening, byServer: boolean): void {
    if (happening.what === 'paid') this.pay(happening.from, happening.to, happening.money);
    if (happening.what === 'over') return this.end();
    tellHappening(this, happening, byServer);
    scoreTitle(this, happening);
    if (happening.what === 'dealt') this.endDealLater();
  }

  private pay(from: Seat, to: Seat, money: number): void {
    this.changeMoney(from, -money);
    this.changeMoney(to, money);
  }

  /** Changes the purse and tells the table. */
  private changeMoney(seat: Seat, by: number): void {
    const money = moneyOf(this.room);
    const { uid, persona } = this.company[seat]!;
    if (persona) persona.purse += by;
    else if (by >= 0) give(this.server.player(uid), { [money]: by });
    else if (!take(this.server.player(uid), { [money]: -by })) throw new Error(`${uid} cannot pay ${-by} ${money}`);
    for (const other of this.players) {
      if (other.uid === uid) continue;
      other.push('common', 'S2C_UPDATE_MONEY', {
        uid,
        type: money === 'beans' ? 0 : 6,
        money: this.moneyAt(seat),
        chMoneyNew: by,
      });
    }
  }

  private end(): void {
    const { settlement } = this.hand!.state;
    settlement!.purses.forEach((purse, seat) => this.changeMoney(seat, purse - this.moneyAt(seat)));
    tellEnd(this, settlement!);
    this.state.phase = 'after';
    this.company = this.state.sitters;
    for (const sitter of this.state.sitters) {
      if (sitter) Object.assign(sitter, { ready: sitter.persona !== null, auto: false });
    }
    for (const player of this.players) if (!player.online) this.leave(player.uid);
  }

  // Clocks

  private startClock(seat: Seat, ms: number, work: () => void): void {
    this.stopClock(seat);
    const stop = this.server.after(ms, () => {
      this.clocks.delete(seat);
      work();
    });
    this.clocks.set(seat, stop);
  }

  private stopClock(seat: Seat): void {
    this.clocks.get(seat)?.();
    this.clocks.delete(seat);
    if (seat !== NOBODY) this.state.until[seat] = 0;
  }

  /** Every seat that has to act has a clock, and no other. */
  private runClocks(): void {
    if (this.state.phase !== 'hand') return this.stopClocks([]);
    const acting = actingSeats(this.hand!);
    this.stopClocks(acting);
    for (const seat of acting) if (!this.clocks.has(seat)) this.runClock(seat);
  }

  private stopClocks(acting: readonly Seat[]): void {
    this.state.sitters.forEach((_, seat) => {
      if (!acting.includes(seat)) this.stopClock(seat);
    });
  }

  private runClock(seat: Seat): void {
    const { persona, auto } = this.state.sitters[seat]!;
    const time = auto ? AUTO_DELAY : persona ? this.thinkingTime(persona) : this.allowedTime(seat);
    const reveal = this.hand!.state.stage === 'double' ? (REVEAL_TIME[this.pattern] ?? USUAL_REVEAL_TIME) : 0;
    this.state.until[seat] = this.server.clock.now() + time + reveal;
    const lateness = persona || auto ? 0 : LATENESS;
    this.startClock(seat, time + reveal + lateness, () => this.actFor(seat));
  }

  /** 0.8 to 3 seconds, now and then longer. */
  private thinkingTime({ temper }: Persona): number {
    const time = (800 + this.chance(1_500)) * temper.pace;
    return Math.max(800, time + (this.chance(12) === 0 ? 1_000 + this.chance(2_500) : 0));
  }

  private allowedTime(seat: Seat): number {
    const { stage, broke } = this.hand!.state;
    if (broke === seat) return BROKE_TIME * 1000;
    if (stage === 'bid') return TIMES.jdz * 1000;
    // The client adds two seconds to its doubling clock.
    if (stage === 'double') return (TIMES.double + 2) * 1000;
    return (this.canBeat(seat) ? TIMES.op : TIMES.op2) * 1000;
  }

  private canBeat(seat: Seat): boolean {
    const { cards, toBeat, rules, wild } = viewOf(this.hand!, seat);
    return !toBeat || rules.getAllHintCards(cards, toBeat.tzz, false, wild).length > 0;
  }

  /** Acts for a computer player, or for a player who let the time pass. */
  private actFor(seat: Seat): void {
    const { hand, state } = this;
    const sitter = state.sitters[seat]!;
    const { stage, broke } = hand!.state;
    const isLate = !sitter.persona && !sitter.auto;
    if (isLate && stage === 'play' && broke !== seat && this.canBeat(seat)) this.setAuto(seat, true);
    this.move({ seat, act: this.decide(seat, isLate) }, !sitter.persona);
  }

  private decide(seat: Seat, isLate: boolean): Act {
    const { stage, broke } = this.hand!.state;
    const temper = this.state.sitters[seat]!.persona?.temper ?? mind.CALM;
    const view = viewOf(this.hand!, seat);
    if (broke === seat) return { kind: 'giveUp' };
    if (stage === 'bid') return isLate ? { kind: 'bid', yes: false } : mind.bid(view, temper);
    if (stage === 'double') return isLate ? { kind: 'double', level: 0 } : mind.double(view, temper);
    return mind.play(view, temper);
  }

  /** The server plays for the seat until the player takes over again. */
  setAuto(seat: Seat, auto: boolean): void {
    const sitter = this.state.sitters[seat];
    if (!sitter || sitter.auto === auto || this.state.phase !== 'hand') return;
    sitter.auto = auto;
    this.tellAll('common', 'S2C_SOMEONE_AUTO', { sid: seat + 1, act: auto ? 0 : 1 });
    if (!auto && this.clocks.has(seat)) this.runClock(seat);
  }
}

/** Seconds in which a player without money gets some, or gives up. */
export const BROKE_TIME = 15;

function actingSeats({ state }: Hand): Seat[] {
  if (state.broke !== NOBODY) return [state.broke];
  if (state.stage === 'double') return state.doubling.flatMap((choice, seat) => (choice === -1 ? [seat] : []));
  return state.turn === NOBODY ? [] : [state.turn];
}

export const nameAt = (table: Table, seat: Seat): string =>
  table.playerAt(seat)?.data('profile').name ?? table.state.sitters[seat]?.persona?.name ?? '';

/** What the others see of a seat. */
export function seatRecord(table: Table, seat: Seat): MessageFields<'common', 'S2C_SOMEONE_MATCH'> {
  const sitter = table.state.sitters[seat];
  if (!sitter) return { sid: seat + 1 };
  const { persona, uid, ready, auto } = sitter;
  const place = table.hand?.state.places[seat] ?? 0;
  const common = {
    uid,
    sid: seat + 1,
    prepare: ready ? 1 : 0,
    auto: auto ? 1 : 0,
    finishIndex: place > 0 && place < 4 ? 1 : place,
  };
  if (persona) {
    const { name, head, sex, purse, games } = persona;
    return { ...common, name, head, sex, coin: purse, xlcoin: purse, playCount: games, grade: 1, subGrade: 2 };
  }
  const player = table.playerAt(seat)!;
  const { name, face, sex } = player.data('profile');
  const { beans, bloodCoins, coupons } = player.data('purse');
  const { games, ...standing } = player.data('career');
  return {
    ...common,
    name,
    head: face,
    sex,
    coin: beans,
    xlcoin: bloodCoins,
    fujuan: coupons,
    playCount: games,
    ...standing,
  };
}
