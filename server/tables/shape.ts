// How good a hand is: the number of plays it needs, and how many tricks it can win.

import type { CardCode } from '#protocol/cards.ts';
import { ACE, LOWEST, TWO, countsOf, figureOf, sortOut } from './figures.ts';

export interface Shape {
  /** The approximate number of plays needed. */
  turns: number;
  bombs: number;
  /** Cards that win a trick: jokers, twos, some aces. */
  control: number;
}

export function shapeOf(cards: readonly CardCode[], wild: readonly number[] = []): Shape {
  const counts = countsOf([]);
  let wilds = 0;
  for (const card of cards) {
    const figure = figureOf(card);
    if (wild.includes(figure)) wilds++;
    else counts[figure]!++;
  }
  let bombs = 0;
  const jokers = counts[16]! + counts[17]!;
  let control = counts[TWO]! * 0.6 + counts[16]! * 0.8 + counts[17]! + counts[ACE]! * 0.25 + wilds * 0.6;
  if (jokers > 1) {
    bombs += Math.floor(jokers / 2);
    control -= counts[16]! * 0.8 + counts[17]!;
    counts[16] = counts[17] = 0;
  }
  for (let figure = LOWEST; figure <= TWO; figure++) {
    if (counts[figure]! < 4) continue;
    bombs++;
    if (figure === TWO) control -= counts[figure]! * 0.6;
    counts[figure] = 0;
  }
  const left = counts.some((count) => count > 0) ? 0 : Math.ceil(wilds / 4);
  const { turns } = sortOut(counts, wilds);
  return { turns: turns + bombs + left, bombs, control };
}
