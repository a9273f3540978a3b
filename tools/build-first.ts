// Builds only what the login needs, so that the game can be opened early. The remaining pictures and sounds are made while
// it is running.

import { spawn } from 'node:child_process';
import path from 'node:path';
import { makeArt } from './art.ts';
import { root } from './cache.ts';
import { bringArt, compressSite } from './site.ts';

async function vite(...words: string[]): Promise<void> {
  const program = path.join(root, 'node_modules/vite/bin/vite.js');
  const env = { ...process.env, ART_LATER: '1' };
  const builder = spawn(process.execPath, [program, 'build', '--bypass-lock', ...words], {
    cwd: root,
    env,
    stdio: 'inherit',
  });
  const code = await new Promise((done) => builder.on('exit', done));
  if (code !== 0) throw new Error('The game could not be built.');
}

/** Interval of the progress messages. */
const MESSAGE_SECONDS = 10;

export async function buildFirst(): Promise<{ drawing: Promise<void> }> {
  console.log('Building the game...');
  let isOpen = false;
  let told = Date.now();
  const tell = (done: number, all: number): void => {
    if (!isOpen || Date.now() < told + MESSAGE_SECONDS * 1000) return;
    console.log(`The other pictures and sounds are made while you play: ${Math.floor((done / all) * 100)} %`);
    told = Date.now();
  };
  const making = makeArt(tell, () => isOpen && bringArt());
  await making.lists;
  await Promise.all([making.login, vite(), vite('--ssr', 'server/start.ts', '--outDir', 'dist/server')]);
  bringArt();
  isOpen = true;
  const finish = async (): Promise<void> => {
    await making.all;
    bringArt();
    await compressSite();
  };
  return { drawing: finish() };
}
