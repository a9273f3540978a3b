import { TWO, falling, rising } from '#client/room/util/mon/figures.ts';
import { VazMod } from '#client/room/util/mon/VazMod.ts';
import { VazEnum } from '#client/room/util/VazPokerParse/VazFeature.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { PokerParse } from './PokerParse.ts';

const LOWEST = 3;

/** Code of a wild card that is shown as this figure. */
const standIn = (figure: number): CardCode => figure * 10 + 5;

const standIns = (figure: number, count: number): CardCode[] => Array.from({ length: count }, () => standIn(figure));

/** Size of the equal groups in a run, by type of play. */
const RUN_SIZES = new Map<number, number>([
  [VazEnum.singleStraight, 1],
  [VazEnum.pairStraight, 2],
  [VazEnum.trioStraight, 3],
  [VazEnum.trioStraightWithSingle, 3],
  [VazEnum.trioStraightWithPair, 3],
]);

/** Size of the main group in a play with wings, by type of play. */
const BODY_SIZES = new Map<number, number>([
  [VazEnum.trioWithSingle, 3],
  [VazEnum.trioWithPair, 3],
  [VazEnum.fourWithTwoSingle, 4],
  [VazEnum.fourWithTwoPair, 4],
]);

const HAS_PAIRS: readonly number[] = [VazEnum.trioWithPair, VazEnum.fourWithTwoPair, VazEnum.trioStraightWithPair];

/** Turns a play into the cards to show: in the order of its pattern, with wild cards as the figures that they stand for. */
export class PokerTransform {
  /** Natural cards by figure, ascending. */
  private readonly natural: CardCode[][] = Array.from({ length: 18 }, () => []);
  /** The figures of the wild cards, ascending. */
  private readonly wild: number[] = [];

  constructor(
    readonly cards: readonly CardCode[],
    readonly featureValue: FeatureValue = 0,
    private readonly wildFigures: readonly number[] = [0, 0],
  ) {
    for (const card of [...cards].sort(rising)) {
      const figure = PokerParse.getFigure(card);
      if (wildFigures.includes(figure)) this.wild.push(figure);
      else this.natural[figure]!.push(card);
    }
  }

  /** Returns an empty list for a pass. */
  transForm(): CardCode[] {
    const { a: type, b: count, c: rest } = VazMod.resolveFeatureValue(this.featureValue);
    if (this.featureValue <= 0) return [];
    const figure = Math.trunc(rest / 10);
    const runSize = RUN_SIZES.get(type);
    if (runSize) return this.run(type, figure, count, runSize);
    const bodySize = BODY_SIZES.get(type);
    if (bodySize) return this.groupWithWings(type, figure, bodySize);
    return [...this.natural.flat().sort(falling), ...standIns(figure, this.wild.length)];
  }

  private groupWithWings(type: number, figure: number, size: number): CardCode[] {
    const own = this.natural[figure]!.toReversed();
    const lacking = Math.max(0, size - own.length);
    const others = this.natural.filter((cards, other) => cards.length > 0 && other !== figure);
    if (size === 4) others.reverse();
    const wings = others.flatMap((cards) => this.completed(type, cards));
    const body = [...standIns(figure, lacking), ...own];
    const spare = this.cards.length - body.length - wings.length;
    if (own.length > 0) return [...body, ...wings, ...standIns(Math.max(...this.wildFigures), spare)];
    return size === 3 ? [...wings, ...body] : [...body, ...wings, ...standIns(figure, spare)];
  }

  /** Completes a wing of one figure. Where pairs are needed, a wild card joins an odd card. */
  private completed(type: number, cards: CardCode[]): CardCode[] {
    const isOdd = HAS_PAIRS.includes(type) && cards.length % 2 === 1;
    return isOdd ? [...cards, standIn(PokerParse.getFigure(cards[0]!))] : cards;
  }

  private run(type: number, figure: number, count: number, size: number): CardCode[] {
    const start = this.runStart(type, figure, count);
    const inRun = (one: number): boolean => one >= start && one < start + count;
    const body: CardCode[] = [];
    for (let one = start + count - 1; one >= start; one--) {
      const own = this.natural[one]?.slice(0, size) ?? [];
      body.push(...standIns(one, size - own.length), ...own.reverse());
    }
    const wings = this.natural.map((cards, one) => (inRun(one) ? cards.slice(size) : cards));
    // The lowest wild cards are used first.
    const spare = this.wild.slice(body.filter((card) => card % 10 === 5).length);
    if (type === VazEnum.trioStraightWithPair) return [...body, ...pairUp(wings, spare)];
    return [...body, ...[...wings.flat(), ...spare.map(standIn)].sort(falling)];
  }

  /** A wing of three or four can change a plane's rank. This finds the run that the cards really contain. */
  private runStart(type: number, figure: number, count: number): number {
    if (type !== VazEnum.trioStraightWithSingle && type !== VazEnum.trioStraightWithPair) return figure;
    const above = Array.from({ length: TWO - count + 2 - figure }, (_, i) => figure + i);
    const below = Array.from({ length: figure - LOWEST }, (_, i) => figure - 1 - i);
    return [...above, ...below].find((start) => this.holdsPlane(type, start, count)) ?? figure;
  }

  private holdsPlane(type: number, start: number, count: number): boolean {
    const need = this.natural.map(({ length }, one) => {
      const inRun = one >= start && one < start + count;
      if (inRun && length < 3) return 3 - length;
      return HAS_PAIRS.includes(type) ? (inRun ? length - 3 : length) % 2 : 0;
    });
    return need.reduce((sum, lacking) => sum + lacking, 0) <= this.wild.length;
  }
}

/** The wings as pairs, highest first. A wild card joins each lone card; the wild cards that remain form pairs. */
function pairUp(wings: readonly CardCode[][], wild: readonly number[]): CardCode[] {
  const pairs: CardCode[][] = [];
  for (const cards of wings) {
    for (let i = 0; i < cards.length; i += 2) {
      const [first, second] = [cards[i]!, cards[i + 1]];
      pairs.push(second === undefined ? [first, standIn(PokerParse.getFigure(first))] : [second, first]);
    }
  }
  const used = wings.filter((cards) => cards.length % 2 === 1).length;
  for (let i = wild.length - 1; i > used; i -= 2) pairs.push(standIns(wild[i]!, 2));
  return pairs.sort((a, b) => b[0]! - a[0]!).flat();
}
