// Plays a simulated hand to its end. All seats follow simple rules, but see when nobody can stop them any more.

import { TWO, above, below, count, highest, lowest, type Figures, type Run } from './figures.ts';
import type { Seat } from './hand.ts';
import { NOBODY } from './multiple.ts';
import type { Bomb, Parts } from './parts.ts';

/** A play in the simulation. */
export interface Aim {
  seat: Seat;
  /** Cards of each figure: one to three, or `BOMB` for a play that only a bomb can beat. */
  size: number;
  /** Neighbouring figures. */
  length: number;
  figure: number;
  /** Cards beside each trio: none, one or two. */
  wing: number;
  /** Its value if it is a bomb, otherwise 0. */
  bomb: number;
}

export const BOMB = 4;
const MOST_MOVES = 300;
/** How much each bomb adds to the result. */
const BOMB_WORTH = 0.5;
const QUEEN = 12;
const KING = 13;

/** Blood game: the price of a beaten play in base scores. */
export const priceOf = ({ size, length }: Aim): number => (size === BOMB || length > 1 ? 2 : 1);

/**
 * The cards of a seat. The object is reused, as allocating thousands of them would take longer than playing (object pool).
 */
class Holder {
  /** By group size. */
  readonly groups: [none: Figures, singles: Figures, pairs: Figures, trios: Figures] = [0, 0, 0, 0];
  runs: readonly Run[] = [];
  bombs: readonly Bomb[] = [];
  cards = 0;
  /** Number of plays so far. */
  played = 0;
  /** The least number of plays for the remaining cards. */
  turns = 0;
  private readonly aim: Aim;

  constructor(readonly seat: Seat) {
    this.aim = { seat, size: 0, length: 0, figure: 0, wing: 0, bomb: 0 };
  }

  take({ singles, pairs, trios, runs, bombs, cards }: Parts, played: number): void {
    this.groups[1] = singles;
    this.groups[2] = pairs;
    this.groups[3] = trios;
    this.runs = runs;
    this.bombs = bombs;
    this.cards = cards;
    this.played = played;
    this.countTurns();
  }

  /** How many singles or pairs can go with trios. */
  get wings(): number {
    let wings = count(this.groups[3]);
    for (const run of this.runs) if (run.size === 3) wings += run.length;
    return wings;
  }

  private countTurns(): void {
    const [, singles, pairs, trios] = this.groups;
    const small = count(singles) + count(pairs) - this.wings;
    this.turns = count(trios) + this.runs.length + this.bombs.length + Math.max(0, small);
  }

  /** Returns the seat's play, whose cards must already be removed. The object is reused for the next play. */
  plays(size: number, length: number, figure: number, wing: number, bomb = 0): Aim {
    this.played++;
    this.countTurns();
    return Object.assign(this.aim, { size, length, figure, wing, bomb });
  }

  /** Takes `size` cards out of a group of `from` cards. */
  draw(size: number, from: number, figure: number): void {
    this.groups[from]! &= ~(1 << figure);
    if (from > size) this.groups[from - size]! |= 1 << figure;
  }
}

/** The start of the simulation. */
export interface Position {
  /** Number of plays by seat. */
  played: readonly number[];
  aim: Aim | null;
  turn: Seat;
}

export class Thought {
  private readonly holders: Holder[];
  private aim: Aim | null = null;
  private turn: Seat = 0;
  private bombs = 0;
  private money = 0;

  constructor(
    seats: number,
    private readonly landlord: Seat,
    /** With two decks a trio can't take a single. */
    private readonly isFour: boolean,
  ) {
    this.holders = Array.from({ length: seats }, (_, seat) => new Holder(seat));
  }

  private isPartner(one: Seat, other: Seat): boolean {
    return this.landlord !== NOBODY && one !== other && one !== this.landlord && other !== this.landlord;
  }

  /** The value of the result for the seat: more with bombs, double for a spring. In the blood game it is in base scores. */
  finish(seat: Seat, hands: readonly Parts[], { played, aim, turn }: Position): number {
    const { holders } = this;
    for (const holder of holders) holder.take(hands[holder.seat]!, played[holder.seat]!);
    this.aim = aim;
    this.turn = turn;
    this.bombs = aim?.bomb && aim.seat === seat ? 1 : 0;
    this.money = 0;
    let last = holders.findIndex(({ cards }) => cards === 0);
    for (let moves = 0; last < 0 && moves < MOST_MOVES; moves++) {
      const holder = holders[this.turn]!;
      this.move(holder, seat);
      if (holder.cards <= 0) last = this.turn;
      this.turn = (this.turn + 1) % holders.length;
    }
    if (last < 0) return 0;
    if (this.landlord === NOBODY) return this.money + this.placeWorth(seat, last);
    const isWon = last === seat || this.isPartner(seat, last);
    return (isWon ? 1 : -1) * (1 + BOMB_WORTH * this.bombs) * (this.isSpring(last) ? 2 : 1);
  }

  private move(holder: Holder, seat: Seat): void {
    if (this.aim?.seat === this.turn) this.aim = null;
    const beaten = this.aim;
    if (!beaten) return this.lead(holder);
    this.follow(holder, beaten);
    if (this.aim === beaten) return;
    if (this.turn === seat) this.money += priceOf(this.aim!);
    if (beaten.seat === seat) this.money -= priceOf(this.aim!);
  }

  private isSpring(last: Seat): boolean {
    const { holders, landlord } = this;
    if (last !== landlord) return holders[landlord]!.played === 1;
    return holders.every(({ seat, played }) => seat === landlord || played === 0);
  }

  /** Blood game: the last player pays four base scores to the first and two to the second. */
  private placeWorth(seat: Seat, first: Seat): number {
    if (seat === first) return 4;
    const own = this.holders[seat]!.cards;
    return this.holders.every(({ cards }, other) => other === seat || cards < own) ? -6 : 2;
  }

  /** The fewest cards that an opponent holds. */
  private get danger(): number {
    let fewest = 99;
    for (const { seat, cards } of this.holders) {
      if (seat !== this.turn && cards < fewest && !this.isPartner(seat, this.turn)) fewest = cards;
    }
    return fewest;
  }

  /** How many plays of this hand an opponent can beat. */
  private losersOf(hand: Holder): number {
    let [ones, twos, threes] = [0, 0, 0];
    let losers = 0;
    for (const { seat, groups, bombs, runs } of this.holders) {
      if (seat === this.turn || this.isPartner(seat, this.turn)) continue;
      if (bombs.length > 0) return hand.turns;
      threes |= groups[3];
      twos |= groups[2] | groups[3];
      ones |= groups[1] | groups[2] | groups[3];
      for (const run of hand.runs) if (runs.some((other) => beats(other, run))) losers++;
    }
    const [, singles, pairs, trios] = hand.groups;
    const small = count(singles & below(highest(ones))) + count(pairs & below(highest(twos))) - hand.wings;
    return losers + count(trios & below(highest(threes))) + Math.max(0, small);
  }

  private lead(hand: Holder): void {
    if (this.losersOf(hand) <= 1) return this.goOut(hand);
    const { turns, bombs, runs } = hand;
    const [, singles, pairs, trios] = hand.groups;
    if (bombs.length > 0 && turns <= 2) return this.putBomb(hand, 0);
    if (runs.length > 0) {
      const run = runs.reduce((low, one) => (one.figure < low.figure ? one : low));
      return this.putRun(hand, run, run.size === 3 ? this.wingFor(hand, run.length) : 0);
    }
    const trio = lowest(trios);
    if (trio && (trio < QUEEN || turns <= 3 || !(singles | pairs))) {
      return this.putGroup(hand, 3, trio, this.wingFor(hand, 1));
    }
    if (singles | pairs) this.leadSmall(hand);
    else this.putBomb(hand, 0);
  }

  /** Ends the simulation: nobody can stop this hand if its only weak play comes last. */
  private goOut(hand: Holder): void {
    this.bombs += hand.bombs.length;
    hand.played += hand.turns - 1;
    hand.cards = 0;
    this.aim = hand.plays(BOMB, 1, 0, 0);
  }

  /** Leads a single or a pair. It is a high one, or of another size, if an opponent is about to win. */
  private leadSmall(hand: Holder): void {
    const [, singles, pairs] = hand.groups;
    const { danger } = this;
    const next = (this.turn + 1) % this.holders.length;
    const isGift = singles > 0 && this.holders[next]!.cards === 1 && this.isPartner(next, this.turn);
    const isPairLower = lowest(pairs) < lowest(singles);
    const usesPair = pairs > 0 && !isGift && (!singles || danger === 1 || (danger !== 2 && isPairLower));
    const size = usesPair ? 2 : 1;
    const figures = usesPair ? pairs : singles;
    this.putGroup(hand, size, danger === size && !isGift ? highest(figures) : lowest(figures));
  }

  private follow(hand: Holder, aim: Aim): void {
    const { turns } = hand;
    const { danger } = this;
    const isPartners = this.isPartner(aim.seat, this.turn);
    const next = (this.turn + 1) % this.holders.length;
    /** The landlord wins by beating this play unless it is beaten first. */
    const guards = next === this.landlord && aim.length === 1 && aim.size < 3 && this.holders[next]!.cards === aim.size;
    const isUrgent = turns <= 2 || guards || (!isPartners && danger <= 5);
    if (isPartners && !isUrgent && (aim.figure > 10 || aim.length > 1 || aim.size > 2)) return;
    if (aim.size < BOMB && (aim.length > 1 ? this.beatRun(hand, aim) : this.beatGroup(hand, aim, isUrgent, guards)))
      return;
    if (!isPartners && (turns <= 3 || danger <= 4)) this.putBomb(hand, aim.bomb);
  }

  private beatRun(hand: Holder, aim: Aim): boolean {
    const run = hand.runs.find((one) => beats(one, aim));
    if (!run || !this.canWing(hand, aim.length, aim.wing)) return false;
    this.putRun(hand, run, aim.wing);
    return true;
  }

  private beatGroup(hand: Holder, { seat, size, figure, wing }: Aim, isUrgent: boolean, guards: boolean): boolean {
    const isPartners = this.isPartner(seat, this.turn);
    const better = above(hand.groups[size]!, figure);
    if (!better) {
      if ((isPartners && !guards) || (!isUrgent && figure < QUEEN)) return false;
      return this.breakUp(hand, size, figure);
    }
    const own = guards ? highest(better) : lowest(better);
    const isDear = own >= TWO && figure < QUEEN;
    if ((isDear || (isPartners && own > KING)) && !isUrgent && hand.turns > 4) return false;
    if (!this.canWing(hand, 1, wing)) return false;
    this.putGroup(hand, size, own, wing);
    return true;
  }

  /** Takes the cards from a larger group. */
  private breakUp(hand: Holder, size: number, figure: number): boolean {
    for (let from = size + 1; from <= 3; from++) {
      const found = lowest(above(hand.groups[from]!, figure));
      if (!found) continue;
      hand.draw(size, from, found);
      this.put(hand, size, found);
      return true;
    }
    return false;
  }

  private wingFor({ groups: [, singles, pairs] }: Holder, wings: number): number {
    const spare = count(pairs & below(TWO));
    if (!this.isFour && count(singles & below(TWO)) + spare >= wings) return 1;
    return spare >= wings ? 2 : 0;
  }

  private canWing({ groups: [, singles, pairs] }: Holder, wings: number, size: number): boolean {
    return size === 0 || count(pairs) + (size === 1 ? count(singles) : 0) >= wings;
  }

  private put(hand: Holder, size: number, figure: number, length = 1, wing = 0): void {
    // Trios take the lowest singles or pairs along.
    for (let left = wing > 0 ? length : 0; left > 0; left--) {
      const from = hand.groups[wing] ? wing : hand.groups[wing + 1] ? wing + 1 : 3;
      hand.draw(wing, from, lowest(hand.groups[from]!));
    }
    hand.cards -= (size + wing) * length;
    this.aim = hand.plays(size, length, figure, wing);
  }

  private putGroup(hand: Holder, size: number, figure: number, wing = 0): void {
    hand.draw(size, size, figure);
    this.put(hand, size, figure, 1, wing);
  }

  private putRun(hand: Holder, run: Run, wing: number): void {
    hand.runs = hand.runs.filter((one) => one !== run);
    this.put(hand, run.size, run.figure, run.length, wing);
  }

  private putBomb(hand: Holder, least: number): void {
    const bomb = hand.bombs.find(({ value }) => value > least);
    if (!bomb) return;
    hand.bombs = hand.bombs.filter((one) => one !== bomb);
    hand.cards -= bomb.cards;
    this.bombs++;
    this.aim = hand.plays(BOMB, 1, 0, 0, bomb.value);
  }
}

const beats = (one: Run, other: Run): boolean =>
  one.size === other.size && one.length === other.length && one.figure > other.figure;
