// Line breaks: between Chinese characters and between words, but not before closing or after opening punctuation.

import { isWide } from './measure.ts';

/** The characters from `start` up to `end`, without spaces at the end. */
export interface Line {
  start: number;
  end: number;
  width: number;
  /** The line ends within a word that is longer than a line. */
  cut?: boolean;
}

const CLOSING = new Set('!%),.:;?]}¢°’”…‰′″℃、。々〉》」』】〕〗！％），．：；？］｝～—·-'.split(''));
const OPENING = new Set('([{£¥‘“〈《「『【〔〖（［｛￥＄'.split(''));
const TOLERANCE = 1e-3;

function mayBreak(before: string, after: string): boolean {
  if (after === ' ' || CLOSING.has(after) || OPENING.has(before)) return false;
  return before === ' ' || isWide(before) || isWide(after);
}

function lineOf(chars: readonly string[], widths: readonly number[], start: number, end: number): Line {
  while (end > start && chars[end - 1] === ' ') end--;
  let width = 0;
  for (let i = start; i < end; i++) width += widths[i]!;
  return { start, end, width };
}

/** The last possible line break at or before `at`; `start` if there is none. */
function breakBefore(chars: readonly string[], start: number, at: number): number {
  let i = at;
  while (i > start && !mayBreak(chars[i - 1]!, chars[i]!)) i--;
  return i;
}

/** Breaks at "\n", and where a line would be wider than the limit. */
export function breakLines(chars: readonly string[], widths: readonly number[], limit = Infinity): Line[] {
  if (limit === Infinity && !chars.includes('\n')) return [lineOf(chars, widths, 0, chars.length)];
  const lines: Line[] = [];
  let start = 0;
  let width = 0;
  for (let i = 0; i < chars.length; i++) {
    if (chars[i] === '\n') {
      lines.push(lineOf(chars, widths, start, i));
      start = i + 1;
      width = 0;
      continue;
    }
    width += widths[i]!;
    if (width <= limit + TOLERANCE || i === start || chars[i] === ' ') continue;
    const place = breakBefore(chars, start, i);
    const end = place > start ? place : i;
    lines.push({ ...lineOf(chars, widths, start, end), cut: place === start });
    start = end;
    width = 0;
    i = end - 1;
  }
  lines.push(lineOf(chars, widths, start, chars.length));
  return lines;
}
