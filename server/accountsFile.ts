import path from 'node:path';
import { lock } from './lock.ts';
import { consoleLog } from './log.ts';

/** The accounts in this folder, or the next free file while another server uses them. */
export async function accountsFile(folder: string): Promise<string> {
  for (let number = 1; ; number++) {
    const file = path.join(folder, number === 1 ? 'accounts.jsonl' : `accounts-${number}.jsonl`);
    if (await lock(file)) {
      if (number > 1) consoleLog.info(`This one keeps its accounts in ${file}.`);
      return file;
    }
    consoleLog.info(`Another server uses ${file}.`);
  }
}

/** Where the accounts of this copy of the game are: DATA names another folder. */
export const accountsFolder = (root: string): string => path.resolve(root, process.env.DATA || '.data');
