import { inspect } from 'node:util';
import { Pace } from './pace.ts';

export interface Log {
  info(text: string): void;
  error(text: string, cause?: unknown): void;
  /** What clients tell of themselves: many long lines, for who looks for them. */
  report(text: string): void;
}

/** Strangers set off lines, too: so many may come at once, then one in so many milliseconds. Nobody fills a disk with them. */
const [AT_ONCE, EVERY] = [1000, 100];
const LONGEST = 2000;
const pace = new Pace<'info' | 'error'>(performance, EVERY, AT_ONCE);

function isDue(kind: 'info' | 'error'): boolean {
  const may = pace.mayGoOn(kind);
  if (may) pace.count(kind);
  return may;
}

/** What a terminal takes for an order is none. */
const harmless = (text: string): string => text.replaceAll(/[^\P{Cc}\n]/gu, ' ');

/** Lines for the console. Nobody hands them keys, tokens or message bodies. REPORTS=1 shows reports, too. */
export const consoleLog: Log = {
  info: (text) => isDue('info') && console.log(harmless(text.slice(0, LONGEST)).replaceAll('\n', ' ')),
  report: (text) => process.env.REPORTS && console.log(text),
  error: (text, cause) =>
    isDue('error') && console.error(harmless(cause === undefined ? text : `${text} ${inspect(cause)}`)),
};

export const silentLog: Log = { info() {}, error() {}, report() {} };
