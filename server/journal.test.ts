import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { SteppedClock } from './clock.ts';
import { Guest } from './guest.ts';
import { FileJournal } from './journal.ts';
import { lock } from './lock.ts';
import { openServer } from './open.ts';
import { give } from './purse.ts';

function place(): string {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'accounts-'));
  onTestFinished(() => fs.rmSync(folder, { recursive: true }));
  return path.join(folder, 'data', 'accounts.jsonl');
}
const start = (file: string) => openServer({ clock: new SteppedClock(), journal: new FileJournal(file) });
const beans = (guest: Guest): number => guest.server.run(() => guest.player.data('purse').beans);

test('a full disk costs the change, not the accounts', () => {
  const file = place();
  const server = start(file);
  const guest = new Guest(server);
  const before = [beans(guest), fs.readFileSync(file, 'utf8')];
  guest.forget();

  const { writeSync } = fs;
  const write = vi.spyOn(fs, 'writeSync').mockImplementation(((
    to: number,
    bytes: Buffer,
    from: number,
    _: number,
    at: number,
  ) => {
    if (from > 0) throw new Error('ENOSPC');
    return writeSync(to, bytes, from, 10, at);
  }) as never);
  expect(() => server.run(() => give(guest.player, { beans: 5 }))).toThrow('ENOSPC');
  expect([[beans(guest), fs.readFileSync(file, 'utf8')], guest.heard]).toEqual([before, []]);

  write.mockRestore();
  server.run(() => give(guest.player, { beans: 5 }));
  server.close();
  fs.appendFileSync(file, '[[100001,"purse",{"beans":9'); // the server died here
  expect(beans(new Guest(start(file)))).toBe(Number(before[0]) + 5);
});

test('what is damaged in the middle is left out, and a copy kept', async () => {
  const file = place();
  const server = start(file);
  const guest = new Guest(server);
  server.close();
  fs.writeFileSync(file, `{oops\n${fs.readFileSync(file, 'utf8')}`);
  const copies = () => fs.readdirSync(path.dirname(file)).filter((name) => name.includes('damaged'));
  const mended = start(file);
  expect(new Guest(mended).uid).toBe(guest.uid);
  expect(copies()).toHaveLength(1);
  await vi.waitFor(() => expect(fs.readFileSync(file, 'utf8')).not.toContain('oops'));
  mended.close();
  start(file);
  expect(copies()).toHaveLength(1);
});

test('a file of an earlier version still counts, and is written anew while players change it', async () => {
  const file = place();
  fs.mkdirSync(path.dirname(file));
  // Many times the same change, as a server leaves it that was never started anew.
  const profile = { account: 'developer guest', name: '桂花糕'.repeat(1000) };
  const line = JSON.stringify([[100_001, 'profile', profile]]);
  const last = JSON.stringify([[100_001, 'purse', { beans: 7 }]]);
  fs.writeFileSync(file, `${`${line}\n`.repeat(2000)}${last}\n`);
  const server = start(file);
  const guest = new Guest(server);
  expect([guest.uid, beans(guest)]).toEqual([100_001, 7]);
  let changes = 0;
  while (fs.statSync(file).size > 100_000) {
    server.run(() => give(guest.player, { beans: 1 }));
    changes++;
    await new Promise(setImmediate);
  }
  for (let more = 0; more < 300; more++) server.run(() => give(guest.player, { beans: 1 }));
  server.close();
  expect(beans(new Guest(start(file)))).toBe(7 + changes + 300);
});

test('a player who changes something all the time does not keep the file from being written anew', async () => {
  const file = place();
  let syncs = 0;
  vi.spyOn(fs, 'fsync').mockImplementation(((_: number, done: () => void) => {
    if (++syncs < 20) journal.append('x'.repeat(200_000));
    setImmediate(done);
  }) as never);
  vi.resetModules();
  const { FileJournal: Journal } = await import('./journal.ts');
  const journal = new Journal(file);
  journal.read(() => {});
  await journal.renew(['old'], () => {});
  journal.close();
  expect(syncs).toBeLessThan(10);
  const lines: number[] = [];
  new Journal(file).read((line) => void lines.push(line.length));
  expect(lines).toEqual([3, ...Array<number>(syncs).fill(200_000)]);
});

test('one file serves one server', async () => {
  const file = place();
  expect([await lock(file), await lock(file), await lock(`${file}2`)]).toEqual([true, false, true]);
});
