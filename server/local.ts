import fs from 'node:fs';
import { commands } from './commands.ts';
import { FileJournal } from './journal.ts';
import { consoleLog } from './log.ts';
import { openServer } from './open.ts';
import type { GameServer } from './server.ts';

/** A server on this file. Who plays on the machine itself has the developers' commands, unless others may connect, too. */
export function openLocal(file: string, isShared: boolean): GameServer {
  const { mtimeMs = Date.now() } = fs.statSync(file, { throwIfNoEntry: false }) ?? {};
  const rested = Math.max(0, Date.now() - mtimeMs);
  const server = openServer({ journal: new FileJournal(file), log: consoleLog, isShared, rested });
  if (!isShared) commands(server);
  return server;
}
