// Reads hands that a developer types, and finds the hints for them.

import type { EditBox } from '#engine';
import type { HintEntry } from '#client/room/util/rules.ts';
import { TipsOperate } from '#client/room/util/wildPokerParse/TipsOperate.ts';

/** Reads numbers that commas separate. */
export const numbersIn = ({ string }: EditBox): number[] => string.split(',').filter(Boolean).map(Number);

/** Finds the hints for a hand with wild figures, and measures the time in milliseconds. */
export function timedHints(cards: number[], tzz: number, wild: number[]): { hints: HintEntry[]; time: number } {
  const start = performance.now();
  const hints = TipsOperate.getCardsTips(cards, tzz, false, wild);
  return { hints, time: performance.now() - start };
}
