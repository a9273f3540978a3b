// Plays of one group of equal cards, with or without wings.

import { LITTLE_JOKER } from '../../mon/figures.ts';
import { VazEnum } from '../../VazPokerParse/VazFeature.ts';
import type { FeatureCard } from '../FeatureCard.ts';
import { Made, NO_PLAY, WildFeature } from './WildFeature.ts';

export class FeatureSingleCard extends WildFeature {
  protected readonly type = VazEnum.single;

  static override canBe(length: number): boolean {
    return length === 1;
  }

  protected match(centre: FeatureCard): number {
    return centre.noWildFig[0] ?? centre.getBigWild();
  }
}

/** Wild cards alone form a group only when they are of one kind. */
function groupFigure(centre: FeatureCard): number {
  if (centre.getJokerNumber() > 0 || centre.noWildFig.length > 1) return NO_PLAY;
  if (centre.noWildFig.length === 0 && !centre.isSingleWild()) return NO_PLAY;
  return centre.noWildFig[0] ?? centre.getBigWild();
}

export class FeaturePairCard extends WildFeature {
  protected readonly type = VazEnum.onePair;

  static override canBe(length: number): boolean {
    return length === 2;
  }

  protected match(centre: FeatureCard): number {
    return groupFigure(centre);
  }
}

export class FeatureTrioCard extends WildFeature {
  protected readonly type = VazEnum.trio;

  static override canBe(length: number): boolean {
    return length === 3;
  }

  protected match(centre: FeatureCard): number {
    return groupFigure(centre);
  }
}

export class FeatureTrioOneCard extends WildFeature {
  protected readonly type = VazEnum.trioWithSingle;

  static override canBe(length: number): boolean {
    return length === 4;
  }

  protected match(centre: FeatureCard): number {
    if (centre.getJokerNumber() > 1 || centre.noWildFig.length === 0) return NO_PLAY;
    const isBomb = centre.noWildFig.length === 1 && centre.getJokerNumber() === 0;
    return isBomb ? NO_PLAY : this.highestGroup(3);
  }
}

export class FeatureTrioPairCard extends WildFeature {
  protected readonly type = VazEnum.trioWithPair;

  static override canBe(length: number): boolean {
    return length === 5;
  }

  protected match(centre: FeatureCard): number {
    if (centre.getJokerNumber() > 0) return NO_PLAY;
    const [low, high, more] = centre.noWildFig;
    if (low === undefined || more !== undefined) return NO_PLAY;
    const count = centre.natural[low]!;
    if (high === undefined) {
      // With two wild figures these cards are a bomb.
      if (!centre.isNormalWild()) return NO_PLAY;
      return count >= 3 ? low : Math.max(low, centre.getBigWild());
    }
    if (centre.wildCount === 0 && count !== 2 && count !== 3) return NO_PLAY;
    return count > centre.natural[high]! ? low : high;
  }
}

export class FeatureFourTwoSingleCard extends WildFeature {
  protected readonly type = VazEnum.fourWithTwoSingle;

  static override canBe(length: number): boolean {
    return length === 6;
  }

  protected match(centre: FeatureCard): number {
    return centre.noWildFig.length > 1 ? this.highestGroup(4) : NO_PLAY;
  }
}

export class FeatureFourTwoPairCard extends WildFeature {
  protected readonly type = VazEnum.fourWithTwoPair;

  static override canBe(length: number): boolean {
    return length === 8;
  }

  protected match(centre: FeatureCard): number {
    if (centre.noWildFig.length < 2 || centre.getJokerNumber() > 0) return NO_PLAY;
    const { natural, noWildFig } = centre;
    return this.highestGroup(4, (four) => noWildFig.filter((one) => one !== four && natural[one]! % 2 === 1).length);
  }
}

/** Bombs have four cards; in the game with two wild figures up to twelve, and the longer one is stronger. */
export class FeatureBombCard extends WildFeature {
  protected readonly type = VazEnum.bomb;

  /** @outside */
  isRight(): boolean {
    return this.getFeature() > 0;
  }

  protected match(centre: FeatureCard, length: number): number {
    if (length < 4 || length > (centre.isNormalWild() ? 4 : 12) || centre.noWildFig.length > 1) return NO_PLAY;
    const figure = centre.noWildFig[0] ?? centre.getBigWild();
    return figure < LITTLE_JOKER ? figure : NO_PLAY;
  }

  protected override count(): number {
    return this.centre.isNormalWild() ? 1 : this.centre.cards.length;
  }

  protected override made(): number {
    if (this.centre.noWildFig.length > 0) return super.made();
    return this.centre.isSingleWild() ? Made.oneWild : Made.bothWilds;
  }
}

/** The little and the big joker. */
export class FeatureKingBombCard extends WildFeature {
  protected readonly type = VazEnum.jokePair;

  isKingBomb(): boolean {
    return this.getFeature() > 0;
  }

  protected match(centre: FeatureCard, length: number): number {
    return length === 2 && centre.cards[0]! + centre.cards[1]! === 330 ? 0 : NO_PLAY;
  }
}
