// The calendar of seasons, for titles and ranked games: each lasts a quarter of a year.

import { calendarDay, dayText, startOfMonth } from '#protocol/calendar.ts';

const MONTHS = 3;
const FIRST_YEAR = 2026;

export interface Season {
  /** The first season has number 1. */
  number: number;
  /** Milliseconds since 1970. The next season starts at `end`. */
  start: number;
  end: number;
}

const startOf = (number: number): number => startOfMonth(FIRST_YEAR, (number - 1) * MONTHS + 1);

export function seasonAt(time: number): Season {
  const { year, month } = calendarDay(time);
  const quarter = (year - FIRST_YEAR) * 4 + Math.floor((month - 1) / MONTHS);
  const number = Math.max(1, quarter + 1);
  return { number, start: startOf(number), end: startOf(number + 1) };
}

/** The season's last minute. */
export const endText = ({ end }: Season): string => `${dayText(end - 1)} 23:59`;
