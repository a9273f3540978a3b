// Runs the commands in the README files.

import { exec } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { promisify } from 'node:util';
import { afterAll, expect, test } from 'vitest';
import { filesBelow } from '../tools/sources.ts';

const folders = ['art', 'assets', 'bench', 'client', 'engine', 'protocol', 'server'];
const inside = folders.flatMap((top) => filesBelow(top).map((file) => `${top}/${file}`));
const pages = ['README.md', 'ARCHITECTURE.md', ...inside.filter((file) => file.endsWith('/README.md'))];
const texts = pages.map((page) => readFileSync(page, 'utf8')).join('\n');
const { scripts } = JSON.parse(readFileSync('package.json', 'utf8')) as { scripts: Record<string, string> };

const folder = mkdtempSync(path.join(tmpdir(), 'readme-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('mentions only existing commands', () => {
  const named = Array.from(texts.matchAll(/`npm (?:run )?([\w-]+)/g), ([, name]) => name!);
  expect(named.length).toBeGreaterThan(10);
  expect(named.filter((name) => !scripts[name])).toEqual([]);
});

const drawing = new Set(
  Array.from(texts.matchAll(/`((?:npm run|node tools)[^`]* )([\w-]+\.png)([^`]*)`/g), ([all]) => all),
);
test.each([...drawing])('draws a picture with %s', async (quoted) => {
  const picture = path.join(folder, 'picture.png');
  const command = quoted.slice(1, -1).replace(/[\w-]+\.png/, picture);
  const { stderr } = await promisify(exec)(command);
  expect(stderr).toBe('');
  expect(statSync(picture).size).toBeGreaterThan(1000);
  rmSync(picture);
});
