// The widths of real type, one entry for each character of a font.

import type { TypeStyle } from '../view.ts';
import { cssFont, isHan, typeMeasure } from './measure.ts';

/** Large enough that the browser's own rounding no longer shows. */
const SIZE = 100;

/** Of one font, in type sizes. */
interface FontWidths {
  font: string;
  bold: boolean;
  chars: Map<string, number>;
}

export interface CharWidth extends Pick<TypeStyle, 'font' | 'bold'> {
  char: string;
  /** In type sizes. */
  width: number;
}

const widths = new Map<string, FontWidths>();
/** The font that was asked for last: the next character mostly has it, too. */
let latest: FontWidths | null = null;
/** Known from an earlier run, with all fonts. */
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

/** All that the page has measured. */
export const charWidths = (): CharWidth[] =>
  [...widths.values()].flatMap(({ font, bold, chars }) =>
    Array.from(chars, ([char, width]) => ({ font, bold, char, width })),
  );

/** Spares the page their measuring. */
export function addCharWidths(known: readonly CharWidth[]): void {
  given.push(...known);
  for (const one of known) widthsOf(one).set(one.char, one.width);
}

/** After a font arrived, which has widths of its own: those of these characters, or all. */
export function forgetWidths(of?: ReadonlySet<string>): void {
  if (of) {
    for (const { chars } of widths.values()) for (const char of of) chars.delete(char);
    return;
  }
  widths.clear();
  latest = null;
  addCharWidths(given.splice(0));
}
