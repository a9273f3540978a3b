export interface Log {
  info(text: string): void;
  error(text: string, cause?: unknown): void;
}

/** Lines for the console. Nobody hands them keys, tokens or message bodies. */
export const consoleLog: Log = {
  info: (text) => console.log(text),
  error: (text, cause) => console.error(text, ...(cause === undefined ? [] : [cause])),
};

export const silentLog: Log = { info() {}, error() {} };
