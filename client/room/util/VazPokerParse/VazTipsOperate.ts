import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { TWO, countFigures } from '../mon/figures.ts';
import type { Operate } from '../mon/Operate.ts';
import type { FinderEntry, TipsFeature } from '../mon/TipsFeature.ts';
import { VazMod } from '../mon/VazMod.ts';
import type { HintEntry } from '../rules.ts';
import { VazEnum } from './VazFeature.ts';

type Finder = (finders: TipsFeature, hand: CardCode[], threshold: FeatureValue, invincible: boolean) => FinderEntry[];

const byValue = (a: FinderEntry, b: FinderEntry): number => a.tzz - b.tzz;

/** Finds bombs, weakest first. */
const findBombs: Finder = (finders, hand, threshold) => finders.getBombAndJokerPair(hand, threshold)[0].sort(byValue);

/** Finders by type of play. Their order matters: a drag raises the first of the longest plays. */
const FINDERS: ReadonlyMap<number, Finder> = new Map<number, Finder>([
  [VazEnum.single, (finders, ...args) => finders.getAllSingle(...args)[0]],
  [
    VazEnum.onePair,
    (finders, hand, threshold, invincible) =>
      (invincible ? finders.getAllOnePair(hand, threshold, true) : finders.getAllOnePairEX(hand, threshold))[0],
  ],
  [VazEnum.trio, (finders, ...args) => finders.getAllTrio(...args)[0]],
  [VazEnum.trioWithSingle, (finders, ...args) => finders.getAllTrioWithSingleEx(...args)[0]],
  [VazEnum.trioWithPair, (finders, ...args) => finders.getAllTrioWithPairEx(...args)[0]],
  [VazEnum.singleStraight, (finders, ...args) => finders.getAllStraightEx(...args)[0]],
  [VazEnum.pairStraight, (finders, ...args) => finders.getAllPairStraightEx(...args)[0]],
  [VazEnum.trioStraight, (finders, ...args) => finders.getAllPlaneEx(...args)[0]],
  [VazEnum.trioStraightWithSingle, (finders, ...args) => finders.getAllPlaneWithSingleEx(...args)[0]],
  [VazEnum.trioStraightWithPair, (finders, ...args) => finders.getAllPlaneWithPairEx(...args)[0]],
  [VazEnum.bomb, findBombs],
  [VazEnum.fourWithTwoSingle, (finders, hand, threshold) => finders.getAllFourWithTwoSingleEx(hand, threshold)[0]],
  [VazEnum.fourWithTwoPair, (finders, hand, threshold) => finders.getAllFourWithTwoPairEx(hand, threshold)[0]],
]);

/** Hints of the last play's type, from which a tap on a card picks. Singles and straights are picked card by card. */
export function sameTypeHints(hints: readonly HintEntry[], last: FeatureValue): HintEntry[] {
  const type = VazMod.resolveFeatureValue(last).a;
  if (type === VazEnum.single || type === VazEnum.singleStraight) return [];
  return hints.filter(([, tzz]) => VazMod.resolveFeatureValue(tzz).a === type);
}

const FOURS: readonly number[] = [VazEnum.fourWithTwoSingle, VazEnum.fourWithTwoPair];

const KEPT = 1000;

/**
 * Order of the hints for a leading player: low costs come first. A play costs little when it leaves few other plays and has
 * low cards. Twos, jokers and bombs are kept for later.
 */
function leadCost(hand: readonly CardCode[], [cards, tzz]: HintEntry): number {
  const { a: type } = VazMod.resolveFeatureValue(tzz);
  const figures = cards.map(PokerParse.getFigure);
  if (type >= VazEnum.bomb || FOURS.includes(type) || Math.max(...figures) >= TWO) return KEPT;
  const played = countFigures(cards);
  const left = countFigures(hand).map((count, figure) => count - played[figure]!);
  const groups = (sizes: readonly number[]): number => left.filter((count) => sizes.includes(count)).length;
  const plays = left.filter((count) => count > 0).length - Math.min(groups([3]), groups([1, 2]));
  return 10 * plays + Math.min(...figures) - cards.length / 100;
}

/** Puts wasteful plays last: those with a joker over a low card, or with a two or a joker as a wing. */
function sparing(plays: readonly FinderEntry[]): FinderEntry[] {
  const isDear = ({ cards: [first, , , ...others] }: FinderEntry): boolean =>
    PokerParse.isJoker(first!) || others.some((card) => PokerParse.getFigure(card) >= TWO);
  return [...plays.filter((play) => !isDear(play)), ...plays.filter(isDear)];
}

/** Hints of the games without wild cards. */
export class VazTipsOperate {
  constructor(
    private readonly operate: Operate,
    private readonly finders: TipsFeature,
  ) {}

  getHintCardsType(hand: readonly CardCode[], lastTzz: FeatureValue, leading: boolean): HintEntry[] {
    const last = leading ? 0 : lastTzz;
    // Two bombs are one play, whichever of them counts as the wings.
    const seen = new Set<string>();
    const isNew = ([cards]: HintEntry): boolean => seen.size < seen.add([...cards].sort((a, b) => a - b).join()).size;
    const plays = (this.wholeHand(hand, last) ?? this.plays([...hand], last, true)).filter(isNew);
    if (last > 0) return plays;
    const costs = new Map(plays.map((play) => [play, leadCost(hand, play)]));
    return plays.sort((a, b) => costs.get(a)! - costs.get(b)!);
  }

  wiseHintCards(hand: readonly CardCode[], lastTzz: FeatureValue): HintEntry[] {
    return sameTypeHints(this.getHintCardsType(hand, lastTzz, false), lastTzz);
  }

  /** Returns the longest plays first. */
  getCards(selected: readonly CardCode[], lastTzz: FeatureValue, leading: boolean): HintEntry[] {
    const last = leading ? 0 : lastTzz;
    const plays = this.wholeHand(selected, last) ?? this.plays([...selected], last, false);
    return plays.sort(([a], [b]) => b.length - a.length);
  }

  /** When all cards form one play, no other is offered. */
  private wholeHand(hand: readonly CardCode[], last: FeatureValue): HintEntry[] | undefined {
    const cards = [...hand];
    const tzz = this.operate.getFeature(cards);
    return tzz > 0 && this.operate.compareTZZ(tzz, last) === 1 ? [[cards, tzz]] : undefined;
  }

  /** With `invincible`, a leading player is offered only whole groups. */
  private plays(hand: CardCode[], last: FeatureValue, invincible: boolean): HintEntry[] {
    const found =
      last > 0
        ? this.following(hand, last)
        : [...FINDERS.values()].flatMap((find) => find(this.finders, hand, 0, invincible));
    return found.filter(({ tzz }) => this.operate.compareTZZ(tzz, last) === 1).map(({ cards, tzz }) => [cards, tzz]);
  }

  /** Finds plays of the last play's type, then bombs. A bomb is broken only when no other play of the type exists. */
  private following(hand: CardCode[], last: FeatureValue): FinderEntry[] {
    const type = VazMod.resolveFeatureValue(last).a;
    const bombs = findBombs(this.finders, hand, last, false);
    const find = type < VazEnum.bomb ? FINDERS.get(type) : undefined;
    if (!find) return bombs;
    const from = (cards: CardCode[]): FinderEntry[] =>
      find(this.finders, cards, last, false).filter(({ tzz }) => this.operate.compareTZZ(tzz, last) === 1);
    const whole = from(this.finders.withoutBombs(hand));
    return [...sparing(whole.length > 0 ? whole : from(hand)), ...bombs];
  }
}
