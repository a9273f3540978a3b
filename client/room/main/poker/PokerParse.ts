import type { CardCode } from '#protocol/cards.ts';

export interface WildTest {
  isWild: boolean;
  /** The matching wild figure, or 0. */
  wildNum: number;
  /** Index of the match in the list (0 sky, 1 floor), or the list's length without a match. */
  wildTag: number;
}

/** Reads card codes. */
export class PokerParse {
  static getFigure(code: CardCode): number {
    if (code >= 170) return 17;
    return Math.trunc(code / 10);
  }

  /** The suit, 1 to 4. 5 is the little joker or a wild card shown as another figure, 6 the big joker. */
  static getPattern(code: CardCode): number {
    if (PokerParse.isBigJoker(code)) return 6;
    return PokerParse.isLittleJoker(code) ? 5 : code % 10;
  }

  static isJoker(code: CardCode): boolean {
    return code >= 160;
  }

  static isBigJoker(code: CardCode): boolean {
    return code >= 170;
  }

  static isLittleJoker(code: CardCode): boolean {
    return code >= 160 && code < 170;
  }

  static isWildCard(code: CardCode, wildFigures: readonly number[]): WildTest {
    const figure = PokerParse.getFigure(code);
    const tag = wildFigures.indexOf(figure);
    if (tag < 0) return { isWild: false, wildNum: 0, wildTag: wildFigures.length };
    return { isWild: true, wildNum: figure, wildTag: tag };
  }
}
