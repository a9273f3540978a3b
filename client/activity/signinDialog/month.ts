// The days of the running month, and which of them the player has signed.

import { serverNow } from '#client/core/data/serverTime.ts';
import { calendarDay, type CalendarDay, dateNumber, monthShape } from '#protocol/calendar.ts';

export enum SignState {
  Signed = 1,
  Missed,
  /** Today or later. */
  Open,
}

const WEEK = 7;

export const today = (): CalendarDay => calendarDay(serverNow());

/** Rows of a week each, Monday first. The gaps before and after the month hold 0, or the days of its neighbours. */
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

/** A date may also come with its month in one digit. */
export function isSigned(dates: readonly number[], day: number): boolean {
  const { year, month } = today();
  return dates.includes(dateNumber({ year, month, day })) || dates.includes(year * 1000 + month * 100 + day);
}

export function signStateOf(dates: readonly number[], day: number): SignState {
  if (isSigned(dates, day)) return SignState.Signed;
  return day < today().day ? SignState.Missed : SignState.Open;
}
