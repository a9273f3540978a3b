// Errors thrown by hooks, timers and listeners are reported here, and the frame goes on.

import { logger } from './log.ts';

const log = logger('engine');

export type Measured = 'start' | 'update' | 'late' | 'timer';

export const watch = {
  onError: (error: unknown, where: string): void => log.error(where, error),
  /** Gets the cost of each call in milliseconds. */
  measure: undefined as ((kind: Measured, target: object, ms: number) => void) | undefined,
};

export function report(error: unknown, where: string): void {
  watch.onError(error, where);
}

/** Runs a component's or timer's callback, reports what it throws and measures how long it takes. */
export function runMeasured(kind: Measured, target: object, cb: (dt: number) => void, dt: number): void {
  const began = watch.measure ? performance.now() : 0;
  try {
    cb.call(target, dt);
  } catch (error) {
    report(error, `${kind} of ${target.constructor?.name}`);
  }
  watch.measure?.(kind, target, performance.now() - began);
}
