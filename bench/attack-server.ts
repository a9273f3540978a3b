// The server that `npm run attack` attacks, with ACCOUNTS accounts. Players sit at its tables, join and leave, while another
// process attacks it. Its clock runs fast, so that they play whole hands.

import { type ChildProcess, fork } from 'node:child_process';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { setTimeout as rest } from 'node:timers/promises';
import { wallClock, type Clock } from '../server/clock.ts';
import { AccountsFile } from '../server/database.ts';
import { oddAmounts } from '../server/fuzz.ts';
import { Guest } from '../server/guest.ts';
import { serve } from '../server/host.ts';
import { silentLog } from '../server/log.ts';
import { openServer } from '../server/open.ts';
import { REALLY_PLAYED_HANDS, ROOMS } from '../server/rooms.ts';
import type { GameServer } from '../server/server.ts';
import type { Notes } from './attack-visitors.ts';
import { FIRST, writeCrowd } from './crowd.ts';
import { usedMemory } from './memory.ts';
import { remoteGuests } from './RemoteGuest.ts';

const ACCOUNTS = Number(process.env.ACCOUNTS ?? 1000);
const SECONDS = Number(process.env.SECONDS ?? 50);
const SEED = process.env.SEED ?? String(Math.floor(Math.random() * 2 ** 31));
const PLAYERS = 10;
const DISK_ERROR = 'no space left on the device';
/** Game time runs this many times faster than the wall clock. */
const SPEED = 4;
/** Milliseconds: how long an answer may take without being noticed, and how long logging in or finding a hand may take. */
const [UNNOTICED_MS, SOON_MS] = [50, 1500];
/** Milliseconds between two simulated full disks, and for how long each lasts. */
const [DISK_EVERY_MS, DISK_FULL_MS] = [8_000, 2_000];
/** Allowed growth by the end of the run: memory in MB, and open files. */
const [MAX_MORE_MB, MAX_MORE_FILES] = [40, 5];
/** How many votes one member of a friend room may start in a hand. */
const MAX_VOTES_PER_HAND = 2;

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

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'attack-'));
const file = path.join(folder, 'accounts.db');
writeCrowd(file, ACCOUNTS);

let isFull = false;
let refused = 0;
let honest: number[] = [];
/** A disk that is full for changes by the attackers only. Players in the middle of a hand have nothing to write. */
class FullDisk extends AccountsFile {
  override transaction(work: () => void): void {
    super.transaction(() => {
      work();
      if (!isFull) return;
      const isHonest = this.sql.prepare(`SELECT 1 FROM written WHERE uid IN (${honest.join()})`).get() !== undefined;
      this.sql.exec('DELETE FROM written');
      if (isHonest) return;
      refused++;
      throw new Error(DISK_ERROR);
    });
  }
}
const database = new FullDisk(file);
database.sql.exec(`
  CREATE TEMP TABLE written (uid);
  CREATE TEMP TRIGGER note AFTER INSERT ON sections BEGIN INSERT INTO written VALUES (NEW.uid); END`);

/** Attackers sit at tables, too. A hand that can't be saved is broken off, which is no fault. */
const isOfDisk = (text: string, cause: unknown): boolean =>
  String(cause).includes(DISK_ERROR) || (isFull && text.startsWith('a hand was broken off'));

const server = openServer({
  clock: quick,
  database,
  log: { ...silentLog, error: (text, cause) => isOfDisk(text, cause) || note(text, cause) },
  isShared: true,
});
const site = await serve(server, { files: 'dist/client', port: 0 });
const Player = remoteGuests(server, site.url, note);

const purses = (of: GameServer, uids: readonly number[]): unknown =>
  of.run(() => uids.map((uid) => ({ ...of.player(uid).data('purse') })));

/** A player with an account who has played enough hands to meet others. */
function practised(account: string): Guest {
  const guest = new Guest(server, account);
  server.run(() => (guest.player.data('career').games = REALLY_PLAYED_HANDS));
  return guest;
}
const names = (name: string, count: number): string[] => Array.from({ length: count }, (_, i) => `${name}${i}`);
for (const comer of names('comer', 13)) practised(comer).leave();
const visitors = names('visitor ', 5).map(practised);
for (const visitor of visitors) visitor.leave();

const guests = names('honest', PLAYERS).map((name) => new Player(server, name));
const uids = guests.map(({ uid }) => uid);

/** Two friends in a room that an attacker has found. They want to play on. */
const friends = names('friend', 2).map((name) => new Guest(server, name));
friends[0]!.send('roomCard', 'C2S_CREATE_ROOM', { gameType: 100, pCount: 18, multiple: 1, topMultiple: 32 });
await new Promise<void>((done) => server.whenKept(done));
const { verifyCode } = friends[0]!.last('nuvoRoom', 'S2C_CREATE_ROOM_RESULT')!;
friends[1]!.send('nuvoRoom', 'C2S_ENTER_ROOM', { verifyCode, gameType: 100 });
let [friendlyHands, questions] = [0, 0];
const friendship = setInterval(() => {
  const [{ names: news }] = friends as [Guest];
  if (news.includes('common S2C_START_GAME')) friendlyHands++;
  questions += news.filter((name, at) => name.endsWith('S2C_VOTE_CLOSE_ROOM') && !news[at - 1]?.endsWith(name)).length;
  for (const friend of friends) {
    const isAsked = friend.names.includes('nuvoRoom S2C_VOTE_CLOSE_ROOM');
    friend.forget();
    friend.send('qecom', 'C2S_SysHeartBeat', {});
    friend.send('common', 'C2S_VIZ_PREPARE', { type: 1, gameType: 100 });
    if (isAsked) friend.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: 2 });
  }
}, 500);

honest = [...uids, ...[...visitors, ...friends].map(({ uid }) => uid)];
await rest(1000);
const before = { memory: usedMemory(), files: openFiles() };

const end = Date.now() + SECONDS * 1000;
const games = ROOMS.filter(({ gameType }) => gameType % 10 === 0);
const playing = Promise.all(guests.map((guest, i) => guest.play(games[i % games.length]!, end + 2000)));
const run = (name: string, ...words: (string | number)[]): ChildProcess =>
  fork(path.join(import.meta.dirname, `../${name}/${name}.js`), [site.url, ...words.map(String)]);
const visits = new Promise<Notes>((done) =>
  run('attack-visitors', end).once('message', (notes) => done(notes as Notes)),
);
const attacked = new Promise<number | null>((done) =>
  run('attack-strangers', SEED, end, verifyCode).once('exit', done),
);
while (Date.now() < end) {
  await rest(DISK_EVERY_MS);
  isFull = true;
  await rest(DISK_FULL_MS);
  isFull = false;
}
if ((await attacked) !== 0) note('the attack found something');
await playing;
const visited = await visits;
clearInterval(friendship);
for (const friend of friends) friend.leave();

// Connections and timers that are about to end get time to do so.
await rest(6000);
const after = { memory: usedMemory(), files: openFiles() };
if (after.memory > before.memory + MAX_MORE_MB) note('memory was not released');
if (after.files > before.files - PLAYERS + MAX_MORE_FILES) note('files are still open');
for (const { account, hands } of guests) if (hands === 0) note(`${account} finished no hand`);
if (visited.answer > UNNOTICED_MS) note(`somebody waited ${visited.answer.toFixed(0)} ms for an answer`);
if (visited.login > SOON_MS) note(`somebody waited ${visited.login.toFixed(0)} ms for a login`);
if (visited.hand > SOON_MS) note(`somebody waited ${visited.hand.toFixed(0)} ms for a hand`);
if (visited.refused > 0) note(`${visited.refused} answers never came`);
if (friendlyHands === 0) note('two friends were kept from playing');
if (questions > MAX_VOTES_PER_HAND * (friendlyHands + 1))
  note(`two friends were asked ${questions} times to end their series`);
if (server.run(() => server.player(FIRST).data('visits').likes) > 0) note('likes of unknown players count');
for (const uid of server.accounts.uids) for (const oddity of oddAmounts(server.player(uid))) note(oddity);
const kept = JSON.stringify(purses(server, uids));
site.close();
const again = openServer({ database: new AccountsFile(file) });
if (JSON.stringify(purses(again, uids)) !== kept) note('the money of a player has changed after a restart');
again.close();
await rest(500);
fs.rmSync(folder, { recursive: true, maxRetries: 5 });

for (const error of new Set(errors)) console.error(error);
const hands = guests.reduce((sum, guest) => sum + guest.hands, 0);
console.log(
  `attack ${SEED} with ${ACCOUNTS} accounts: ${PLAYERS} players finished ${hands} hands; ${visited.logins} logins, ` +
    `the slowest after ${visited.login.toFixed(0)} ms; the slowest answer after ${visited.answer.toFixed(0)} ms, ` +
    `the slowest hand after ${visited.hand.toFixed(0)} ms`,
);
console.log(
  `memory ${before.memory.toFixed(0)} to ${after.memory.toFixed(0)} MB, open files ${before.files} to ${after.files}, ` +
    `${refused} changes refused by a full disk; ${errors.length} errors`,
);
process.exit(errors.length > 0 ? 1 : 0);
