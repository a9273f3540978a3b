// The game server's time. It decides which day it is and when something expires. Between two messages it runs on with the
// browser's monotonic clock, which the player can't change; before the first message, the device's time is used.

import { calendarDay } from '#protocol/calendar.ts';

/** The server sends whole seconds, and messages take time. Smaller differences are ignored. */
const TOLERANCE_MS = 2500;

let told: { time: number; at: number } | null = null;

/** In ms since 1970. */
export const serverNow = (): number => (told ? told.time + performance.now() - told.at : Date.now());
/** In whole seconds since 1970, as in messages. */
export const serverSeconds = (): number => Math.floor(serverNow() / 1000);

export function hearServerTime(seconds: number): void {
  const time = seconds * 1000;
  if (!told || Math.abs(time - serverNow()) > TOLERANCE_MS) told = { time, at: performance.now() };
}

/** The current day in the server's time zone, for everything that happens once a day. */
export function today(): string {
  const { year, month, day } = calendarDay(serverNow());
  return `${year}/${month}/${day}`;
}
