// A small neural network that rates a position after a play, for games with one deck and no wild cards. It was trained on
// millions of hands against itself (bench/train-bots.ts), and gets only what its seat can see.

import { BIG_JOKER, LITTLE_JOKER, LOWEST, count, below, highest, sortOut, type Counts } from './figures.ts';
import { isBombing, type Form } from './plays.ts';

/** The lowest single and the lowest pair of opponents that a seat has passed on; 0 for none. */
export type Refusals = [single: number, pair: number];

/** Notes that a seat has passed on an opponent's play of `size` cards. */
export function noteRefusal(refused: Refusals, { size, figure }: { size: number; figure: number }): void {
  if (size > 2) return;
  const before = refused[size - 1];
  if (!before || figure < before) refused[size - 1] = figure;
}

/** What a seat sees before it plays. */
export interface Scene {
  /** Cards of the other players. */
  unseen: Counts;
  /** The bottom cards that the landlord still holds; empty for the landlord's own view. */
  bottom: Counts;
  /** Number of cards of the next and the previous player, and the plays that they have passed on. */
  cards: readonly [next: number, previous: number];
  refused: readonly [next: Refusals, previous: Refusals];
  /** The play to beat, and whether it is the next player's rather than the previous one's. */
  aim: Form | null;
  isNexts: boolean;
}

/** Sizes of the two hidden layers. */
export const FIRST = 128;
export const SECOND = 32;

const FIGURES = BIG_JOKER - LOWEST + 1;
const KINDS = 10;
const LENGTHS = 12;
const MOST_CARDS = 20;

// Each input of the network is a fact with a number. Only the facts that are true are passed.
let facts = 0;
const block = (size: number): number => (facts += size) - size;
const OWN = block(FIGURES * 4);
const UNSEEN = block(FIGURES * 4);
const BOTTOM = block(FIGURES);
const CARDS = block(2 * (MOST_CARDS + 1));
/** The play on the table, by its owner: this seat, the next one, the previous one. */
const AIM = block(3 * (KINDS + FIGURES + LENGTHS));
const TURNS = block(16);
const LOSERS = block(12);
const SAFE = block(3 * 4);
const BOMBS = block(5);
const REFUSED = block(4 * FIGURES);

/** Offsets of the network's parts in the array of weights. */
export const BIAS = facts * FIRST;
export const MIDDLE = BIAS + FIRST;
export const MIDDLE_BIAS = MIDDLE + FIRST * SECOND;
export const LAST = MIDDLE_BIAS + SECOND;
export const SIZE = LAST + SECOND + 1;

function kindOf({ size, length, wing }: Form): number {
  if (size === 4) return wing ? 8 : 9;
  if (length > 1) return 4 + size;
  return wing ? 4 : size;
}

function tellScene({ unseen, bottom, cards, refused }: Scene): number[] {
  const told = cards.map((some, other) => CARDS + other * (MOST_CARDS + 1) + some);
  for (let figure = LOWEST; figure <= BIG_JOKER; figure++) {
    const at = figure - LOWEST;
    if (unseen[figure]) told.push(UNSEEN + at * 4 + unseen[figure]! - 1);
    if (bottom[figure]) told.push(BOTTOM + at);
  }
  refused.flat().forEach((figure, at) => {
    if (figure) told.push(REFUSED + at * FIGURES + figure - LOWEST);
  });
  return told;
}

/** The figures of which the other players have at least one card, two, three and four. */
function groupsIn(counts: Counts): [ones: number, twos: number, threes: number, fours: number] {
  const groups: [number, number, number, number] = [0, 0, 0, 0];
  counts.forEach((some, figure) => {
    for (let n = 0; n < some; n++) groups[n]! |= 1 << figure;
  });
  return groups;
}

const JOKERS = (1 << LITTLE_JOKER) | (1 << BIG_JOKER);

export class Judge {
  /** The latest inputs: of the scene, and of the play. */
  common: number[] = [];
  own: number[] = [];
  readonly first = new Float64Array(FIRST);
  readonly second = new Float64Array(SECOND);
  private readonly base = new Float64Array(FIRST);
  private scene!: Scene;
  private groups = groupsIn([]);

  constructor(readonly net: Float64Array) {}

  /** Sets the scene. Call it once per turn, before `weigh`. */
  look(scene: Scene): void {
    this.scene = scene;
    this.groups = groupsIn(scene.unseen);
    this.common = tellScene(scene);
    this.base.set(this.net.subarray(BIAS, MIDDLE));
    this.add(this.common, this.base);
  }

  /** The chance to win after this play or, with null, after a pass: 0 to 1. */
  weigh(play: Form | null, rest: Counts): number {
    this.own = this.tellRest(rest);
    this.tellAim(play);
    this.first.set(this.base);
    this.add(this.own, this.first);
    return this.conclude();
  }

  private tellRest(rest: Counts): number[] {
    const told: number[] = [];
    const loose = [...rest];
    let bombs = 0;
    for (let figure = LOWEST; figure <= BIG_JOKER; figure++) {
      const some = rest[figure]!;
      if (some > 0) told.push(OWN + (figure - LOWEST) * 4 + some - 1);
      if (some < 4) continue;
      bombs++;
      loose[figure] = 0;
    }
    if (rest[LITTLE_JOKER] && rest[BIG_JOKER]) {
      bombs++;
      loose[LITTLE_JOKER] = loose[BIG_JOKER] = 0;
    }
    const { turns, singles, pairs, trios, runs } = sortOut(loose);
    const [ones, twos, threes] = this.groups;
    let wings = count(trios);
    for (const run of runs) if (run.size === 3) wings += run.length;
    const small = count(singles & below(highest(ones))) + count(pairs & below(highest(twos))) - wings;
    /** Plays that an opponent may beat. */
    const losers = Math.max(0, small) + count(trios & below(highest(threes))) + runs.length;
    told.push(TURNS + turns, LOSERS + Math.min(11, losers), BOMBS + bombs);
    return told;
  }

  private tellAim(play: Form | null): void {
    const aim = play ?? this.scene.aim!;
    const owner = play ? 0 : this.scene.isNexts ? 1 : 2;
    const at = AIM + owner * (KINDS + FIGURES + LENGTHS);
    const [ones, , , fours] = this.groups;
    const canBomb = fours > 0 || (ones & JOKERS) === JOKERS;
    const isSafe = isBombing(aim) || highest(this.groups[Math.min(3, aim.size) - 1]!) <= aim.figure;
    this.own.push(
      at + kindOf(aim),
      at + KINDS + aim.figure - LOWEST,
      at + KINDS + FIGURES + aim.length - 1,
      SAFE + owner * 4 + (canBomb ? 2 : 0) + (isSafe ? 1 : 0),
    );
  }

  /** Adds the weights of these facts to the first layer. Four at a time is twice as fast. */
  add(told: readonly number[], sums: Float64Array): void {
    const { net } = this;
    let i = 0;
    for (; i + 3 < told.length; i += 4) {
      const a = told[i]! * FIRST;
      const b = told[i + 1]! * FIRST;
      const c = told[i + 2]! * FIRST;
      const d = told[i + 3]! * FIRST;
      for (let j = 0; j < FIRST; j++) sums[j]! += net[a + j]! + net[b + j]! + (net[c + j]! + net[d + j]!);
    }
    for (; i < told.length; i++) {
      const at = told[i]! * FIRST;
      for (let j = 0; j < FIRST; j++) sums[j]! += net[at + j]!;
    }
  }

  /** Computes the chance from the first layer. Negative values count as 0 (ReLU). */
  conclude(): number {
    const { net, first, second } = this;
    for (let k = 0; k < SECOND; k++) second[k] = net[MIDDLE_BIAS + k]!;
    for (let j = 0; j < FIRST; j++) {
      const value = (first[j] = Math.max(0, first[j]!));
      if (value === 0) continue;
      const at = MIDDLE + j * SECOND;
      for (let k = 0; k < SECOND; k++) second[k]! += value * net[at + k]!;
    }
    let result = net[LAST + SECOND]!;
    for (let k = 0; k < SECOND; k++) {
      second[k] = Math.max(0, second[k]!);
      result += second[k]! * net[LAST + k]!;
    }
    return 1 / (1 + Math.exp(-result));
  }
}
