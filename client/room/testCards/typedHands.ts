// Hands that a developer types, and what the hint finders make of them.

import type { EditBox } from '#engine';
import type { HintEntry } from '#client/room/util/rules.ts';
import { TipsOperate } from '#client/room/util/wildPokerParse/TipsOperate.ts';

/** The numbers between the commas. */
export const numbersIn = ({ string }: EditBox): number[] => string.split(',').filter(Boolean).map(Number);

/** The hints for a hand with wild figures, and the milliseconds that they took. */
export function timedHints(cards: number[], tzz: number, wild: number[]): { hints: HintEntry[]; time: number } {
  const start = performance.now();
  const hints = TipsOperate.getCardsTips(cards, tzz, false, wild);
  return { hints, time: performance.now() - start };
}
