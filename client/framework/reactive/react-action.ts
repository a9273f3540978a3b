import { engine } from '#engine';
import { arrayUtils } from '../shared/array-utils.ts';
import { XPoolBuiltinExpandHandler, xPool } from '../shared/pool/x-pool.ts';
import { ReactActionProxy } from './react-action-proxy.ts';
import type { ReactActions } from './react-actions.ts';
import { __reactive } from './react-retain-cycle.ts';

/** Receives the triggers of an effect and runs it later with `triggerWithoutScheduler`. */
export interface ReactScheduler {
  schedule(action: ReactAction): void;
  stop(): void;
}

export interface ReactActionOptions {
  /** False: only the first run records what the effect depends on. */
  retrack?: boolean;
  scheduler?: ReactScheduler;
}

export type ReactCallback = (action: ReactAction) => void;

enum State {
  Idle,
  Calling,
  /** Triggered again during its own run. */
  Waiting,
  /** Stopped during its own run. */
  Stopping,
}

/** Number of bits in the masks of `ReactActions`. Effects nested deeper record all their dependencies again on each run. */
const MASK_DEPTH = 32;

/** An effect: a function that runs again when something that it read has changed. Taken from an object pool. */
export class ReactAction {
  static readonly pool = xPool({
    size: 256,
    ctor: () => new ReactAction(),
    expand: new XPoolBuiltinExpandHandler(0, 16),
  });

  /** How many of the next runs record dependencies; -1: all of them. */
  retrack = -1;
  readonly deps: ReactActions[] = [];
  /** Nesting depth while the effect runs and records, else -1. */
  stackIndex = -1;
  /** The last write that triggered the effect. */
  triggerTick = -1;
  /** The public handle. It is disconnected when the effect returns to the pool. */
  proxy: ReactActionProxy | null = null;

  private callback: ReactCallback | null = null;
  private state = State.Idle;
  private pauseNum = 0;
  private scheduler: ReactScheduler | null = null;

  get calling(): boolean {
    return this.state !== State.Idle;
  }

  get waiting(): boolean {
    return this.state === State.Waiting;
  }

  get stopping(): boolean {
    return this.state === State.Stopping;
  }

  get maskActive(): boolean {
    return this.stackIndex >= 0 && this.stackIndex < MASK_DEPTH;
  }

  setScheduler(scheduler: ReactScheduler | null): this {
    this.scheduler = scheduler;
    return this;
  }

  trigger(): void {
    if (this.scheduler) this.scheduler.schedule(this);
    else this.triggerWithoutScheduler();
  }

  triggerWithoutScheduler(): void {
    if (this.retrack === 0) {
      this.call();
    } else {
      if (this.retrack > 0) this.retrack--;
      this.track();
    }
  }

  /** Runs the effect and records what it reads. */
  track(): void {
    if (this.deferred()) return;
    const depth = __reactive.pushTrackStack(this);
    const bit = 1 << depth;
    this.stackIndex = depth;
    if (depth < MASK_DEPTH) this.setExistForDeps(bit);
    else this.clean();
    this.run();
    __reactive.popTrackStack();
    if (depth < MASK_DEPTH) this.cleanMaskForDeps(bit);
    this.stackIndex = -1;
    this.end();
  }

  /** Runs the effect and keeps the dependencies of earlier runs. */
  call(): void {
    if (this.deferred()) return;
    this.stackIndex = -1;
    this.run();
    this.end();
  }

  stop(): void {
    this.scheduler?.stop();
    this.clean();
    if (this.calling) {
      this.state = State.Stopping;
      __reactive.blankFrames(this);
    } else {
      ReactAction.pool.put(this);
    }
  }

  /** Reads are not recorded until `resumeTrack`. */
  pauseTrack(): void {
    this.pauseNum++;
    __reactive.pushTrackStack();
  }

  resumeTrack(): void {
    this.pauseNum--;
    __reactive.popTrackStack();
  }

  noTrack(fn: () => void): void {
    this.pauseTrack();
    try {
      fn();
    } finally {
      this.resumeTrack();
    }
  }

  cleanPauseTrack(): void {
    while (this.pauseNum > 0) this.resumeTrack();
  }

  /** Removes all dependencies. */
  clean(): void {
    for (const actions of this.deps) {
      actions.imperfectDelete(this);
      if (this.maskActive) clearBit(actions, 1 << this.stackIndex);
    }
    this.deps.length = 0;
  }

  setExistForDeps(bit: number): void {
    for (const actions of this.deps) actions.existMask |= bit;
  }

  /** Removes the dependencies that the last run didn't read again. */
  cleanMaskForDeps(bit: number): void {
    for (let i = this.deps.length - 1; i >= 0; i--) {
      const actions = this.deps[i]!;
      if (!(actions.retainMask & bit)) {
        arrayUtils.fastRemoveAt(this.deps, i);
        actions.imperfectDelete(this);
      }
      clearBit(actions, bit);
    }
  }

  reuse(callback: ReactCallback): void {
    this.callback = callback;
    this.proxy = new ReactActionProxy(this);
  }

  recycle(): void {
    this.callback = null;
    if (this.proxy) this.proxy.action = null;
    this.proxy = null;
    this.scheduler = null;
    this.retrack = -1;
    this.state = State.Idle;
    this.stackIndex = -1;
    this.triggerTick = -1;
  }

  /** An effect never runs inside itself: a trigger during its own run is delayed until that run ends. */
  private deferred(): boolean {
    if (this.state === State.Calling) this.state = State.Waiting;
    return this.calling;
  }

  private run(): void {
    this.state = State.Calling;
    try {
      this.callback!(this);
    } catch (error) {
      engine.onError(error, 'effect');
    }
    this.cleanPauseTrack();
  }

  private end(): void {
    const { waiting, stopping } = this;
    if (stopping) {
      ReactAction.pool.put(this);
      return;
    }
    this.state = State.Idle;
    if (waiting) this.trigger();
  }
}

function clearBit(actions: ReactActions, bit: number): void {
  actions.existMask &= ~bit;
  actions.retainMask &= ~bit;
}
