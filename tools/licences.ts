// Collects the licence texts of everything that ships with the game in `licences.txt`.

import fs from 'node:fs';
import path from 'node:path';
import { root } from './cache.ts';

interface Package {
  name: string;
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

/** Folders of all packages needed at run time, including indirect dependencies. */
function packages(): Set<string> {
  const found = new Set<string>();
  const visit = (folder: string): void => {
    for (const name of Object.keys(read(folder).dependencies ?? {})) {
      // A package may have its own version of a dependency.
      const own = path.join(folder, 'node_modules', name);
      const one = fs.existsSync(own) ? own : path.join(root, 'node_modules', name);
      if (found.has(one)) continue;
      found.add(one);
      visit(one);
    }
  };
  visit(root);
  return found;
}

export function licences(): string {
  const art = path.join(root, 'art/look/licences');
  const parts = fs
    .readdirSync(art)
    .map((file) => [path.parse(file).name, fs.readFileSync(path.join(art, file), 'utf8').trim()]);
  for (const folder of packages()) {
    const { name, version, license = '' } = read(folder);
    parts.push([`${name} ${version} (${license})`, textIn(folder)]);
  }
  return parts.map(([name, text]) => `==== ${name}\n\n${text}\n`).join('\n');
}
