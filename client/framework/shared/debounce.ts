import { decorateLimited, type LimitedMethod } from './limited-method.ts';

type Call = (...args: any[]) => any;

export interface DebounceOptions {
  /** Runs the first call of a burst at once, instead of the last one after the burst. */
  atBegin?: boolean;
  thisArg?: object;
}

/** Debounce: runs a callback once per burst of calls. A burst ends when no call comes for `interval` ms. */
export class Debounce {
  private timer: ReturnType<typeof setTimeout> | 0 = 0;
  private locked = false;

  constructor(
    private callback: Call,
    public interval: number,
    private readonly atBegin = false,
  ) {}

  call(thisArg?: object, ...args: unknown[]): unknown {
    const runs = this.atBegin && !this.locked;
    this.locked = true;
    this.setTimer(thisArg, ...args);
    return runs ? this.callback.apply(thisArg, args) : undefined;
  }

  /** @outside */
  setFunc(callback: Call): this {
    this.callback = callback;
    return this;
  }

  reset(): void {
    this.locked = false;
    this.clearTimer();
  }

  setTimer(thisArg?: object, ...args: unknown[]): void {
    this.clearTimer();
    this.timer = setTimeout(() => {
      this.timer = 0;
      this.locked = false;
      if (!this.atBegin) this.callback.apply(thisArg, args);
    }, this.interval);
  }

  clearTimer(): void {
    if (this.timer) clearTimeout(this.timer);
    this.timer = 0;
  }
}

/** Debounces a function, or a method if used as a decorator with an interval. */
export function debounce(interval: number, atBegin?: boolean): LimitedMethod;
export function debounce<A extends unknown[]>(
  call: (...args: A) => unknown,
  interval: number,
  options?: DebounceOptions,
): (...args: A) => unknown;
export function debounce(first: Call | number, second?: number | boolean, options: DebounceOptions = {}): unknown {
  if (typeof first === 'number')
    return decorateLimited('debounce', (method) => new Debounce(method, first, Boolean(second)));
  const one = new Debounce(first, Number(second), options.atBegin);
  return (...args: unknown[]) => one.call(options.thisArg, ...args);
}
