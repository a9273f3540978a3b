// Fonts and text colours, the same as in the pictures.

import type { Color } from '#engine';

const reading = "'Noto Sans SC Variable','Noto Sans SC','Noto Sans CJK SC',sans-serif";

/** `heading` for titles and buttons, `figure` for numbers, `reading` for everything else. */
export const FONT = {
  heading: `'Look Figure','Look Heading',${reading}`,
  figure: `'Look Figure',${reading}`,
  reading,
} as const;

/** Text colours; on paper unless the name says otherwise. */
export const INK = {
  main: 0x5b3526,
  soft: 0x8a6656,
  faint: 0x967563,
  white: 0xffffff,
  cream: 0xfff3d6,
  gain: 0xe4573f,
  loss: 0x4a6295,
  good: 0x29a670,
  link: 0x3767c9,
  gold: 0xc06f10,
} as const satisfies Record<string, Color>;
/** For a price that the player can't pay, or missing goods. */
export const SHORT = INK.gain;

/** Outline colours of white text, by the surface below it. */
export const EDGE = {
  amber: 0x97500f,
  jade: 0x0e474c,
  coral: 0x9b2f27,
  sky: 0x1f5389,
  wood: 0x6a3e27,
  plum: 0x432a63,
  leaf: 0x35692a,
  dark: 0x08343a,
} as const satisfies Record<string, Color>;

/** amber: main action. jade: second good choice. coral: payment, limited offer. sky: help. wood: cancel, leave. */
export type ButtonTone = 'amber' | 'jade' | 'coral' | 'sky' | 'wood';
export type MarkTone = 'amber' | 'jade' | 'coral' | 'sky' | 'plum' | 'leaf';
/** 寻常, 精锐, 稀有, 极品, 传说. */
export type Rarity = 'common' | 'fine' | 'rare' | 'superb' | 'legend';
