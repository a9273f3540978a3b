// Hints for runs. A run takes natural cards where the hand has them, and the lowest wild cards elsewhere.

import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { ACE, compose } from '../../mon/figures.ts';
import { VazMod } from '../../mon/VazMod.ts';
import type { HintEntry } from '../../rules.ts';
import { VazEnum } from '../../VazPokerParse/VazFeature.ts';
import { TipsCard, byValue } from '../TipsCard.ts';
import { TipsAllPairCard } from './groups.ts';

const THREE = 3;

interface Run {
  start: number;
  groups: number;
  cards: CardCode[];
}

/** Takes the cards of one figure for a run. Wild cards among them leave the pool. */
function fill(centre: TipsCard, pool: CardCode[], figure: number, size: number): CardCode[] | undefined {
  const own = centre.cache.get(figure) ?? [];
  const held = centre.isWild(figure) ? own.filter((card) => pool.includes(card)) : own;
  const cards = held.slice(0, size);
  if (centre.isWild(figure)) for (const card of cards) pool.splice(pool.indexOf(card), 1);
  if (pool.length < size - cards.length) return undefined;
  return [...cards, ...pool.splice(0, size - cards.length)];
}

/** Finds every run of groups of `size` cards from each start, shortest first. `canUse` can refuse figures. */
function runsOf(centre: TipsCard, size: number, starts: readonly number[], canUse: (figure: number) => boolean): Run[] {
  const runs: Run[] = [];
  for (const start of starts) {
    const pool = [...centre.wildCards];
    let cards: CardCode[] = [];
    for (let figure = start; figure <= ACE && canUse(figure); figure++) {
      const group = fill(centre, pool, figure, size);
      if (!group) break;
      cards = [...cards, ...group];
      runs.push({ start, groups: figure - start + 1, cards });
    }
  }
  return runs;
}

/** The figures from which a run can follow the last play, or lead. */
function startsAfter(last: FeatureValue): number[] {
  const lowest = last > 0 ? Math.trunc(VazMod.resolveFeatureValue(last).c / 10) + 1 : THREE;
  return Array.from({ length: ACE }, (_, figure) => figure + 1).filter((figure) => figure >= lowest);
}

const isLength = (last: FeatureValue, groups: number, least: number): boolean =>
  last > 0 ? groups === VazMod.resolveFeatureValue(last).b : groups >= least;

/**
 * Leaves out runs that start with a wild card, unless they end at the ace. The same cards make a better run with the wild
 * cards at its high end.
 */
function playsOf(centre: TipsCard, runs: readonly Run[], type: number, last: FeatureValue): HintEntry[] {
  const isOwn = ({ start, groups }: Run): boolean => centre.natural.includes(start) || start + groups - 1 === ACE;
  const plays = runs.filter(isOwn).map(({ cards }) => cards);
  return centre.checkTzz(plays, type, last);
}

export class TipsAllSingleStraightCard {
  constructor(private readonly centre: TipsCard) {}

  /** Only with `bombs` may a straight of five take a card from a bomb. */
  getAllStraight(last: FeatureValue, bombs = false): HintEntry[] {
    const isBomb = (figure: number): boolean => (this.centre.cache.get(figure)?.length ?? 0) >= 4;
    const breaksBomb = ({ start }: Run): boolean => [0, 1, 2, 3, 4].some((step) => isBomb(start + step));
    const runs = runsOf(this.centre, 1, startsAfter(last), () => true).filter(
      (run) => isLength(last, run.groups, 5) && (bombs || run.groups > 5 || !breaksBomb(run)),
    );
    return playsOf(this.centre, runs, VazEnum.singleStraight, last).sort(byValue);
  }
}

export class TipsAllPairStraightCard {
  constructor(private readonly centre: TipsCard) {}

  /** Only with `bombs` may a run take cards from a bomb. */
  getAllPairStraight(last: FeatureValue, bombs = false): HintEntry[] {
    const canUse = (figure: number): boolean => bombs || (this.centre.cache.get(figure)?.length ?? 0) < 4;
    const runs = runsOf(this.centre, 2, startsAfter(last), canUse).filter((run) => isLength(last, run.groups, 3));
    return playsOf(this.centre, runs, VazEnum.pairStraight, last).sort(byValue);
  }
}

export class TipsAllPlane {
  constructor(private readonly centre: TipsCard) {}

  /** Finds runs of trios that start at a figure of the hand. */
  planes(last: FeatureValue): Run[] {
    const starts = startsAfter(last).filter((figure) => this.centre.cache.has(figure));
    return runsOf(this.centre, 3, starts, () => true).filter((run) => isLength(last, run.groups, 2));
  }

  _getAllPlane(last: FeatureValue): HintEntry[] {
    return playsOf(this.centre, this.planes(last), VazEnum.trioStraight, last);
  }
}

export class TipsAllTrioStraightSingleCard {
  constructor(private readonly centre: TipsCard) {}

  /** Adds as wings to each plane every sequence of neighbouring cards from the rest. */
  getAllPlaneWithSingle(last: FeatureValue): HintEntry[] {
    const planes = new TipsAllPlane(this.centre).planes(last);
    const plays = planes.flatMap((plane) => this.withSingles(plane, 1));
    return this.centre.checkTzz(plays, VazEnum.trioStraightWithSingle, last);
  }

  /** For leading: adds only a few choices of wings to each plane. */
  getWithSingleFormPlane(last: FeatureValue): HintEntry[] {
    const planes = new TipsAllPlane(this.centre).planes(last);
    const plays = planes.flatMap((plane) => this.withSingles(plane, plane.groups + 1));
    return this.centre.checkTzz(plays, VazEnum.trioStraightWithSingle, last);
  }

  private withSingles({ cards, groups }: Run, step: number): CardCode[][] {
    const rest = this.centre.getScreenCards(cards);
    const plays: CardCode[][] = [];
    for (let i = 0; i + groups <= rest.length; i += step) plays.push([...cards, ...rest.slice(i, i + groups)]);
    return plays;
  }
}

export class TipsAllTrioStraightPairCard {
  constructor(private readonly centre: TipsCard) {}

  getAllPlaneWithPair(last: FeatureValue): HintEntry[] {
    const plays = new TipsAllPlane(this.centre).planes(last).flatMap((plane) => this.withPairs(plane));
    return this.centre.checkTzz(plays, VazEnum.trioStraightWithPair, last);
  }

  /** Adds to the plane each choice of pairs of other figures. */
  private withPairs({ cards, groups }: Run): CardCode[][] {
    const { centre } = this;
    const figures = cards.map(PokerParse.getFigure).filter((figure) => !centre.isWild(figure));
    const rest = centre.getScreenCards(cards).filter((card) => !figures.includes(PokerParse.getFigure(card)));
    const pairs = new TipsAllPairCard(new TipsCard(rest, ...centre.wildFigures)).getAllPairCardsForHaveFiltter(0, true);
    return compose(pairs, groups)
      .map((wings) => wings.flatMap(([pair]) => pair))
      .filter((wings) => wings.every((card, i) => wings.indexOf(card) === i))
      .map((wings) => [...cards, ...wings]);
  }
}
