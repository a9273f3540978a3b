// Draws the icons for browser tabs and home screens, icons/SIZE.png, and writes manifest.webmanifest.

import fs from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';
import { sprout } from '../art/look/motifs.ts';
import { jade } from '../art/look/tokens.ts';
import { root } from './cache.ts';

const SIZES = [32, 180, 192, 512];
/** Size of the bean in the icon. The margin is needed because phones round the corners. */
const SHARE = 0.7;

async function draw(size: number, folder: string): Promise<void> {
  const bean = await sharp(Buffer.from(sprout(Math.round(size * SHARE))))
    .png()
    .toBuffer();
  await sharp({ create: { width: size, height: size, channels: 4, background: jade[800] } })
    .composite([{ input: bean }])
    .png()
    .toFile(path.join(folder, `${size}.png`));
}

export async function makeIcons(): Promise<void> {
  const site = path.join(root, 'generated/public');
  const folder = path.join(site, 'icons');
  fs.mkdirSync(folder, { recursive: true });
  await Promise.all(SIZES.map((size) => draw(size, folder)));
  const manifest = {
    name: '豆豆村',
    short_name: '豆豆村',
    start_url: '/',
    display: 'fullscreen',
    orientation: 'landscape',
    background_color: '#0f4a3f',
    theme_color: '#0f4a3f',
    icons: SIZES.slice(-2).map((size) => ({ src: `/icons/${size}.png`, sizes: `${size}x${size}`, type: 'image/png' })),
  };
  fs.writeFileSync(path.join(site, 'manifest.webmanifest'), JSON.stringify(manifest));
}
