// A task is an asynchronous operation with progress that can be cancelled. It settles once, always with a result record, and
// never rejects.

import { logger } from '#engine/log.ts';
import { isFunction, isPromiseLike, isResultLike } from '../utils/type-tests.ts';
import { err, ok, type Err, type Ok, type Result } from './result.ts';

const log = logger('framework');

export class CancellationError extends Error {
  override readonly name = 'CancellationError';

  constructor(reason?: unknown) {
    super(String(reason));
  }
}

/** Everything that a task can be resolved with. */
export type Outcome<T> = Task<T> | Result<T> | PromiseLike<Result<T> | Task<T>>;
export type Starter<T> = (task: Task<T>) => unknown;
export type CancelHook = (reason?: unknown) => void;
export type ProgressListener = (progress: number, ...extra: unknown[]) => void;
/** A task; with `rate`, its progress has more or less weight than that of the others. */
export type ProgressSource = Task<any> | { task: Task<any>; rate: number };

export interface RelatedOptions {
  /** Passes on the progress of the other task. */
  syncProgress?: boolean;
}

export interface ResolveOptions extends RelatedOptions {
  /** False: cancelling this task doesn't cancel the one it waits for. */
  related?: boolean;
}

export interface CombineOptions {
  related?: boolean;
  /** Cancels the remaining tasks once the result is certain. */
  interrupt?: boolean;
  customCancellationError?: unknown;
}

export interface CombineProgressOptions extends CombineOptions {
  syncProgress?: boolean;
  /** Milliseconds between progress updates; 0: update on every change. */
  interval?: number;
}

/** Thrown by `check` to leave the starter of a task that has already settled. */
const AlreadySettled = Symbol('task-already-settled');
const DECIDED = 'Task.any() has a successful task.';

type ValueOf<T> = Unwrapped<Awaited<T>>;
type Unwrapped<R> = R extends Err ? never : R extends Ok<infer V> ? V : R;
type Values<T extends readonly unknown[]> = { -readonly [K in keyof T]: ValueOf<T[K]> };
type Records<T extends readonly unknown[]> = { -readonly [K in keyof T]: Result<ValueOf<T[K]>> };

export class Task<T = void> {
  isSettled = false;
  isSuccess = false;
  isFailure = false;
  isCancelCalled = false;
  progress = 0;
  /** Resolves with the result record; never rejects. */
  promise!: Promise<Result<T>>;

  private settle!: (result: Result<any>) => void;
  private cancelList: (Task<any> | CancelHook | null)[] = [];
  private progressListeners: (Task<any> | ProgressListener | null)[] | null = null;
  private cancellationError: unknown;

  constructor(starter: Starter<T>, customCancellationError?: unknown) {
    this.start(starter);
    if (customCancellationError !== undefined && customCancellationError !== null) {
      this.setCancellationError(customCancellationError);
    }
  }

  start(starter: Starter<T>): void {
    this.promise = new Promise((settle) => (this.settle = settle));
    void this.run(starter);
  }

  resolve(outcome: Outcome<T>, options?: ResolveOptions): void {
    if (outcome instanceof Task) {
      if (options?.related !== false) this.related(outcome, options);
      if (!this.isSettled) void outcome.promise.then((result) => this.resolve(result));
    } else if (this.isSettled) {
      return;
    } else if (isPromiseLike(outcome)) {
      outcome.then(
        (result) => this.resolve(result as Outcome<T>),
        (reason) => this.failure(reason),
      );
    } else {
      this.end(recordOf(outcome) as Result<T>);
    }
  }

  success(value: T): void {
    this.resolve(ok(value));
  }

  failure(reason?: unknown): void {
    this.resolve(err(reason));
  }

  /**
   * Creates a task that continues after this one, with its result or that of the callback. This also makes tasks awaitable.
   */
  // oxlint-disable-next-line unicorn/no-thenable
  then<R = T>(callback?: ((result: Result<T>) => Outcome<R> | void | null) | null): Task<R> {
    return new Task<R>(async (next) => {
      next.related(this);
      const result = await this.promise;
      if (next.isSettled) return;
      next.resolve(callback?.(result) ?? (result as unknown as Result<R>));
    }, this.cancellationError);
  }

  /** Throws to leave the starter if the task has settled meanwhile, for example by a cancel. */
  check(throwWhenSettled = true): boolean {
    if (this.isSettled && throwWhenSettled) throw AlreadySettled;
    return this.isSettled;
  }

  /** Returns false if the task had already settled. */
  cancel(reason?: unknown): boolean {
    if (this.isSettled || this.isCancelCalled) return false;
    this.isCancelCalled = true;
    const cancelList = this.cancelList;
    this.failure(this.getCancellationError(reason));
    for (const entry of cancelList) {
      if (entry instanceof Task) entry.cancel(reason);
      else if (entry) guarded(() => entry(reason));
    }
    return true;
  }

  getCancellationError(reason?: unknown): unknown {
    if (this.cancellationError === undefined) return new CancellationError(reason);
    if (!isFunction(this.cancellationError)) return this.cancellationError;
    try {
      return this.cancellationError(reason);
    } catch (error) {
      log.error('Custom Cancellation Error Function Throw Error', error);
      return new CancellationError(reason);
    }
  }

  /** @outside */
  getCustomCancellationError(): unknown {
    return this.cancellationError;
  }

  /** An error value, or a function that turns the reason into an error. */
  setCancellationError(error: unknown): void {
    this.cancellationError = error;
  }

  /** Cancels the other task together with this one. Returns the other task. */
  related<O>(other: O, options?: RelatedOptions): O {
    if (!(other instanceof Task)) return other;
    if (!this.isSettled) {
      this.cancelList.push(other);
      if (options?.syncProgress) this.syncProgress(other);
    } else if (this.isCancelCalled) {
      other.cancel('related task already cancelled.');
    }
    return other;
  }

  /** Returns an index for `offCancel`, or -1 if the task has settled. */
  onCancel(hook: CancelHook): number {
    if (!this.isSettled) return this.cancelList.push(hook) - 1;
    if (this.isCancelCalled) hook();
    return -1;
  }

  /** @outside */
  offCancel(entry: CancelHook | Task<any> | number): void {
    vacate(this.cancelList, entry);
  }

  updateProgress(progress: number, ...extra: unknown[]): void {
    if (this.isSettled) return;
    this.progress = progress;
    this.report(progress, extra);
  }

  onProgressChanged(listener: ProgressListener): number {
    if (!this.isSettled) return (this.progressListeners ??= []).push(listener) - 1;
    listener(this.progress);
    return -1;
  }

  /** @outside */
  offProgressChanged(listener: ProgressListener | number): void {
    vacate(this.progressListeners ?? [], listener);
  }

  /** Follows the progress of one task, or the weighted average of several. */
  syncProgress(sources: Task<any> | readonly ProgressSource[], interval = 0): void {
    if (this.isSettled) return;
    if (sources instanceof Task) {
      if (!sources.isSettled) (sources.progressListeners ??= []).push(this);
      return;
    }
    if (sources.length === 0) return;
    const parts = sources.map((source) => (source instanceof Task ? { task: source, rate: 1 } : source));
    const total = parts.reduce((sum, { rate }) => sum + rate, 0);
    const update = () => this.updateProgress(parts.reduce((sum, p) => sum + p.task.progress * p.rate, 0) / total);
    if (interval === 0) {
      for (const { task } of parts) task.onProgressChanged(update);
      return;
    }
    const timer = setInterval(() => (this.isSettled ? clearInterval(timer) : update()), interval);
  }

  static resolve<T = void>(outcome?: Outcome<T> | null, options?: ResolveOptions): Task<T> {
    return new Task<T>((task) => task.resolve(outcome ?? (ok() as Result<T>), options), false);
  }

  static success(): Task<void>;
  static success<T>(value: T): Task<T>;
  static success(value?: unknown): Task<any> {
    return Task.resolve(ok(value));
  }

  static failure<T = never>(reason?: unknown): Task<T> {
    return Task.resolve<T>(err(reason));
  }

  static sleep(milliseconds: number): Task {
    return new Task((task) => void setTimeout(() => task.success(), milliseconds), false);
  }

  /** @outside */
  static cancelAll(tasks: readonly Task<any>[]): void {
    for (const task of tasks) task.cancel();
  }

  /** Succeeds with all values in order, or fails with the first failure. */
  static all<const T extends readonly unknown[]>(items: T, options: CombineProgressOptions = {}): Task<Values<T>> {
    return combine(items, options, (task) => {
      const values: unknown[] = Array.from({ length: items.length });
      let finished = 0;
      if (items.length === 0) task.success(values);
      return (result, index) => {
        if (!result.ok) {
          task.failure(result.err);
          if (options.interrupt !== false) cancelItems(items, result.err);
          return;
        }
        values[index] = result.value;
        if (++finished === items.length) task.success(values);
      };
    }) as Task<any>;
  }

  /** Succeeds with the result records of all items. */
  static allSettled<const T extends readonly unknown[]>(
    items: T,
    options: CombineProgressOptions = {},
  ): Task<Records<T>> {
    return combine(items, options, (task) => {
      const records: unknown[] = Array.from({ length: items.length });
      let finished = 0;
      if (items.length === 0) task.success(records);
      return (result, index) => {
        records[index] = result;
        if (++finished === items.length) task.success(records);
      };
    }) as Task<any>;
  }

  /** Succeeds with the first `count` values, or fails with all errors once that is impossible. */
  static some<T>(items: readonly T[], count: number, options: CombineOptions = {}): Task<ValueOf<T>[]> {
    return combine(items, options, (task) => {
      const values: unknown[] = [];
      const errors: unknown[] = [];
      if (items.length < count) task.failure(errors);
      else if (count < 1) task.success(values);
      return (result) => {
        if (result.ok) values.push(result.value);
        else errors.push(result.err);
        if (result.ok && values.length === count) task.success(values);
        else if (items.length - errors.length < count) task.failure(errors);
        else return;
        if (options.interrupt !== false) cancelItems(items, DECIDED);
      };
    }) as Task<any>;
  }

  static any<T>(items: readonly T[], options?: CombineOptions): Task<ValueOf<T>> {
    return Task.some(items, 1, options).then((result) => (result.ok ? ok(result.value[0] as ValueOf<T>) : result));
  }

  /** Settles with the first item that settles. */
  static race<T>(items: readonly T[], options: CombineOptions = {}): Task<ValueOf<T>> {
    return combine(items, options, (task) => {
      if (items.length === 0) task.failure([]);
      return (result) => {
        task.resolve(result);
        if (options.interrupt !== false) cancelItems(items, DECIDED);
      };
    }) as Task<any>;
  }

  private async run(starter: Starter<T>): Promise<void> {
    try {
      await starter(this);
    } catch (error) {
      if (error === AlreadySettled) return;
      log.error(error);
      this.failure(error);
    }
  }

  private end(result: Result<T>): void {
    this.isSettled = true;
    this.isSuccess = result.ok;
    this.isFailure = !result.ok;
    this.cancelList = [];
    this.progress = 100;
    this.report(100, []);
    this.progressListeners = null;
    this.settle(result);
  }

  private report(progress: number, extra: unknown[]): void {
    for (const listener of this.progressListeners ?? []) {
      if (listener instanceof Task) listener.updateProgress(progress, ...extra);
      else if (listener) guarded(() => listener(progress, ...extra));
    }
  }
}

/** Creates a task. The starter runs at once and must settle it. */
export const task = <T = void>(starter: Starter<T>, customCancellationError?: unknown): Task<T> =>
  new Task(starter, customCancellationError);

/** Stands for a plain value in a combined progress. */
const settled = Task.success();

function recordOf(value: unknown): Result<unknown> {
  return isResultLike(value) ? (value as Result<unknown>) : ok(value);
}

/** Runs a hook and logs its error, so that the remaining hooks still run. */
function guarded(call: () => void): void {
  try {
    call();
  } catch (error) {
    log.error(error);
  }
}

/** Empties the slot instead of removing it, so that other indexes stay valid. */
function vacate(list: unknown[], entry: unknown): void {
  const at = typeof entry === 'number' ? entry : list.indexOf(entry);
  if (at >= 0 && at < list.length) list[at] = null;
}

function cancelItems(items: readonly unknown[], reason: unknown): void {
  for (const item of items) if (item instanceof Task) item.cancel(reason);
}

/**
 * Creates a task that waits for several items. `prepare` returns the function that handles each result until the task
 * settles.
 */
function combine(
  items: readonly unknown[],
  options: CombineProgressOptions,
  prepare: (task: Task<unknown>) => (result: Result<unknown>, index: number) => void,
): Task<unknown> {
  return new Task<unknown>((whole) => {
    const take = prepare(whole);
    const deliver = (value: unknown, index: number) => {
      if (!whole.isSettled) take(recordOf(value), index);
    };
    items.forEach((item, index) => {
      whole.check();
      if (item instanceof Task) {
        if (options.related !== false) whole.related(item);
        void item.promise.then((result) => deliver(result, index));
      } else if (isPromiseLike(item)) {
        item.then(
          (value) => deliver(value, index),
          (reason) => deliver(err(reason), index),
        );
      } else {
        deliver(item, index);
      }
    });
    if (options.syncProgress) whole.syncProgress(items.map(progressOf), options.interval);
  }, options.customCancellationError);
}

function progressOf(item: unknown): Task<any> {
  if (item instanceof Task) return item;
  return isPromiseLike(item) ? Task.resolve(item.then(recordOf)) : settled;
}
