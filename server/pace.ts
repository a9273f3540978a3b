import type { Clock } from './clock.ts';

/** What everybody may do a few times at once, and then once in a while. */
export class Pace<Who> {
  /** Until when he has to do without, by what he has done so far. The latest stand last. */
  private readonly until = new Map<Who, number>();

  /** `pause` in milliseconds, and how many may come together. */
  constructor(
    private readonly clock: Pick<Clock, 'now'>,
    private readonly pause: number,
    private readonly together: number,
  ) {}

  mayGoOn(who: Who): boolean {
    return this.excess(who) < 0;
  }

  /** Milliseconds until it is his turn again. */
  waitFor(who: Who): number {
    return Math.max(0, this.excess(who));
  }

  private excess(who: Who): number {
    return (this.until.get(who) ?? 0) - this.clock.now() - this.pause * this.together;
  }

  count(who: Who): void {
    const now = this.clock.now();
    const until = Math.max(now, this.until.get(who) ?? 0) + this.pause;
    this.until.delete(who);
    this.until.set(who, until);
    for (const [other, time] of this.until) {
      if (time > now) return;
      this.until.delete(other);
    }
  }
}
