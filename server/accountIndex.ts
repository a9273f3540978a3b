/** Accounts by something that a section tells of them. Nobody is found by nothing or by an empty text. */
export class AccountIndex {
  private readonly keys = new Map<number, unknown>();
  /** Mostly there is one. */
  private readonly uids = new Map<unknown, number | Set<number>>();

  constructor(private readonly keyOf: (content: never) => unknown) {}

  put(uid: number, content: object): void {
    const [before, key] = [this.keys.get(uid), this.keyOf(content as never)];
    if (before === key) return;
    this.drop(uid, before);
    if (key === undefined || key === '') return;
    this.keys.set(uid, key);
    const others = this.uids.get(key);
    if (others instanceof Set) others.add(uid);
    else this.uids.set(key, others === undefined ? uid : new Set([others, uid]));
  }

  private drop(uid: number, key: unknown): void {
    this.keys.delete(uid);
    const others = this.uids.get(key);
    if (others instanceof Set) others.delete(uid);
    if (others === uid || (others instanceof Set && others.size === 0)) this.uids.delete(key);
  }

  find(key: unknown): ReadonlySet<number> {
    const found = this.uids.get(key) ?? NOBODY;
    return found instanceof Set ? found : new Set([found]);
  }
}

const NOBODY = new Set<number>();

/** Accounts in the order of what a section is worth, the best first; of equals, the older account. */
export class AccountOrder {
  private readonly scores = new Map<number, number>();
  private readonly uids: number[] = [];

  /** Who is worth nothing has no place. */
  constructor(private readonly worth: (content: never) => number) {}

  put(uid: number, content: object): void {
    const [before = 0, score] = [this.scores.get(uid), this.worth(content as never) || 0];
    if (before === score) return;
    if (before > 0) this.uids.splice(this.placeOf(uid, before), 1);
    if (score > 0) this.uids.splice(this.placeOf(uid, score), 0, uid);
    if (score > 0) this.scores.set(uid, score);
    else this.scores.delete(uid);
  }

  /** Where an account with this score stands, or would stand. */
  private placeOf(uid: number, score: number): number {
    let [from, to] = [0, this.uids.length];
    while (from < to) {
      const middle = (from + to) >> 1;
      const other = this.uids[middle]!;
      const otherScore = this.scores.get(other)!;
      if (otherScore > score || (otherScore === score && other < uid)) from = middle + 1;
      else to = middle;
    }
    return from;
  }

  scoreOf(uid: number): number {
    return this.scores.get(uid) ?? 0;
  }

  best(count: number): readonly number[] {
    return this.uids.slice(0, count);
  }

  /** Those who stand next to this account, up to so many on both sides. */
  near(uid: number, count: number): readonly number[] {
    const place = this.placeOf(uid, this.scoreOf(uid));
    return this.uids.slice(Math.max(0, place - count), place + count + 1).filter((other) => other !== uid);
  }
}
