import { engine } from '#engine';
import { arrayUtils } from '../shared/array-utils.ts';
import { XPoolBuiltinExpandHandler, xPool } from '../shared/pool/x-pool.ts';
import { ReactActionProxy } from './react-action-proxy.ts';
import type { ReactActions } from './react-actions.ts';
import { __reactive } from './react-retain-cycle.ts';

/** Takes the triggers of an action and runs it later, through `triggerWithoutScheduler`. */
export interface ReactScheduler {
  schedule(action: ReactAction): void;
  stop(): void;
}

export interface ReactActionOptions {
  /** False: only the first run records what it reads. */
  retrack?: boolean;
  scheduler?: ReactScheduler;
}

export type ReactCallback = (action: ReactAction) => void;

enum State {
  Idle,
  Calling,
  /** Triggered again while calling. */
  Waiting,
  /** Stopped while calling. */
  Stopping,
}

/** Bits of the masks in `ReactActions`: deeper runs register anew each time. */
const MASK_DEPTH = 32;

/** An effect: code that runs again when something that it read has changed. */
export class ReactAction {
  static readonly pool = xPool({
    size: 256,
    ctor: () => new ReactAction(),
    expand: new XPoolBuiltinExpandHandler(0, 16),
  });

  /** -1: every run records; 0: none does; n: the next n do. */
  retrack = -1;
  readonly deps: ReactActions[] = [];
  /** Depth of the tracked run, or -1. */
  stackIndex = -1;
  /** The last wave that triggered it. */
  triggerTick = -1;
  /** What callers hold; it lets go when the action returns to the pool. */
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

  /** Runs and records what is read. */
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

  /** Runs and keeps what earlier runs recorded. */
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

  /** What is read until `resumeTrack` is not recorded. */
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

  /** Leaves every set that it is registered in. */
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

  /** Leaves the sets that the run has not read again. */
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

  /** An action never runs inside itself: a trigger in its own run waits for the end of that run. */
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
