// Everybody has the same share of the server. Requests are answered one after the other, and of those that wait, the next one
// is by whoever has taken the least time lately: who asks for much waits, and nobody else does. Many who ask together, such as
// hundreds of accounts at one address, wait together.

/** Milliseconds after which whatever else the program does has its turn. */
const SLICE = 4;
/** After so many milliseconds half of what somebody has taken is forgotten. */
const HALF = 200;
/** What a request counts at most: it may be the machine that was slow. */
const MOST = 10;
const NOTHING = 0.01;

class Share {
  readonly waiting: (() => void)[] = [];
  /** The name of those who are with him, if he is one of many. */
  crowd = '';
  private taken = 0;
  private takenAt = 0;

  /** Milliseconds that his requests have taken lately. */
  lately(now: number): number {
    return this.taken * 2 ** ((this.takenAt - now) / HALF);
  }

  take(ms: number, now: number): void {
    this.taken = this.lately(now) + Math.min(MOST, ms);
    this.takenAt = now;
  }
}

export class Shares {
  private readonly all = new Map<unknown, Share>();
  private isRunning = false;
  private isSomebodyNew = false;

  /** A connection has come in. Others may stand behind it. */
  onArrival(): void {
    this.isSomebodyNew = true;
  }

  private shareOf(who: unknown): Share {
    const share = this.all.get(who) ?? new Share();
    this.all.set(who, share);
    return share;
  }

  /** `who` is a player or, for strangers, their address. `crowd` names all the players at one. */
  add(who: unknown, work: () => void, crowd = ''): void {
    const share = this.shareOf(who);
    share.crowd = crowd;
    share.waiting.push(work);
    if (!this.isRunning) setImmediate(() => this.serve());
    this.isRunning = true;
  }

  private serve(): void {
    const start = performance.now();
    // New connections come in one by one. While there are any, requests have their turns one by one, too.
    const end = this.isSomebodyNew ? start : start + SLICE;
    this.isSomebodyNew = false;
    for (let now = start; now <= end;) {
      const share = this.next(now);
      if (!share) {
        this.isRunning = false;
        return;
      }
      share.waiting.shift()!();
      const began = now;
      now = performance.now();
      share.take(now - began, now);
      if (share.crowd) this.shareOf(share.crowd).take(now - began, now);
    }
    setImmediate(() => this.serve());
  }

  private next(now: number): Share | null {
    let [next, least] = [null as Share | null, Number.POSITIVE_INFINITY];
    for (const [who, share] of this.all) {
      if (share.waiting.length === 0) {
        if (share.lately(now) < NOTHING) this.all.delete(who);
        continue;
      }
      const taken = share.lately(now) + (this.all.get(share.crowd)?.lately(now) ?? 0);
      if (taken < least) [next, least] = [share, taken];
    }
    return next;
  }
}
