import { scheduler } from '#engine';
import { RetainerRes } from './retainer-res.ts';

export type TimerHandle = ReturnType<typeof setTimeout>;

/**
 * Stops timers when the owner ends: `schedule` counts seconds of the scene's time, `setTimeout` and `setInterval` real
 * milliseconds.
 */
export class RetainerScheduler extends RetainerRes {
  private readonly timers = new Set<TimerHandle>();

  /**
   * Calls back every `interval` seconds (0: every frame). The first call comes after `delay`, by default after one interval.
   */
  schedule(callback: (dt: number) => void, interval: number, repeat?: number, delay = 0, paused = false): void {
    if (!this.disposed) scheduler.schedule(callback, this, interval, repeat, delay || interval, paused);
  }

  scheduleOnce(callback: (dt: number) => void, seconds: number, delay?: number, paused?: boolean): void {
    this.schedule(callback, seconds, 0, delay, paused);
  }

  unschedule(callback: (dt: number) => void): void {
    scheduler.unschedule(callback, this);
  }

  unscheduleAll(): void {
    scheduler.unscheduleAll(this);
  }

  setTimeout<A extends unknown[]>(
    callback: (...args: A) => void,
    milliseconds: number,
    ...args: A
  ): TimerHandle | undefined {
    if (this.disposed) return undefined;
    const handle = setTimeout(() => {
      this.timers.delete(handle);
      callback(...args);
    }, milliseconds);
    this.timers.add(handle);
    return handle;
  }

  setInterval<A extends unknown[]>(
    callback: (...args: A) => void,
    milliseconds: number,
    ...args: A
  ): TimerHandle | undefined {
    if (this.disposed) return undefined;
    const handle = setInterval(callback, milliseconds, ...args);
    this.timers.add(handle);
    return handle;
  }

  clearTimeout(handle: TimerHandle | undefined): void {
    if (handle !== undefined) this.timers.delete(handle);
    clearTimeout(handle);
  }

  clearInterval(handle: TimerHandle | undefined): void {
    this.clearTimeout(handle);
  }

  override dispose(): void {
    for (const handle of this.timers) clearTimeout(handle);
    this.timers.clear();
    this.unscheduleAll();
    super.dispose();
  }
}
