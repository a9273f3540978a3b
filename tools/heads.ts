// Draws portraits for the bots at the card tables. The server names them by URL: heads/SEX-NUMBER.webp.

import fs from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';
import { avatar } from '../art/look/heads.ts';
import { rng } from '../art/look/svg.ts';
import { HEADS } from '../server/tables/heads.ts';
import { root } from './cache.ts';

const SIZE = 160;
/** The avatar generator uses the first random number of a seed to choose between woman and man. */
const isWoman = (seed: string): boolean => rng(seed)() < 0.5;

export async function makeHeads(): Promise<void> {
  const folder = path.join(root, 'generated/public/heads');
  fs.mkdirSync(folder, { recursive: true });
  const seeds = Array.from({ length: HEADS * 4 }, (_, i) => `head ${i}`);
  const draw = (seed: string, name: string) =>
    sharp(Buffer.from(avatar(seed, SIZE, 0)))
      .webp({ quality: 85 })
      .toFile(path.join(folder, name));
  const women = seeds.filter(isWoman).slice(0, HEADS);
  const men = seeds.filter((seed) => !isWoman(seed)).slice(0, HEADS);
  await Promise.all([
    ...women.map((seed, i) => draw(seed, `0-${i}.webp`)),
    ...men.map((seed, i) => draw(seed, `1-${i}.webp`)),
  ]);
}
