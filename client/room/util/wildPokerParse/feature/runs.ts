// Plays of consecutive figures.

import { ACE, TWO } from '../../mon/figures.ts';
import { VazEnum } from '../../VazPokerParse/VazFeature.ts';
import type { FeatureCard } from '../FeatureCard.ts';
import { NO_PLAY, WildFeature } from './WildFeature.ts';

const THREE = 3;

abstract class RunFeature extends WildFeature {
  protected override count(): number {
    return this.centre.cards.length / this.size;
  }

  protected abstract readonly size: number;
}

/** The lowest figure of a run. Wild cards fill the gaps, then extend the run upwards to the ace, then downwards. */
function runFigure({ natural, noWildFig, cards, wildCount }: FeatureCard, size: number): number {
  const groups = cards.length / size;
  if (noWildFig.length === 1 && wildCount > 0) return NO_PLAY;
  const low = noWildFig[0] ?? 0;
  const high = noWildFig.at(-1) ?? 0;
  if (high > ACE || high - low >= groups || noWildFig.some((figure) => natural[figure]! > size)) return NO_PLAY;
  return Math.min(low, ACE + 1 - groups);
}

export class FeatureSingleStraightCard extends RunFeature {
  protected readonly type = VazEnum.singleStraight;
  protected readonly size = 1;

  static override canBe(length: number): boolean {
    return length >= 5 && length <= 12;
  }

  protected match(centre: FeatureCard): number {
    return runFigure(centre, 1);
  }
}

export class FeaturePairStraightCard extends RunFeature {
  protected readonly type = VazEnum.pairStraight;
  protected readonly size = 2;

  static override canBe(length: number): boolean {
    return length >= 6 && length % 2 === 0;
  }

  protected match(centre: FeatureCard): number {
    return runFigure(centre, 2);
  }
}

export class FeatureTrioStraightCard extends RunFeature {
  protected readonly type = VazEnum.trioStraight;
  protected readonly size = 3;

  static override canBe(length: number): boolean {
    return length >= 6 && length % 3 === 0;
  }

  protected match(centre: FeatureCard): number {
    return runFigure(centre, 3);
  }
}

/** Number of wild cards that a run of trios needs. */
function trioCost({ natural }: FeatureCard, start: number, trios: number): number {
  let cost = 0;
  for (let figure = start; figure < start + trios; figure++) cost += Math.max(0, 3 - natural[figure]!);
  return cost;
}

/** A plane with single cards as wings. Any cards can be wings. */
export class FeatureTrioStraightSingleCard extends RunFeature {
  protected readonly type = VazEnum.trioStraightWithSingle;
  protected readonly size = 4;

  static override canBe(length: number): boolean {
    return length >= 8 && length % 4 === 0;
  }

  protected match(centre: FeatureCard, length: number): number {
    const { noWildFig, wildCount } = centre;
    const trios = length / 4;
    const starts = noWildFig.filter((figure) => figure <= ACE);
    if (wildCount === 0) {
      const isRun = (start: number): boolean => start + trios - 1 <= ACE && trioCost(centre, start, trios) === 0;
      return starts.find(isRun) ?? NO_PLAY;
    }
    if (noWildFig.length < 2) return NO_PLAY;
    if (starts.length === 0) return this.wildTrios(centre, trios);
    const start = starts.findLast((figure) => trioCost(centre, this.fit(figure, trios), trios) <= wildCount);
    return start === undefined ? NO_PLAY : this.fit(start, trios);
  }

  /** A run that would pass the ace moves down, so that it ends there. */
  private fit(start: number, trios: number): number {
    return Math.min(start, ACE + 1 - trios);
  }

  /** Three wild cards of each kind form two trios, with twos or jokers as wings. */
  private wildTrios({ wild: { sky, floor } }: FeatureCard, trios: number): number {
    const isRun = Math.abs(sky.num - floor.num) === 1 && Math.max(sky.num, floor.num) < TWO;
    return isRun && trios === 2 && sky.count === 3 && floor.count === 3 ? Math.min(sky.num, floor.num) : NO_PLAY;
  }
}

export class FeatureTrioStraightPairCard extends RunFeature {
  protected readonly type = VazEnum.trioStraightWithPair;
  protected readonly size = 5;

  /** The natural figures with cards left for the pairs when the run starts here. */
  getLeftPairsValue(start: number): number[] {
    const end = start + this.centre.cards.length / 5;
    const { natural, noWildFig } = this.centre;
    return noWildFig.filter((figure) => figure < start || figure >= end || natural[figure]! > 3);
  }

  static override canBe(length: number): boolean {
    return length >= 10 && length % 5 === 0;
  }

  protected match(centre: FeatureCard, length: number): number {
    if (centre.getJokerNumber() > 0) return NO_PLAY;
    const { natural, noWildFig, wildCount } = centre;
    const trios = length / 5;
    if (wildCount === 0) {
      const start = noWildFig.find((figure) => natural[figure] === 3) ?? TWO;
      const isPlay = noWildFig.every((one) => natural[one] === (one >= start && one < start + trios ? 3 : 2));
      return isPlay && start + trios - 1 <= ACE && trioCost(centre, start, trios) === 0 ? start : NO_PLAY;
    }
    if (noWildFig.length < 2) return NO_PLAY;
    const starts = noWildFig
      .filter((figure) => figure <= ACE && natural[figure] !== 4)
      .map((figure) => this.lowest(figure, trios));
    return starts.findLast((start) => start >= THREE && this.hasPairs(start, trios)) ?? NO_PLAY;
  }

  /** Returns the lowest start of a run with this figure: it extends up to the ace or to a four, then downwards. */
  private lowest(figure: number, trios: number): number {
    let end = figure;
    while (end - figure + 1 < trios && end < ACE && this.centre.natural[end + 1] !== 4) end++;
    return end + 1 - trios;
  }

  /** Each card counts once. A four in the run leaves one card, which needs a wild card to form a pair. */
  private hasPairs(start: number, trios: number): boolean {
    const inRun = (figure: number): boolean => figure >= start && figure < start + trios;
    const left = (figure: number): number => this.centre.natural[figure]! - (inRun(figure) ? 3 : 0);
    const odd = this.getLeftPairsValue(start).filter((figure) => left(figure) % 2 === 1).length;
    return trioCost(this.centre, start, trios) + odd <= this.centre.wildCount;
  }
}
