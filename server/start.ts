// Serves the built client and the local game server, and prints the address to open.
// PORT is the first port to try, HOST who may connect: this machine only, unless it names another address.
import path from 'node:path';
import { accountsFile } from './accountsFile.ts';
import { serve } from './host.ts';
import { commands } from './commands.ts';
import { FileJournal } from './journal.ts';
import { consoleLog } from './log.ts';
import { openServer } from './open.ts';

const root = path.resolve(import.meta.dirname, '../..');
const { PORT, HOST } = process.env;
const journal = new FileJournal(await accountsFile(root));
const server = openServer({ journal, log: consoleLog });
if (!HOST) commands(server);
const site = await serve(server, {
  files: path.join(root, 'dist/client'),
  ...(PORT && { port: Number(PORT) }),
  ...(HOST && { host: HOST }),
});
consoleLog.info(`Open ${site.url}`);

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => {
    site.close();
    process.exit(0);
  });
}
