import fs from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { drawGroup } from './pictures.ts';

const frame = (name: string, inside: string, slice?: readonly [number, number, number, number]) => ({
  name,
  svg: `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30">${inside}</svg>`,
  slice,
});

test('trims pictures and keeps their colours and positions at both scales', async () => {
  const red = frame('red', '<rect x="10" y="5" width="8" height="12" fill="#f00"/>');
  const blue = frame('a/blue', '<rect x="4" width="20" height="20" fill="#00f"/>', [5, 0, 5, 0]);
  const { folder, pages, frames } = await drawGroup({ frames: [red, blue, frame('none', '')] }, new Map());
  expect(frames.red).toMatchObject({ full: [40, 30, 10, 5] });
  expect(frames.red!.rect.slice(2)).toEqual([8, 12]);
  expect(frames['a/blue']!.rect.slice(2)).toEqual([40, 30]);
  expect(frames['a/blue']!.borders).toEqual([5, 0, 5, 0]);
  expect(pages).toHaveLength(1);
  for (const [scale, file] of pages[0]!.files) {
    const { data, info } = await sharp(path.join(folder, file)).raw().toBuffer({ resolveWithObject: true });
    expect([info.width, info.height]).toEqual([pages[0]!.width * scale, pages[0]!.height * scale]);
    const at = ([x, y]: readonly number[], dx: number, dy: number) => {
      const start = ((y! + dy) * scale * info.width + (x! + dx) * scale) * 4;
      return [...data.subarray(start, start + 4)].map((value) => Math.round(value / 32) * 32);
    };
    expect(at(frames.red!.rect, 4, 6)).toEqual([256, 0, 0, 256]);
    expect(at(frames['a/blue']!.rect, 12, 10)).toEqual([0, 0, 256, 256]);
    expect(at(frames['a/blue']!.rect, 35, 10)[3]).toBe(0);
  }
});

test("uses a picture file instead of a drawing, with the drawing's size and borders", async () => {
  const file = path.join(fs.mkdtempSync('/tmp/picture-'), 'button.png');
  await sharp({ create: { width: 80, height: 60, channels: 4, background: '#0f0' } }).toFile(file);
  const button = frame('button', '', [9, 9, 9, 9]);
  const { frames } = await drawGroup({ frames: [button], single: true }, new Map([['button', file]]));
  fs.rmSync(path.dirname(file), { recursive: true });
  expect(frames.button).toEqual({ page: 0, rect: [0, 0, 40, 30], borders: [9, 9, 9, 9] });
});
