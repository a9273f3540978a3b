import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { VazMod } from '../mon/VazMod.ts';
import type { HintEntry } from '../rules.ts';
import { VazTipsOperate } from '../VazPokerParse/VazTipsOperate.ts';
import { ContinueBombEnum } from './ContinueBombFeature.ts';

const { trioStraight, trioStraightWithSingle, trioStraightWithPair } = ContinueBombEnum;
const PLANES: readonly number[] = [trioStraight, trioStraightWithSingle, trioStraightWithPair];
const { twoBomb, threeBomb, fourBomb, fiveBomb } = ContinueBombEnum;
const RUNS: readonly number[] = [twoBomb, threeBomb, fourBomb, fiveBomb];

const isOneOf = (types: readonly number[], [, tzz]: HintEntry): boolean =>
  types.includes(VazMod.resolveFeatureValue(tzz).a);

/** The hints of the continuous-bomb game. */
export class ContinueBombTipsOperate extends VazTipsOperate {
  /** A drag over a run of bombs and other cards means the run, not the longer plane that would break it. */
  override getCards(selected: readonly CardCode[], lastTzz: FeatureValue, leading: boolean): HintEntry[] {
    const plays = super.getCards(selected, lastTzz, leading);
    const run = plays.find((play) => isOneOf(RUNS, play));
    return run && isOneOf(PLANES, plays[0]!) ? [run, ...plays.filter((play) => play !== run)] : plays;
  }
}
