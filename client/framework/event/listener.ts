import { engine } from '#engine';
import { xPool } from '../shared/pool/x-pool.ts';

/** One listener: a callback and its receiver. Taken from an object pool. */
export class Listener {
  callback: Function | null = null;
  thisArg: object | null = null;
  /** Removed after the first call. */
  once = false;

  init(callback: Function, thisArg: object | null = null, once = false): this {
    this.callback = callback;
    this.thisArg = thisArg;
    this.once = once;
    return this;
  }

  /** Reports an error that the callback throws, so that the other listeners still run. */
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
  size: 512, // the card table alone has about 250
  ctor: () => new Listener(),
  reuse(listener, callback: Function, thisArg?: object | null, once?: boolean) {
    listener.init(callback, thisArg, once);
  },
});
