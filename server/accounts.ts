// What the server knows of its players. All of it lives in sections of plain data, and changes only inside a unit of
// work: at its end the changed sections go into the journal as one line, or, after an error, back to what they were.
import type { Journal } from './journal.ts';
import type { Log } from './log.ts';

declare global {
  /** The sections of an account. A module adds its own, and says with `server.keep` how a new one looks. */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface AccountSections {}
}

export type Section = keyof AccountSections;
/** One line of the journal: player and section, with the section's whole new content. */
type Change = [uid: number, section: string, content: unknown];

export class Accounts {
  private readonly initial = new Map<string, (uid: number) => unknown>();
  /** The sections as the journal has them, as text. */
  private readonly saved = new Map<number, Map<string, string>>();
  private readonly live = new Map<string, object>();
  /** What the running unit of work has had in its hands. */
  private touched: Map<string, [uid: number, section: string]> | null = null;

  constructor(
    private readonly journal: Journal,
    log: Log,
  ) {
    const damaged = journal.read().filter((line) => !this.load(line));
    if (damaged.length > 0) {
      journal.saveCopy();
      log.error(`${damaged.length} damaged lines of the accounts file are left out; a copy stands beside it`);
    }
    const lines = [...this.saved].map(([uid, sections]) =>
      lineOf([...sections].map(([section, text]) => [uid, section, text])),
    );
    journal.rewrite(lines);
  }

  private load(line: string): boolean {
    try {
      for (const [uid, section, content] of JSON.parse(line) as Change[]) {
        this.sectionsOf(uid).set(section, JSON.stringify(content));
      }
      return true;
    } catch {
      return false;
    }
  }

  private sectionsOf(uid: number): Map<string, string> {
    const sections = this.saved.get(uid) ?? new Map<string, string>();
    this.saved.set(uid, sections);
    return sections;
  }

  keep<S extends Section>(section: S, initial: (uid: number) => AccountSections[S]): void {
    this.initial.set(section, initial);
  }

  get uids(): number[] {
    return [...this.saved.keys()];
  }

  has(uid: number): boolean {
    return this.saved.has(uid);
  }

  /** The live section: change it as you like, but ask anew in the next unit of work. */
  section<S extends Section>(uid: number, section: S): AccountSections[S] {
    if (!this.touched) throw new Error(`section ${section} is only open inside server.run`);
    const key = `${uid} ${section}`;
    this.touched.set(key, [uid, section]);
    const found = this.live.get(key) ?? this.open(uid, section);
    this.live.set(key, found);
    return found as AccountSections[S];
  }

  private open(uid: number, section: string): object {
    const initial = this.initial.get(section);
    if (!initial) throw new Error(`nobody keeps the section ${section}`);
    const text = this.saved.get(uid)?.get(section);
    // Members that are newer than the account take their first values.
    return text ? { ...(initial(uid) as object), ...JSON.parse(text) } : (initial(uid) as object);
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
    }
  }

  private commit(touched: Map<string, [number, string]>): void {
    const changes: [number, string, string][] = [];
    for (const [key, [uid, section]] of touched) {
      const text = JSON.stringify(this.live.get(key));
      if (text !== this.saved.get(uid)?.get(section)) changes.push([uid, section, text]);
    }
    if (changes.length === 0) return;
    this.journal.append(lineOf(changes));
    for (const [uid, section, text] of changes) this.sectionsOf(uid).set(section, text);
  }

  private rollBack(touched: Map<string, [number, string]>): void {
    for (const key of touched.keys()) this.live.delete(key);
  }

  close(): void {
    this.journal.close();
  }
}

const lineOf = (changes: [uid: number, section: string, text: string][]): string =>
  `[${changes.map(([uid, section, text]) => `[${uid},${JSON.stringify(section)},${text}]`).join(',')}]`;
