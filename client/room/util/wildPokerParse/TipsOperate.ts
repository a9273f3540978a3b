import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { compose } from '../mon/figures.ts';
import { VazMod } from '../mon/VazMod.ts';
import type { HintEntry } from '../rules.ts';
import { VazEnum } from '../VazPokerParse/VazFeature.ts';
import { sameTypeHints } from '../VazPokerParse/VazTipsOperate.ts';
import { Made } from './feature/WildFeature.ts';
import { FeatureOperate } from './FeatureOperate.ts';
import {
  TipsAllBombCard,
  TipsAllFourTwoPairCard,
  TipsAllFourTwoSingleCard,
  TipsAllJokePairCard,
  TipsAllPairCard,
  TipsAllSingleCard,
  TipsAllTrioCard,
  TipsAllTrioPairCard,
  TipsAllTrioSingleCard,
} from './tips/groups.ts';
import {
  TipsAllPairStraightCard,
  TipsAllPlane,
  TipsAllSingleStraightCard,
  TipsAllTrioStraightPairCard,
  TipsAllTrioStraightSingleCard,
} from './tips/runs.ts';
import { TipsCard, typeOf } from './TipsCard.ts';

const byLength = (a: HintEntry, b: HintEntry): number => b[0].length - a[0].length;

const isPlain = ([, tzz]: HintEntry): boolean => tzz % 10 === Made.natural;

const isFourWithTwo = (type: number): boolean => type === VazEnum.fourWithTwoSingle || type === VazEnum.fourWithTwoPair;

/** The hints of the games with wild cards. */
export class TipsOperate {
  static getCardsTips(
    hand: readonly CardCode[],
    lastTzz: FeatureValue,
    leading: boolean,
    wildFigures: readonly number[],
  ): HintEntry[] {
    const centre = new TipsCard(hand, ...wildFigures);
    if (leading || lastTzz === 0) return withAll(centre, 0, TipsOperate._newResult(leads(centre), 0));
    const hints = withAll(centre, lastTzz, TipsOperate._newResult(follows(centre, lastTzz), lastTzz));
    return hints.length > 0 ? hints : lastResort(centre, lastTzz);
  }

  /**
   * Sorts the hints. Plays without wild cards come first, as found; then the others by type, each type in reverse. Bombs
   * follow the plays of the last play's type, since they double the stake.
   */
  static _newResult(list: readonly HintEntry[], last: FeatureValue): HintEntry[] {
    const lastType = VazMod.resolveFeatureValue(last).a;
    const bombsFirst = isFourWithTwo(lastType);
    const rank = (entry: HintEntry): number => {
      const type = typeOf(entry);
      // Shorter bombs come first.
      if (type !== VazEnum.bomb) return type;
      return (bombsFirst ? 0 : type) + entry[0].length / 100;
    };
    const wild = list.filter((entry) => !isPlain(entry)).reverse();
    const ranks = new Map(wild.map((entry) => [entry, rank(entry)]));
    wild.sort((one, other) => ranks.get(one)! - ranks.get(other)!);
    const sorted = [...list.filter(isPlain), ...wild];
    const isAnswer = (entry: HintEntry): boolean => typeOf(entry) === lastType;
    return last === 0 || bombsFirst
      ? sorted
      : [...sorted.filter(isAnswer), ...sorted.filter((entry) => !isAnswer(entry))];
  }

  /** Returns the hints of the last play's type, for a tap on one card. */
  static wiseHintCards_laizi(
    hand: readonly CardCode[],
    lastTzz: FeatureValue,
    wildFigures: readonly number[],
  ): HintEntry[] {
    return sameTypeHints(TipsOperate.getCardsTips(hand, lastTzz, false, wildFigures), lastTzz);
  }

  /** Returns the plays within the cards of a drag. */
  static getCards(
    selection: readonly CardCode[],
    lastTzz: FeatureValue,
    leading: boolean,
    wildFigures: readonly number[],
  ): HintEntry[] {
    const centre = new TipsCard(selection, ...wildFigures);
    if (leading || lastTzz === 0) return withAll(centre, 0, dragged(centre)).sort(byLength);
    const type = VazMod.resolveFeatureValue(lastTzz).a;
    const jokers = new TipsAllJokePairCard(centre).getAllJokePairCards();
    // Jokers may be the wings of a plane.
    if (jokers.length > 0 && type !== VazEnum.trioStraightWithSingle) return jokers;
    const plays =
      type === VazEnum.single
        ? new TipsAllSingleCard(centre).getAllSingleCards(lastTzz, false)
        : sameType(centre, lastTzz);
    return withAll(centre, lastTzz, [...plays, ...bombs(centre, lastTzz)]);
  }

  /**
   * Returns the cards to raise after a drag, for every rule set. The continuous-bomb game lists its plays longest first, so
   * that the first one counts.
   */
  static getFinalPoker(list: HintEntry[], last: FeatureValue = 0): CardCode[] {
    if (last === 0) return list[0]?.[0] ?? [];
    list.sort(byLength);
    const longest = list[0]?.[0] ?? [];
    if (list.some(([cards]) => cards.length !== longest.length)) return longest;
    const isBomb = VazMod.resolveFeatureValue(last).a === VazEnum.bomb;
    const beats = (entry: HintEntry): boolean =>
      isBomb && typeOf(entry) === VazEnum.bomb ? FeatureOperate.compareTZZ(entry[1], last) === 1 : entry[1] > last;
    const ordered = [...list.filter(isPlain), ...list.filter((entry) => !isPlain(entry))];
    return ordered.find(beats)?.[0] ?? longest;
  }

  /** Returns the cards of the highest or the lowest play of a type. @outside */
  static getFinal(type: number, entries: readonly HintEntry[], isHighest: boolean): CardCode[] {
    const ordered = entries.filter((entry) => typeOf(entry) === type).sort((a, b) => a[1] - b[1]);
    return ordered.at(isHighest ? -1 : 0)?.[0] ?? [];
  }
}

function bombs(centre: TipsCard, last: FeatureValue): HintEntry[] {
  const finder = new TipsAllBombCard(centre);
  return finder.getAllBomb(finder.getAllBombOfFour(last), last);
}

function leads(centre: TipsCard): HintEntry[] {
  const fours = new TipsAllBombCard(centre).getAllBombOfFour(0);
  return [
    ...new TipsAllSingleCard(centre).getAllSingleFormTipsAll(0),
    ...new TipsAllPairCard(centre).getAllPairCards(0),
    ...new TipsAllTrioCard(centre).getAllTrioCards(0),
    ...new TipsAllTrioSingleCard(centre).getAllTrioSingleCards(0),
    ...new TipsAllTrioPairCard(centre).getAllTrioPairCards(0),
    ...new TipsAllSingleStraightCard(centre).getAllStraight(0),
    ...new TipsAllPairStraightCard(centre).getAllPairStraight(0),
    ...new TipsAllPlane(centre)._getAllPlane(0),
    ...new TipsAllTrioStraightSingleCard(centre).getWithSingleFormPlane(0),
    ...new TipsAllTrioStraightPairCard(centre).getAllPlaneWithPair(0),
    ...bombs(centre, 0),
    ...new TipsAllJokePairCard(centre).getAllJokePairCards(),
    ...new TipsAllFourTwoSingleCard(centre).getAllFourTwoSingleCards(fours, 0),
    ...new TipsAllFourTwoPairCard(centre).getAllFourTwoPair(fours, 0),
  ];
}

/** Finds the plays of the last play's type that beat it. */
function sameType(centre: TipsCard, last: FeatureValue): HintEntry[] {
  const fours = (): HintEntry[] => new TipsAllBombCard(centre).getAllBombOfFour(last);
  switch (VazMod.resolveFeatureValue(last).a) {
    case VazEnum.single:
      return new TipsAllSingleCard(centre).getAllSingleFormTipsAll(last);
    case VazEnum.onePair:
      return new TipsAllPairCard(centre).getAllPairCards(last);
    case VazEnum.trio:
      return new TipsAllTrioCard(centre).getAllTrioCards(last);
    case VazEnum.trioWithSingle:
      return new TipsAllTrioSingleCard(centre).getAllTrioSingleCards(last);
    case VazEnum.trioWithPair:
      return new TipsAllTrioPairCard(centre).getAllTrioPairCards(last);
    case VazEnum.fourWithTwoSingle:
      return new TipsAllFourTwoSingleCard(centre).getAllFourTwoSingleCards(fours(), last);
    case VazEnum.fourWithTwoPair:
      return new TipsAllFourTwoPairCard(centre).getAllFourTwoPair(fours(), last);
    case VazEnum.singleStraight:
      return new TipsAllSingleStraightCard(centre).getAllStraight(last, true);
    case VazEnum.pairStraight:
      return new TipsAllPairStraightCard(centre).getAllPairStraight(last, true);
    case VazEnum.trioStraight:
      return new TipsAllPlane(centre)._getAllPlane(last);
    case VazEnum.trioStraightWithSingle:
      return new TipsAllTrioStraightSingleCard(centre).getAllPlaneWithSingle(last);
    case VazEnum.trioStraightWithPair:
      return new TipsAllTrioStraightPairCard(centre).getAllPlaneWithPair(last);
    default:
      return [];
  }
}

function follows(centre: TipsCard, last: FeatureValue): HintEntry[] {
  if (VazMod.resolveFeatureValue(last).a === VazEnum.jokePair) return [];
  return [...sameType(centre, last), ...bombs(centre, last), ...new TipsAllJokePairCard(centre).getAllJokePairCards()];
}

/** Adds the play of all cards. The finders may miss it, since they use few wild cards. */
function withAll(centre: TipsCard, last: FeatureValue, plays: HintEntry[]): HintEntry[] {
  if (plays.some(([cards]) => cards.length === centre.cards.length)) return plays;
  const type = VazMod.resolveFeatureValue(last).a;
  const tzz = FeatureOperate.getCardsFeature(centre.cards, type, centre.wildFigures);
  return FeatureOperate.compareTZZ(tzz, last) === 1 ? [...plays, [[...centre.cards], tzz]] : plays;
}

/**
 * Tries all combinations of up to four cards. The finders always mix the two kinds of wild cards, so they miss the pair of
 * aces in two aces and a ten, all wild.
 */
function lastResort(centre: TipsCard, last: FeatureValue): HintEntry[] {
  if (centre.cards.length > 4) return [];
  const type = VazMod.resolveFeatureValue(last).a;
  return [1, 2, 3, 4]
    .flatMap((count) => compose(centre.cards, count))
    .map((cards): HintEntry => [cards, FeatureOperate.getCardsFeature(cards, type, centre.wildFigures)])
    .filter(([, tzz]) => FeatureOperate.compareTZZ(tzz, last) === 1);
}

function dragged(centre: TipsCard): HintEntry[] {
  const withPairs = new TipsAllTrioStraightPairCard(centre).getAllPlaneWithPair(0);
  const withSingles = new TipsAllTrioStraightSingleCard(centre).getAllPlaneWithSingle(0);
  const longest = (list: readonly HintEntry[]): number => Math.max(0, ...list.map(([cards]) => cards.length));
  const pairs = new TipsAllPairStraightCard(centre).getAllPairStraight(0, true);
  const isPairs = pairs.length > 0 && Math.abs(longest(pairs) - centre.cards.length) < 3;
  const fours = new TipsAllBombCard(centre).getAllBombOfFour(0);
  return [
    ...(longest(withPairs) >= longest(withSingles) ? withPairs : withSingles),
    ...new TipsAllPlane(centre)._getAllPlane(0),
    ...(isPairs ? pairs : new TipsAllSingleStraightCard(centre).getAllStraight(0, true)),
    ...bombs(centre, 0),
    ...new TipsAllFourTwoPairCard(centre).getAllFourTwoPair(fours, 0),
    ...new TipsAllFourTwoSingleCard(centre).getAllFourTwoSingleCards(fours, 0),
    ...new TipsAllTrioPairCard(centre).getAllTrioPairCards(0),
    ...new TipsAllTrioSingleCard(centre).getAllTrioSingleCards(0),
    ...new TipsAllTrioCard(centre).getAllTrioCards(0),
    ...new TipsAllPairCard(centre).getAllPairCards(0),
    ...new TipsAllJokePairCard(centre).getAllJokePairCards(),
    ...new TipsAllSingleCard(centre).getAllSingleCards(0),
  ];
}
