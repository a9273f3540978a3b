// Cards that work for a while: in every hand until their time is over, and without being used up.

import type { Player } from './player.ts';
import type { Module } from './server.ts';

/** What props do at the card table. */
export type Work =
  | 'counter'
  | 'look'
  | 'superDouble'
  | 'friendCounter'
  | 'friendLook'
  | 'friendSuperDouble'
  | 'noLoss'
  | 'halfLoss'
  | 'keepLevel'
  | 'doubleScore'
  | 'halfMore'
  | 'thirdMore';

declare global {
  interface AccountSections {
    /** What works for the player, by which card. `end`: milliseconds. */
    effects: Partial<Record<Work, { item: number; end: number }>>;
  }
}

interface TimeCard {
  work: Work;
  hours: number;
  /** It waits in the bag until the player uses it; the others work from the moment that they are given. */
  waits?: boolean;
}

const DAY = 24;
const HOUR = 3600 * 1000;

const CARDS: Readonly<Record<number, TimeCard>> = {
  78: { work: 'counter', hours: 7 * DAY },
  79: { work: 'noLoss', hours: 1, waits: true },
  80: { work: 'noLoss', hours: 0.5, waits: true },
  81: { work: 'doubleScore', hours: 1, waits: true },
  82: { work: 'doubleScore', hours: 0.5, waits: true },
  83: { work: 'halfLoss', hours: 1, waits: true },
  84: { work: 'halfLoss', hours: 0.5, waits: true },
  85: { work: 'halfMore', hours: 1, waits: true },
  86: { work: 'halfMore', hours: 0.5, waits: true },
  93: { work: 'counter', hours: DAY },
  94: { work: 'look', hours: 7 * DAY },
  95: { work: 'look', hours: DAY },
  96: { work: 'superDouble', hours: 7 * DAY },
  97: { work: 'superDouble', hours: DAY },
  100: { work: 'thirdMore', hours: DAY },
  101: { work: 'thirdMore', hours: 7 * DAY },
  106: { work: 'friendCounter', hours: DAY },
  107: { work: 'friendCounter', hours: 7 * DAY },
  108: { work: 'friendCounter', hours: 30 * DAY },
  110: { work: 'friendSuperDouble', hours: DAY },
  111: { work: 'friendSuperDouble', hours: 7 * DAY },
  112: { work: 'friendSuperDouble', hours: 30 * DAY },
  114: { work: 'friendLook', hours: DAY },
  115: { work: 'friendLook', hours: 7 * DAY },
  116: { work: 'friendLook', hours: 30 * DAY },
};

/** True for cards that never lie in the bag. */
export const worksAtOnce = (item: number): boolean => CARDS[item] !== undefined && !CARDS[item].waits;
export const isTimeCard = (item: number): boolean => CARDS[item] !== undefined;

/** When it ends, in milliseconds; 0 when no card does this now. */
export function endOf(player: Player, work: Work): number {
  const end = player.data('effects')[work]?.end ?? 0;
  return end > player.server.clock.now() ? end : 0;
}

/** The time of a card comes on top of what is left. Both together go by the name of the longer one. */
export function prolong(player: Player, item: number, count: number): void {
  const { work, hours } = CARDS[item]!;
  const left = endOf(player, work);
  const before = left > 0 ? player.data('effects')[work]!.item : item;
  const end = (left || player.server.clock.now()) + count * hours * HOUR;
  player.data('effects')[work] = { item: CARDS[before]!.hours > hours ? before : item, end };
  player.server.happened.tell('works', player, work);
}

/** Beside it the other one does nothing. */
const STRONGER: Partial<Record<Work, Work>> = { halfLoss: 'noLoss' };

/** Starts a card out of the bag. False while one of its kind works, or one that does more. */
export function start(player: Player, item: number): boolean {
  const { work } = CARDS[item]!;
  if (endOf(player, work) > 0 || endOf(player, STRONGER[work] ?? work) > 0) return false;
  prolong(player, item, 1);
  return true;
}

/** The cards that work now. */
export function running(player: Player): { item: number; end: number }[] {
  const now = player.server.clock.now();
  return Object.values(player.data('effects')).filter(({ end }) => end > now);
}

export const effects: Module = (server) => server.keep('effects', () => ({}));
