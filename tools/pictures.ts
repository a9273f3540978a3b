// Draws the pictures of a group and packs them into atlas pages.

import { MaxRectsPacker, type IRectangle } from 'maxrects-packer';
import fs from 'node:fs';
import path from 'node:path';
import sharp, { type Sharp } from 'sharp';
import type { Cut } from '#engine/assets/manifest.ts';
import type { Group } from '../art/groups.ts';
import type { Frame } from '../art/look/frame.ts';
import { cached, hash } from './cache.ts';

/** Increase it when this file draws the same sources differently. */
const VERSION = 5;
/** Maximum size of an atlas page in px: the lowest limit of the supported devices. */
const MAX_PAGE_SIZE = 2048;
/** Gap between pictures in design units, so that neighbours don't bleed into each other at either scale. */
const GAP = 2;
/** WebP quality by scale. At double scale, a lower quality isn't visible. */
const QUALITY = [
  { quality: 88, alphaQuality: 92 },
  { quality: 74, alphaQuality: 80 },
];

export interface Drawn {
  /** Folder of the page files. */
  folder: string;
  pages: { width: number; height: number; files: [scale: number, file: string][] }[];
  frames: Record<string, Cut>;
}

interface Pixels {
  data: Buffer;
  width: number;
  height: number;
}
interface Piece extends IRectangle {
  frame: Frame;
  pixels: Pixels;
  cut: Omit<Cut, 'page' | 'rect'>;
}

function sizeOf(svg: string): [width: number, height: number] {
  const [, width, height] = /^<svg[^>]*? width="([\d.]+)"[^>]*? height="([\d.]+)"/.exec(svg) ?? [];
  if (!width || !height) throw new Error(`A picture without a size: ${svg.slice(0, 80)}`);
  return [Math.round(Number(width)), Math.round(Number(height))];
}

/** Draws a picture. Small ones are drawn at double size and scaled down, because SVG filters look rough at small sizes. */
async function draw({ svg }: Frame, file: string | undefined, scale: number): Promise<Pixels> {
  if (file && !svg) {
    // A picture file without a drawing has two pixels per design unit.
    const { width, height } = await sharp(file).metadata();
    return fill(sharp(file), Math.round(width / 2) * scale, Math.round(height / 2) * scale);
  }
  const [width, height] = sizeOf(svg);
  const over = width * height * scale * scale > 1e6 ? 1 : 2;
  const source = file ? sharp(file) : sharp(Buffer.from(svg), { density: 72 * scale * over, unlimited: true });
  return fill(source, width * scale, height * scale);
}

async function fill(source: Sharp, width: number, height: number): Promise<Pixels> {
  const data = await source.resize(width, height, { fit: 'fill' }).ensureAlpha().raw().toBuffer();
  return { data, width, height };
}

/** The part of the picture that isn't transparent, in whole design units. */
function trim({ data, width, height }: Pixels, scale: number): [x: number, y: number, width: number, height: number] {
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++)
      if (data[(y * width + x) * 4 + 3]! > 2) {
        if (x < left) left = x;
        if (x > right) right = x;
        if (y < top) top = y;
        bottom = y;
      }
  if (left > right) return [0, 0, 1, 1];
  const [x, y] = [Math.floor(left / scale), Math.floor(top / scale)];
  return [x, y, Math.floor(right / scale) + 1 - x, Math.floor(bottom / scale) + 1 - y];
}

function copy(from: Pixels, x: number, y: number, to: Pixels, toX: number, toY: number, w: number, h: number): void {
  for (let row = 0; row < h; row++) {
    const start = ((y + row) * from.width + x) * 4;
    from.data.copy(to.data, ((toY + row) * to.width + toX) * 4, start, start + w * 4);
  }
}

async function pieceOf(frame: Frame, file: string | undefined, scale: number, whole: boolean): Promise<Piece> {
  const pixels = await draw(frame, file, scale);
  const [width, height] = [pixels.width / scale, pixels.height / scale];
  const { slice } = frame;
  if (slice || whole) return { x: 0, y: 0, width, height, frame, pixels, cut: slice ? { borders: slice } : {} };
  const [x, y, w, h] = trim(pixels, scale);
  const part = { data: Buffer.alloc(w * h * scale * scale * 4), width: w * scale, height: h * scale };
  copy(pixels, x * scale, y * scale, part, 0, 0, part.width, part.height);
  return { x: 0, y: 0, width: w, height: h, frame, pixels: part, cut: { full: [width, height, x, y] } };
}

/** Packs the pictures into as few pages as possible, or with `single` each into its own page. */
function pack(
  pieces: readonly Piece[],
  single: boolean,
  scale: number,
): { width: number; height: number; pieces: Piece[] }[] {
  if (single) return pieces.map((piece) => ({ width: piece.width, height: piece.height, pieces: [piece] }));
  const side = MAX_PAGE_SIZE / scale;
  const packer = new MaxRectsPacker<Piece>(side, side, GAP, { smart: true, pot: false, square: false });
  packer.addArray([...pieces]);
  return packer.bins.map((bin) => ({ width: bin.width, height: bin.height, pieces: bin.rects }));
}

async function write(page: Pixels, scale: number, folder: string, name: string): Promise<[number, string][]> {
  const sharpest = sharp(page.data, { raw: { width: page.width, height: page.height, channels: 4 } });
  const files: [number, string][] = [];
  for (let size = 1; size <= scale; size++) {
    const file = `${name}@${size}.webp`;
    const picture =
      size === scale ? sharpest : sharpest.clone().resize(page.width / 2, page.height / 2, { kernel: 'cubic' });
    await picture.webp({ ...QUALITY[size - 1], smartSubsample: true, effort: 6 }).toFile(path.join(folder, file));
    files.push([size, file]);
  }
  return files;
}

/** Draws a group, or takes it from the cache. `replaced` contains files that replace drawings, by name. */
export async function drawGroup(group: Group, replaced: ReadonlyMap<string, string>): Promise<Drawn> {
  const { frames, single = false, scale = 2 } = group;
  const files = frames.map(({ name }) => replaced.get(name));
  const key = hash(
    `${VERSION} ${sharp.versions.vips} ${single} ${scale}`,
    ...frames.map(({ name, svg, slice }, i) =>
      files[i] ? `${name} ${slice?.join()} ${hash(fs.readFileSync(files[i]))}` : `${name} ${svg}`,
    ),
  );
  const folder = await cached('pictures', key, async (into) => {
    // Identical pictures are stored once.
    const looks = frames.map((frame, i) => (single ? frame.name : (files[i] ?? frame.svg)));
    const firsts = looks.map((look) => looks.indexOf(look));
    const drawn = frames.flatMap((frame, i) => (firsts[i] === i ? pieceOf(frame, files[i], scale, single) : []));
    const pieces = await Promise.all(drawn);
    const cuts = new Map<Frame, Cut>();
    const pages = await Promise.all(
      pack(pieces, single, scale).map(async ({ width, height, pieces: inside }, page) => {
        const pixels = {
          data: Buffer.alloc(width * height * scale * scale * 4),
          width: width * scale,
          height: height * scale,
        };
        for (const { frame, x, y, width: w, height: h, pixels: own, cut } of inside) {
          copy(own, 0, 0, pixels, x * scale, y * scale, own.width, own.height);
          cuts.set(frame, { page, rect: [x, y, w, h], ...cut });
        }
        return { width, height, files: await write(pixels, scale, into, `${key}-${page}`) };
      }),
    );
    const places = frames.map(({ name }, i) => [name, cuts.get(frames[firsts[i]!]!)]);
    fs.writeFileSync(path.join(into, 'group.json'), JSON.stringify({ pages, frames: Object.fromEntries(places) }));
  });
  return { folder, ...(JSON.parse(fs.readFileSync(path.join(folder, 'group.json'), 'utf8')) as Omit<Drawn, 'folder'>) };
}
