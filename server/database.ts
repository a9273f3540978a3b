// Keeps the accounts in SQLite: a row for each section of an account and for each key in an index. Every unit of work is a
// transaction.

import Database from 'libsql';
import Background from 'libsql/promise';
import fs from 'node:fs';
import { open, type FileHandle } from 'node:fs/promises';
import path from 'node:path';
import { silentLog, type Log } from './log.ts';

export const KEYS_BY_VALUE = 'CREATE INDEX keysByValue ON keys (name, key, uid)';
const TABLES = `
  CREATE TABLE sections (uid INTEGER, section TEXT, content TEXT, PRIMARY KEY (uid, section)) WITHOUT ROWID;
  CREATE TABLE keys (uid INTEGER, name TEXT, key, PRIMARY KEY (uid, name)) WITHOUT ROWID;
  ${KEYS_BY_VALUE};
  CREATE TABLE state (time INTEGER, date INTEGER, indexes TEXT);
  INSERT INTO state VALUES (0, 0, '');`;
const OWNER_ONLY = 0o600;
/** Transactions between two checkpoints, which copy the write-ahead log into the database. */
const CHECKPOINT_EVERY = 1000;
/** In pages. The log only grows longer while constant writing keeps checkpoints in the background from completing. */
const MAX_LOG_PAGES = 16_000;
/** SQLite's error codes for a damaged file. */
const DAMAGED = ['SQLITE_CORRUPT', 'SQLITE_NOTADB'];

/** Replaces `mkdirSync` with `recursive`, which never returns where no folder can be created, such as in /proc. */
function makeFolder(folder: string): void {
  if (fs.existsSync(folder)) return;
  makeFolder(path.dirname(folder));
  fs.mkdirSync(folder);
}

/** Locks the file against other servers until it is closed or the process ends. */
function lock(file: string): Database.Database {
  const guard = new Database(`${file}-lock`);
  try {
    guard.exec('PRAGMA journal_mode = MEMORY; BEGIN EXCLUSIVE');
  } catch {
    guard.close();
    throw new InUse(`Another server uses ${file}. End it, or set DATA to another folder.`);
  }
  return guard;
}
export class InUse extends Error {}

function openSound(file: string, log: Log): Database.Database {
  // The file holds login keys, so only its owner may read it. SQLite gives its extra files the same mode.
  fs.closeSync(fs.openSync(file, 'a', OWNER_ONLY));
  const database = new Database(file, { timeout: 5000 });
  try {
    database.exec('PRAGMA journal_mode = WAL');
    const found = database.prepare('PRAGMA quick_check(1)').get() as { quick_check: string };
    if (found.quick_check === 'ok') return database;
  } catch (error) {
    if (!DAMAGED.includes((error as { code: string }).code)) throw error;
  }
  database.close();
  const aside = `${file}.damaged-${Date.now()}`;
  for (const end of ['-wal', ''].filter((one) => fs.existsSync(file + one))) fs.renameSync(file + end, aside + end);
  log.error(
    `The accounts in ${file} are damaged. They were moved to ${aside}, and the server starts with an empty database`,
  );
  return openSound(file, log);
}

function transact(sql: Database.Database, work: () => void): void {
  sql.exec('BEGIN IMMEDIATE');
  try {
    work();
    sql.exec('COMMIT');
  } catch (error) {
    // After an error such as a full disk, SQLite has already rolled back.
    if (sql.inTransaction) sql.exec('ROLLBACK');
    throw error;
  }
}

/** The accounts database in memory, for tests. A test can start the next server on it. */
export class AccountsDatabase {
  constructor(readonly sql = new Database(':memory:')) {
    if (!sql.prepare('SELECT name FROM sqlite_schema').get()) transact(sql, () => sql.exec(TABLES));
  }

  /** When the last change was made: in game time and by the machine's date, in milliseconds since 1970, or 0. */
  get last(): { time: number; date: number } {
    return this.sql.prepare('SELECT time, date FROM state').get() as { time: number; date: number };
  }

  /** Commits all of the work or, if it throws, nothing. */
  transaction(work: () => void): void {
    transact(this.sql, work);
  }

  /** Calls `tell` once all changes so far would survive a power cut. */
  whenKept(tell: () => void): void {
    tell();
  }

  close(): void {}
}

/** The accounts database in a file. Commits don't wait for the disk: those of a few milliseconds share one sync. */
export class AccountsFile extends AccountsDatabase {
  private readonly guard: Database.Database;
  private readonly background: Background;
  /** The write-ahead log, opened to sync it. */
  private log: Promise<FileHandle> | null = null;
  /** Callbacks that wait for the next sync. Null: everything is synced. */
  private waiting: (() => void)[] | null = null;
  private isChanged = false;
  private sinceCheckpoint = 0;

  constructor(
    private readonly file: string,
    log: Log = silentLog,
  ) {
    makeFolder(path.dirname(file));
    const guard = lock(file);
    super(openSound(file, log));
    this.guard = guard;
    this.sql.exec(`PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = ${MAX_LOG_PAGES}`);
    this.background = new Background(file, {});
  }

  override transaction(work: () => void): void {
    super.transaction(work);
    this.isChanged = true;
    this.sinceCheckpoint++;
    if (this.waiting) return;
    this.waiting = [];
    setImmediate(() => void this.sync());
  }

  override whenKept(tell: () => void): void {
    if (this.waiting) this.waiting.push(tell);
    else tell();
  }

  /** After a disk error no more callbacks run: the changes that they would confirm may be lost. */
  private async sync(): Promise<void> {
    while (this.isChanged || this.waiting!.length > 0) {
      const kept = this.waiting!;
      this.waiting = [];
      if (this.isChanged) await this.flush();
      for (const tell of kept) tell();
      if (this.sql.open && this.sinceCheckpoint >= CHECKPOINT_EVERY) void this.checkpoint();
    }
    this.waiting = null;
  }

  protected async flush(): Promise<void> {
    this.isChanged = false;
    if (!this.sql.open) return;
    try {
      this.log ??= open(`${this.file}-wal`, 'r+');
      await (await this.log).datasync();
    } catch (error) {
      // If the database has been closed meanwhile, everything is on disk.
      if (this.sql.open) throw error;
    }
  }

  private async checkpoint(): Promise<void> {
    this.sinceCheckpoint = Number.NEGATIVE_INFINITY;
    await this.background.exec('PRAGMA wal_checkpoint');
    this.sinceCheckpoint = 0;
  }

  /** Moves everything into the main file. */
  override close(): void {
    if (!this.sql.open) return;
    // Prepared statements that are still in use can read, but no longer write.
    this.sql.exec('PRAGMA wal_checkpoint(TRUNCATE); PRAGMA query_only = 1');
    for (const database of [this.sql, this.background, this.guard]) database.close();
    void this.log?.then((log) => log.close());
    for (const tell of this.waiting?.splice(0) ?? []) tell();
  }
}
