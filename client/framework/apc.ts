import { defineGlobalVar } from './shared/utils/global-vars.ts';

declare global {
  /**
   * Members of the registry. Code reaches them by name, since their bundle may not have loaded yet: mostly dialogs. Each
   * module adds its own beside the class that it registers. Everything else is imported.
   */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface Doors {}
  /** Members that only hosts, the console and the browser tests use. */
  interface ApcMembers extends Doors {}
  /** The registry of classes and models, shared with hosts, the console and the browser tests. */
  var apc: Apc & ApcMembers;
}

export class Apc {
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
