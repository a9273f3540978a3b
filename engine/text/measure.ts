// How wide characters are. The page measures real type; without a page a fixed rule holds, so that tests know all sizes.

import type { TypeStyle } from '../view.ts';

/** Chinese characters, their punctuation and full-width forms: each is a word of its own. */
const WIDE =
  /^[\u1100-\u11ff\u2e80-\u9fff\uac00-\ud7ff\uf900-\ufaff\ufe30-\ufe4f\uff01-\uff60\uffe0-\uffe6\u{20000}-\u{3ffff}]/u;
/** In all fonts as wide as each other, and inside of one box. To ask the browser for each would take longer than a frame. */
export const isHan = (char: string): boolean => {
  const code = char.charCodeAt(0);
  return code >= 0x4e00 && code <= 0x9fff && char.length === 1;
};
const EMOJI = /^\p{Extended_Pictographic}/u;
const JOINED = /\p{M}|\u200d|[\u{10000}-\u{10ffff}]/u;

/** Type for whatever names no font. */
export const READING_FONT = "'Noto Sans SC Variable','Noto Sans SC','Noto Sans CJK SC',sans-serif";

const segmenter = new Intl.Segmenter('zh', { granularity: 'grapheme' });

export const isWide = (char: string): boolean => char > '~' && (WIDE.test(char) || EMOJI.test(char));

/** Of letters, figures and Chinese characters each stands for itself. To look further would take longer than to draw them. */
function isPlain(text: string): boolean {
  for (let i = 0; i < text.length; i++) {
    const code = text.charCodeAt(i);
    if (code >= 0x300 && (code < 0x4e00 || code > 0x9fff)) return false;
  }
  return true;
}

/** What a reader takes for one character may be several code units. */
export const charsOf = (text: string): string[] =>
  isPlain(text) || !JOINED.test(text) ? text.split('') : Array.from(segmenter.segment(text), (part) => part.segment);

export const cssFont = (style: TypeStyle, size = style.fontSize): string =>
  `${style.bold ? 700 : 500} ${size}px ${style.font}`;

/** Width of a character of type size 1. */
export type MeasureChar = (char: string, style: TypeStyle) => number;

const byRule: MeasureChar = (char) => (isWide(char) ? 1 : 0.55);

export const typeMeasure = { char: byRule };
