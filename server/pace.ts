import type { Clock } from './clock.ts';
import type { GameServer } from './server.ts';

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

const SECOND = 1000;

/** Tells something at once, and then how it stands by now, once a second: who changes it all the time keeps no page busy. */
export function throttled<What>(server: GameServer, tell: (what: What) => void): (what: What) => void {
  /** What has just been told, and whether there is something new since. */
  const told = new Map<What, boolean>();
  return function again(what) {
    if (told.has(what)) return void told.set(what, true);
    tell(what);
    told.set(what, false);
    server.after(SECOND, () => {
      const isNew = told.get(what);
      told.delete(what);
      if (isNew) again(what);
    });
  };
}
