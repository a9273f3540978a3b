import { engine } from '#engine';
import { xPool } from '../shared/pool/x-pool.ts';

/** One registration. */
export class Listener {
  callback: Function | null = null;
  thisArg: object | null = null;
  /** Dropped the first time it is called. */
  once = false;

  init(callback: Function, thisArg: object | null = null, once = false): this {
    this.callback = callback;
    this.thisArg = thisArg;
    this.once = once;
    return this;
  }

  /** What the callback throws is reported, so that the other listeners still run. */
  call(...args: unknown[]): void {
    try {
      this.callback?.apply(this.thisArg, args);
    } catch (error) {
      engine.onError(error, 'listener');
    }
  }

  matches(callback: Function, thisArg: object | null = null): boolean {
    return this.callback === callback && this.thisArg === thisArg;
  }

  recycle(): void {
    this.callback = null;
    this.thisArg = null;
    this.once = false;
  }
}

export const pool = xPool({
  size: 512, // the card table alone takes some 250
  ctor: () => new Listener(),
  reuse(listener, callback: Function, thisArg?: object | null, once?: boolean) {
    listener.init(callback, thisArg, once);
  },
});
