import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { LITTLE_JOKER } from '../mon/figures.ts';
import { VazEnum } from '../VazPokerParse/VazFeature.ts';
import {
  FeatureBombCard,
  FeatureFourTwoPairCard,
  FeatureFourTwoSingleCard,
  FeatureKingBombCard,
  FeaturePairCard,
  FeatureSingleCard,
  FeatureTrioCard,
  FeatureTrioOneCard,
  FeatureTrioPairCard,
} from './feature/groups.ts';
import {
  FeaturePairStraightCard,
  FeatureSingleStraightCard,
  FeatureTrioStraightCard,
  FeatureTrioStraightPairCard,
  FeatureTrioStraightSingleCard,
} from './feature/runs.ts';
import { Made } from './feature/WildFeature.ts';
import type { WildFeature } from './feature/WildFeature.ts';
import { FeatureCard } from './FeatureCard.ts';

interface Recogniser {
  new (centre: FeatureCard): WildFeature;
  canBe(length: number): boolean;
}

/** The most cards that a player can hold. */
const LARGEST_HAND = 20;

/** The first row that fits decides. */
const PLAIN: readonly (readonly [type: number, recogniser: Recogniser])[] = [
  [VazEnum.single, FeatureSingleCard],
  [VazEnum.fourWithTwoSingle, FeatureFourTwoSingleCard],
  [VazEnum.fourWithTwoPair, FeatureFourTwoPairCard],
  [VazEnum.onePair, FeaturePairCard],
  [VazEnum.trio, FeatureTrioCard],
  [VazEnum.trioWithSingle, FeatureTrioOneCard],
  [VazEnum.trioWithPair, FeatureTrioPairCard],
  [VazEnum.singleStraight, FeatureSingleStraightCard],
  [VazEnum.pairStraight, FeaturePairStraightCard],
  [VazEnum.trioStraight, FeatureTrioStraightCard],
  [VazEnum.trioStraightWithSingle, FeatureTrioStraightSingleCard],
  [VazEnum.trioStraightWithPair, FeatureTrioStraightPairCard],
];

/** The rows that fit each number of cards, since a list of hints values hundreds of plays. */
const PLAIN_OF = Array.from({ length: LARGEST_HAND + 1 }, (_, length) => PLAIN.filter(([, one]) => one.canBe(length)));

/** Ways to make a bomb, weakest first, for bombs of one length. */
const BOMB_KINDS: readonly number[] = [Made.completed, Made.natural, Made.bothWilds, Made.oneWild];

const parse = (cards: readonly CardCode[], wildFigures: readonly number[]): FeatureCard =>
  new FeatureCard(cards, wildFigures[0], wildFigures[1]);

function plainFeature(centre: FeatureCard, wantedType: number): FeatureValue {
  for (const [type, Recogniser] of PLAIN_OF[centre.cards.length] ?? PLAIN) {
    const value = wantedType === 0 || wantedType === type ? new Recogniser(centre).getFeature() : 0;
    if (value > 0) return value;
  }
  return 0;
}

/** Recognises and compares plays in the games with wild cards. */
export class FeatureOperate {
  /** When following (`wantedType` above 0), only bombs, the joker pair and plays of that type are recognised. */
  static getCardsFeature(
    cards: readonly CardCode[],
    wantedType: number = 0,
    wildFigures: readonly number[] = [],
  ): FeatureValue {
    const centre = parse(cards, wildFigures);
    const bomb = new FeatureBombCard(centre).getFeature() || new FeatureKingBombCard(centre).getFeature();
    return bomb || plainFeature(centre, wantedType);
  }

  /** For hints: bombs are tested last, and only when they are wanted. */
  static getTzzForTips(
    cards: readonly CardCode[],
    wantedType: number = 0,
    wildFigures: readonly number[] = [],
  ): FeatureValue {
    const centre = parse(cards, wildFigures);
    const value = plainFeature(centre, wantedType);
    if (value > 0 || (wantedType !== 0 && wantedType !== VazEnum.bomb)) return value;
    return new FeatureBombCard(centre).getFeature();
  }

  /** Returns 1 when a beats b, -1 when it does not, 0 when they can't be compared. */
  static compareTZZ(a: FeatureValue = 0, b: FeatureValue = 0): number {
    if (b === 0) return a > 0 ? 1 : -1;
    const [mine, last] = [split(a), split(b)];
    const beats = (isMore: boolean): number => (isMore ? 1 : -1);
    if ([mine.type, last.type].some((type) => type === VazEnum.jokePair || type === 0))
      return beats(mine.type > last.type);
    if (mine.type !== last.type) {
      if (mine.type !== VazEnum.bomb && last.type !== VazEnum.bomb) return 0;
      return beats(mine.type === VazEnum.bomb);
    }
    if (mine.type !== VazEnum.bomb) return mine.count === last.count ? beats(mine.figure > last.figure) : 0;
    if (mine.count !== last.count) return beats(mine.count > last.count);
    if (mine.made !== last.made) return beats(BOMB_KINDS.indexOf(mine.made) > BOMB_KINDS.indexOf(last.made));
    return beats(mine.made === Made.bothWilds || mine.figure > last.figure);
  }

  /**
   * Returns the readings of four cards with wild cards: a bomb, then a trio with a single (-1 when it does not beat the last
   * play).
   */
  static moreTypeSelect(
    cards: readonly CardCode[],
    wantedType: number = 0,
    last: FeatureValue = 0,
    wildFigures: readonly number[] = [],
  ): FeatureValue[] {
    const centre = parse(cards, wildFigures);
    if (cards.length !== 4 || centre.wildCount === 0) return [];
    if (wantedType !== 0 && wantedType !== VazEnum.trioWithSingle) return [];
    const [figure, other] = centre.noWildFig;
    if (centre.wildCount < 3 && (other !== undefined || figure! >= LITTLE_JOKER)) return [];
    const bomb = new FeatureBombCard(centre).getFeature();
    const trio = new FeatureTrioOneCard(centre).getFeature();
    const shown = FeatureOperate.compareTZZ(trio, last) === 1 ? trio : -1;
    return [...(bomb > 0 ? [bomb] : []), ...(trio > 0 ? [shown] : [])];
  }
}

function split(value: FeatureValue): { type: number; count: number; figure: number; made: number } {
  return {
    type: Math.trunc(value / 1_000_000),
    count: Math.trunc((value % 1_000_000) / 10_000),
    figure: Math.trunc((value % 1000) / 10),
    made: value % 10,
  };
}
