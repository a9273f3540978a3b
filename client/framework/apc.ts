declare global {
  /** What `apc` offers. A module adds its members beside the class that it registers. */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface ApcMembers {}
  /** The registry, for the console and the browser tests. */
  var apc: Apc & ApcMembers;
}

/** The registry through which earlier bundles reach later ones by name. */
export class Apc {
  defineVar<K extends keyof ApcMembers>(name: K, value: NonNullable<ApcMembers[K]>): void {
    Object.defineProperty(this, name, { value, writable: true, configurable: true, enumerable: true });
  }

  defineGetter<K extends keyof ApcMembers>(name: K, get: () => ApcMembers[K]): void {
    Object.defineProperty(this, name, { get, configurable: true, enumerable: true });
  }
}

export const apc = new Apc() as Apc & ApcMembers;
globalThis.apc = apc;
