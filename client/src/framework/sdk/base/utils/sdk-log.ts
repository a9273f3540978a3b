/** The target of log lines. */
export const internal = { log: console };

/** Reports functions that the host doesn't have, with the service's name. */
export const createLogger = (name: string) => ({
  unsupport: (operation: string): void => internal.log.error(`unsupported ${name}.${operation}.`),
  unsupportGetter: (property: string): void => internal.log.error(`unsupported getting ${name}.${property} property.`),
  unsupportSetter: (property: string): void => internal.log.error(`unsupported setting ${name}.${property} property.`),
});
