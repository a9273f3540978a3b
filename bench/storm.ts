// A server that nobody can bring down: for about a minute everything is done to it that strangers could do, while ten players
// play on and must notice nothing. SEED repeats a storm, SECONDS makes it longer.

import { spawnSync } from 'node:child_process';
import { buildFile } from './built.ts';

/** Files that the server may have open: as many as on a small machine. */
const FILES = 800;

await buildFile('storm-attacks');
const server = await buildFile('storm-server');
const run =
  process.platform === 'win32'
    ? spawnSync(process.execPath, [server], { stdio: 'inherit' })
    : spawnSync('sh', ['-c', `ulimit -n ${FILES}; exec "$0" "$1"`, process.execPath, server], { stdio: 'inherit' });
process.exitCode = run.status ?? 1;
