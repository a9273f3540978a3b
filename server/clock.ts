import { DAY_MS, dayOf, startOfDay } from '#protocol/calendar.ts';

/** Game time. The server reads the machine's clock only through this interface, so that tests can move the time. */
export interface Clock {
  /** Milliseconds since 1970. */
  now(): number;
  /** Milliseconds since some start. Not affected by changes of the machine's date. */
  passed(): number;
  /** Runs `work` once after `ms` milliseconds. Returns a function that cancels it. */
  after(ms: number, work: () => void): () => void;
}

export { DAY_MS, dayOf, startOfDay };
export const SECOND_MS = 1000;
export const MINUTE_MS = 60 * SECOND_MS;
export const HOUR_MS = 60 * MINUTE_MS;

/** Messages count time in seconds. */
export const seconds = (ms: number): number => Math.floor(ms / 1000);

/**
 * The time `ms` from now, rounded down to the whole second that the client is told, so that both sides see it end together.
 */
export const timeIn = (clock: Clock, ms = 0): number => seconds(clock.now() + ms) * 1000;

/** How far the client's clock may run ahead of the server's before it is corrected. */
export const MAX_CLOCK_SKEW_MS = 3000;

/** Counts something as over as soon as a client with a fast clock may show it as over. */
export const isOver = (clock: Clock, end: number): boolean => end <= clock.now() + MAX_CLOCK_SKEW_MS;

/** The longest delay that `setTimeout` supports. */
const MAX_TIMEOUT_MS = 2 ** 31 - 1;

export const wallClock: Clock = {
  now: () => Date.now(),
  passed: () => performance.now(),
  after(ms, work) {
    let timer: NodeJS.Timeout;
    const wait = (left: number): void => {
      timer = setTimeout(
        () => (left > MAX_TIMEOUT_MS ? wait(left - MAX_TIMEOUT_MS) : work()),
        Math.min(left, MAX_TIMEOUT_MS),
      );
    };
    wait(Math.max(0, ms));
    return () => clearTimeout(timer);
  },
};

/**
 * A clock that never goes back, so that no day or season happens twice when the machine's date is set back. It then runs
 * ahead of the machine: by hours until the date has caught up, by whole days until nobody has played for as many days.
 */
export class SteadyClock implements Clock {
  /** The game time at which `passed()` was 0. */
  private start = 0;

  constructor(readonly machine: Clock) {}

  /** Never goes back behind this time. */
  startFrom(time: number): void {
    this.start = Math.max(this.start, time - this.passed());
  }

  /**
   * Continues after a restart: the last server stopped at `time`, about `since` milliseconds ago. If the machine's date is
   * days behind, whole days are kept ahead. Otherwise a player who comes every evening would get the same day again.
   */
  goOnFrom(time: number, since: number): void {
    const now = this.machine.now();
    const daysAhead = time > now ? Math.floor((time + since + HOUR_MS - now) / DAY_MS) : 0;
    this.startFrom(Math.max(time, now + daysAhead * DAY_MS));
  }

  now(): number {
    this.startFrom(this.machine.now());
    return Math.floor(this.start + this.passed());
  }

  passed(): number {
    return this.machine.passed();
  }

  after(ms: number, work: () => void): () => void {
    // `now()` is rounded down, so the delay is rounded up: a timer must not fire before its time.
    return this.machine.after(Math.ceil(ms), work);
  }
}

/** For tests: a clock that stands still until `advance` is called. */
export class SteppedClock implements Clock {
  private jobs: { at: number; work: () => void }[] = [];

  constructor(private time = Date.UTC(2026, 0, 5, 4)) {}

  now(): number {
    return this.time;
  }

  passed(): number {
    return this.time;
  }

  after(ms: number, work: () => void): () => void {
    const job = { at: this.time + Math.max(0, ms), work };
    this.jobs.push(job);
    return () => {
      this.jobs = this.jobs.filter((other) => other !== job);
    };
  }

  /** Moves the time forward and runs the timers that fall due, in order, each at its own time. */
  advance(ms: number): void {
    const end = this.time + ms;
    for (let job = this.next(end); job; job = this.next(end)) {
      this.time = job.at;
      this.jobs.splice(this.jobs.indexOf(job), 1);
      job.work();
    }
    this.time = end;
  }

  private next(end: number): { at: number; work: () => void } | undefined {
    return this.jobs.reduce<{ at: number; work: () => void } | undefined>(
      (first, job) => (job.at <= end && (!first || job.at < first.at) ? job : first),
      undefined,
    );
  }
}
