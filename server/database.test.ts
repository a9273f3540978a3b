import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { SteppedClock } from './clock.ts';
import { AccountsFile } from './database.ts';
import { Guest } from './guest.ts';
import { openAccounts } from './local.ts';
import { openServer } from './open.ts';
import { give } from './purse.ts';
import type { GameServer } from './server.ts';

function folder(): string {
  const made = fs.mkdtempSync(path.join(os.tmpdir(), 'accounts-'));
  onTestFinished(() => fs.rmSync(made, { recursive: true }));
  return made;
}
const start = (database: AccountsFile) => openServer({ clock: new SteppedClock(), database });
const kept = (server: GameServer) => new Promise<void>((done) => server.whenKept(done));
const beans = (guest: Guest): number => guest.server.run(() => guest.player.data('purse').beans);

test('reports a change only when it is on disk, and syncs once for many changes', async () => {
  let [syncs, isHeld] = [0, false];
  let release = (): void => {};
  class SlowDisk extends AccountsFile {
    protected override async flush(): Promise<void> {
      await super.flush();
      syncs++;
      if (isHeld) await new Promise<void>((done) => (release = done));
    }
  }
  const server = start(new SlowDisk(path.join(folder(), 'accounts.db')));
  onTestFinished(() => server.close());
  const guest = new Guest(server);
  await kept(server);
  guest.forget();
  [syncs, isHeld] = [0, true];
  for (let times = 0; times < 5; times++) server.run(() => give(guest.player, { beans: 1 }));
  await vi.waitFor(() => expect(syncs).toBe(1));
  // These transactions wait for the next sync.
  for (let times = 0; times < 5; times++) server.run(() => give(guest.player, { beans: 1 }));
  expect(guest.heard).toEqual([]);
  release();
  await vi.waitFor(() => expect(syncs).toBe(2));
  expect(guest.heard).toHaveLength(5);
  release();
  await kept(server);
  expect([syncs, guest.heard.length]).toEqual([2, 10]);
});

test('loses only the change when the disk is full, not the accounts', async () => {
  const database = new AccountsFile(path.join(folder(), 'accounts.db'));
  const server = start(database);
  onTestFinished(() => server.close());
  const guest = new Guest(server);
  const before = beans(guest);
  await kept(server);
  guest.forget();
  const { page_count: pages } = database.sql.prepare('PRAGMA page_count').get() as { page_count: number };
  database.sql.exec(`PRAGMA max_page_count = ${pages}`);
  const long = 'x'.repeat(100_000);
  const change = () =>
    server.run(() => {
      give(guest.player, { beans: 5 });
      guest.player.data('profile').face = long;
    });
  expect(change).toThrow('full');
  await kept(server);
  expect([beans(guest), guest.heard]).toEqual([before, []]);
  database.sql.exec('PRAGMA max_page_count = 1000000');
  change();
  expect(beans(guest)).toBe(before + 5);
});

test('sets a damaged database aside and starts with a new one', () => {
  const place = folder();
  const file = path.join(place, 'accounts.db');
  const server = start(new AccountsFile(file));
  const { uid } = new Guest(server);
  server.close();
  const bytes = fs.readFileSync(file);
  for (const damaged of [Buffer.from('no database at all'), bytes.fill(7, bytes.length / 2)]) {
    fs.writeFileSync(file, damaged);
    const next = start(new AccountsFile(file));
    expect(next.accounts.has(uid)).toBe(false);
    next.close();
    const aside = fs.readdirSync(place).filter((name) => /damaged-\d+$/.test(name));
    expect(aside.map((name) => fs.readFileSync(path.join(place, name)).equals(damaged))).toContain(true);
  }
});

test('refuses a second server on the same file until the first one has stopped', () => {
  const file = path.join(folder(), 'accounts.db');
  const first = new AccountsFile(file);
  expect(() => new AccountsFile(file)).toThrow('Another server uses');
  first.close();
  new AccountsFile(file).close();
});

test('imports the accounts of earlier versions once, and leaves their file unchanged', () => {
  const place = folder();
  const lines = [
    '[[100001,"profile",{"account":"developer guest","name":"桂花糕"}],[100001,"purse",{"beans":1}]]',
    '{oops',
    '[3046195498,1767585600000,\t100002,"profile",\t{"account":"developer anna"},\t100001,"purse",\t{"beans":7}]',
    '[1,1767585600001,\t100002,"",\t["profile"],\t100002,"purse",\t{"beans":9}]',
    '[[100001,"purse",{"bea',
  ].join('\n');
  fs.writeFileSync(path.join(place, 'accounts.jsonl'), lines);
  for (const wanted of [7, 8]) {
    const server = start(openAccounts(place));
    const guest = new Guest(server);
    expect([guest.uid, beans(guest), guest.login.info.uname]).toEqual([100_001, wanted, '桂花糕']);
    expect(server.accounts.find('profile', 'account', 'developer anna')).toEqual([]);
    server.run(() => give(guest.player, { beans: 1 }));
    server.close();
  }
  expect(fs.readFileSync(path.join(place, 'accounts.jsonl'), 'utf8')).toBe(lines);
});
