// Measures characters with the browser, and caches their widths by font.

import type { TypeStyle } from '../view.ts';
import { cssFont, isHan, typeMeasure } from './measure.ts';

/** Measured at this font size, so that the browser's rounding doesn't matter. */
const SIZE = 100;

/** Widths in one font, at font size 1. */
interface FontWidths {
  font: string;
  bold: boolean;
  chars: Map<string, number>;
}

export interface CharWidth extends Pick<TypeStyle, 'font' | 'bold'> {
  char: string;
  /** At font size 1. */
  width: number;
}

const widths = new Map<string, FontWidths>();
/** The last font, which the next character mostly has, too. */
let latest: FontWidths | null = null;
/** Widths kept from an earlier run. */
const given: CharWidth[] = [];

const ONE_OF_HAN = '国';

const keyOf = ({ font, bold }: Pick<TypeStyle, 'font' | 'bold'>): string => cssFont({ font, bold, fontSize: SIZE });

function widthsOf({ font, bold }: Pick<TypeStyle, 'font' | 'bold'>): Map<string, number> {
  if (latest?.font === font && latest.bold === bold) return latest.chars;
  const key = keyOf({ font, bold });
  latest = widths.get(key) ?? { font, bold, chars: new Map() };
  widths.set(key, latest);
  return latest.chars;
}

export function measureOnPage(): void {
  const context = document.createElement('canvas').getContext('2d')!;
  let set = '';
  typeMeasure.char = (one, style) => {
    const char = isHan(one) ? ONE_OF_HAN : one;
    const known = widthsOf(style);
    let width = known.get(char);
    if (width === undefined) {
      const font = keyOf(style);
      if (set !== font) context.font = set = font;
      known.set(char, (width = context.measureText(char).width / SIZE));
    }
    return width;
  };
}

/** All measured widths. */
export const charWidths = (): CharWidth[] =>
  [...widths.values()].flatMap(({ font, bold, chars }) =>
    Array.from(chars, ([char, width]) => ({ font, bold, char, width })),
  );

/** Adds widths from an earlier run, so that they needn't be measured. */
export function addCharWidths(known: readonly CharWidth[]): void {
  given.push(...known);
  for (const one of known) widthsOf(one).set(one.char, one.width);
}

/** Drops the widths of these characters, or all, when a font has loaded. */
export function forgetWidths(of?: ReadonlySet<string>): void {
  if (of) {
    for (const { chars } of widths.values()) for (const char of of) chars.delete(char);
    return;
  }
  widths.clear();
  latest = null;
  addCharWidths(given.splice(0));
}
