import { type Clock, SECOND_MS } from './clock.ts';
import type { GameServer } from './server.ts';

/** A rate limit: a burst of several actions, then one per interval, separately for each player or address. */
export class Pace<Who> {
  /** When the actions so far are paid off. Sorted by last use. */
  private readonly until = new Map<Who, number>();

  /** `pause`: milliseconds per action. `together`: the size of the burst. */
  constructor(
    private readonly clock: Pick<Clock, 'now'>,
    private readonly pause: number,
    private readonly together: number,
  ) {}

  mayGoOn(who: Who): boolean {
    return this.excess(who) < 0;
  }

  /** Milliseconds until the next action is allowed. */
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

/** Tells the first change at once and further ones at most once a second, with the latest state. */
export function throttled<What>(server: GameServer, tell: (what: What) => void): (what: What) => void {
  /** What was told within the last second, and whether it has changed since. */
  const told = new Map<What, boolean>();
  return function again(what) {
    if (told.has(what)) return void told.set(what, true);
    tell(what);
    told.set(what, false);
    server.after(SECOND_MS, () => {
      const isNew = told.get(what);
      told.delete(what);
      if (isNew) again(what);
    });
  };
}
