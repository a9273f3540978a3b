// The calendar of seasons, for titles and ranked games alike: each lasts a quarter of a year.
const MONTHS = 3;
const FIRST_YEAR = 2026;
/** Days begin at midnight in China. */
const ZONE = 8 * 60 * 60 * 1000;

export interface Season {
  /** From 1. */
  number: number;
  /** Milliseconds since 1970; the next one starts at `end`. */
  start: number;
  end: number;
}

const startOf = (number: number): number => Date.UTC(FIRST_YEAR, (number - 1) * MONTHS, 1) - ZONE;

export function seasonAt(time: number): Season {
  const date = new Date(time + ZONE);
  const quarter = (date.getUTCFullYear() - FIRST_YEAR) * 4 + Math.floor(date.getUTCMonth() / MONTHS);
  const number = Math.max(1, quarter + 1);
  return { number, start: startOf(number), end: startOf(number + 1) };
}

const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** 2026-09-30 */
export function dateText(time: number): string {
  const date = new Date(time + ZONE);
  return [date.getUTCFullYear(), twoDigits(date.getUTCMonth() + 1), twoDigits(date.getUTCDate())].join('-');
}

/** The last minute before the end. */
export const endText = ({ end }: Season): string => `${dateText(end - 1)} 23:59`;
