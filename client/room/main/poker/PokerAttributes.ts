import type { CardCode } from '#protocol/cards.ts';
import { PokerParse } from './PokerParse.ts';

/** A card as it is shown. */
export class PokerAttributes {
  /** Card code; 0 for none. */
  pokerValue: CardCode = 0;
  /** The figure that a wild card stands for; 0 when the card is not shown as wild. */
  wildValue = 0;

  setPokerValue(code: CardCode): void {
    this.pokerValue = code;
  }

  getPokerValue(): CardCode {
    return this.pokerValue;
  }

  setWildValue(figure: number): void {
    this.wildValue = figure;
  }

  getWildValue(): number {
    return this.wildValue;
  }

  isWild(): boolean {
    return this.wildValue > 0;
  }

  getFigure(): number {
    return PokerParse.getFigure(this.pokerValue);
  }

  getPattern(): number {
    return PokerParse.getPattern(this.pokerValue);
  }

  reset(): void {
    this.pokerValue = 0;
    this.wildValue = 0;
  }
}
