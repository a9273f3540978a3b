import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { Operate, isRefused } from '../mon/Operate.ts';
import { VazMod } from '../mon/VazMod.ts';
import type { RoomSettings } from '../rules.ts';
import {
  Bomb,
  FourTwoPair,
  FourTwoSingle,
  JokerPair,
  Pair,
  PairStraight,
  Single,
  SingleStraight,
  Trio,
  TrioPair,
  TrioSingle,
  TrioStraight,
  TrioStraightPair,
  TrioStraightSingle,
  VazEnum,
} from './VazFeature.ts';

export type PatternRow = readonly [
  type: number,
  test: (cards: CardCode[]) => boolean,
  value: (cards: CardCode[]) => FeatureValue,
];

/** The first row that fits decides. */
export const CLASSIC_PATTERNS: readonly PatternRow[] = [
  [VazEnum.single, Single.isSingle, Single.getFeature],
  [VazEnum.onePair, Pair.isPair, Pair.getFeature],
  [VazEnum.jokePair, JokerPair.isJokerPair, JokerPair.getFeature],
  [VazEnum.trio, Trio.isTrio, Trio.getFeature],
  [VazEnum.trioWithSingle, TrioSingle.isTrioSingle, TrioSingle.getFeature],
  [VazEnum.trioWithPair, TrioPair.isTrioPair, TrioPair.getFeature],
  [VazEnum.bomb, Bomb.isBomb, Bomb.getFeature],
  [VazEnum.fourWithTwoSingle, FourTwoSingle.isFourTwoSingle, FourTwoSingle.getFeature],
  [VazEnum.fourWithTwoPair, FourTwoPair.isFourTwoPair, FourTwoPair.getFeature],
  [VazEnum.singleStraight, SingleStraight.isSingleStraight, SingleStraight.getFeature],
  [VazEnum.pairStraight, PairStraight.isPairStraight, PairStraight.getFeature],
  [VazEnum.trioStraight, TrioStraight.isTrioStraight, TrioStraight.getFeature],
  [VazEnum.trioStraightWithPair, TrioStraightPair.isTrioStraightPair, TrioStraightPair.getFeature],
  [VazEnum.trioStraightWithSingle, TrioStraightSingle.isTrioStraightSingle, TrioStraightSingle.getFeature],
];

/** Rules of the classic game, and of the games that share them. */
export class VazOperate extends Operate {
  constructor(private readonly room: RoomSettings) {
    super();
  }

  /** Returns a value of `VazEnum`, or 0. */
  judgeCardType(cards: CardCode[]): number {
    return CLASSIC_PATTERNS.find(([, test]) => test(cards))?.[0] ?? 0;
  }

  getFeature(cards: CardCode[]): FeatureValue {
    const pattern = CLASSIC_PATTERNS.find(([, test]) => test(cards));
    return pattern && !isRefused(pattern[0], this.room) ? pattern[2](cards) : 0;
  }

  compareTZZ(mine: FeatureValue, last: FeatureValue): number {
    const { a: type, b: count, c: rest } = VazMod.resolveFeatureValue(mine);
    const beaten = VazMod.resolveFeatureValue(last);
    if (beaten.a === 0 || type === VazEnum.jokePair) return 1;
    if (type === beaten.a && count === beaten.b) return rest > beaten.c ? 1 : -1;
    if (type !== beaten.a && type === VazEnum.bomb) return type > beaten.a ? 1 : -1;
    return 0;
  }
}
