// Draws all pictures of a bundle with their names to one PNG file:
//   node tools/run.js tools/sheet.ts BUNDLE OUT.png [FOLDER]

import fs from 'node:fs';
import path from 'node:path';
import sharp, { type OverlayOptions } from 'sharp';
import type { Art } from './art.ts';
import { root } from './cache.ts';

const WIDTH = 1600;
const GAP = 12;
const LINE = 16;

const [, , bundle = 'common', out = 'sheet.png', folder = ''] = process.argv;
const art = JSON.parse(fs.readFileSync(path.join(root, 'generated/art.json'), 'utf8')) as Art;
const made = art.bundles[bundle];
if (!made) throw new Error(`There is no bundle ${bundle}`);

const escape = (text: string): string => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');
const label = (text: string, width: number): Buffer =>
  Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${LINE}"><text y="12" font-size="11" font-family="sans-serif" fill="#fff">${escape(text)}</text></svg>`,
  );

const layers: OverlayOptions[] = [];
let [x, y, row] = [GAP, GAP, 0];
for (const [name, { page, rect, full }] of Object.entries(made.frames)) {
  if (!name.startsWith(folder)) continue;
  const [, file] = made.pages[page]!.files[0]!;
  const [left, top, width, height] = rect;
  const [wide, high, dx, dy] = full ?? [width, height, 0, 0];
  const text = name.slice(name.lastIndexOf('/') + 1);
  const cell = Math.max(wide, Math.min(text.length * 7, 160));
  if (x + cell > WIDTH) {
    x = GAP;
    y += row + LINE + GAP;
    row = 0;
  }
  const picture = sharp(path.join(root, 'generated/public', file)).extract({ left, top, width, height });
  layers.push({ input: await picture.png().toBuffer(), left: x + dx, top: y + dy });
  layers.push({ input: label(text, cell), left: x, top: y + high });
  x += cell + GAP;
  row = Math.max(row, high);
}
await sharp({ create: { width: WIDTH, height: y + row + LINE + GAP, channels: 4, background: '#56606c' } })
  .composite(layers)
  .png()
  .toFile(out);
console.log(out);
