// Rates each possible play with the neural networks, in games with one deck and no wild cards.

import type { HintEntry } from '#client/forServer/cards.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { LITTLE_JOKER, countsOf, figureOf, type Counts } from './figures.ts';
import { aimOf } from './foresight.ts';
import type { Scene } from './judge.ts';
import { judges } from './judges.ts';
import { NOBODY } from './multiple.ts';
import { playsOf, takeOut, type Form } from './plays.ts';
import type { SeatView } from './view.ts';
import { Kind, kindOf } from './worth.ts';

export interface Opinion {
  /** Null for a pass. */
  play: HintEntry | null;
  rest: CardCode[];
  /** The chance to win, 0 to 1. */
  chance: number;
}

/** The networks only know games with a landlord and two peasants. */
export const isJudged = ({ pattern, landlord, counts }: SeatView): boolean =>
  gameOf(pattern).rules === 'plain' && landlord !== NOBODY && counts.length === judges.length;

const countFigures = (figures: readonly number[]): Counts => countsOf(figures.map((figure) => figure * 10));

function formOf({ toBeat }: SeatView): Form | null {
  if (!toBeat) return null;
  const aim = aimOf(toBeat.seat, toBeat.tzz);
  return kindOf(toBeat.tzz) === Kind.jokers ? { ...aim, figure: LITTLE_JOKER } : aim;
}

function sceneOf(view: SeatView, aim: Form | null): Scene {
  const { seat, counts, refused, unseen, bottom, toBeat } = view;
  const next = (seat + 1) % counts.length;
  const previous = (seat + 2) % counts.length;
  return {
    unseen: countFigures([...unseen, ...bottom]),
    bottom: countFigures(bottom),
    cards: [counts[next]!, counts[previous]!],
    refused: [refused[next]!, refused[previous]!],
    aim,
    isNexts: toBeat?.seat === next,
  };
}

/** Splits the hand into the played cards and the rest. */
function split(hand: readonly CardCode[], staying: Counts): { played: CardCode[]; rest: CardCode[] } {
  const left = [...staying];
  const [played, rest]: [CardCode[], CardCode[]] = [[], []];
  for (const card of hand) (left[figureOf(card)]!-- > 0 ? rest : played).push(card);
  return { played, rest };
}

/** The value of these cards as a play that is allowed now; 0 if there is none. */
function valueOf({ rules, toBeat }: SeatView, cards: readonly CardCode[]): FeatureValue {
  const tzz = rules.getFeature([...cards]);
  return !toBeat || rules.compareTzz(tzz, toBeat.tzz) === 1 ? tzz : 0;
}

/** The possible plays with their chances. If all cards can be played at once, that is the only one. */
export function opinionsOf(view: SeatView): Opinion[] {
  const { seat, landlord, counts, cards, toBeat } = view;
  const all = valueOf(view, cards);
  if (all > 0) return [{ play: [[...cards], all], rest: [], chance: 1 }];
  const judge = judges[(seat - landlord + counts.length) % counts.length]!;
  const hand = countsOf(cards);
  const aim = formOf(view);
  judge.look(sceneOf(view, aim));
  const opinions: Opinion[] = [];
  for (const sketch of playsOf(hand, aim)) {
    const staying = [...hand];
    takeOut(staying, sketch);
    const { played, rest } = split(cards, staying);
    const tzz = valueOf(view, played);
    if (tzz > 0) opinions.push({ play: [played, tzz], rest, chance: judge.weigh(sketch, staying) });
  }
  if (toBeat) opinions.push({ play: null, rest: cards, chance: judge.weigh(null, hand) });
  return opinions;
}
