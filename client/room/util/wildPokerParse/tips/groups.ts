// Hints for groups of equal cards, with or without wings. Plays with natural cards come first, then those with the fewest
// wild cards.

import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { LITTLE_JOKER, rising } from '../../mon/figures.ts';
import type { HintEntry } from '../../rules.ts';
import { VazEnum } from '../../VazPokerParse/VazFeature.ts';
import { Made } from '../feature/WildFeature.ts';
import { FeatureOperate } from '../FeatureOperate.ts';
import { TipsCard, byValue } from '../TipsCard.ts';

const madeOf = ([, tzz]: HintEntry): number => tzz % 10;

export class TipsAllSingleCard {
  constructor(private readonly centre: TipsCard) {}

  /** Finds natural singles; with `split`, also from pairs and trios. */
  getAllSingleCards(last: FeatureValue, split = true): HintEntry[] {
    return this.centre.getSameCardsThree(last, 1, split);
  }

  /** Finds lone cards. When following and none beats the last play, also cards of pairs and trios, and finally any card. */
  getAllSingleFormTipsAll(last: FeatureValue): HintEntry[] {
    if (last === 0) return this.eliminate(this.centre.getSameCardsThree(0, 1, false, true));
    const lone = this.centre.getSameCardsThree(last, 1);
    const split = lone.length > 0 ? lone : this.centre.getSameCardsThree(last, 1, true);
    return this.eliminate(split.length > 0 ? split : this.centre.getSameCardsThree(last, 1, true, true));
  }

  /** Leaves out the two jokers, which are worth more together than as singles. */
  eliminate(entries: HintEntry[]): HintEntry[] {
    const others = entries.filter(([cards]) => !cards.some(PokerParse.isJoker));
    return entries.length - others.length === 2 ? others : entries;
  }
}

export class TipsAllPairCard {
  constructor(private readonly centre: TipsCard) {}

  /** Takes pairs from trios only when there are no others. */
  getAllPairCards(last: FeatureValue): HintEntry[] {
    const isSplit = this.centre.getSameCardsThree(last, 2).length === 0;
    return this.getAllPairCardsForHaveFiltter(last, isSplit);
  }

  /** With `split`, also takes pairs from trios. */
  getAllPairCardsForHaveFiltter(last: FeatureValue, split = false): HintEntry[] {
    return [
      ...this.centre.getSameCardsThree(last, 2, split),
      ...this.centre.getCombinationWithWildNew(last, 2),
      ...this.centre.getCombinationOnlyWildNew(last, 2),
    ];
  }
}

export class TipsAllTrioCard {
  constructor(private readonly centre: TipsCard) {}

  getAllTrioCards(last: FeatureValue): HintEntry[] {
    return [
      ...this.centre.getSameCardsThree(last, 3),
      ...this.centre.getCombinationWithWildNew(last, 3),
      ...this.centre.getCombinationOnlyWildNew(last, 3),
    ];
  }
}

/** Sorts by the number of wild cards, up to three. With four the cards are worth more as a bomb. */
function sortForWildCount(entries: HintEntry[], centre: TipsCard): HintEntry[] {
  const wilds = ([cards]: HintEntry): number => cards.filter((card) => centre.isWildCard(card)).length;
  return [0, 1, 2, 3].flatMap((count) => entries.filter((entry) => wilds(entry) === count).sort(byValue));
}

export class TipsAllTrioSingleCard {
  constructor(private readonly centre: TipsCard) {}

  getAllTrioSingleCards(last: FeatureValue): HintEntry[] {
    const found: HintEntry[] = [];
    const values = new Set<FeatureValue>();
    for (const [trio] of new TipsAllTrioCard(this.centre).getAllTrioCards(0)) {
      for (const entry of this._getTrueFinal(trio, last)) {
        if (madeOf(entry) === Made.completed && values.has(entry[1])) continue;
        found.push(entry);
        values.add(entry[1]);
      }
    }
    return sortForWildCount(found, this.centre);
  }

  /** Adds each lone card to the trio. Only when none fits, adds the lowest card of a pair or more. */
  private _getTrueFinal(trio: CardCode[], last: FeatureValue): HintEntry[] {
    const kickers = new Map<number, { card: CardCode; isLone: boolean }>();
    for (const card of this.centre.getScreenCards(trio).sort(rising)) {
      const figure = Math.min(PokerParse.getFigure(card), LITTLE_JOKER);
      const kicker = kickers.get(figure);
      if (kicker) kicker.isLone = false;
      else kickers.set(figure, { card, isLone: true });
    }
    const found: HintEntry[] = [];
    const ordered = [...kickers.values()].sort((a, b) => Number(b.isLone) - Number(a.isLone));
    for (const { card, isLone } of ordered) {
      if (!isLone && found.length > 0) break;
      const entry = this.centre.checkTzzForTips([...trio, card], VazEnum.trioWithSingle, last);
      if (entry) found.push(entry);
    }
    return found;
  }
}

export class TipsAllTrioPairCard {
  constructor(private readonly centre: TipsCard) {}

  getAllTrioPairCards(last: FeatureValue): HintEntry[] {
    const found = new Map<string, HintEntry>();
    for (const [trio] of new TipsAllTrioCard(this.centre).getAllTrioCards(0)) {
      const rest = new TipsCard(this.centre.getScreenCards(trio), ...this.centre.wildFigures);
      for (const [pair] of new TipsAllPairCard(rest).getAllPairCards(0)) {
        const entry = this.centre.checkTzzForTips([...trio, ...pair], VazEnum.trioWithPair, last);
        if (entry && !found.has(entry[0].join())) found.set(entry[0].join(), entry);
      }
    }
    return sortForWildCount([...found.values()], this.centre);
  }
}

/** Ways to make a bomb, weakest first, for bombs of one length. */
const BOMB_ORDER: readonly number[] = [Made.completed, Made.natural, Made.bothWilds, Made.oneWild];

const LONGEST_BOMB = 12;

export class TipsAllBombCard {
  constructor(private readonly centre: TipsCard) {}

  getAllBombOfFour(last: FeatureValue): HintEntry[] {
    return [...this.centre.getSameCardsThree(last, 4), ...this.withWild(last, 4)];
  }

  /** Returns the fours and, in the game with two wild figures, the longer bombs; weakest first. */
  getAllBomb(fours: readonly HintEntry[], last: FeatureValue): HintEntry[] {
    const bombs = [...fours];
    const longest = this.centre.hasTwoWilds() ? Math.min(LONGEST_BOMB, this.centre.cards.length) : 0;
    for (let size = 5; size <= longest; size++) bombs.push(...this.withWild(last, size));
    return this._sortBomb(bombs);
  }

  private withWild(last: FeatureValue, size: number): HintEntry[] {
    return [...this.centre.getCombinationWithWildNew(last, size), ...this.centre.getCombinationOnlyWildNew(last, size)];
  }

  private _sortBomb(bombs: HintEntry[]): HintEntry[] {
    const kind = (entry: HintEntry): number => BOMB_ORDER.indexOf(madeOf(entry));
    return bombs.sort((a, b) => a[0].length - b[0].length || kind(a) - kind(b));
  }
}

export class TipsAllJokePairCard {
  constructor(private readonly centre: TipsCard) {}

  getAllJokePairCards(): HintEntry[] {
    const jokers = [160, 170];
    if (!jokers.every((joker) => this.centre.cards.includes(joker))) return [];
    return [[jokers, FeatureOperate.getCardsFeature(jokers)]];
  }
}

/** Joins neighbours in the list to wings, one for each pair of figures. `isWing` can refuse them. */
function neighbours(groups: readonly CardCode[][], isWing: (cards: CardCode[]) => boolean): CardCode[][] {
  const wings = new Map<string, CardCode[]>();
  for (let i = 1; i < groups.length; i++) {
    const cards = [...groups[i - 1]!, ...groups[i]!];
    const key = cards.map(PokerParse.getFigure).join();
    if (isWing(cards) && !wings.has(key)) wings.set(key, cards);
  }
  return [...wings.values()];
}

export class TipsAllFourTwoSingleCard {
  constructor(private readonly centre: TipsCard) {}

  getAllFourTwoSingleCards(fours: readonly HintEntry[], last: FeatureValue): HintEntry[] {
    const isWing = (cards: CardCode[]): boolean =>
      !cards.every(PokerParse.isJoker) && !cards.every((card) => this.centre.isWildCard(card));
    const plays = fours.flatMap(([four]) => {
      const rest = this.centre.getScreenCards(four).map((card) => [card]);
      return neighbours(rest, isWing).map((wing) => [...four, ...wing]);
    });
    return this.centre.checkTzz(plays, VazEnum.fourWithTwoSingle, last);
  }
}

export class TipsAllFourTwoPairCard {
  constructor(private readonly centre: TipsCard) {}

  getAllFourTwoPair(fours: readonly HintEntry[], last: FeatureValue): HintEntry[] {
    const isWing = (cards: CardCode[]): boolean => !cards.every((card) => this.centre.isWildCard(card));
    const plays = fours.flatMap(([four]) => {
      // Here, pairs of a wild figure count like any others.
      const rest = new TipsCard(this.centre.getScreenCards(four));
      const pairs = new TipsAllPairCard(rest).getAllPairCardsForHaveFiltter(0).map(([cards]) => cards);
      return neighbours(pairs, isWing).map((wing) => [...four, ...wing]);
    });
    return this.centre.checkTzz(plays, VazEnum.fourWithTwoPair, last);
  }
}
