import fs from 'node:fs';
import path from 'node:path';
import { commands } from './commands.ts';
import { AccountsFile } from './database.ts';
import { consoleLog } from './log.ts';
import { takeOver } from './oldAccounts.ts';
import { openServer } from './open.ts';
import type { GameServer } from './server.ts';

/** The folder of the accounts: .data, or the one that DATA names. */
export const accountsFolder = (root: string): string => path.resolve(root, process.env.DATA || '.data');

export function openAccounts(folder: string): AccountsFile {
  const accounts = new AccountsFile(path.join(folder, 'accounts.db'), consoleLog);
  const earlier = path.join(folder, 'accounts.jsonl');
  if (accounts.last.date === 0 && fs.existsSync(earlier))
    accounts.transaction(() => takeOver(accounts, earlier, consoleLog));
  return accounts;
}

/** Opens the server with the developers' commands, unless other machines can connect. */
export function openLocal(database: AccountsFile, isShared: boolean): GameServer {
  const server = openServer({ database, log: consoleLog, isShared });
  if (!isShared) commands(server);
  return server;
}
