// Runs in a process of its own: a start with 100,000 accounts, and what players notice when their file is written anew.

import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { setTimeout as rest } from 'node:timers/promises';
import { Guest } from '../server/guest.ts';
import { FileJournal } from '../server/journal.ts';
import { silentLog } from '../server/log.ts';
import { openServer } from '../server/open.ts';
import { complaintAbout } from '../server/profile/names.ts';
import { give } from '../server/purse.ts';
import { FIRST, writeCrowd } from './crowd.ts';

const ACCOUNTS = 100_000;
const CHECKS = 1000;
/** More than it takes. */
const CHANGES = 5_000_000;
const PLAYERS = 500;

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'accounts-'));
const file = path.join(folder, 'accounts.jsonl');

const written = (): number => fs.statSync(file).ino;

/** The first server that meets the file writes it anew. */
async function sortOut(): Promise<void> {
  const before = written();
  const server = openServer({ journal: new FileJournal(file) });
  while (written() === before) await rest(50);
  server.close();
}

async function measure(): Promise<Record<string, number>> {
  let start = performance.now();
  const errors: string[] = [];
  const log = { ...silentLog, error: (text: string, cause?: unknown) => void errors.push(`${text} ${String(cause)}`) };
  const server = openServer({ journal: new FileJournal(file), log });
  const starting = (performance.now() - start) / 1000;

  const guest = new Guest(server, 'somebody new');
  start = performance.now();
  for (let i = 0; i < CHECKS; i++) server.run(() => complaintAbout(guest.player, `豆友${FIRST + i}`));
  const check = (performance.now() - start) / CHECKS;

  const before = written();
  let [longest, last, isNew] = [0, performance.now(), false];
  for (let changes = 0; !isNew && changes < CHANGES; changes++) {
    server.run(() => give(server.player(FIRST + (changes % PLAYERS)), { beans: 1 }));
    // Everybody else has his turn here.
    await new Promise(setImmediate);
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    isNew = written() !== before;
  }
  await rest(100);
  server.close();
  fs.rmSync(folder, { recursive: true, maxRetries: 5 });
  if (!isNew) errors.push('the file was not written anew');
  if (errors.length > 0) throw new Error(errors.join('\n'));
  return {
    'start with 100,000 accounts, s': starting,
    'check of a name among them, ms': check,
    'longest pause while their file is written anew, ms': longest,
  };
}

writeCrowd(file, ACCOUNTS);
await sortOut();
console.log(JSON.stringify(await measure()));
