// Fair scheduling: requests are handled one at a time, and next comes the player or address that has used the least server
// time lately. A client that asks for much only delays itself. Players at the same address also share a common account of
// time, so hundreds of them together don't slow the others down.

/** How long requests are handled before other tasks of the program get their turn. */
const SLICE_MS = 4;
/** Half of a client's used time is forgotten after this long. */
const HALF_LIFE_MS = 200;
/** The most time that one request is charged for, since the machine itself may have been slow. */
const MAX_COUNTED_MS = 10;
const NEGLIGIBLE_MS = 0.01;

class Share {
  readonly waiting: (() => void)[] = [];
  /** The group that shares its used time, such as all players at one address. */
  crowd = '';
  private taken = 0;
  private takenAt = 0;

  /** Used server time in milliseconds, fading with age. */
  lately(now: number): number {
    return this.taken * 2 ** ((this.takenAt - now) / HALF_LIFE_MS);
  }

  take(ms: number, now: number): void {
    this.taken = this.lately(now) + Math.min(MAX_COUNTED_MS, ms);
    this.takenAt = now;
  }
}

export class Shares {
  private readonly all = new Map<unknown, Share>();
  private isRunning = false;
  private hasNewConnection = false;

  /** A connection has arrived, and more may be queued behind it. */
  onArrival(): void {
    this.hasNewConnection = true;
  }

  private shareOf(who: unknown): Share {
    const share = this.all.get(who) ?? new Share();
    this.all.set(who, share);
    return share;
  }

  /** `who`: a player or, without a login, an address. `crowd`: the name of the group, see `Share`. */
  add(who: unknown, work: () => void, crowd = ''): void {
    const share = this.shareOf(who);
    share.crowd = crowd;
    share.waiting.push(work);
    if (!this.isRunning) setImmediate(() => this.serve());
    this.isRunning = true;
  }

  private serve(): void {
    const start = performance.now();
    // The system accepts one connection per turn, so while new ones arrive a turn handles only one request.
    const end = this.hasNewConnection ? start : start + SLICE_MS;
    this.hasNewConnection = false;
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
        if (share.lately(now) < NEGLIGIBLE_MS) this.all.delete(who);
        continue;
      }
      const taken = share.lately(now) + (this.all.get(share.crowd)?.lately(now) ?? 0);
      if (taken < least) [next, least] = [share, taken];
    }
    return next;
  }
}
