// Finds the plays that a hand can make when no card is wild. Each rule set has its own subclass.

import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { VazEnum } from '../VazPokerParse/VazFeature.ts';
import { ACE, TWO, groupByFigure } from './figures.ts';
import type { Operate } from './Operate.ts';
import { VazMod } from './VazMod.ts';

export interface FinderEntry<Cards = CardCode[]> {
  cards: Cards;
  tzz: FeatureValue;
}

/** The plays, and the rest of the hand (empty where a finder does not tell it). */
export type FinderResult<Cards = CardCode[]> = [entries: FinderEntry<Cards>[], rest: CardCode[]];

const figureOf = (cards: readonly CardCode[]): number => PokerParse.getFigure(cards[0]!);

/**
 * Finders list the plays whose value is above `threshold`; 0 lets every play pass. With `invincible` they keep groups whole:
 * no trio cut from a bomb, no pair from a trio, no single from either.
 */
export abstract class TipsFeature {
  constructor(protected readonly operate: Operate) {}

  abstract getAllBomb(hand: CardCode[], threshold: FeatureValue): FinderResult;

  abstract getAllJokePair(hand: CardCode[], threshold?: FeatureValue): FinderResult;

  getBombAndJokerPair(hand: CardCode[], threshold: FeatureValue): FinderResult {
    const [bombs, others] = this.getAllBomb(hand, threshold);
    const [jokers, rest] = this.getAllJokePair(others, threshold);
    return [[...bombs, ...jokers], rest];
  }

  /** Finds lone cards, then the first card of each pair and of each trio. */
  getAllSingle(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    const groups = this.groups(hand);
    const plain = this.getAllJokePair(groups.filter((group) => group.length === 1).flat())[1];
    const singles = plain.map((card) => [card]);
    if (invincible) return [this.above(singles, threshold), []];
    for (const size of [2, 3])
      singles.push(...groups.filter((group) => group.length === size).map((group) => [group[0]!]));
    return [this.above(singles, threshold), plain];
  }

  /** Same, but each entry has the bare card. @outside */
  getAllSingleEx(hand: CardCode[], threshold: FeatureValue): FinderResult<CardCode> {
    const [singles, plain] = this.getAllSingle(hand, threshold);
    return [singles.map(({ cards, tzz }) => ({ cards: cards[0]!, tzz })), plain];
  }

  getAllOnePair(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    const groups = this.groups(hand);
    const pairs = groups.filter((group) => group.length === 2);
    const cut = invincible ? [] : groups.filter((group) => group.length === 3).map((group) => group.slice(0, 2));
    return this.withRest(hand, this.above([...pairs, ...cut], threshold));
  }

  /** Finds pairs for following. Jokers that form a joker play stay together. */
  getAllOnePairEX(hand: CardCode[], threshold: FeatureValue): FinderResult {
    const others = this.getAllJokePair(hand)[1];
    const whole = this.groups(others).filter((group) => group.length > 2);
    return [this.getAllOnePair(others, threshold)[0], VazMod.getRemainCards(others, whole.flat())];
  }

  /** Finds whole trios, then those cut from bombs. */
  getAllTrio(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    const trios = this.groups(hand).filter((group) => group.length === 3);
    const cut = invincible ? [] : this.getAllBomb(hand, 0)[0].map(({ cards }) => cards.slice(0, 3));
    return this.withRest(hand, this.above([...trios, ...cut], threshold));
  }

  getAllTrioEx(hand: CardCode[], threshold: FeatureValue): FinderResult {
    return [this.getAllTrio(hand, threshold, true)[0], []];
  }

  getAllTrioWithSingleEx(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    const [trios, others] = this.getAllTrio(invincible ? this.withoutBombs(hand) : [...hand], 0);
    let rest = invincible ? this.getAllOnePair(others, 0, true)[1] : others;
    if (rest.length === 0) {
      if (invincible) return [[], []];
      rest = hand;
    }
    const singles = this.getAllSingle(rest, 0, invincible)[0].flatMap(({ cards }) => cards);
    const kickers = singles.length > 0 ? singles : rest;
    const plays = trios.flatMap(({ cards }) =>
      kickers.filter((card) => PokerParse.getFigure(card) !== figureOf(cards)).map((card) => [...cards, card]),
    );
    return [this.above(plays, threshold), []];
  }

  /** Finds each trio with the first pair of another figure. */
  getAllTrioWithPairEx(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    const from = invincible ? this.withoutBombs(hand) : [...hand];
    const pairs = this.getAllOnePair(from, 0, invincible)[0];
    const plays: CardCode[][] = [];
    for (const { cards } of this.getAllTrio(from, 0, invincible)[0]) {
      const pair = pairs.find((one) => figureOf(one.cards) !== figureOf(cards));
      if (!pair) break;
      plays.push([...cards, ...pair.cards]);
    }
    return [this.above(plays, threshold), []];
  }

  /** @outside */
  getAllBombEx(hand: CardCode[], threshold: FeatureValue): FinderResult {
    return hand.length < 4 ? [[], hand] : [this.getBombAndJokerPair(hand, threshold)[0], []];
  }

  getAllStraightEx(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    return this.withRest(hand, this.above(this.runs(hand, 1, 5, invincible), threshold));
  }

  getAllPairStraightEx(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    return this.withRest(hand, this.above(this.runs(hand, 2, 3, invincible), threshold));
  }

  getAllPlaneEx(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    return this.withRest(hand, this.above(this.runs(hand, 3, 2, invincible), threshold));
  }

  getAllPlaneWithSingleEx(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    return [this.planesWithWings(hand, VazEnum.trioStraightWithSingle, threshold, invincible), []];
  }

  getAllPlaneWithPairEx(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    return [this.planesWithWings(hand, VazEnum.trioStraightWithPair, threshold, invincible), []];
  }

  getAllFourWithTwoSingleEx(hand: CardCode[], threshold: FeatureValue): FinderResult {
    return [this.withWings(hand, this.fours(hand), VazEnum.fourWithTwoSingle, threshold), []];
  }

  getAllFourWithTwoPairEx(hand: CardCode[], threshold: FeatureValue): FinderResult {
    return [this.withWings(hand, this.fours(hand), VazEnum.fourWithTwoPair, threshold), []];
  }

  isInBomb(code: CardCode, entries: readonly FinderEntry[]): boolean {
    return entries.some(({ cards }) => cards.includes(code));
  }

  /** @outside */
  isInCards(code: CardCode, entries: readonly FinderEntry[]): boolean {
    return this.isInBomb(code, entries);
  }

  withoutBombs(hand: CardCode[]): CardCode[] {
    return this.getAllBomb([...hand], 0)[1];
  }

  protected groups(hand: CardCode[]): CardCode[][] {
    return groupByFigure(hand);
  }

  protected above(plays: readonly CardCode[][], threshold: FeatureValue): FinderEntry[] {
    return plays.map((cards) => ({ cards, tzz: this.operate.getFeature(cards) })).filter(({ tzz }) => tzz > threshold);
  }

  protected withRest(hand: CardCode[], entries: FinderEntry[]): FinderResult {
    const used = entries.flatMap(({ cards }) => cards);
    return [entries, VazMod.getRemainCards(hand, used)];
  }

  /** Finds all runs of at least `least` neighbouring figures with `size` cards each. */
  private runs(hand: CardCode[], size: number, least: number, invincible: boolean, highest = ACE): CardCode[][] {
    const groups = this.groups(hand).filter(
      (group) => group.length >= size && figureOf(group) <= highest && !(invincible && group.length > 3),
    );
    const runs: CardCode[][] = [];
    for (let start = 0; start < groups.length; start++) {
      const run: CardCode[] = [];
      for (let end = start; end < groups.length; end++) {
        if (figureOf(groups[end]!) !== figureOf(groups[start]!) + end - start) break;
        run.push(...groups[end]!.slice(0, size));
        if (end - start + 1 >= least) runs.push([...run]);
      }
    }
    return runs;
  }

  private planesWithWings(hand: CardCode[], type: number, threshold: FeatureValue, invincible: boolean): FinderEntry[] {
    const from = invincible ? this.withoutBombs(hand) : hand;
    // With pairs a plane may reach the two.
    const highest = type === VazEnum.trioStraightWithPair ? TWO : ACE;
    return this.withWings(from, this.runs(from, 3, 2, invincible, highest), type, threshold);
  }

  private fours(hand: CardCode[]): CardCode[][] {
    return this.groups(hand).filter((group) => group.length === 4);
  }

  /** Adds to each run of trios, or to each four, the wings that the hand can best spare. */
  private withWings(hand: CardCode[], bodies: CardCode[][], type: number, threshold: FeatureValue): FinderEntry[] {
    const size = type === VazEnum.trioStraightWithPair || type === VazEnum.fourWithTwoPair ? 2 : 1;
    return bodies.flatMap((body) => {
      const wings = wingsOf(VazMod.getRemainCards(hand, body), size);
      const count = body.length === 4 ? 2 : body.length / 3;
      // A whole trio among the wings can turn the cards into another play. Then the wings come from more figures.
      const choices = [wings, wings.toSorted((a, b) => a.depth - b.depth)];
      const plays = choices.map((choice) => [...body, ...choice.slice(0, count).flatMap(({ cards }) => cards)]);
      const isType = ({ tzz }: FinderEntry): boolean => VazMod.resolveFeatureValue(tzz).a === type;
      return this.above(plays, threshold).filter(isType).slice(0, 1);
    });
  }
}

interface Wing {
  cards: CardCode[];
  /** Number of wings of the same figure that come before it. */
  depth: number;
}

/** Singles or pairs, in the order in which a hand can spare them: lone cards, pairs, trios, twos, jokers, bombs. */
function wingsOf(rest: readonly CardCode[], size: number): Wing[] {
  const cost = (group: readonly CardCode[]): number => {
    if (group.length > 3) return 6;
    if (PokerParse.isJoker(group[0]!)) return 5;
    return figureOf(group) === TWO ? 4 : group.length;
  };
  return groupByFigure(rest)
    .sort((a, b) => cost(a) - cost(b))
    .flatMap((group) =>
      Array.from({ length: Math.trunc(group.length / size) }, (_, depth) => ({
        cards: group.slice(depth * size, (depth + 1) * size),
        depth,
      })),
    );
}
