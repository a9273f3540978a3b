// The periods of activities. Days begin at midnight in China's time zone.

import { calendarDay, dayOf, startOfDay, startOfMonth } from '#protocol/calendar.ts';

export interface Period {
  /** Unique among the periods of the same kind. */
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
  const { year, month } = calendarDay(time);
  return { number: year * 12 + month - 1, start: startOfMonth(year, month), end: startOfMonth(year, month + 1) };
}
