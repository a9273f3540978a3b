// Widths of characters. The page measures real fonts; tests use a fixed rule, so that they know all sizes.

import type { TypeStyle } from '../view.ts';

/** Chinese characters, their punctuation and full-width forms. A line may break before and after each. */
const WIDE =
  /^[\u1100-\u11ff\u2e80-\u9fff\uac00-\ud7ff\uf900-\ufaff\ufe30-\ufe4f\uff01-\uff60\uffe0-\uffe6\u{20000}-\u{3ffff}]/u;
/** Chinese characters all have the same width and fit into the same box, so only one is measured. Measuring each is slow. */
export const isHan = (char: string): boolean => {
  const code = char.charCodeAt(0);
  return code >= 0x4e00 && code <= 0x9fff && char.length === 1;
};
const EMOJI = /^\p{Extended_Pictographic}/u;
const JOINED = /\p{M}|\u200d|[\u{10000}-\u{10ffff}]/u;

/** The default font. */
export const READING_FONT = "'Noto Sans SC Variable','Noto Sans SC','Noto Sans CJK SC',sans-serif";

const segmenter = new Intl.Segmenter('zh', { granularity: 'grapheme' });

export const isWide = (char: string): boolean => char > '~' && (WIDE.test(char) || EMOJI.test(char));

/** Letters, digits and Chinese characters are one code unit each. This check is much faster than the segmenter. */
function isPlain(text: string): boolean {
  for (let i = 0; i < text.length; i++) {
    const code = text.charCodeAt(i);
    if (code >= 0x300 && (code < 0x4e00 || code > 0x9fff)) return false;
  }
  return true;
}

/** Splits a text into visible characters (grapheme clusters), some of which have several code units. */
export const charsOf = (text: string): string[] =>
  isPlain(text) || !JOINED.test(text) ? text.split('') : Array.from(segmenter.segment(text), (part) => part.segment);

export const cssFont = (style: TypeStyle, size = style.fontSize): string =>
  `${style.bold ? 700 : 500} ${size}px ${style.font}`;

/** The width of a character at font size 1. */
export type MeasureChar = (char: string, style: TypeStyle) => number;

const byRule: MeasureChar = (char) => (isWide(char) ? 1 : 0.55);

export const typeMeasure = { char: byRule };
