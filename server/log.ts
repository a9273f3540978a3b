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
const pace = new Pace<'lines'>(performance, EVERY, AT_ONCE);

function tell(text: string): void {
  if (!pace.mayGoOn('lines')) return;
  pace.count('lines');
  // What a terminal takes for an order is none.
  console.log(text.slice(0, LONGEST).replaceAll(/\p{Cc}/gu, ' '));
}

/** Lines for the console. Nobody hands them keys, tokens or message bodies. REPORTS=1 shows reports, too. */
export const consoleLog: Log = {
  info: tell,
  report: (text) => process.env.REPORTS && console.log(text),
  error: (text, cause) => console.error(text, ...(cause === undefined ? [] : [cause])),
};

export const silentLog: Log = { info() {}, error() {}, report() {} };
