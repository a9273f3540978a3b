import { logger } from '#engine/log.ts';
import { pm } from '../common/PerformanceManager.ts';

const log = logger('boot');

/**
 * Call `mark` when the task has finished waiting and its own work begins, to measure its time. The signal aborts when a new
 * login has started.
 */
export type BootWork<T> = (mark: () => void, signal: AbortSignal) => Promise<T>;

/** Errors that were already logged. One error reaches every task that waits for the failed one. */
const loggedErrors = new WeakSet<object>();
function logOnce(name: string, error: unknown): void {
  if (error instanceof Error && loggedErrors.has(error)) return;
  if (error instanceof Error) loggedErrors.add(error);
  log.error(name, error);
}

/** One step of the start. It runs once, when it is started; any number of other steps can await it. */
export class BootTask<T = void> implements PromiseLike<T> {
  promise!: Promise<T>;
  resolve!: (result: T) => void;
  reject!: (error: unknown) => void;
  starter: (() => void) | null = null;
  _started = false;
  /** Result of the last successful run. */
  data: T | undefined;
  private run = new AbortController();

  constructor(readonly name: string) {
    this.reset();
  }

  set(work: BootWork<T>): this {
    this.starter = () => void this.perform(work);
    return this;
  }

  start(): Promise<T> {
    if (!this._started) {
      this._started = true;
      this.starter?.();
    }
    return this.promise;
  }

  /** Prepares for a new login. A run under way is aborted and settles nothing. */
  reset(): this {
    if (this._started) pm.recordEnd(this.name);
    this.run.abort();
    this.run = new AbortController();
    this._started = false;
    this.promise = new Promise((resolve, reject) => {
      this.resolve = resolve;
      this.reject = reject;
    });
    // Avoids an unhandled rejection if nothing awaits the task.
    this.promise.catch(() => {});
    return this;
  }

  // oxlint-disable-next-line unicorn/no-thenable
  then<A = T, B = never>(
    done?: ((result: T) => A | PromiseLike<A>) | null,
    failed?: ((error: unknown) => B | PromiseLike<B>) | null,
  ): Promise<A | B> {
    return this.promise.then(done, failed);
  }

  private async perform(work: BootWork<T>): Promise<void> {
    const { signal } = this.run;
    try {
      const result = await work(() => pm.record(this.name), signal);
      if (signal.aborted) return;
      this.data = result;
      this.resolve(result);
    } catch (error) {
      logOnce(this.name, error);
      if (!signal.aborted) this.reject(error);
    } finally {
      if (!signal.aborted) pm.recordEnd(this.name);
    }
  }
}
