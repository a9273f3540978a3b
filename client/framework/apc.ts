import { defineGlobalVar } from './shared/utils/global-vars.ts';

declare global {
  /** What `apc` offers. A module adds its members beside the class that it registers. */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface ApcMembers {}
  /** The registry, for the console and the browser tests. */
  var apc: Apc & ApcMembers;
}

/** The registry through which earlier bundles reach later ones by name. */
export class Apc {
  /** Defines a member by its property definition. */
  define<K extends keyof ApcMembers>(name: K, definition: TypedPropertyDescriptor<ApcMembers[K]>): void {
    Object.defineProperty(this, name, { configurable: true, enumerable: true, ...definition });
  }

  defineVar<K extends keyof ApcMembers>(name: K, value: NonNullable<ApcMembers[K]>): void {
    this.define(name, { value, writable: true });
  }

  defineGetter<K extends keyof ApcMembers>(name: K, get: () => ApcMembers[K]): void {
    this.define(name, { get });
  }
}

export const apc = new Apc() as Apc & ApcMembers;
defineGlobalVar('apc', apc);

export { defineGlobalVar };
