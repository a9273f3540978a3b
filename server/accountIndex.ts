/** Accounts by what one member of a section holds. Nobody is looked for by an empty text. */
export class AccountIndex {
  private readonly values = new Map<number, unknown>();
  private readonly uids = new Map<unknown, number[]>();

  constructor(private readonly member: string) {}

  put(uid: number, content: object): void {
    const value = (content as Record<string, unknown>)[this.member];
    const old = this.values.get(uid);
    if (old === value) return;
    this.drop(uid, old);
    if (value === undefined || value === '') return;
    this.values.set(uid, value);
    const others = this.uids.get(value);
    if (others) others.push(uid);
    else this.uids.set(value, [uid]);
  }

  private drop(uid: number, value: unknown): void {
    this.values.delete(uid);
    const others = this.uids.get(value)?.filter((other) => other !== uid) ?? [];
    if (others.length > 0) this.uids.set(value, others);
    else this.uids.delete(value);
  }

  find(value: unknown): readonly number[] {
    return this.uids.get(value) ?? [];
  }

  /** Whatever the case: the keyboards of phones begin with a capital. */
  findAlike(text: string): readonly number[] {
    const wanted = text.toLowerCase();
    for (const [value, found] of this.uids) if (String(value).toLowerCase() === wanted) return found;
    return [];
  }

  findBeginning(text: string): readonly number[] {
    for (const [value, found] of this.uids) if (String(value).startsWith(text)) return found;
    return [];
  }
}
