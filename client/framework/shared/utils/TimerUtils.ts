const SECOND = 1000;

export interface TimingRecoveryOptions {
  /** Undefined: no maximum. */
  max_val?: number;
  now_val: number;
  /** Milliseconds to recover one point. */
  inter_time: number;
  /** Time of the last recovered point, in ms. */
  last_recover_time: number;
  /** Only reports the recovery, without changing the value. */
  virtual?: boolean;
}

interface RecoverInfo {
  add: number;
  last_recover: number;
  /** Time of the next point, or -1 at the maximum. */
  next_recover: number;
}

/** A value that recovers one point per interval, up to a maximum. */
class TimingRecovery {
  max: number;
  now: number;
  inter: number;
  virtual: boolean;
  last_recover: number;
  recover_fnc: ((value: number, added: number) => void) | null = null;
  inter_fnc: ((lastRecover: number, nextRecover: number) => void) | null = null;
  private readonly inter_handle: ReturnType<typeof setInterval>;

  constructor(options: TimingRecoveryOptions) {
    this.max = options.max_val ?? Infinity;
    this.now = options.now_val;
    this.inter = options.inter_time;
    this.virtual = options.virtual ?? false;
    this.last_recover = this.formatMm(options.last_recover_time);
    this.inter_handle = setInterval(() => this.forceExecute(), SECOND);
  }

  changeVal(value: number, mode: 'add' | 'set' = 'add'): void {
    const changed = mode === 'add' ? this.now + value : value;
    this.now = Math.max(0, Math.min(this.max, changed));
    this.forceExecute();
  }

  onRecover(callback: (value: number, added: number) => void): void {
    this.recover_fnc = callback;
  }

  onInter(callback: (lastRecover: number, nextRecover: number) => void): void {
    this.inter_fnc = callback;
  }

  forceExecute(): void {
    const { add, last_recover, next_recover } = this.getNextInfo(this.now, this.max, this.last_recover, this.inter);
    this.last_recover = last_recover;
    if (add > 0) {
      if (!this.virtual) this.now += add;
      this.recover_fnc?.(this.now, add);
    }
    this.inter_fnc?.(last_recover, next_recover);
  }

  /**
   * Calculates the points to add now. At the maximum the start time moves on, so that the next point takes its full
   * interval.
   */
  getNextInfo(value: number, max: number, last: number, interval: number): RecoverInfo {
    const now = this.formatMm(Date.now());
    const due = Math.max(0, Math.floor((now - last) / interval));
    if (value + due >= max) return { add: Math.max(0, max - value), last_recover: now, next_recover: -1 };
    return { add: due, last_recover: last + due * interval, next_recover: last + (due + 1) * interval };
  }

  formatMm(time: number): number {
    return Math.floor(time / SECOND) * SECOND;
  }

  destroy(): void {
    clearInterval(this.inter_handle);
  }
}

export const timerUtils = { TimingRecovery };
