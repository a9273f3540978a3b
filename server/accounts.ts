// The accounts: each consists of sections of plain data, which change only inside a unit of work. A unit of work is one
// transaction: at its end the changed sections are written; after an error they are rolled back. The last used accounts are
// cached.

import type { SteadyClock } from './clock.ts';
import { KEYS_BY_VALUE, type AccountsDatabase } from './database.ts';

declare global {
  /** The sections of an account. A module declares its own here and registers it with `server.keep`. */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface AccountSections {}
}

export type Section = keyof AccountSections;

interface Account {
  /** Section → its JSON in the database. */
  saved: Map<string, string>;
  /** Section → its parsed content, once a unit of work has asked for it. */
  live: Map<string, object>;
}

/** Accounts sorted by a score, best first, then oldest first. A score of 0 has no place. */
export interface AccountOrder {
  scoreOf(uid: number): number;
  best(count: number): readonly number[];
  /** The accounts ranked right above and below this one, up to `count` on each side. */
  near(uid: number, count: number): readonly number[];
}

interface Index {
  name: string;
  keyOf: (content: never) => unknown;
  isOrder: boolean;
}

export const FIRST_UID = 100_001;
/** Accounts cached in memory. */
const MAX_CACHED = 1000;
/** In characters. A list that grows without end fails here. */
const MAX_SECTION_LENGTH = 2 ** 20;
const ALL = -1;

export class Accounts {
  private readonly initial = new Map<string, (uid: number) => unknown>();
  private readonly indexes = new Map<string, Index[]>();
  /** Least recently used first. */
  private readonly cache = new Map<number, Account>();
  /** The sections that the running unit of work has read or changed. */
  private touched: Map<string, [uid: number, section: string]> | null = null;
  private readonly sql;

  constructor(
    private readonly database: AccountsDatabase,
    private readonly clock: SteadyClock,
  ) {
    const { sql } = database;
    this.sql = {
      sections: sql.prepare('SELECT json_group_object(section, content) AS texts FROM sections WHERE uid = ?'),
      put: sql.prepare('REPLACE INTO sections VALUES (?, ?, ?)'),
      putTime: sql.prepare('UPDATE state SET time = ?, date = ?'),
      has: sql.prepare('SELECT 1 FROM sections WHERE uid = ? LIMIT 1'),
      key: sql.prepare('SELECT key FROM keys WHERE uid = ? AND name = ?'),
      putKey: sql.prepare(
        'INSERT INTO keys VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET key = excluded.key WHERE key <> excluded.key',
      ),
      dropKey: sql.prepare('DELETE FROM keys WHERE uid = ? AND name = ?'),
      find: sql.prepare('SELECT uid FROM keys WHERE name = ? AND key = ? ORDER BY uid LIMIT ?'),
      after: sql.prepare('SELECT uid FROM keys WHERE name = ? AND (key, uid) > (?, ?) ORDER BY key, uid LIMIT ?'),
      before: sql.prepare(
        'SELECT uid FROM keys WHERE name = ? AND (key, uid) < (?, ?) ORDER BY key DESC, uid DESC LIMIT ?',
      ),
    };
  }

  keep<S extends Section>(section: S, initial: (uid: number) => AccountSections[S]): void {
    this.initial.set(section, initial);
  }

  /**
   * Makes accounts searchable by the keys that these functions compute from a section. Takes effect with the next `load`.
   */
  index<S extends Section>(section: S, keys: Record<string, (content: AccountSections[S]) => unknown>): void {
    for (const [name, keyOf] of Object.entries(keys)) this.follow(section, { name, keyOf, isOrder: false });
  }

  /** Sorts accounts by this score. Takes effect with the next `load`. */
  order<S extends Section>(section: S, scoreOf: (content: AccountSections[S]) => number): AccountOrder {
    const name = `order ${this.indexes.get(section)?.length ?? 0}`;
    this.follow(section, { name, keyOf: scoreOf, isOrder: true });
    const { key, before, after } = this.sql;
    const index = `${section} ${name}`;
    const keyOf = (uid: number): number => (key.get(uid, index) as { key: number } | undefined)?.key ?? 0;
    return {
      scoreOf: (uid) => -keyOf(uid),
      best: (count) => uidsIn(after.all(index, -Number.MAX_VALUE, 0, count)),
      near: (uid, count) => [
        ...uidsIn(before.all(index, keyOf(uid), uid, count)).reverse(),
        ...uidsIn(after.all(index, keyOf(uid), uid, count)),
      ],
    };
  }

  private follow(section: Section, index: Index): void {
    this.indexes.set(section, [...(this.indexes.get(section) ?? []), index]);
  }

  /** The accounts with this key in the index, oldest first. */
  find(section: Section, name: string, key: unknown, most = ALL): readonly number[] {
    return uidsIn(this.sql.find.all(`${section} ${name}`, String(key), most));
  }

  /** Rebuilds all indexes when their definitions have changed since the last start. */
  load(): void {
    const { sql } = this.database;
    const indexes = [...this.indexes].flatMap(([section, all]) => all.map(({ name, keyOf }) => [section, name, keyOf]));
    const definition = indexes.map((words) => words.join(' ')).join('\n');
    if ((sql.prepare('SELECT indexes FROM state').get() as { indexes: string }).indexes === definition) return;
    this.database.transaction(() => {
      // Building the SQL index once at the end is faster than updating it for each row.
      sql.exec('DELETE FROM keys; DROP INDEX keysByValue');
      const sections = [...this.indexes.keys()];
      const all = sql
        .prepare(`SELECT uid, section, content FROM sections WHERE section IN (${sections.map(() => '?').join()})`)
        .iterate(...sections);
      for (const { uid, section, content } of all as Iterable<{ uid: number; section: string; content: string }>)
        this.reindex(uid, section, () => JSON.parse(content) as object);
      sql.exec(KEYS_BY_VALUE);
      sql.prepare('UPDATE state SET indexes = ?').run(definition);
    });
  }

  private reindex(uid: number, section: string, content: () => object): void {
    const indexes = this.indexes.get(section);
    if (!indexes) return;
    const found = content() as never;
    for (const { name, keyOf, isOrder } of indexes) {
      const key = keyOf(found);
      const isFound = isOrder ? Number(key) > 0 : key !== undefined && key !== '';
      if (isFound) this.sql.putKey.run(uid, `${section} ${name}`, isOrder ? -Number(key) : String(key));
      else this.sql.dropKey.run(uid, `${section} ${name}`);
    }
  }

  /** The next uid for a new account. */
  get freeUid(): number {
    const { last } = this.database.sql.prepare('SELECT max(uid) AS last FROM sections').get() as {
      last: number | null;
    };
    return (last ?? FIRST_UID - 1) + 1;
  }

  get uids(): readonly number[] {
    return uidsIn(this.database.sql.prepare('SELECT DISTINCT uid FROM sections').all());
  }

  has(uid: number): boolean {
    return this.cache.has(uid) || this.sql.has.get(uid) !== undefined;
  }

  /** The live section. Change it in place, but ask for it again in the next unit of work. */
  section<S extends Section>(uid: number, section: S): AccountSections[S] {
    if (!this.touched) throw new Error(`section ${section} is only open inside server.run`);
    const { saved, live } = this.account(uid);
    const found = live.get(section) ?? this.complete(uid, section, saved.get(section) ?? '{}');
    live.set(section, found);
    this.touched.set(`${uid} ${section}`, [uid, section]);
    return found as AccountSections[S];
  }

  private account(uid: number): Account {
    const account = this.cache.get(uid) ?? { saved: this.read(uid), live: new Map<string, object>() };
    this.cache.delete(uid);
    this.cache.set(uid, account);
    return account;
  }

  private read(uid: number): Map<string, string> {
    const { texts } = this.sql.sections.get(uid) as { texts: string };
    return new Map(Object.entries(JSON.parse(texts) as Record<string, string>));
  }

  /** Adds fields that are newer than the account, with their initial values. */
  private complete(uid: number, section: string, text: string): object {
    const initial = this.initial.get(section);
    if (!initial) throw new Error(`no module keeps the section ${section}`);
    return { ...(initial(uid) as object), ...JSON.parse(text) };
  }

  /**
   * Runs a unit of work and writes its changes; `AccountsDatabase.whenKept` tells when they are on disk. If the work throws,
   * its changes are rolled back and the error is rethrown.
   */
  run<T>(work: () => T): T {
    if (this.touched) return work();
    const touched = (this.touched = new Map<string, [number, string]>());
    try {
      const result = work();
      this.commit(touched.values());
      return result;
    } catch (error) {
      this.rollBack(touched.values());
      throw error;
    } finally {
      this.touched = null;
      this.evict();
    }
  }

  private commit(touched: Iterable<[uid: number, section: string]>): void {
    const changes = [...touched].flatMap(([uid, section]) => {
      const { saved, live } = this.cache.get(uid)!;
      const text = JSON.stringify(live.get(section));
      return text === saved.get(section) ? [] : [{ uid, section, text, saved, content: live.get(section)! }];
    });
    if (changes.length === 0) return;
    this.database.transaction(() => {
      for (const { uid, section, text, content } of changes) {
        if (text.length > MAX_SECTION_LENGTH) throw new Error(`section ${section} of ${uid} is too long`);
        this.sql.put.run(uid, section, text);
        this.reindex(uid, section, () => content);
      }
      this.sql.putTime.run(this.clock.now(), this.clock.machine.now());
    });
    for (const { saved, section, text } of changes) saved.set(section, text);
  }

  private rollBack(touched: Iterable<[uid: number, section: string]>): void {
    for (const [uid, section] of touched) {
      const account = this.cache.get(uid);
      account?.live.delete(section);
      if (account?.saved.size === 0) this.cache.delete(uid);
    }
  }

  /** Drops the least recently used accounts from the cache. */
  private evict(): void {
    for (const uid of this.cache.keys()) {
      if (this.cache.size <= MAX_CACHED) return;
      this.cache.delete(uid);
    }
  }
}

const uidsIn = (rows: unknown[]): number[] => (rows as { uid: number }[]).map(({ uid }) => uid);
