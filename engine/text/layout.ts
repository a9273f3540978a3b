// Text layout: wraps text into lines, shrinks it to fit, and places its characters.

import type { Rect, Size } from '../values.ts';
import type { Pen, TextRun, TypeStyle } from '../view.ts';
import { breakLines, type Line } from './lines.ts';
import { typeMeasure } from './measure.ts';

export type Overflow = 'none' | 'clamp' | 'shrink' | 'resize-height';
export type HorizontalAlign = 'left' | 'center' | 'right';
export type VerticalAlign = 'top' | 'center' | 'bottom';

export interface TextLayout extends Size {
  fontSize: number;
  lineHeight: number;
  /** Width of each character. */
  widths: number[];
  lines: Line[];
}

/** The default line height. */
export const usualLineHeight = (fontSize: number): number => Math.round(fontSize * 1.3);

/** The distance from the left edge of the box to the start of a line. */
export function indentOf(align: HorizontalAlign, box: number, width: number): number {
  if (align === 'left') return 0;
  return align === 'right' ? box - width : (box - width) / 2;
}

function layoutAt(chars: readonly string[], unit: number[], fontSize: number, lineHeight: number, limit?: number) {
  const widths = unit.map((width) => width * fontSize);
  const lines = breakLines(chars, widths, limit);
  const width = lines.reduce((most, line) => Math.max(most, line.width), 0);
  return { fontSize, lineHeight, widths, lines, width, height: lines.length * lineHeight };
}

/** Font sizes below this can't be read. */
const SMALLEST = 6;

/** `box` is the node's size; `none` ignores it. */
export function layoutText(
  chars: readonly string[],
  style: TypeStyle,
  lineHeight: number,
  overflow: Overflow,
  box: Size,
): TextLayout {
  const unit = chars.map((char) => (char === '\n' ? 0 : typeMeasure.char(char, style)));
  const at = (size: number, limit?: number) => layoutAt(chars, unit, size, (lineHeight * size) / style.fontSize, limit);
  if (overflow === 'none') return at(style.fontSize);
  const full = at(style.fontSize, box.width);
  if (overflow !== 'shrink' || fits(full, box)) return full;
  const wrapped = largest(style.fontSize, (size) => fits(at(size, box.width), box));
  const unbroken = largest(style.fontSize, (size) => fits(at(size), box));
  return unbroken * WORTH_BREAKING >= wrapped ? at(unbroken) : at(wrapped, box.width);
}

/** Text only wraps into more lines if that makes its font larger by this factor. */
const WORTH_BREAKING = 1.4;

/** The largest whole font size below `from` that fits. */
function largest(from: number, fit: (size: number) => boolean): number {
  let [small, large] = [SMALLEST, Math.ceil(from)];
  while (large - small > 1) {
    const middle = Math.floor((small + large) / 2);
    if (fit(middle)) small = middle;
    else large = middle;
  }
  return small;
}

/** Text fits if no word is cut. The free space above the first and below the last line may lie outside the box. */
const fits = (text: TextLayout, box: Size): boolean =>
  text.width <= box.width + 1e-3 &&
  text.height - (text.lineHeight - text.fontSize) <= box.height + 1e-3 &&
  !text.lines.some((line) => line.cut);

/** The visible lines. `clamp` drops those below the box, but always shows the first. */
export function shownLines(text: TextLayout, overflow: Overflow, box: Size): readonly Line[] {
  if (overflow !== 'clamp') return text.lines;
  const spare = box.height - text.fontSize;
  return text.lines.slice(0, Math.max(1, Math.floor(spare / text.lineHeight + 1e-3) + 1));
}

type Look = Omit<TextRun, 'chars' | 'xs' | 'y' | 'fontSize'>;

/** Draws lines into a box, given in the node's coordinates. */
export function drawLines(
  pen: Pen,
  chars: readonly string[],
  { fontSize, lineHeight, widths }: TextLayout,
  lines: readonly Line[],
  box: Rect,
  [across, up]: readonly [HorizontalAlign, VerticalAlign],
  look: Look,
): void {
  const free = box.height - lines.length * lineHeight;
  const above = up === 'top' ? 0 : up === 'bottom' ? free : free / 2;
  lines.forEach((line, row) => {
    let x = box.x + indentOf(across, box.width, line.width);
    const xs: number[] = [];
    for (let i = line.start; i < line.end; i++) {
      xs.push(x);
      x += widths[i]!;
    }
    const y = box.y + box.height - above - (row + 0.5) * lineHeight;
    const own = xs.length === chars.length ? chars : chars.slice(line.start, line.end);
    pen.text({ ...look, fontSize, chars: own, xs, y });
  });
}
