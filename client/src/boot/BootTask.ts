import { logger } from '#engine/log.ts';
import { pm } from '../common/PerformanceManager.ts';

const log = logger('boot');

/** `mark` starts the task's own time, after its waits. The signal ends a run that a new login has overtaken. */
export type BootWork<T> = (mark: () => void, signal: AbortSignal) => Promise<T>;

/** A failure goes on to every task that waits for it, and is told once. */
const told = new WeakSet<object>();
function tell(name: string, error: unknown): void {
  if (error instanceof Error && told.has(error)) return;
  if (error instanceof Error) told.add(error);
  log.error(name, error);
}

/** A piece of the start-up. It runs once, when somebody starts it, and anybody may wait for it. */
export class BootTask<T = void> implements PromiseLike<T> {
  promise!: Promise<T>;
  resolve!: (result: T) => void;
  reject!: (error: unknown) => void;
  starter: (() => void) | null = null;
  _started = false;
  /** Of the last run that succeeded. */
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

  /** For a new login. A run under way ends and settles nothing. */
  reset(): this {
    if (this._started) pm.recordEnd(this.name);
    this.run.abort();
    this.run = new AbortController();
    this._started = false;
    this.promise = new Promise((resolve, reject) => {
      this.resolve = resolve;
      this.reject = reject;
    });
    // Whoever waits hears of it; the others need not.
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
      tell(this.name, error);
      if (!signal.aborted) this.reject(error);
    } finally {
      if (!signal.aborted) pm.recordEnd(this.name);
    }
  }
}
