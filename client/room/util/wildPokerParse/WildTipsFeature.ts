import { apc } from '#client/framework/apc.ts';
import type { CardCode } from '#protocol/cards.ts';
import { PokerParse } from '../../main/poker/PokerParse.ts';

declare global {
  interface ApcMembers {
    WildTipsFeature: typeof WildTipsFeature;
  }
}

const ascending = (cards: readonly CardCode[]): CardCode[] => cards.toSorted((a, b) => a - b);

/** Functions on the figures of a hand. */
export const WildTipsFeature = {
  without: (cards: readonly CardCode[], figure: number): CardCode[] =>
    ascending(cards.filter((card) => PokerParse.getFigure(card) !== figure)),

  of: (cards: readonly CardCode[], figure: number): CardCode[] =>
    ascending(cards.filter((card) => PokerParse.getFigure(card) === figure)),

  figures: (cards: readonly CardCode[]): number[] => cards.map((card) => PokerParse.getFigure(card)),

  /** Groups the cards by figure, which is the index. */
  grouped(cards: readonly CardCode[]): CardCode[][] {
    const groups: CardCode[][] = [];
    for (const card of cards) (groups[PokerParse.getFigure(card)] ??= []).push(card);
    return groups;
  },
};

apc.defineVar('WildTipsFeature', WildTipsFeature);
