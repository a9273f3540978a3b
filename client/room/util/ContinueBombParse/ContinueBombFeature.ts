import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { ACE, groupByFigure, rising } from '../mon/figures.ts';
import { VazMod } from '../mon/VazMod.ts';
import { VazEnum } from '../VazPokerParse/VazFeature.ts';

/** Bombs and joker bombs share one ranking: 41 to 151, weakest first. */
export const ContinueBombEnum = {
  ...VazEnum,
  twoJoker: 51,
  twoBomb: 61,
  threeJoker: 71,
  threeBomb: 81,
  fourJoker: 91,
  fourBomb: 101,
  fiveJoker: 111,
  fiveBomb: 121,
  sixJoker: 131,
  sevenJoker: 141,
  eightJoker: 151,
} as const;

/** Types of a run, by its number of bombs, from one. */
const BOMB_TYPES = [
  ContinueBombEnum.bomb,
  ContinueBombEnum.twoBomb,
  ContinueBombEnum.threeBomb,
  ContinueBombEnum.fourBomb,
  ContinueBombEnum.fiveBomb,
];

/** Types of a joker bomb, by its number of jokers, from two. */
export const JOKER_TYPES: readonly number[] = [
  ContinueBombEnum.twoJoker,
  ContinueBombEnum.threeJoker,
  ContinueBombEnum.fourJoker,
  ContinueBombEnum.fiveJoker,
  ContinueBombEnum.sixJoker,
  ContinueBombEnum.sevenJoker,
  ContinueBombEnum.eightJoker,
];

/** One to five bombs of consecutive figures. The twos form a bomb only alone. */
export class ContinueBomb {
  /** Sorts the list. */
  static isBomb(cards: CardCode[]): { ok: boolean; bombCount: number; startFig: number } {
    const none = { ok: false, bombCount: 0, startFig: 0 };
    if (cards.length === 0 || cards.length % 4 !== 0) return none;
    cards.sort(rising);
    if (PokerParse.isJoker(cards.at(-1)!)) return none;
    const groups = groupByFigure(cards);
    const startFig = PokerParse.getFigure(cards[0]!);
    const isRun = groups.every((group, i) => group.length === 4 && PokerParse.getFigure(group[0]!) === startFig + i);
    if (!isRun || (groups.length > 1 && startFig + groups.length - 1 > ACE)) return none;
    return { ok: true, bombCount: groups.length, startFig };
  }

  static getFeature(cards: CardCode[]): FeatureValue {
    const { bombCount, startFig } = ContinueBomb.isBomb(cards);
    return ContinueBomb.getFeatureFromInfo(bombCount, startFig);
  }

  /** Returns 0 for a run that has no type. */
  static getFeatureFromInfo(bombCount: number, startFig: number): FeatureValue {
    const type = ContinueBomb.getFeatureHead(bombCount);
    return type ? VazMod.calcFeatureValue(type, bombCount, startFig) : 0;
  }

  static getFeatureHead(bombCount: number): number | undefined {
    return BOMB_TYPES[bombCount - 1];
  }
}

/** Joker bombs have two to eight jokers. Only their number counts. */
export class ContinueKingBomb {
  static isKingBomb(cards: readonly CardCode[]): { ok: boolean; sCount: number; bCount: number } {
    const ok = cards.length >= 2 && cards.length <= 8 && cards.every(PokerParse.isJoker);
    if (!ok) return { ok, sCount: 0, bCount: 0 };
    const sCount = cards.filter(PokerParse.isLittleJoker).length;
    return { ok, sCount, bCount: cards.length - sCount };
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    const { ok, sCount, bCount } = ContinueKingBomb.isKingBomb(cards);
    return ok ? ContinueKingBomb.getFeatureFromInfo(sCount, bCount) : 0;
  }

  static getFeatureFromInfo(sCount: number, bCount: number): FeatureValue {
    const type = ContinueKingBomb.getKingBombHead(sCount + bCount);
    return type ? VazMod.calcFeatureValue(type, bCount, sCount) : 0;
  }

  static getKingBombHead(jokers: number): number | undefined {
    return JOKER_TYPES[jokers - 2];
  }
}
