// A server of its own with ten players at its tables, while a second process does everything to it that a stranger could.
// Time passes quickly, so that they play whole hands.

import { fork } from 'node:child_process';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { setTimeout as rest } from 'node:timers/promises';
import { wallClock, type Clock } from '../server/clock.ts';
import { oddAmounts } from '../server/fuzz.ts';
import { serve } from '../server/host.ts';
import { FileJournal } from '../server/journal.ts';
import { silentLog } from '../server/log.ts';
import { openServer } from '../server/open.ts';
import { ROOMS } from '../server/rooms.ts';
import type { GameServer } from '../server/server.ts';
import { usedMemory } from './memory.ts';
import { remoteGuests } from './RemoteGuest.ts';

const SECONDS = Number(process.env.SECONDS ?? 50);
const SEED = process.env.SEED ?? String(Math.floor(Math.random() * 2 ** 31));
const PLAYERS = 10;
const DISK_ERROR = 'no space left on the device';
/** Times as fast as the wall clock. */
const SPEED = 4;
/** Milliseconds in which a player takes no notice. */
const UNNOTICED = 500;
/** Milliseconds between two times at which the disk is full, and for how long it is. */
const [DISK_EVERY, DISK_FULL] = [8_000, 2_000];
/** MB and files that may be there at the end and were not at the beginning. */
const [MORE_MEMORY, MORE_FILES] = [40, 5];

const quick: Clock = {
  now: () => start + (Date.now() - start) * SPEED,
  passed: () => wallClock.passed() * SPEED,
  after: (ms, work) => wallClock.after(ms / SPEED, work),
};
const start = Date.now();
const errors: string[] = [];
const note = (text: string, cause?: unknown): void =>
  void errors.push(cause instanceof Error ? `${text}: ${cause.stack}` : text);
const openFiles = (): number => fs.readdirSync('/dev/fd').length;

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'storm-'));
const file = path.join(folder, 'accounts.jsonl');

/** The disk is full for whatever the strangers change. Players in the middle of a hand have nothing to write. */
let isFull = false;
let refused = 0;
let honest = /^$/;
const { writeSync } = fs;
fs.writeSync = ((to: number, bytes: Buffer, from: number, length: number, at: number) => {
  if (!isFull || honest.test(bytes.toString())) return writeSync(to, bytes, from, length, at);
  if (from === 0) return writeSync(to, bytes, from, 10, at);
  refused++;
  throw new Error(DISK_ERROR);
}) as typeof fs.writeSync;

/** Strangers, too, sit at tables, and a hand that cannot be kept is broken off. */
const isOfDisk = (text: string, cause: unknown): boolean =>
  String(cause).includes(DISK_ERROR) || (isFull && text.startsWith('a hand was broken off'));

const server = openServer({
  clock: quick,
  journal: new FileJournal(file),
  log: { ...silentLog, error: (text, cause) => isOfDisk(text, cause) || note(text, cause) },
});
const site = await serve(server, { files: 'dist/client', port: 0 });
const Player = remoteGuests(server, site.url, note);

const purses = (of: GameServer, uids: readonly number[]): unknown =>
  of.run(() => uids.map((uid) => ({ ...of.player(uid).data('purse') })));
const guests = Array.from({ length: PLAYERS }, (_, i) => new Player(server, `honest${i}`));
const uids = guests.map(({ uid }) => uid);
honest = new RegExp(`\\t(${uids.join('|')}),"`);
await rest(1000);
const before = { memory: usedMemory(), files: openFiles() };

const end = Date.now() + SECONDS * 1000;
const games = ROOMS.filter(({ gameType }) => gameType % 10 === 0);
const playing = Promise.all(guests.map((guest, i) => guest.play(games[i % games.length]!, end + 2000)));
const attack = fork(path.join(import.meta.dirname, '../storm-attacks/storm-attacks.js'), [site.url, SEED, String(end)]);
const attacked = new Promise<number | null>((done) => attack.once('exit', done));
while (Date.now() < end) {
  await rest(DISK_EVERY);
  isFull = true;
  await rest(DISK_FULL);
  isFull = false;
}
if ((await attacked) !== 0) note('the attack found something');
await playing;

// What lingers has its time to go.
await rest(6000);
const after = { memory: usedMemory(), files: openFiles() };
if (after.memory > before.memory + MORE_MEMORY) note('memory is missing');
if (after.files > before.files - PLAYERS + MORE_FILES) note('files are still open');
for (const { account, longestWait, hands } of guests) {
  if (longestWait > UNNOTICED) note(`${account} waited ${longestWait.toFixed(0)} ms for an answer`);
  if (hands === 0) note(`${account} finished no hand`);
}
for (const uid of server.accounts.uids) for (const oddity of oddAmounts(server.player(uid))) note(oddity);
const kept = JSON.stringify(purses(server, uids));
site.close();
const again = openServer({ journal: new FileJournal(file) });
if (JSON.stringify(purses(again, uids)) !== kept) note('a purse is not what it was after a new start');
again.close();
fs.rmSync(folder, { recursive: true, maxRetries: 5 });

for (const error of new Set(errors)) console.error(error);
const hands = guests.reduce((sum, guest) => sum + guest.hands, 0);
const slowest = Math.max(...guests.map(({ longestWait }) => longestWait));
console.log(`storm ${SEED}: ${PLAYERS} players finished ${hands} hands and waited ${slowest.toFixed(0)} ms at most`);
console.log(
  `memory ${before.memory.toFixed(0)} to ${after.memory.toFixed(0)} MB, open files ${before.files} to ${after.files}, ` +
    `${refused} changes refused by a full disk; ${errors.length} errors`,
);
process.exit(errors.length > 0 ? 1 : 0);
