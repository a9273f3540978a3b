import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { Operate } from '../mon/Operate.ts';
import { VazMod } from '../mon/VazMod.ts';
import type { PatternRow } from '../VazPokerParse/VazOperate.ts';
import {
  FoursomeBomb,
  FoursomeEnum,
  FoursomeJokerPair,
  FoursomePair,
  FoursomePairStraight,
  FoursomeSingle,
  FoursomeSingleStraight,
  FoursomeTrio,
  FoursomeTrioPair,
  FoursomeTrioStraight,
  FoursomeTrioStraightPair,
} from './FoursomeFeature.ts';

/** The first row that fits decides. */
const PATTERNS: readonly PatternRow[] = [
  [FoursomeEnum.single, FoursomeSingle.isSingle, FoursomeSingle.getFeature],
  [FoursomeEnum.onePair, FoursomePair.isPair, FoursomePair.getFeature],
  [FoursomeEnum.jokePair, FoursomeJokerPair.isJokerPair, FoursomeJokerPair.getFeature],
  [FoursomeEnum.trio, FoursomeTrio.isTrio, FoursomeTrio.getFeature],
  [FoursomeEnum.trioWithPair, FoursomeTrioPair.isTrioPair, FoursomeTrioPair.getFeature],
  [FoursomeEnum.bomb, FoursomeBomb.isBomb, FoursomeBomb.getFeature],
  [FoursomeEnum.singleStraight, FoursomeSingleStraight.isSingleStraight, FoursomeSingleStraight.getFeature],
  [FoursomeEnum.pairStraight, FoursomePairStraight.isPairStraight, FoursomePairStraight.getFeature],
  [FoursomeEnum.trioStraight, FoursomeTrioStraight.isTrioStraight, FoursomeTrioStraight.getFeature],
  [FoursomeEnum.trioStraightWithPair, FoursomeTrioStraightPair.isTrioStraightPair, FoursomeTrioStraightPair.getFeature],
];

/** Rules of the four-player game. A longer bomb beats any shorter one. */
export class FoursomeOperate extends Operate {
  /** Returns a value of `FoursomeEnum`, or 0. */
  judgeCardType(cards: CardCode[]): number {
    return PATTERNS.find(([, test]) => test(cards))?.[0] ?? 0;
  }

  getFeature(cards: CardCode[]): FeatureValue {
    return PATTERNS.find(([, test]) => test(cards))?.[2](cards) ?? 0;
  }

  compareTZZ(mine: FeatureValue, last: FeatureValue): number {
    const { a: type, b: count, c: rest } = VazMod.resolveFeatureValue(mine);
    const beaten = VazMod.resolveFeatureValue(last);
    if (beaten.a === 0 || type === FoursomeEnum.jokePair) return 1;
    if (type === beaten.a && count === beaten.b) return rest > beaten.c ? 1 : -1;
    if (type !== FoursomeEnum.bomb) return 0;
    if (type === beaten.a) return count > beaten.b ? 1 : -1;
    return type > beaten.a ? 1 : -1;
  }
}
