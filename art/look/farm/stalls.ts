/** The shelves of the warehouse, and the crates of the market. */

import { lin, path, rect, svg } from '../svg.ts';
import { amber, paper, ramps, type Tone, wood } from '../tokens.ts';

/** The wooden wall behind the shelves. */
export const storeWall = (w: number, h: number): string =>
  svg(
    w,
    h,
    rect(0, 0, w, h, 20, lin(['#E9C493', '#D6A56C'])) +
      rect(2, 2, w - 4, h - 4, 18, 'none', { stroke: wood[600], 'stroke-width': 4 }),
    [24, 24, 24, 24],
  );

/** A wooden shelf with its shadow. */
export const shelf = (w: number): string =>
  svg(
    w,
    44,
    rect(0, 12, w, 30, 10, wood[900], { opacity: 0.25 }) +
      rect(0, 8, w, 24, 8, wood[700]) +
      rect(0, 0, w, 24, 8, lin([wood[300], wood[500]])) +
      rect(6, 3, w - 12, 4, 2, '#FFFFFF', { opacity: 0.5 }) +
      [60, w - 60].map((x) => path(`M${x - 10} 30H${x + 10}L${x + 4} 44H${x - 4}Z`, wood[800])).join(''),
    [76, 0, 76, 0],
  );

/** A crate of the market, seen from the front; goods stand on straw. */
export function marketCrate(w: number, h: number, tone: Tone): string {
  const t = ramps[tone];
  const boards = [0, 1, 2].map(
    (i) =>
      rect(8, 126 + i * 25, w - 16, 23, 5, i % 2 ? wood[500] : wood[400]) +
      rect(12, 128 + i * 25, w - 24, 3, 1.5, '#FFFFFF', { opacity: 0.35 }),
  );
  return svg(
    w,
    h,
    rect(4, 14, w - 8, h - 14, 20, wood[900]) +
      rect(4, 8, w - 8, h - 12, 20, lin([wood[600], wood[700]])) +
      rect(14, 18, w - 28, 112, 14, lin(['#FFF6E0', '#F3DCAE'])) +
      path(`M14 118Q30 104 46 116T80 114T114 116T148 113T${w - 14} 118V130H14Z`, amber[400]) +
      boards.join('') +
      rect(0, 0, w, 18, 9, lin([t[400], t[600]])),
  );
}

/** The empty place of a crate that can still be bought. */
export const cratePlace = (w: number, h: number): string =>
  svg(
    w,
    h,
    rect(4, 8, w - 8, h - 12, 20, paper.deep, { stroke: wood[500], 'stroke-width': 4, 'stroke-dasharray': '14 9' }),
  );
