// Everybody has the same share of the server. Requests are answered one after the other, and of those that wait, the next one
// is by whoever has taken the least time lately: first of the addresses, then of the players there. Who asks for much waits,
// and nobody else does.

/** Milliseconds after which whatever else the program does has its turn. */
const SLICE = 4;
/** After so many milliseconds half of what somebody has taken is forgotten. */
const HALF = 50;
/** What a request counts at most: it may be the machine that was slow. */
const MOST = 10;
const NOTHING = 0.01;

class Share {
  /** Requests that wait, and those who have made them. */
  waits = 0;
  readonly work: (() => void)[] = [];
  private readonly parts = new Map<unknown, Share>();
  private taken = 0;
  private takenAt = 0;

  /** Milliseconds that it has taken lately. */
  lately(now: number): number {
    return this.taken * 2 ** ((this.takenAt - now) / HALF);
  }

  take(ms: number, now: number): void {
    this.taken = this.lately(now) + Math.min(MOST, ms);
    this.takenAt = now;
  }

  part(who: unknown): Share {
    const part = this.parts.get(who) ?? new Share();
    this.parts.set(who, part);
    return part;
  }

  next(now: number): Share | null {
    let [next, least] = [null as Share | null, Number.POSITIVE_INFINITY];
    for (const [who, part] of this.parts) {
      const taken = part.lately(now);
      if (part.waits > 0 && taken < least) [next, least] = [part, taken];
      else if (part.waits === 0 && taken < NOTHING) this.parts.delete(who);
    }
    return next;
  }
}

export class Shares {
  private readonly all = new Share();
  private isSomebodyNew = false;

  /** A connection has come in. Others may stand behind it. */
  onArrival(): void {
    this.isSomebodyNew = true;
  }

  /** `who` is the same for all that comes from one party at this address. */
  add(address: unknown, who: unknown, work: () => void): void {
    if (this.all.waits === 0) setImmediate(() => this.serve());
    const own = this.all.part(address);
    const part = own.part(who);
    for (const share of [this.all, own, part]) share.waits++;
    part.work.push(work);
  }

  private serve(): void {
    const start = performance.now();
    // New connections come in one by one. While there are any, requests have their turns one by one, too.
    const end = this.isSomebodyNew ? start : start + SLICE;
    this.isSomebodyNew = false;
    for (let now = start; this.all.waits > 0 && now <= end;) now = this.serveNext(now);
    if (this.all.waits > 0) setImmediate(() => this.serve());
  }

  private serveNext(start: number): number {
    const own = this.all.next(start)!;
    const part = own.next(start)!;
    part.work.shift()!();
    const end = performance.now();
    for (const share of [this.all, own, part]) share.waits--;
    for (const share of [own, part]) share.take(end - start, end);
    return end;
  }
}
