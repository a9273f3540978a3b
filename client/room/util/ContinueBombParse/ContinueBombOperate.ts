import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { Operate, isRefused } from '../mon/Operate.ts';
import { VazMod } from '../mon/VazMod.ts';
import type { RoomSettings } from '../rules.ts';
import { VazEnum } from '../VazPokerParse/VazFeature.ts';
import { CLASSIC_PATTERNS } from '../VazPokerParse/VazOperate.ts';
import { ContinueBomb, ContinueBombEnum, ContinueKingBomb, JOKER_TYPES } from './ContinueBombFeature.ts';

const CLASSIC_BOMBS: readonly number[] = [VazEnum.bomb, VazEnum.jokePair];
const PLAIN_PATTERNS = CLASSIC_PATTERNS.filter(([type]) => !CLASSIC_BOMBS.includes(type));

/** Rules of the continuous-bomb game: the classic plays, with runs of bombs and bombs of two to eight jokers. */
export class ContinueBombOperate extends Operate {
  constructor(private readonly room: RoomSettings) {
    super();
  }

  /** Only the two kinds of bombs have a value here. May sort the list. */
  judgeCardType(cards: CardCode[]): { type: number; tzz: FeatureValue } {
    const tzz = ContinueKingBomb.getFeature(cards) || ContinueBomb.getFeature(cards);
    if (tzz > 0) return { type: VazMod.resolveFeatureValue(tzz).a, tzz };
    return { type: PLAIN_PATTERNS.find(([, test]) => test(cards))?.[0] ?? 0, tzz: 0 };
  }

  getFeature(cards: CardCode[]): FeatureValue {
    const { type, tzz } = this.judgeCardType(cards);
    if (tzz > 0 || isRefused(type, this.room)) return tzz;
    return PLAIN_PATTERNS.find(([plain]) => plain === type)?.[2](cards) ?? 0;
  }

  compareTZZ(mine: FeatureValue, last: FeatureValue): number {
    const { a: type, b: count, c: rest } = VazMod.resolveFeatureValue(mine);
    const beaten = VazMod.resolveFeatureValue(last);
    if (beaten.a === 0) return 1;
    if (JOKER_TYPES.includes(type)) return type > beaten.a ? 1 : 0;
    if (type >= ContinueBombEnum.bomb) return mine > last ? 1 : 0;
    if (type === beaten.a && count === beaten.b) return rest > beaten.c ? 1 : -1;
    return 0;
  }
}
