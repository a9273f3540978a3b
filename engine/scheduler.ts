// Timers: callbacks that run at an interval, or once after a delay.

import { isNew, startMark, TOLERANCE } from './clock.ts';
import { runMeasured } from './errors.ts';

type Callback = (dt: number) => void;

interface Timer {
  /** Null once cancelled. */
  cb: Callback | null;
  readonly target: object & { isValid?: boolean };
  interval: number;
  /** Calls still to come after the next one. */
  left: number;
  /** Seconds from the last call to the next one. */
  due: number;
  /** Seconds counted toward the next call. */
  elapsed: number;
  /** Seconds since the last call. */
  since: number;
  paused: boolean;
  mark: number;
}

let timers: Timer[] = [];

const find = (cb: Function, target: object): Timer | undefined =>
  timers.find((timer) => timer.cb === cb && timer.target === target);

/**
 * Timers of any object. A timer runs until it is cancelled or its target is destroyed, also while the target is hidden.
 * Each target has one timer per callback: scheduling it again changes that timer.
 */
export const scheduler = {
  /**
   * The first call comes after `delay`, by default one interval. An interval of 0 is every frame; `repeat` 0 is one call.
   */
  schedule(cb: Callback, target: object, interval: number, repeat = Infinity, delay = interval, paused = false): void {
    const known = find(cb, target);
    if (known && repeat > 0) {
      Object.assign(known, { interval, left: repeat, due: interval, paused });
      return;
    }
    if (known) scheduler.unschedule(cb, target);
    const timer = { cb, target, interval, left: repeat, due: delay, elapsed: 0, since: 0, paused, mark: startMark() };
    timers.push(timer);
  },

  unschedule(cb: Function, target: object): void {
    const timer = find(cb, target);
    if (timer) timer.cb = null;
  },

  unscheduleAll(target: object): void {
    for (const timer of timers) if (timer.target === target) timer.cb = null;
  },
};

/** Runs the timers that are due, each at most once a frame. Time left over counts toward the next call. */
export function stepTimers(dt: number): void {
  const count = timers.length;
  let gone = 0;
  for (let i = 0; i < count; i++) {
    const timer = timers[i]!;
    if (timer.cb && timer.target.isValid === false) timer.cb = null;
    if (!timer.cb) gone++;
    else if (!timer.paused && !isNew(timer.mark)) advance(timer, dt);
  }
  if (gone > 0) timers = timers.filter((timer) => timer.cb !== null);
}

function advance(timer: Timer, dt: number): void {
  timer.elapsed += dt;
  timer.since += dt;
  if (timer.elapsed < timer.due - TOLERANCE) return;
  const cb = timer.cb!;
  const since = timer.since;
  timer.elapsed = timer.interval > 0 ? timer.elapsed - timer.due : 0;
  timer.due = timer.interval;
  timer.since = 0;
  if (timer.left-- <= 0) timer.cb = null;
  runMeasured('timer', timer.target, cb, since);
}

// For tests.
export const timerCount = (): number => timers.reduce((sum, timer) => sum + (timer.cb ? 1 : 0), 0);
export function dropTimers(): void {
  for (const timer of timers) timer.cb = null;
  timers = [];
}
