import { defineGlobalVar } from './shared/utils/global-vars.ts';

declare global {
  /**
   * What code reaches by name because its bundle may not have loaded: mostly dialogs. A module adds its own beside the
   * class that it registers. Everything else is imported.
   */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface Doors {}
  /** What callers from outside find as well. */
  interface ApcMembers extends Doors {}
  /** The registry, for hosts, the console and the browser tests. */
  var apc: Apc & ApcMembers;
}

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

export const apc = new Apc() as Apc & Doors;
defineGlobalVar('apc', apc as Apc & ApcMembers);

export { defineGlobalVar };
