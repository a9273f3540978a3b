// The game server's clock. It says which day it is, and when something ends or may be taken. Between two words of the
// server it runs with a clock that nobody can set; before the first one the device's time has to do.

import { calendarDay } from '#protocol/calendar.ts';

/** Seconds are told, and take a while to arrive: less than this is no news. */
const INACCURACY = 2500;

let told: { time: number; at: number } | null = null;

/** Milliseconds since 1970. */
export const serverNow = (): number => (told ? told.time + performance.now() - told.at : Date.now());

export function hearServerTime(seconds: number): void {
  const time = seconds * 1000;
  if (!told || Math.abs(time - serverNow()) > INACCURACY) told = { time, at: performance.now() };
}

/** The day of the server's calendar, for what is kept or shown once a day. */
export function today(): string {
  const { year, month, day } = calendarDay(serverNow());
  return `${year}/${month}/${day}`;
}
