// The days of the current month, with the state of their sign-ins.

import { serverNow } from '#client/core/data/serverTime.ts';
import { calendarDay, type CalendarDay, dateNumber, monthShape } from '#protocol/calendar.ts';

export enum SignState {
  Signed = 1,
  Missed,
  /** Today or a future day. */
  Open,
}

const WEEK = 7;

export const today = (): CalendarDay => calendarDay(serverNow());

/** The calendar, one row per week, from Monday. Days outside of the month are 0, or the days of the neighbouring months. */
export function initMonthCalendar(rows = 6, withNeighbours = true): number[][] {
  const { year, month } = today();
  const { days, first } = monthShape({ year, month });
  const { days: before } = monthShape({ year, month: month - 1 });
  const dayAt = (cell: number): number => {
    const day = cell - first + 2;
    if (day >= 1 && day <= days) return day;
    if (!withNeighbours) return 0;
    return day < 1 ? before + day : day - days;
  };
  return Array.from({ length: rows }, (_, row) =>
    Array.from({ length: WEEK }, (_, column) => dayAt(row * WEEK + column)),
  );
}

/** Accepts dates whose month has a single digit, too. */
export function isSigned(dates: readonly number[], day: number): boolean {
  const { year, month } = today();
  return dates.includes(dateNumber({ year, month, day })) || dates.includes(year * 1000 + month * 100 + day);
}

export function signStateOf(dates: readonly number[], day: number): SignState {
  if (isSigned(dates, day)) return SignState.Signed;
  return day < today().day ? SignState.Missed : SignState.Open;
}
