// Installs the npm packages if they are missing or don't match package-lock.json. Plain JavaScript, because no package is
// available yet.

import { spawnSync } from 'node:child_process';
import fs from 'node:fs';
import path from 'node:path';

const root = path.resolve(import.meta.dirname, '..');
const note = path.join(root, 'node_modules/.installed');

/** Installed packages also depend on the platform. */
const wanted = () =>
  `${process.platform} ${process.arch}\n${fs.readFileSync(path.join(root, 'package-lock.json'), 'utf8')}`;

/** Returns false if the installation failed; npm has printed the reason. */
export function installPackages() {
  if (fs.existsSync(note) && fs.readFileSync(note, 'utf8') === wanted()) return true;
  console.log('Installing the packages that are missing...');
  // Without a network, npm would otherwise retry for minutes.
  const words = ['install', '--no-audit', '--no-fund', '--loglevel=error', '--fetch-retries=1', '--prefer-offline'];
  const { status } = spawnSync('npm', words, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' });
  if (status !== 0) {
    console.error('The packages could not be installed. npm needs its registry once: is there a network?');
    return false;
  }
  fs.writeFileSync(note, wanted());
  return true;
}

if (process.argv[1] === import.meta.filename) process.exit(installPackages() ? 0 : 1);
