/** Game time. Tests and browser tests move it; the server never asks the machine's clock otherwise. */
export interface Clock {
  /** Milliseconds since 1970. */
  now(): number;
  /** Milliseconds that have passed, whatever becomes of the date. */
  passed(): number;
  /** Runs the work once, so many milliseconds from now. The answer cancels it. */
  after(ms: number, work: () => void): () => void;
}

export { dayOf, startOfDay } from '#protocol/calendar.ts';

/** As the messages count time. */
export const seconds = (ms: number): number => Math.floor(ms / 1000);

/**
 * So many milliseconds from now, at the whole second of which players hear: what they see end has ended for the server
 * as well.
 */
export const timeIn = (clock: Clock, ms = 0): number => seconds(clock.now() + ms) * 1000;

/** So far a player's clock may be ahead: he sets it anew when it is further off than that. */
export const AHEAD = 3000;

/** What a player sees end has ended for the server, too. */
export const isOver = (clock: Clock, end: number): boolean => end <= clock.now() + AHEAD;

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/** The longest wait of the machine's timers. */
const LONGEST = 2 ** 31 - 1;

export const wallClock: Clock = {
  now: () => Date.now(),
  passed: () => performance.now(),
  after(ms, work) {
    let timer: NodeJS.Timeout;
    const wait = (left: number): void => {
      timer = setTimeout(() => (left > LONGEST ? wait(left - LONGEST) : work()), Math.min(left, LONGEST));
    };
    wait(Math.max(0, ms));
    return () => clearTimeout(timer);
  },
};

/**
 * Goes on when the machine's date is put back, so that no day and no season comes twice. Afterwards it is ahead: by hours
 * until the date has caught up with it, by days until nobody has played for as many.
 */
export class SteadyClock implements Clock {
  /** The time at which nothing had passed yet. */
  private start = 0;

  constructor(readonly machine: Clock) {}

  /** It has been as late as this before. */
  startFrom(time: number): void {
    this.start = Math.max(this.start, time - this.passed());
  }

  /**
   * The last server ended then, and about so many milliseconds have passed since. After a date that was wrong by days the days
   * go on: whoever plays in the evenings would else find the same day again until the date has caught up.
   */
  goOnFrom(time: number, since: number): void {
    const now = this.machine.now();
    const daysAhead = time > now ? Math.floor((time + since + HOUR - now) / DAY) : 0;
    this.startFrom(Math.max(time, now + daysAhead * DAY));
  }

  now(): number {
    this.startFrom(this.machine.now());
    return Math.floor(this.start + this.passed());
  }

  passed(): number {
    return this.machine.passed();
  }

  after(ms: number, work: () => void): () => void {
    // Its time counts whole milliseconds: nobody may find that he was woken too early.
    return this.machine.after(Math.ceil(ms), work);
  }
}

/** A clock that stands still until it is told to advance. */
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

  /** Lets time pass and runs what falls due, in order, each at its own moment. */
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
