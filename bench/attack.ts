// Attacks a server for about a minute with everything that hostile clients could send, while players play on and must notice
// nothing. Then it does the same with 100,000 accounts. SEED repeats an attack, SECONDS makes it longer.

import { spawnSync } from 'node:child_process';
import { buildFile } from './built.ts';

/** The limit of open files for the server, as on a small machine. */
const OPEN_FILES = 800;
const ACCOUNTS = (process.env.ACCOUNTS ?? '1000 100000').split(' ');

for (const name of ['attack-strangers', 'attack-visitors']) await buildFile(name);
const server = await buildFile('attack-server');
const results = ACCOUNTS.map((accounts) => {
  const options = { stdio: 'inherit', env: { ...process.env, ACCOUNTS: accounts } } as const;
  return process.platform === 'win32'
    ? spawnSync(process.execPath, [server], options)
    : spawnSync('sh', ['-c', `ulimit -n ${OPEN_FILES}; exec "$0" "$1"`, process.execPath, server], options);
});
process.exitCode = results.every(({ status }) => status === 0) ? 0 : 1;
