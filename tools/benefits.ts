// Draws the icons of the VIP benefits, which the server names by URL: tovrak/view/viz/icon/NAME.png.

import fs from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';
import { icon, type IconName } from '../art/look/icons.ts';
import { root } from './cache.ts';

const NAMES: readonly IconName[] = ['shop', 'safe', 'record', 'sign', 'heart'];
const SIZE = 96;

export async function makeBenefits(): Promise<void> {
  const folder = path.join(root, 'generated/public/tovrak/view/viz/icon');
  fs.mkdirSync(folder, { recursive: true });
  const draw = (name: IconName) =>
    sharp(Buffer.from(icon(name, SIZE)))
      .png()
      .toFile(path.join(folder, `${name}.png`));
  await Promise.all(NAMES.map(draw));
}
