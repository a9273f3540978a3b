// npm start: installs the packages, builds what has changed, and serves the game. Plain JavaScript, because the packages may
// be missing.

import { fork } from 'node:child_process';
import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { installPackages } from './packages.js';

const root = path.resolve(import.meta.dirname, '..');
const stamp = path.join(root, 'dist/built');
const SOURCES = [
  'art',
  'assets',
  'client',
  'engine',
  'protocol',
  'server',
  'tools',
  'index.html',
  'package-lock.json',
  'vite.config.ts',
];

/** Changes with every source file of the game. */
function sourcesKey() {
  const sum = createHash('sha256');
  const visit = (name) => {
    const file = path.join(root, name);
    const { mtimeMs, size } = fs.statSync(file);
    if (!fs.statSync(file).isDirectory()) sum.update(`${name} ${mtimeMs} ${size}\n`);
    else for (const inside of fs.readdirSync(file).sort()) visit(path.join(name, inside));
  };
  SOURCES.forEach(visit);
  return sum.digest('hex');
}

/** Resolves when the game can be opened. `drawing` resolves when all pictures and sounds are finished. */
async function build() {
  const { runnerImport } = await import('vite');
  const file = path.join(root, 'tools/build-first.ts');
  const { module } = await runnerImport(file, { configFile: false, logLevel: 'error' });
  return module.buildFirst();
}

function serve() {
  const server = fork(path.join(root, 'dist/server/start.js'));
  server.on('exit', (code) => process.exit(code ?? 1));
  // Let the server exit first, since it saves the accounts.
  process.on('SIGINT', () => {});
  process.on('SIGTERM', () => server.kill('SIGTERM'));
  return server;
}

if (!installPackages()) process.exit(1);
const key = sourcesKey();
if (fs.existsSync(stamp) && fs.readFileSync(stamp, 'utf8') === key) serve().disconnect();
else {
  fs.rmSync(stamp, { force: true });
  const { drawing } = await build();
  const server = serve();
  await drawing;
  fs.writeFileSync(stamp, key);
  // Tells the server that all files are complete.
  server.disconnect();
}
