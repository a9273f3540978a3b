// Kills a server under load at 200 random moments (KILLS) and starts the next one on its files. All confirmed work must be
// there, no failed work, and nothing by halves. Every second time the power is cut as well: then only data is left that was
// on the disk at the last sync.

import { spawn } from 'node:child_process';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { text } from 'node:stream/consumers';
import { setTimeout as rest } from 'node:timers/promises';
import { AccountsFile } from '../server/database.ts';
import { GameServer } from '../server/server.ts';
import { buildFile } from './built.ts';

declare global {
  interface AccountSections {
    work: { last: number };
  }
}

const KILLS = Number(process.env.KILLS ?? 200);
/** Each piece of work writes its number to both accounts of a pair. Every fifth one then fails. */
const [PAIRS, FAILING] = [20, 5];
/** Number of pieces of work that run before other tasks get a turn. */
const AT_ONCE = 7;
/** Milliseconds from the first confirmation to the kill, at most. */
const MAX_RUN_MS = 400;

const isKilled = process.argv[2] !== undefined;
let folder = process.argv[2] ?? fs.mkdtempSync(path.join(os.tmpdir(), 'kills-'));
const accountsIn = (place: string): string => path.join(place, 'accounts.db');
const PARTS = ['', '-wal'];

/** Keeps a copy of the file after each sync, with the data that would survive a power cut. */
class CopiedFile extends AccountsFile {
  private copies = 0;

  protected override async flush(): Promise<void> {
    const copy = path.join(folder, `sync-${++this.copies}`);
    fs.mkdirSync(`${copy}.new`);
    for (const part of PARTS) fs.copyFileSync(accountsIn(folder) + part, accountsIn(`${copy}.new`) + part);
    await super.flush();
    fs.renameSync(`${copy}.new`, copy);
    fs.rmSync(path.join(folder, `sync-${this.copies - 1}`), { recursive: true, force: true });
  }
}

function open(database: AccountsFile): GameServer {
  const server = new GameServer({ database });
  server.keep('work', () => ({ last: 0 }));
  server.open();
  return server;
}

/** The numbers in the two accounts of each pair. */
const done = (server: GameServer): [number, number][] =>
  Array.from({ length: PAIRS }, (_, pair) =>
    server.run(() => [server.player(2 * pair + 1).data('work').last, server.player(2 * pair + 2).data('work').last]),
  );

async function work(): Promise<void> {
  const server = open(new CopiedFile(accountsIn(folder)));
  const next = done(server).map(([last]) => last + 1);
  for (let turn = 0; ; turn++) {
    const pair = turn % PAIRS;
    const number = next[pair]!++;
    try {
      server.run(() => {
        for (const uid of [2 * pair + 1, 2 * pair + 2]) server.player(uid).data('work').last = number;
        if (number % FAILING === 0) throw new Error('this one fails');
        server.whenKept(() => fs.writeSync(1, `${pair} ${number}\n`));
      });
    } catch {}
    if (turn % AT_ONCE === 0) await new Promise(setImmediate);
  }
}

/** Returns what the server had confirmed when it was killed. */
async function kill(program: string): Promise<number[]> {
  const server = spawn(process.execPath, [program, folder], { stdio: ['ignore', 'pipe', 'inherit'] });
  server.stdout.once('data', () => void rest(Math.random() * MAX_RUN_MS).then(() => server.kill('SIGKILL')));
  const lines = (await text(server.stdout)).split('\n').slice(0, -1);
  const last: number[] = [];
  for (const [pair, number] of lines.map((line) => line.split(' ').map(Number))) last[pair!] = number!;
  confirmed += lines.length;
  return last;
}

/** In a new folder, as this process still has the old files open. */
function cutPower(): void {
  const copies = fs.readdirSync(folder).filter((name) => /^sync-\d+$/.test(name));
  const numbers = copies.map((name) => Number(name.slice(5)));
  const next = fs.mkdtempSync(path.join(os.tmpdir(), 'kills-'));
  fs.renameSync(path.join(folder, `sync-${Math.max(...numbers)}`), next);
  fs.rmSync(folder, { recursive: true });
  folder = next;
}

let confirmed = 0;
if (isKilled) await work();
const program = await buildFile('kills');
let [lost, halves, failed, ahead] = [0, 0, 0, 0];
for (let kills = 0; kills < KILLS; kills++) {
  const told = await kill(program);
  if (kills % 2 === 1) cutPower();
  for (const name of fs.readdirSync(folder).filter((one) => one.startsWith('sync')))
    fs.rmSync(path.join(folder, name), { recursive: true });
  const server = open(new AccountsFile(accountsIn(folder)));
  done(server).forEach(([one, other], pair) => {
    if (one !== other) halves++;
    if (one > 0 && one % FAILING === 0) failed++;
    if (one < (told[pair] ?? 0)) lost++;
    if (one > (told[pair] ?? one)) ahead++;
  });
  server.close();
}
fs.rmSync(folder, { recursive: true });
console.log(
  `${KILLS} kills, ${confirmed} pieces of work confirmed: ${lost} lost, ${halves} half there, ${failed} there that failed; ` +
    `${ahead} were on the disk while their confirmation was on its way`,
);
process.exitCode = lost + halves + failed > 0 ? 1 : 0;
