/** Badges of farm skills, and boards of farm titles. */

import { frame, type Frame } from '../frame.ts';
import { icon } from '../icons.ts';
import { medallion } from '../panels.ts';
import { put, svg } from '../svg.ts';
import { titlePlate } from '../titles.ts';
import { wood } from '../tokens.ts';
import { word } from '../words.ts';

const SIZE = 128;
const PLATE = { w: 310, h: 90, scale: 2.5 } as const;

const badge = (tone: 'leaf' | 'sky' | 'amber', item: number): string =>
  svg(
    SIZE,
    SIZE,
    put(medallion(SIZE / 2, tone), 0, 0, { scale: 2 }) +
      put(icon(item, SIZE * 0.62), SIZE / 2, SIZE / 2, { center: true }),
  );

const name = (text: string, y: number, size: number): string =>
  word(text, PLATE.w / 2, y, { size, fill: '#FFFFFF', edge: wood[900], edgeWidth: size * 0.1, anchor: 'middle' });

/** The lowest title has its name on its board; those above share one. */
const board = (text: string): string =>
  svg(PLATE.w, PLATE.h, put(titlePlate(text ? 1 : 7), 0, 0, { scale: PLATE.scale }) + name(text, 58, 46));

export const standingFrames = (): Frame[] => [
  frame('image/badge/1001', badge('leaf', 11001)),
  frame('image/badge/2001', badge('sky', 12002)),
  frame('image/badge/3001', badge('amber', 13001)),
  frame('title/bg_titleLv01', board('庄园新秀')),
  frame('title/bg_titleLv02', board('')),
  ...['精英I', '精英II', '精英III'].map((text, i) =>
    frame(`title/txt_titleLv0${i + 1}`, svg(PLATE.w, PLATE.h, name(text, 60, 52))),
  ),
];
