// How long activities last. Days begin at midnight in China.

import { dayOf, startOfDay } from '../clock.ts';

export { startOfDay };

const ZONE = 8 * 60 * 60 * 1000;

export interface Period {
  /** Never the same for two periods of one kind. */
  number: number;
  /** Milliseconds since 1970. */
  start: number;
  end: number;
}

export function today(time: number): Period {
  const number = dayOf(time);
  return { number, start: startOfDay(number), end: startOfDay(number + 1) };
}

/** From Monday to Sunday. */
export function thisWeek(time: number): Period {
  const number = Math.floor((dayOf(time) + 3) / 7);
  return { number, start: startOfDay(number * 7 - 3), end: startOfDay(number * 7 + 4) };
}

export function thisMonth(time: number): Period {
  const date = new Date(time + ZONE);
  const [year, month] = [date.getUTCFullYear(), date.getUTCMonth()];
  const start = (added: number): number => Date.UTC(year, month + added, 1) - ZONE;
  return { number: year * 12 + month, start: start(0), end: start(1) };
}

/** 2026.09.30 */
export function dayText(time: number): string {
  const date = new Date(time + ZONE);
  const twoDigits = (value: number): string => String(value).padStart(2, '0');
  return [date.getUTCFullYear(), twoDigits(date.getUTCMonth() + 1), twoDigits(date.getUTCDate())].join('.');
}
