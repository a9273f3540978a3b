import { engine, type TouchEvent } from '#engine';

/** The second tap of a double tap: how long after the answer to the first it may still come, and how far from it. */
const SLIP = { ms: 500, away: 60 } as const;

/**
 * Buttons of one screen that pay, sell or claim: one request at a time. What has come under the finger with its answer is
 * not what the second tap of a double tap meant, so the same spot stays deaf for a moment. Taps elsewhere count at once.
 */
export class TapGuard {
  /** A request is under way. */
  isBusy = false;
  private last = { time: -Infinity, x: 0, y: 0 };

  /** Nothing when the tap doesn't count. Without a tap only the running request is in the way. */
  async run<T>(work: () => Promise<T>, tap?: TouchEvent): Promise<T | undefined> {
    const spot = tap?.getLocation();
    if (this.isBusy || (spot && this.isSlip(spot))) return undefined;
    this.isBusy = true;
    try {
      return await work();
    } finally {
      this.isBusy = false;
      if (spot) this.last = { time: engine.time, ...spot };
    }
  }

  private isSlip({ x, y }: { x: number; y: number }): boolean {
    const { last } = this;
    return engine.time - last.time < SLIP.ms && Math.hypot(x - last.x, y - last.y) < SLIP.away;
  }
}
