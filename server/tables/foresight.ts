// Plays the hand to its end in thought, to see where each choice leads. The others hold what this seat has not seen, dealt
// at random anew for each time; everybody plays on by simple habits.
import { GamePattern, type FeatureValue } from '../../client/protocol/cards.ts';
import { seeded } from '../random.ts';
import { NOBODY, type Seat } from './hand.ts';
import { noCards, partsOf, type Parts, type Run } from './parts.ts';
import { ACE, LOWEST, TWO, type Counts } from './shape.ts';
import type { SeatView } from './view.ts';
import { Kind, figureIn, isBomb, kindOf } from './worth.ts';

/** A play in thought. */
interface Aim {
  seat: Seat;
  /** Cards of each figure: one to three, or `BOMB` for a play that only bombs beat. */
  size: number;
  /** Figures in a row. */
  length: number;
  figure: number;
  /** Cards beside each trio: none, one or two. */
  wing: number;
  bomb: number;
}

const BOMB = 4;
const MOST_MOVES = 300;
const WINGS: Partial<Record<number, number>> = {
  [Kind.trioWithSingle]: 1,
  [Kind.trioWithPair]: 2,
  [Kind.planeWithSingles]: 1,
  [Kind.planeWithPairs]: 2,
};

function aimOf(seat: Seat, tzz: FeatureValue): Aim {
  const kind = kindOf(tzz);
  const figure = figureIn(tzz);
  const isRun = kind >= Kind.straight && kind < Kind.bomb;
  const length = isRun ? Math.trunc((tzz % 1_000_000) / 10_000) : 1;
  const group = kind <= Kind.trioWithPair ? Math.min(3, kind) : BOMB;
  const size = isRun ? Math.min(3, kind - Kind.straight + 1) : group;
  return { seat, size, length, figure, wing: WINGS[kind] ?? 0, bomb: isBomb(tzz) ? tzz : 0 };
}

const copy = ({ groups, runs, bombs, cards }: Parts): Parts => ({
  groups: [groups[0], [...groups[1]], [...groups[2]], [...groups[3]]],
  runs: [...runs],
  bombs: [...bombs],
  cards,
});

const lowest = (groups: Counts, above: number): number => {
  for (let figure = above + 1; figure < groups.length; figure++) if (groups[figure]! > 0) return figure;
  return 0;
};
const highest = (groups: Counts): number => {
  for (let figure = groups.length - 1; figure >= LOWEST; figure--) if (groups[figure]! > 0) return figure;
  return 0;
};

/** Plays that it takes to get rid of these, at best. */
function turnsOf({ groups: [, singles, pairs, trios], runs, bombs }: Parts): number {
  let small = 0;
  let large = 0;
  for (let figure = LOWEST; figure < singles.length; figure++) {
    small += singles[figure]! + pairs[figure]!;
    large += trios[figure]!;
  }
  let wings = large;
  for (const run of runs) if (run.size === 3) wings += run.length;
  return large + runs.length + bombs.length + Math.max(0, small - wings);
}

/** Base scores that it costs to be beaten by this in the blood game. */
const priceOf = ({ size, length }: Aim): number => (size === BOMB || length > 1 ? 2 : 1);

class Thought {
  private aim: Aim | null = null;
  private bombs = 0;
  private money = 0;

  constructor(
    private readonly hands: Parts[],
    private readonly landlord: Seat,
    private turn: Seat,
    private readonly isFour: boolean,
  ) {}

  private isPartner(one: Seat, other: Seat): boolean {
    return this.landlord !== NOBODY && one !== other && one !== this.landlord && other !== this.landlord;
  }

  /** What it is worth to the seat when somebody has no cards left, with every bomb more. */
  finish(seat: Seat, aim: Aim | null): number {
    this.aim = aim;
    if (aim?.bomb && aim.seat === seat) this.bombs++;
    let last = this.hands.findIndex(({ cards }) => cards === 0);
    for (let moves = 0; last < 0 && moves < MOST_MOVES; moves++) {
      if (this.aim?.seat === this.turn) this.aim = null;
      const beaten = this.aim;
      const hand = this.hands[this.turn]!;
      if (this.aim) this.follow(hand, this.aim);
      else this.lead(hand);
      if (beaten && this.aim !== beaten) {
        if (this.turn === seat) this.money += priceOf(this.aim!);
        if (beaten.seat === seat) this.money -= priceOf(this.aim!);
      }
      if (hand.cards <= 0) last = this.turn;
      this.turn = (this.turn + 1) % this.hands.length;
    }
    if (last < 0) return 0;
    if (this.landlord === NOBODY) return this.money + this.placeWorth(seat, last);
    const isWon = last === seat || this.isPartner(seat, last);
    return (isWon ? 1 : -1) * (1 + 0.5 * this.bombs);
  }

  /** In the blood game: the first gets four base scores from the last, the second two. */
  private placeWorth(seat: Seat, first: Seat): number {
    if (seat === first) return 4;
    const own = this.hands[seat]!.cards;
    return this.hands.every(({ cards }, other) => other === seat || cards < own) ? -6 : 2;
  }

  /** The fewest cards that an opponent holds. */
  private get danger(): number {
    let fewest = 99;
    this.hands.forEach(({ cards }, seat) => {
      if (seat !== this.turn && !this.isPartner(seat, this.turn)) fewest = Math.min(fewest, cards);
    });
    return fewest;
  }

  private put(hand: Parts, size: number, figure: number, length = 1, wing = 0): void {
    hand.cards -= size * length + this.dropWings(hand, length, wing);
    this.aim = { seat: this.turn, size, length, figure, wing, bomb: 0 };
  }

  /** The lowest singles or pairs go with trios. */
  private dropWings(hand: Parts, count: number, wing: number): number {
    if (wing === 0) return 0;
    const groups = hand.groups[wing as 1 | 2];
    for (let left = count; left > 0; left--) {
      const figure = lowest(groups, 0);
      if (figure) groups[figure]!--;
      else this.split(hand, wing);
    }
    return count * wing;
  }

  /** Takes a single out of the lowest pair, or either out of the lowest trio. */
  private split({ groups }: Parts, size: number): void {
    for (let from = size + 1; from <= 3; from++) {
      const figure = lowest(groups[from]!, 0);
      if (!figure) continue;
      groups[from]![figure]!--;
      if (from - size > 0) groups[from - size]![figure]!++;
      return;
    }
  }

  private wingFor({ groups: [, singles, pairs] }: Parts, count: number): number {
    let few = 0;
    let two = 0;
    for (let figure = LOWEST; figure <= ACE; figure++) {
      few += singles[figure]!;
      two += pairs[figure]!;
    }
    if (!this.isFour && few >= count) return 1;
    return two >= count ? 2 : 0;
  }

  private putBomb(hand: Parts, above: number): boolean {
    const at = hand.bombs.findIndex(({ value }) => value > above);
    if (at < 0) return false;
    const [bomb] = hand.bombs.splice(at, 1);
    hand.cards -= bomb!.cards;
    this.bombs++;
    this.aim = { seat: this.turn, size: BOMB, length: 1, figure: 0, wing: 0, bomb: bomb!.value };
    return true;
  }

  private putRun(hand: Parts, run: Run, wing: number): void {
    hand.runs.splice(hand.runs.indexOf(run), 1);
    this.put(hand, run.size, run.figure, run.length, wing);
  }

  private lead(hand: Parts): void {
    const { groups, runs, bombs } = hand;
    const [, singles, pairs, trios] = groups;
    const turns = turnsOf(hand);
    if (bombs.length > 0 && turns <= 2 && this.putBomb(hand, 0)) return;
    const { danger } = this;
    let run: Run | undefined;
    for (const one of runs) if (!run || one.figure < run.figure) run = one;
    if (run) return this.putRun(hand, run, run.size === 3 ? this.wingFor(hand, run.length) : 0);
    const single = lowest(singles, 0);
    const pair = lowest(pairs, 0);
    const trio = lowest(trios, 0);
    if (trio && (trio <= 11 || turns <= 3 || (!single && !pair))) {
      trios[trio]!--;
      return this.put(hand, 3, trio, 1, this.wingFor(hand, 1));
    }
    const next = (this.turn + 1) % this.hands.length;
    const isGift = this.hands[next]!.cards === 1 && this.isPartner(next, this.turn);
    const usesPair = pair && !(isGift && single) && (!single || danger === 1 || (danger !== 2 && pair < single));
    if (usesPair) {
      const figure = danger === 2 ? highest(pairs) : pair;
      pairs[figure]!--;
      return this.put(hand, 2, figure);
    }
    if (single) {
      const figure = danger === 1 && !isGift ? highest(singles) : single;
      singles[figure]!--;
      return this.put(hand, 1, figure);
    }
    if (trio) {
      trios[trio]!--;
      return this.put(hand, 3, trio);
    }
    this.putBomb(hand, 0);
  }

  private follow(hand: Parts, aim: Aim): void {
    const turns = turnsOf(hand);
    const isPartners = this.isPartner(aim.seat, this.turn);
    const { danger } = this;
    const isUrgent = turns <= 2 || (!isPartners && danger <= 5);
    if (!aim.bomb && this.answer(hand, aim, isPartners, isUrgent, turns)) return;
    if (!isPartners && (turns <= 3 || danger <= 4)) this.putBomb(hand, aim.bomb);
  }

  private answer(hand: Parts, aim: Aim, isPartners: boolean, isUrgent: boolean, turns: number): boolean {
    const { size, length, figure, wing } = aim;
    if (size === BOMB || (isPartners && !isUrgent && (figure > 10 || length > 1 || size > 2))) return false;
    if (length > 1) {
      const run = hand.runs.find((one) => one.size === size && one.length === length && one.figure > figure);
      if (!run || (wing > 0 && !this.canWing(hand, length, wing))) return false;
      this.putRun(hand, run, wing);
      return true;
    }
    const groups = hand.groups[size as 1 | 2 | 3];
    const own = lowest(groups, figure);
    if (own) {
      const isDear = own >= TWO && figure < ACE - 2;
      if ((isDear || (isPartners && own > 13)) && !isUrgent && turns > 4) return false;
      if (wing > 0 && !this.canWing(hand, 1, wing)) return false;
      groups[own]!--;
      this.put(hand, size, own, 1, wing);
      return true;
    }
    if (isPartners || (!isUrgent && figure < ACE - 2)) return false;
    return this.breakUp(hand, size, figure);
  }

  private canWing({ groups }: Parts, count: number, wing: number): boolean {
    let have = 0;
    for (let size = wing; size <= 2; size++) for (const groupCount of groups[size]!) have += groupCount;
    return have >= count;
  }

  /** Takes a larger group apart. */
  private breakUp(hand: Parts, size: number, figure: number): boolean {
    for (let from = size + 1; from <= 3; from++) {
      const found = lowest(hand.groups[from]!, figure);
      if (!found) continue;
      hand.groups[from]![found]!--;
      hand.groups[from - size]![found]!++;
      this.put(hand, size, found);
      return true;
    }
    return false;
  }
}

/** One play to think about; null a pass. */
export interface Option {
  tzz: FeatureValue;
  /** What stays in the hand. */
  rest: Counts;
}

/** Deals what the seat has not seen. The landlord has the bottom cards that are still out. */
function dealOthers({ seat, counts, landlord, unseen, bottom }: SeatView, chance: () => number): Counts[] {
  const pool = [...unseen];
  for (let last = pool.length - 1; last > 0; last--) {
    const other = Math.floor(chance() * (last + 1));
    [pool[last], pool[other]] = [pool[other]!, pool[last]!];
  }
  return counts.map((count, other) => {
    const hand = noCards();
    if (other === seat) return hand;
    let left = count;
    if (other === landlord) {
      for (const figure of bottom) hand[figure]!++;
      left -= bottom.length;
    }
    for (; left > 0; left--) hand[pool.pop()!]!++;
    return hand;
  });
}

/** What each option is worth: 1 when it wins for sure, -1 when it loses, more with bombs; in the blood game base scores. */
export function foresee(view: SeatView, options: readonly Option[], times: number): number[] {
  const { seat, pattern, wild, landlord, toBeat, counts } = view;
  const chance = seeded(view.unseen.length * 1_000 + (toBeat?.tzz ?? 0) + view.cards[0]!);
  const own = options.map(({ rest }) => partsOf(rest, pattern, wild));
  const aims = options.map(({ tzz }) => (tzz ? aimOf(seat, tzz) : toBeat && aimOf(toBeat.seat, toBeat.tzz)));
  const sums = options.map(() => 0);
  for (let time = 0; time < times; time++) {
    const others = dealOthers(view, chance).map((hand) => partsOf(hand, pattern, wild));
    options.forEach(({ tzz }, i) => {
      const hands = others.map((parts, other) => copy(other === seat ? own[i]! : parts));
      const thought = new Thought(hands, landlord, (seat + 1) % counts.length, pattern === GamePattern.fourPlayers);
      const beats = toBeat && tzz ? priceOf(aims[i]!) : 0;
      sums[i]! += thought.finish(seat, aims[i] ?? null) + (landlord === NOBODY ? beats : 0);
    });
  }
  return sums.map((sum) => sum / times);
}

/** Not when somebody is out already: the two who are left play by habit. */
export const canForesee = ({ counts }: SeatView): boolean => !counts.includes(0);
