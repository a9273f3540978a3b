// Builds the game as far as the login needs it. What comes behind the login is drawn while people are there.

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

/** Seconds between two lines that tell how far it is. */
const PATIENCE = 10;

export async function buildFirst(): Promise<{ drawing: Promise<void> }> {
  console.log('Building the game...');
  let isOpen = false;
  let told = Date.now();
  const tell = (done: number, all: number): void => {
    if (!isOpen || Date.now() < told + PATIENCE * 1000) return;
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
