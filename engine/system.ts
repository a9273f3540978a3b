import { Emitter } from './emitter.ts';
import { BROWSER, host, place } from './host.ts';

/** Storage that is full or forbidden behaves like an empty one. */
function attempt<T>(work: () => T): T | null {
  try {
    return work();
  } catch {
    return null;
  }
}

const APPS = ['android', 'ios'];

export const sys = {
  /** Runs in one of our own apps. */
  get isNative(): boolean {
    return APPS.includes(place().platform);
  },
  get isBrowser(): boolean {
    return place().platform === BROWSER;
  },
  get os(): string {
    return place().os;
  },
  get platform(): string {
    return place().platform;
  },
  /** 0 to 1. */
  battery: (): number => host().battery(),
  /** Texts that are kept on the device. */
  storage: {
    get: (key: string): string | null => attempt(() => host().store().getItem(key)),
    set: (key: string, value: string): void => void attempt(() => host().store().setItem(key, value)),
    remove: (key: string): void => void attempt(() => host().store().removeItem(key)),
  },
};

/** `show` and `hide`: the page became visible or hidden. `back`: the player used the browser's back button or gesture. */
type HostEvent = 'show' | 'hide' | 'back';
const hub = new Emitter();

export const game = {
  on(event: HostEvent, cb: (options?: object) => void, target?: object): void {
    hub.on(event, cb, target);
  },
  off(event: HostEvent, cb: Function, target?: object): void {
    hub.off(event, cb, target);
  },
  /** Reloads the program. */
  restart: (): void => host().restart(),
  end: (): void => host().end(),

  /** Called by the host with each of its events. */
  tell(event: HostEvent, options?: object): void {
    hub.emit(event, options);
  },
};
