import path from 'node:path';
import { lock } from './lock.ts';
import { consoleLog } from './log.ts';

/** The accounts below this folder, or the next free file while another server uses them. */
export async function accountsFile(root: string): Promise<string> {
  for (let number = 1; ; number++) {
    const file = path.join(root, '.data', number === 1 ? 'accounts.jsonl' : `accounts-${number}.jsonl`);
    if (await lock(file)) return file;
    consoleLog.info(`Another server uses ${path.relative(root, file)}.`);
  }
}
