// Time cards: props that work in every hand until they expire, without being used up.

import { HOUR_MS } from './clock.ts';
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
    /** Active effect → the card that causes it, and when it expires, in milliseconds. */
    effects: Partial<Record<Work, { item: number; end: number }>>;
  }
}

interface TimeCard {
  work: Work;
  hours: number;
  /** The card stays in the bag until the player activates it. Other cards start when they are granted. */
  waits?: boolean;
}

const HOURS_A_DAY = 24;

const CARDS: Readonly<Record<number, TimeCard>> = {
  78: { work: 'counter', hours: 7 * HOURS_A_DAY },
  79: { work: 'noLoss', hours: 1, waits: true },
  80: { work: 'noLoss', hours: 0.5, waits: true },
  81: { work: 'doubleScore', hours: 1, waits: true },
  82: { work: 'doubleScore', hours: 0.5, waits: true },
  83: { work: 'halfLoss', hours: 1, waits: true },
  84: { work: 'halfLoss', hours: 0.5, waits: true },
  85: { work: 'halfMore', hours: 1, waits: true },
  86: { work: 'halfMore', hours: 0.5, waits: true },
  93: { work: 'counter', hours: HOURS_A_DAY },
  94: { work: 'look', hours: 7 * HOURS_A_DAY },
  95: { work: 'look', hours: HOURS_A_DAY },
  96: { work: 'superDouble', hours: 7 * HOURS_A_DAY },
  97: { work: 'superDouble', hours: HOURS_A_DAY },
  100: { work: 'thirdMore', hours: HOURS_A_DAY },
  101: { work: 'thirdMore', hours: 7 * HOURS_A_DAY },
  106: { work: 'friendCounter', hours: HOURS_A_DAY },
  107: { work: 'friendCounter', hours: 7 * HOURS_A_DAY },
  108: { work: 'friendCounter', hours: 30 * HOURS_A_DAY },
  110: { work: 'friendSuperDouble', hours: HOURS_A_DAY },
  111: { work: 'friendSuperDouble', hours: 7 * HOURS_A_DAY },
  112: { work: 'friendSuperDouble', hours: 30 * HOURS_A_DAY },
  114: { work: 'friendLook', hours: HOURS_A_DAY },
  115: { work: 'friendLook', hours: 7 * HOURS_A_DAY },
  116: { work: 'friendLook', hours: 30 * HOURS_A_DAY },
};

/** True for time cards that start when they are granted. */
export const worksAtOnce = (item: number): boolean => CARDS[item] !== undefined && !CARDS[item].waits;
export const isTimeCard = (item: number): boolean => CARDS[item] !== undefined;

/** When the effect expires, in milliseconds; 0 if it is not active. */
export function endOf(player: Player, work: Work): number {
  const end = player.data('effects')[work]?.end ?? 0;
  return end > player.server.clock.now() ? end : 0;
}

/** Adds the card's time to what is left of the same effect. The client shows the card that lasts longer. */
export function prolong(player: Player, item: number, count: number): void {
  const { work, hours } = CARDS[item]!;
  const left = endOf(player, work);
  const before = left > 0 ? player.data('effects')[work]!.item : item;
  const end = (left || player.server.clock.now()) + count * hours * HOUR_MS;
  player.data('effects')[work] = { item: CARDS[before]!.hours > hours ? before : item, end };
  player.server.happened.tell('works', player, work);
}

/** While the stronger effect is active, the weaker one does nothing. */
const STRONGER: Partial<Record<Work, Work>> = { halfLoss: 'noLoss' };

/** Activates a card from the bag. False while the same or a stronger effect is active. */
export function start(player: Player, item: number): boolean {
  const { work } = CARDS[item]!;
  if (endOf(player, work) > 0 || endOf(player, STRONGER[work] ?? work) > 0) return false;
  prolong(player, item, 1);
  return true;
}

/** The active cards. */
export function running(player: Player): { item: number; end: number }[] {
  const now = player.server.clock.now();
  return Object.values(player.data('effects')).filter(({ end }) => end > now);
}

export const effects: Module = (server) => server.keep('effects', () => ({}));
