// A server that nobody can bring down: for about a minute everything is done to it that strangers could do, while players
// play on and must notice nothing; then once more, with very many accounts. SEED repeats a storm, SECONDS makes it longer.

import { spawnSync } from 'node:child_process';
import { buildFile } from './built.ts';

/** Files that the server may have open: as many as on a small machine. */
const FILES = 800;
const ACCOUNTS = (process.env.ACCOUNTS ?? '1000 100000').split(' ');

for (const name of ['storm-attacks', 'storm-visitors']) await buildFile(name);
const server = await buildFile('storm-server');
const results = ACCOUNTS.map((accounts) => {
  const options = { stdio: 'inherit', env: { ...process.env, ACCOUNTS: accounts } } as const;
  return process.platform === 'win32'
    ? spawnSync(process.execPath, [server], options)
    : spawnSync('sh', ['-c', `ulimit -n ${FILES}; exec "$0" "$1"`, process.execPath, server], options);
});
process.exitCode = results.every(({ status }) => status === 0) ? 0 : 1;
