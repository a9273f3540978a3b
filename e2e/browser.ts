// Finds and starts the browser for tests and drawing tools.

import { execFileSync } from 'node:child_process';
import fs from 'node:fs';
import path from 'node:path';
import { chromium, type Browser } from 'playwright-core';

const NAMES = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome'];
const PACKAGES = ['chromium-headless-shell', 'fonts-noto-cjk'];

export function onPath(name: string): string | undefined {
  return (process.env.PATH ?? '')
    .split(path.delimiter)
    .map((folder) => path.join(folder, name))
    .find((file) => fs.existsSync(file));
}

/** Installs Debian's Chromium if possible, that is on a build server running as root. */
function install(): void {
  if (process.getuid?.() !== 0 || !onPath('apt-get')) return;
  const run = (...words: string[]) =>
    execFileSync('apt-get', words, { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } });
  run('update');
  run('install', '-y', '--no-install-recommends', ...PACKAGES);
}

/** The browser in CHROMIUM, or the first one on the PATH. */
export function findBrowser(): string {
  const named = process.env.CHROMIUM;
  const find = () => NAMES.map(onPath).find((file) => file !== undefined);
  let found = named ?? find();
  if (!found) {
    install();
    found = find();
  }
  if (!found) {
    throw new Error(
      `The browser tests need Chromium. Install it (Debian: apt install ${PACKAGES.join(' ')}) or name it in CHROMIUM.`,
    );
  }
  return found;
}

export const openBrowser = (...more: string[]): Promise<Browser> =>
  chromium.launch({
    executablePath: findBrowser(),
    args: [
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--disable-background-networking',
      '--disable-component-update',
      '--autoplay-policy=no-user-gesture-required',
      ...more,
    ],
  });
