import { inspect } from 'node:util';
import { Pace } from './pace.ts';

export interface Log {
  info(text: string): void;
  error(text: string, cause?: unknown): void;
  /** Events that clients report of themselves. There are many, so they are printed only on request. */
  report(text: string): void;
}

/** Rate limit for log lines: clients can cause them, and must not fill the disk. */
const [BURST, LINE_EVERY_MS] = [1000, 100];
const LONGEST = 2000;
const pace = new Pace<'info' | 'error'>(performance, LINE_EVERY_MS, BURST);

function isDue(kind: 'info' | 'error'): boolean {
  const may = pace.mayGoOn(kind);
  if (may) pace.count(kind);
  return may;
}

/** Removes control characters, which a terminal would run as commands. */
const harmless = (text: string): string => text.replaceAll(/[^\P{Cc}\n]/gu, ' ');

/** Logs to the console. Keys, tokens and message bodies are never logged. REPORTS=1 also prints what clients report. */
export const consoleLog: Log = {
  info: (text) => isDue('info') && console.log(harmless(text.slice(0, LONGEST)).replaceAll('\n', ' ')),
  report: (text) => process.env.REPORTS && console.log(text),
  error: (text, cause) =>
    isDue('error') && console.error(harmless(cause === undefined ? text : `${text} ${inspect(cause)}`)),
};

export const silentLog: Log = { info() {}, error() {}, report() {} };
