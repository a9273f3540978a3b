// In a process of its own: starts a server with 100,000 accounts, and measures the delays for players while 500 accounts
// change all the time.

import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { setTimeout as rest } from 'node:timers/promises';
import { AccountsFile } from '../server/database.ts';
import { Guest } from '../server/guest.ts';
import { silentLog } from '../server/log.ts';
import { openServer } from '../server/open.ts';
import { complaintAbout } from '../server/profile/names.ts';
import { give } from '../server/purse.ts';
import { FIRST, writeCrowd } from './crowd.ts';
import { usedMemory } from './memory.ts';

const ACCOUNTS = 100_000;
const CHECKS = 1000;
const CHANGES = 200_000;
const PLAYERS = 500;

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'accounts-'));
const file = path.join(folder, 'accounts.db');
const errors: string[] = [];
const log = { ...silentLog, error: (text: string, cause?: unknown) => void errors.push(`${text} ${String(cause)}`) };
const open = () => openServer({ database: new AccountsFile(file), log });

async function measure(): Promise<Record<string, number>> {
  const empty = usedMemory();
  let start = performance.now();
  const server = open();
  const starting = (performance.now() - start) / 1000;
  const memory = usedMemory() - empty;

  const guest = new Guest(server, 'somebody new');
  start = performance.now();
  for (let i = 0; i < CHECKS; i++) server.run(() => complaintAbout(guest.player, `豆友${FIRST + i}`));
  const check = (performance.now() - start) / CHECKS;

  start = performance.now();
  let [longest, last] = [0, start];
  for (let changes = 0; changes < CHANGES; changes++) {
    server.run(() => give(server.player(FIRST + (changes % PLAYERS)), { beans: 1 }));
    // Gives other tasks their turn.
    await new Promise(setImmediate);
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
  }
  const changing = (last - start) / CHANGES;
  await rest(100);
  server.close();
  fs.rmSync(folder, { recursive: true, maxRetries: 5 });
  if (errors.length > 0) throw new Error(errors.join('\n'));
  return {
    'start with 100,000 accounts, s': starting,
    'memory for them, MB': memory,
    'check of a name among them, ms': check,
    'change of one of them, ms': changing,
    'longest pause during 200,000 changes, ms': longest,
  };
}

writeCrowd(file, ACCOUNTS);
// The first server builds the indexes.
open().close();
console.log(JSON.stringify(await measure()));
