// Dates in the time zone of China: a day begins at midnight there, wherever client and server run.

export const DAY_MS = 24 * 60 * 60 * 1000;
const ZONE_MS = 8 * 60 * 60 * 1000;

/** The number of the day since 1970. */
export const dayOf = (time: number): number => Math.floor((time + ZONE_MS) / DAY_MS);

/** When that day begins, in milliseconds since 1970. */
export const startOfDay = (day: number): number => day * DAY_MS - ZONE_MS;

/** When a month begins. Months of the next year count on: 13 is January. */
export const startOfMonth = (year: number, month: number): number => Date.UTC(year, month - 1, 1) - ZONE_MS;

export interface CalendarDay {
  year: number;
  /** 1 to 12. */
  month: number;
  day: number;
  /** 1 is Monday. */
  weekday: number;
}

export function calendarDay(time: number): CalendarDay {
  const date = new Date(time + ZONE_MS);
  return {
    year: date.getUTCFullYear(),
    month: date.getUTCMonth() + 1,
    day: date.getUTCDate(),
    weekday: date.getUTCDay() || 7,
  };
}

/** 2026-09-30 */
export function dayText(time: number, separator = '-'): string {
  const { year, month, day } = calendarDay(time);
  return [year, month, day].map((part) => String(part).padStart(2, '0')).join(separator);
}

/** yyyymmdd */
export const dateNumber = ({ year, month, day }: Omit<CalendarDay, 'weekday'>): number =>
  year * 10_000 + month * 100 + day;

/** The number of days of a month, and the weekday of its first. */
export function monthShape({ year, month }: Pick<CalendarDay, 'year' | 'month'>): { days: number; first: number } {
  return {
    days: new Date(Date.UTC(year, month, 0)).getUTCDate(),
    first: new Date(Date.UTC(year, month - 1, 1)).getUTCDay() || 7,
  };
}
