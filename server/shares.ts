// Everybody has the same share of the server. Requests are answered one after the other, and of those that wait, the next
// one is by whoever has taken the least time so far: who asks for much waits, and nobody else does.

interface Share {
  /** Milliseconds that his requests have taken. */
  spent: number;
  waiting: (() => void)[];
}

/** Milliseconds after which whatever else the program does has its turn. */
const SLICE = 4;

export class Shares {
  private readonly all = new Map<unknown, Share>();
  /** What the last one served had spent before. Who comes now begins there: nobody saves anything up. */
  private level = 0;

  /** `who` is the same for all that comes from one party. */
  add(who: unknown, work: () => void): void {
    if (this.all.size === 0) setImmediate(() => this.serve());
    const share = this.all.get(who) ?? { spent: 0, waiting: [] };
    if (share.waiting.push(work) === 1) share.spent = Math.max(share.spent, this.level);
    this.all.set(who, share);
  }

  private serve(): void {
    const start = performance.now();
    for (let now = start; now < start + SLICE;) {
      const share = this.next;
      if (!share) return this.rest();
      this.level = share.spent;
      share.waiting.shift()!();
      const end = performance.now();
      share.spent += end - now;
      now = end;
    }
    setImmediate(() => this.serve());
  }

  private get next(): Share | null {
    let next: Share | null = null;
    for (const share of this.all.values())
      if (share.waiting.length > 0 && (!next || share.spent < next.spent)) next = share;
    return next;
  }

  private rest(): void {
    this.all.clear();
    this.level = 0;
  }
}
