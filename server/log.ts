export interface Log {
  info(text: string): void;
  error(text: string, cause?: unknown): void;
  /** What clients tell of themselves: many long lines, for who looks for them. */
  report(text: string): void;
}

/** Lines for the console. Nobody hands them keys, tokens or message bodies. REPORTS=1 shows reports, too. */
export const consoleLog: Log = {
  info: (text) => console.log(text),
  report: (text) => process.env.REPORTS && console.log(text),
  error: (text, cause) => console.error(text, ...(cause === undefined ? [] : [cause])),
};

export const silentLog: Log = { info() {}, error() {}, report() {} };
