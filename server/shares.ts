// Everybody has the same share of the server. Requests are answered one after the other, and of those that wait, the next one
// is by whoever has taken the least time: first of the addresses, then of the players there. Who asks for much waits, and
// nobody else does.

/** Milliseconds after which whatever else the program does has its turn. */
const SLICE = 4;
/** So many milliseconds may somebody take at once who has asked for little. */
const CREDIT = 20;
/** What a request counts at most: it may be the machine that was slow. */
const MOST = 10;

class Share {
  /** Milliseconds that requests have taken. */
  spent = 0;
  /** Requests that wait, and those who have made them. */
  waits = 0;
  readonly work: (() => void)[] = [];
  readonly parts = new Map<unknown, Share>();
  /** What the part that was served last had spent. */
  private level = 0;

  part(who: unknown): Share {
    const part = this.parts.get(who) ?? new Share();
    this.parts.set(who, part);
    if (part.waits === 0) part.spent = Math.max(part.spent, this.level - CREDIT);
    return part;
  }

  get next(): Share | null {
    let next: Share | null = null;
    for (const [who, part] of this.parts) {
      if (part.waits > 0) next = !next || part.spent < next.spent ? part : next;
      else if (part.spent < this.level - CREDIT) this.parts.delete(who);
    }
    this.level = next?.spent ?? this.level;
    return next;
  }
}

export class Shares {
  private all: Share | null = null;

  /** `who` is the same for all that comes from one party at this address. */
  add(address: unknown, who: unknown, work: () => void): void {
    if (!this.all) setImmediate(() => this.serve());
    this.all ??= new Share();
    const own = this.all.part(address);
    const part = own.part(who);
    for (const share of [own, part]) share.waits++;
    part.work.push(work);
  }

  private serve(): void {
    const start = performance.now();
    for (let now = start; now < start + SLICE;) {
      const own = this.all!.next;
      if (!own) {
        this.all = null;
        return;
      }
      const part = own.next!;
      part.work.shift()!();
      const end = performance.now();
      for (const share of [own, part]) {
        share.waits--;
        share.spent += Math.min(MOST, end - now);
      }
      now = end;
    }
    setImmediate(() => this.serve());
  }
}
