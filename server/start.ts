// `npm start`: serves the built client and the local game server, and prints the address to open. Environment: PORT is the
// first port to try; HOST the address to listen on, by default only this machine's; DATA the folder of the accounts.

import os from 'node:os';
import path from 'node:path';
import { createInterface } from 'node:readline/promises';
import { DAY_MS } from './clock.ts';
import { InUse } from './database.ts';
import { serve } from './host.ts';
import { accountsFolder, openAccounts, openLocal } from './local.ts';
import { consoleLog } from './log.ts';
import type { GameServer } from './server.ts';

const root = path.resolve(import.meta.dirname, '../..');
const { PORT, HOST } = process.env;
const MONTH_MS = 31 * DAY_MS;

/** Asks for confirmation when the date has jumped ahead by a month or more: it would end seasons, which can't be undone. */
async function checkDate(last: number): Promise<void> {
  if (last === 0 || Date.now() - last < MONTH_MS || !process.stdin.isTTY) return;
  const [then, now] = [last, Date.now()].map((time) => new Date(time).toLocaleDateString());
  const console = createInterface({ input: process.stdin, output: process.stdout });
  await console.question(
    `The last game was on ${then}, and today is ${now}. Press Enter if that is right, or Ctrl+C. `,
  );
  console.close();
}

async function open(): Promise<GameServer> {
  const folder = accountsFolder(root);
  try {
    const accounts = openAccounts(folder);
    await checkDate(accounts.last.date);
    return openLocal(accounts, Boolean(HOST));
  } catch (error) {
    if (error instanceof InUse) fail(error.message);
    if (!(error as NodeJS.ErrnoException).syscall) throw error;
    fail(`The accounts cannot be kept in ${folder} (${(error as Error).message}). Set DATA to another folder.`);
  }
}

function fail(text: string): never {
  consoleLog.error(text);
  process.exit(1);
}

/** All addresses of this server, for phones in the same network too. */
function addressesOf(url: string): string[] {
  if (!HOST || !['0.0.0.0', '::'].includes(HOST)) return [url];
  const port = /\d+(?=\/$)/.exec(url)![0];
  const own = Object.values(os.networkInterfaces()).flatMap((list) => list ?? []);
  return own.filter(({ family }) => family === 'IPv4').map(({ address }) => `http://${address}:${port}/`);
}

if (PORT && !(Number(PORT) >= 0 && Number(PORT) < 65_536)) fail(`PORT must be a number below 65536, not "${PORT}".`);
const site = await serve(await open(), {
  files: path.join(root, 'dist/client'),
  ...(PORT && { port: Number(PORT) }),
  ...(HOST && { host: HOST }),
  // The first start keeps an IPC channel open until the build has drawn the last picture.
  isGrowing: () => process.connected,
}).catch((error: NodeJS.ErrnoException) => {
  if (error.syscall) fail(`The server cannot listen there (${error.message}). Set PORT or HOST to something else.`);
  throw error;
});
consoleLog.info(`Open ${addressesOf(site.url).join(' or ')}`);

// A unit of work that fails is rolled back, so the other players can go on.
process.on('uncaughtException', (error) => consoleLog.error('uncaught error', error));

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => {
    site.close();
    process.exit(0);
  });
}
