// What the server knows of its players. All of it lives in sections of plain data, and changes only inside a unit of
// work: at its end the changed sections go into the journal as one line, or, after an error, back to what they were.
// The journal keeps the accounts; in memory are only those that were used lately, and the indexes.

import { AccountIndex, AccountOrder } from './accountIndex.ts';
import type { Clock } from './clock.ts';
import type { Journal, Place } from './journal.ts';
import { lineOf, partsOf, soundLine, timeOf, type Change } from './lines.ts';
import type { Log } from './log.ts';

declare global {
  /** The sections of an account. A module adds its own, and says with `server.keep` how a new one looks. */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface AccountSections {}
}

export type Section = keyof AccountSections;

class Account {
  /** The lines that tell of it, the oldest first. */
  places: Place[] = [];
  /** The sections as the journal has them. Null: nobody has asked lately. */
  saved: Map<string, string> | null = null;
  /** The sections as objects, when somebody has had them in his hands. */
  live: Map<string, object> | null = null;

  constructor(readonly uid: number) {}
}

export const FIRST_UID = 100_001;
/**
 * Stands before an account's whole content: what older lines say of it no longer counts. Lines of one account alone say
 * with it which sections come first.
 */
const ANEW = '';
/** Accounts that stay in memory after their unit of work. */
const WARM = 1000;
/** An account in so many lines is written as a whole, so that it can be read quickly. */
const LINES = 100;
/** The longest section, in characters: no list may grow without end. */
const LONGEST = 2 ** 20;
/** The journal is written anew when changes take up so many bytes, and a good part of it. */
const TAIL = 8 * 1024 * 1024;
const PART = 1 / 4;

export class Accounts {
  private readonly initial = new Map<string, (uid: number) => unknown>();
  private readonly indexes = new Map<string, Map<string, AccountIndex | AccountOrder>>();
  private readonly all = new Map<number, Account>();
  private readonly warm = new Set<Account>();
  /** What the running unit of work has had in its hands. */
  private touched: Map<string, [account: Account, section: string]> | null = null;
  /** Bytes of the accounts as a whole, and of the changes since. */
  private packed = 0;
  private tail = 0;
  private renewAt = TAIL;
  private isClosed = false;
  private lastUid = FIRST_UID - 1;

  constructor(
    private readonly journal: Journal,
    private readonly log: Log,
    private readonly clock: Clock,
  ) {}

  keep<S extends Section>(section: S, initial: (uid: number) => AccountSections[S]): void {
    this.initial.set(section, initial);
  }

  /**
   * From now on accounts can be found by what these functions make of the section. The journal must not have been read
   * yet.
   */
  index<S extends Section>(section: S, keys: Record<string, (content: AccountSections[S]) => unknown>): void {
    for (const [name, keyOf] of Object.entries(keys)) this.follow(section, name, new AccountIndex(keyOf));
  }

  /** Accounts in the order of this score, from now on. Who is worth nothing has no place. */
  order<S extends Section>(section: S, scoreOf: (content: AccountSections[S]) => number): AccountOrder {
    const order = new AccountOrder(scoreOf);
    this.follow(section, `order ${this.indexes.get(section)?.size ?? 0}`, order);
    return order;
  }

  private follow(section: Section, name: string, index: AccountIndex | AccountOrder): void {
    const indexes = this.indexes.get(section) ?? new Map<string, AccountIndex | AccountOrder>();
    this.indexes.set(section, indexes.set(name, index));
  }

  /** The players of whom the index says so. */
  find(section: Section, name: string, key: unknown): ReadonlySet<number> {
    return (this.indexes.get(section)!.get(name) as AccountIndex).find(key);
  }

  /** Reads the journal. Answers when it was last written, in milliseconds since 1970. */
  load(): number {
    const indexed = this.indexedSections;
    let [latest, damaged] = [0, 0];
    this.journal.read((bytes, place) => {
      const line = soundLine(bytes);
      if (!line) {
        damaged++;
        return;
      }
      latest = Math.max(latest, timeOf(line));
      const isWhole = this.note(line, place, indexed);
      if (isWhole && this.tail === 0) this.packed += bytes.length;
      else this.tail += bytes.length;
    });
    this.renewAt = Math.max(TAIL, this.packed * PART);
    if (damaged > 0) {
      this.journal.saveCopy();
      this.log.error(`${damaged} damaged lines of the accounts file are left out; a copy stands beside it`);
    }
    if (damaged > 0 || this.tail > this.renewAt) void this.renew();
    return latest;
  }

  private get indexedSections(): string {
    return JSON.stringify([...this.indexes.keys()]);
  }

  /** True when the line holds an account as a whole. The indexed sections stand first in it. */
  private note(line: Buffer, place: Place, indexed: string): boolean {
    let isWhole = false;
    let isSorted = false;
    for (const { uid, section, from, to } of partsOf(line)) {
      const account = this.account(uid);
      if (section === ANEW) {
        isWhole = true;
        isSorted = line.toString('utf8', from, to) === indexed;
        account.places = [];
      }
      if (account.places.at(-1) !== place) account.places.push(place);
      if (isSorted && section !== ANEW && !this.indexes.has(section)) break;
      this.reindex(section, uid, () => JSON.parse(line.toString('utf8', from, to)) as object);
    }
    return isWhole;
  }

  private reindex(section: string, uid: number, content: () => object): void {
    const indexes = this.indexes.get(section);
    if (!indexes) return;
    const found = content();
    for (const index of indexes.values()) index.put(uid, found);
  }

  private account(uid: number): Account {
    const known = this.all.get(uid);
    if (known) return known;
    const account = new Account(uid);
    this.all.set(uid, account);
    this.lastUid = Math.max(this.lastUid, uid);
    return account;
  }

  /** For a new player. */
  get freeUid(): number {
    return this.lastUid + 1;
  }

  get uids(): number[] {
    return [...this.all.keys()];
  }

  has(uid: number): boolean {
    return this.all.has(uid);
  }

  /** The live section: change it as you like, but ask anew in the next unit of work. */
  section<S extends Section>(uid: number, section: S): AccountSections[S] {
    if (!this.touched) throw new Error(`section ${section} is only open inside server.run`);
    const account = this.account(uid);
    const live = (account.live ??= new Map());
    const found = live.get(section) ?? this.open(account, section);
    live.set(section, found);
    this.touched.set(`${uid} ${section}`, [account, section]);
    this.warm.delete(account);
    this.warm.add(account);
    return found as AccountSections[S];
  }

  private open(account: Account, section: string): object {
    account.saved ??= this.textsOf(account);
    return this.complete(account.uid, section, account.saved.get(section) ?? '{}');
  }

  /** Members that are newer than the account take their first values. */
  private complete(uid: number, section: string, text: string): object {
    const initial = this.initial.get(section);
    if (!initial) throw new Error(`nobody keeps the section ${section}`);
    return { ...(initial(uid) as object), ...JSON.parse(text) };
  }

  private textsOf({ uid, places }: Account): Map<string, string> {
    const texts = new Map<string, string>();
    for (const place of places) {
      const line = soundLine(this.journal.lineAt(place));
      if (!line) throw new Error(`the accounts file is damaged at ${place.at}`);
      for (const part of partsOf(line)) {
        if (part.uid === uid && part.section !== ANEW)
          texts.set(part.section, line.toString('utf8', part.from, part.to));
      }
    }
    return texts;
  }

  /** Runs the work; what it changed is on disk when this returns. Throws what the work throws, and undoes it. */
  run<T>(work: () => T): T {
    if (this.touched) return work();
    this.touched = new Map();
    try {
      const result = work();
      this.commit(this.touched);
      return result;
    } catch (error) {
      this.rollBack(this.touched);
      throw error;
    } finally {
      this.touched = null;
      this.cool();
    }
  }

  private commit(touched: Map<string, [Account, string]>): void {
    const changed = new Map<Account, Change[]>();
    for (const [account, section] of touched.values()) {
      const text = JSON.stringify(account.live!.get(section));
      if (text === account.saved!.get(section)) continue;
      if (text.length > LONGEST) throw new Error(`section ${section} of ${account.uid} would grow too long`);
      const changes = changed.get(account) ?? [];
      changed.set(account, [...changes, { uid: account.uid, section, text }]);
    }
    if (changed.size === 0) return;
    const isLong = ({ places }: Account): boolean => places.length >= LINES;
    const lines = [...changed].flatMap(([account, changes]) =>
      isLong(account)
        ? [{ uid: account.uid, section: ANEW, text: 'null' }, ...this.changesOf(account), ...changes]
        : changes,
    );
    const place = this.append(lines);
    for (const [account, changes] of changed) {
      account.places = isLong(account) ? [place] : [...account.places, place];
      for (const { uid, section, text } of changes) {
        account.saved!.set(section, text);
        this.reindex(section, uid, () => account.live!.get(section)!);
      }
    }
    if (this.tail > this.renewAt) void this.renew();
  }

  private append(changes: readonly Change[]): Place {
    const line = lineOf(this.clock.now(), changes);
    const place = this.journal.append(line);
    this.tail += line.length;
    return place;
  }

  private rollBack(touched: Map<string, [Account, string]>): void {
    for (const [account, section] of touched.values()) {
      account.live!.delete(section);
      if (account.places.length > 0) continue;
      this.all.delete(account.uid);
      this.warm.delete(account);
    }
  }

  /** Those who were here longest ago leave the memory. */
  private cool(): void {
    for (const account of this.warm) {
      if (this.warm.size <= WARM) return;
      this.warm.delete(account);
      account.saved = null;
      account.live = null;
    }
  }

  private changesOf(account: Account): Change[] {
    const texts = account.saved ?? this.textsOf(account);
    return [...texts].map(([section, text]) => ({ uid: account.uid, section, text }));
  }

  private wholeLine(account: Account): string {
    const isFirst = ({ section }: Change): boolean => this.indexes.has(section);
    const changes = this.changesOf(account);
    const start = { uid: account.uid, section: ANEW, text: this.indexedSections };
    return lineOf(this.clock.now(), [
      start,
      ...changes.filter(isFirst),
      ...changes.filter((change) => !isFirst(change)),
    ]);
  }

  /** Leaves only the present state in the journal. Whoever plays meanwhile notices nothing. */
  private async renew(): Promise<void> {
    this.renewAt = Number.POSITIVE_INFINITY;
    const before = this.tail;
    const { all } = this;
    const lineFor = (account: Account): string => this.wholeLine(account);
    let packed = 0;
    function* lines(): Generator<string> {
      for (const account of all.values()) {
        const line = lineFor(account);
        packed += line.length;
        yield line;
      }
    }
    try {
      await this.journal.renew(lines(), ({ places, from, by }) => {
        let next = 0;
        for (const account of all.values()) {
          const whole = places[next++];
          // Nobody may wait for this, and most accounts have not changed meanwhile.
          if (whole && account.places.at(-1)!.at < from) account.places = [whole];
          else {
            const later = account.places.filter(({ at }) => at >= from);
            const moved = later.map(({ at, length }) => ({ at: at + by, length }));
            account.places = whole ? [whole, ...moved] : moved;
          }
        }
      });
      this.packed = packed;
      this.tail -= before;
      this.renewAt = Math.max(TAIL, packed * PART);
    } catch (error) {
      if (this.isClosed) return;
      this.log.error('The accounts file could not be made smaller; the server goes on with the old one', error);
      this.renewAt = this.tail + TAIL;
    }
  }

  close(): void {
    this.isClosed = true;
    this.journal.close();
  }
}
