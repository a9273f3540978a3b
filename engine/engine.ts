// The frame loop: each frame updates the scene, then draws it. See budget.ts for how long each step may take.

import { BUDGET } from './budget.ts';
import { clock, isOnBeat, LONGEST, TOLERANCE } from './clock.ts';
import { Emitter } from './emitter.ts';
import { watch } from './errors.ts';
import type { Measured } from './errors.ts';
import { animateAll, endAll, hasCome, lateUpdateAll, settleAll, startAll, updateAll, whenComplete } from './life.ts';
import { stepTimers } from './scheduler.ts';
import { stepTweens } from './tween.ts';
import type { Renderer } from './view.ts';

type Moment = 'before-update' | 'after-update' | 'before-draw' | 'after-draw';

const FRAME = 1 / 60;

/** For how many frames in a row the game has been paused, because new components are starting. */
let standing = 0;
/** The last frame was too busy to be drawn, so this one is drawn in any case. */
let wasLate = false;

const hub = new Emitter();

function haveAllStarted(): boolean {
  const isDone = startAll(engine.renderer && standing < BUDGET.standing ? BUDGET.firstSteps : Infinity);
  standing = isDone ? 0 : standing + 1;
  return isDone;
}

export const engine = {
  /** Draws the frames. Null in tests. */
  renderer: null as Renderer | null,

  get frames(): number {
    return clock.frames;
  },
  /** Milliseconds since the start, as counted by frames. */
  get time(): number {
    return clock.time;
  },

  isOnBeat,

  get onError(): (error: unknown, where: string) => void {
    return watch.onError;
  },
  set onError(handler) {
    watch.onError = handler;
  },
  /** If set, it is called with the duration of each `start`, `update`, `lateUpdate` and timer in milliseconds. */
  get measure(): ((kind: Measured, target: object, ms: number) => void) | undefined {
    return watch.measure;
  },
  set measure(meter) {
    watch.measure = meter;
  },

  on(event: Moment, cb: (dt: number) => void, target?: object): void {
    hub.on(event, cb, target);
  },
  off(event: string, cb: Function, target?: object): void {
    hub.off(event, cb, target);
  },

  whenComplete,

  /** Runs one frame. The page's loop calls it. */
  frame(seconds: number): void {
    const dt = Math.min(seconds, LONGEST);
    clock.frames++;
    clock.time += dt * 1000;
    clock.step = dt;
    clock.running = true;
    hub.emit('before-update', dt);
    const { taps } = clock;
    clock.taps = 0;
    let began = performance.now();
    if (!hasCome(engine.renderer ? BUDGET.firstSteps : Infinity) || !haveAllStarted()) {
      clock.running = false;
      return;
    }
    let spent = performance.now() - began + Math.max(0, taps - BUDGET.firstSteps);
    updateAll(dt);
    stepTimers(dt);
    stepTweens(dt);
    animateAll(dt);
    lateUpdateAll(dt);
    settleAll();
    began = performance.now();
    endAll(wasLate, engine.renderer ? BUDGET.firstSteps - taps : Infinity);
    spent += performance.now() - began;
    wasLate = !wasLate && engine.renderer !== null && spent > BUDGET.busy;
    hub.emit('after-update', dt);
    clock.running = false;
    if (wasLate) return;
    hub.emit('before-draw', dt);
    engine.renderer?.draw();
    hub.emit('after-draw', dt);
  },

  /** For tests: runs frames of 1/60 s. */
  step(seconds: number): void {
    for (let left = seconds; left > FRAME - TOLERANCE; left -= FRAME) engine.frame(FRAME);
  },
};
