import { decorateLimited, type LimitedMethod } from './limited-method.ts';

type Call = (...args: any[]) => any;

export interface ThrottleOptions {
  /** If the last call came too early, runs it when the interval is over. */
  ensureLastCall?: boolean;
  thisArg?: object;
}

/** Throttle (rate limit): runs a function at most once per `interval` ms. */
export class Throttle {
  private lastTime = -Infinity;
  private timer: ReturnType<typeof setTimeout> | 0 = 0;
  private deferred: (() => void) | null = null;

  constructor(
    public interval: number,
    private readonly ensureLastCall = false,
  ) {}

  call(callback: Call, thisArg?: object, ...args: unknown[]): unknown {
    const now = performance.now();
    if (now - this.lastTime > this.interval) {
      this.lastTime = now;
      this.clearTimer();
      return callback.apply(thisArg, args);
    }
    if (this.ensureLastCall) {
      this.deferred = () => callback.apply(thisArg, args);
      if (!this.timer) this.setTimer();
    }
    return undefined;
  }

  reset(): void {
    this.lastTime = -Infinity;
    this.clearTimer();
  }

  setTimer(): void {
    this.timer = setTimeout(
      () => {
        this.timer = 0;
        this.lastTime = performance.now();
        this.deferred?.();
      },
      this.lastTime + this.interval - performance.now(),
    );
  }

  clearTimer(): void {
    if (this.timer) clearTimeout(this.timer);
    this.timer = 0;
  }
}

/** Throttles a function, or a method if used as a decorator with an interval. */
export function throttle(interval: number, options?: Pick<ThrottleOptions, 'ensureLastCall'>): LimitedMethod;
export function throttle<A extends unknown[]>(
  call: (...args: A) => unknown,
  interval: number,
  options?: ThrottleOptions,
): (...args: A) => unknown;
export function throttle(first: Call | number, second?: number | ThrottleOptions, options?: ThrottleOptions): unknown {
  if (typeof first === 'number') {
    const last = (second as ThrottleOptions | undefined)?.ensureLastCall;
    return decorateLimited('throttle', (method) => {
      const one = new Throttle(first, last);
      return { call: (thisArg, ...args) => one.call(method, thisArg, ...args) };
    });
  }
  const one = new Throttle(Number(second), options?.ensureLastCall);
  return (...args: unknown[]) => one.call(first, options?.thisArg, ...args);
}
