/** Log lines of one module, each headed by its name. Bound, so that the browser's console shows the line that logs. */
export const logger = (module: string) => ({
  get info() {
    return console.log.bind(console, `[${module}]`);
  },
  get warn() {
    return console.warn.bind(console, `[${module}]`);
  },
  get error() {
    return console.error.bind(console, `[${module}]`);
  },
});
