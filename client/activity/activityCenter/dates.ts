import { calendarDay, dayText } from '#protocol/calendar.ts';

const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** 2024.01.05, in the time zone of China, in which activities begin and end. */
export const dateText = (seconds: number): string => dayText(seconds * 1000, '.');

/** 01月05 */
export function monthText(seconds: number): string {
  const { month, day } = calendarDay(seconds * 1000);
  return `${twoDigits(month)}月${twoDigits(day)}`;
}
