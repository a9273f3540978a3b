import { engine, type TouchEvent } from '#engine';

/** A tap this soon after the reply (ms) and this close to the first tap (px) counts as the second half of a double tap. */
const DOUBLE_TAP = { ms: 500, away: 60 } as const;

/**
 * Guards the buttons of one screen that pay, sell or claim: allows only one request at a time, and ignores the second tap of
 * a double tap, which may hit a button that has just appeared in the same place. Taps elsewhere work at once.
 */
export class TapGuard {
  /** True while a request is under way. */
  isBusy = false;
  private last = { time: -Infinity, x: 0, y: 0 };

  /** Runs the work, or returns undefined if the tap is ignored. Without a tap event, only a running request blocks it. */
  async run<T>(work: () => Promise<T>, tap?: TouchEvent): Promise<T | undefined> {
    const spot = tap?.getLocation();
    if (this.isBusy || (spot && this.isDoubleTap(spot))) return undefined;
    this.isBusy = true;
    try {
      return await work();
    } finally {
      this.isBusy = false;
      if (spot) this.last = { time: engine.time, ...spot };
    }
  }

  private isDoubleTap({ x, y }: { x: number; y: number }): boolean {
    const { last } = this;
    return engine.time - last.time < DOUBLE_TAP.ms && Math.hypot(x - last.x, y - last.y) < DOUBLE_TAP.away;
  }
}
