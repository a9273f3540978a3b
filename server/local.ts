import { commands } from './commands.ts';
import { FileJournal } from './journal.ts';
import { consoleLog } from './log.ts';
import { openServer } from './open.ts';
import type { GameServer } from './server.ts';

/** A server on this file. Who plays on the machine itself has the developers' commands, unless others may connect, too. */
export function openLocal(file: string, isShared: boolean): GameServer {
  const server = openServer({ journal: new FileJournal(file), log: consoleLog, isShared });
  if (!isShared) commands(server);
  return server;
}
