// The licence texts of everything that ships with the program, for the file `licences.txt` beside the page.

import fs from 'node:fs';
import path from 'node:path';
import { root } from './cache.ts';

interface Package {
  version: string;
  license?: string;
  dependencies?: Record<string, string>;
}

const read = (folder: string): Package =>
  JSON.parse(fs.readFileSync(path.join(folder, 'package.json'), 'utf8')) as Package;

function textIn(folder: string): string {
  const file = fs.readdirSync(folder).find((name) => /^(licen[cs]e|copying)/i.test(name));
  return file ? fs.readFileSync(path.join(folder, file), 'utf8').trim() : '';
}

/** Packages that the program needs at run time, with all that they need. */
function packages(): Map<string, Package> {
  const found = new Map<string, Package>();
  const visit = ({ dependencies = {} }: Package): void => {
    for (const name of Object.keys(dependencies)) {
      if (found.has(name)) continue;
      const one = read(path.join(root, 'node_modules', name));
      found.set(name, one);
      visit(one);
    }
  };
  visit(read(root));
  return found;
}

export function licences(): string {
  const art = path.join(root, 'art/look/licences');
  const parts = fs
    .readdirSync(art)
    .map((file) => [path.parse(file).name, fs.readFileSync(path.join(art, file), 'utf8').trim()]);
  for (const [name, { version, license = '' }] of packages())
    parts.push([`${name} ${version} (${license})`, textIn(path.join(root, 'node_modules', name))]);
  return parts.map(([name, text]) => `==== ${name}\n\n${text}\n`).join('\n');
}
