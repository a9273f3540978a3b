/** Where the program's lines go. */
export const internal = { log: console };

/** Reports what a host cannot do, under the name of the service. */
export const createLogger = (name: string) => ({
  unsupport: (operation: string): void => internal.log.error(`unsupported ${name}.${operation}.`),
  unsupportGetter: (property: string): void => internal.log.error(`unsupported getting ${name}.${property} property.`),
  unsupportSetter: (property: string): void => internal.log.error(`unsupported setting ${name}.${property} property.`),
});
