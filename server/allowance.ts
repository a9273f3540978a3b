import type { Clock } from './clock.ts';

/** So much at once, and so much more with every second. */
export class Allowance {
  private left: number;
  private counted: number;

  constructor(
    private readonly clock: Clock,
    private readonly burst: number,
    private readonly perSecond: number,
  ) {
    this.left = burst;
    this.counted = clock.now();
  }

  /** False when there is not enough. */
  spend(cost = 1): boolean {
    const now = this.clock.now();
    const grown = this.left + ((now - this.counted) / 1000) * this.perSecond;
    this.left = Math.min(this.burst, grown) - cost;
    this.counted = now;
    return this.left >= 0;
  }
}

/** Messages that a client may send at once, and in a second. */
const BURST = 200;
const PER_SECOND = 50;
export const requestAllowance = (clock: Clock): Allowance => new Allowance(clock, BURST, PER_SECOND);
