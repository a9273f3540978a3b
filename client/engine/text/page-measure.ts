// The widths of real type, one entry for each character of a font.

import { HAN, cssFont, typeMeasure } from './measure.ts';

/** Large enough that the browser's own rounding no longer shows. */
const SIZE = 100;

const widths = new Map<string, Map<string, number>>();

const ONE_OF_HAN = '国';

export function measureOnPage(): void {
  const context = document.createElement('canvas').getContext('2d')!;
  let set = '';
  typeMeasure.char = (one, style) => {
    const char = HAN.test(one) ? ONE_OF_HAN : one;
    const font = cssFont(style, SIZE);
    let known = widths.get(font);
    if (!known) widths.set(font, (known = new Map()));
    let width = known.get(char);
    if (width === undefined) {
      if (set !== font) context.font = set = font;
      known.set(char, (width = context.measureText(char).width / SIZE));
    }
    return width;
  };
}

/** After a font arrived, which has widths of its own. */
export function forgetWidths(): void {
  widths.clear();
}
