import { clip, g, lin, path, rect, svg } from '../svg.ts';
import { leaf, paper, wood } from '../tokens.ts';

/** The room behind the machine: tiles, a window to the fields and a wooden floor. */
export function millHall(w: number, h: number): string {
  const floor = h - 118;
  const tiles =
    Array.from({ length: Math.ceil(w / 74) }, (_, i) => rect(i * 74, 0, 2, floor, 0, '#FFFFFF', { opacity: 0.4 })).join(
      '',
    ) + Array.from({ length: 5 }, (_, i) => rect(0, 40 + i * 74, w, 2, 0, '#FFFFFF', { opacity: 0.4 })).join('');
  const window = (x: number): string =>
    g(
      rect(0, 0, 150, 104, 16, wood[500]) +
        rect(8, 8, 134, 88, 11, lin(['#9EDDF0', '#E2F7EE'])) +
        path('M8 74C40 56 70 60 94 70C116 60 132 62 142 66V96H8Z', lin([leaf[400], leaf[600]])) +
        rect(72, 8, 6, 88, 0, wood[500]) +
        path('M20 96L62 8H84L42 96Z', '#FFFFFF', { opacity: 0.25 }),
      { transform: `translate(${x} 26)` },
    );
  return svg(
    w,
    h,
    g(
      rect(0, 0, w, floor, 0, lin(['#CBEADF', '#AEDCCB'])) +
        tiles +
        window(46) +
        window(236) +
        rect(0, floor, w, h - floor, 0, lin([wood[400], wood[600]])) +
        rect(0, floor, w, 7, 0, wood[300]) +
        rect(0, floor + 60, w, 2.5, 0, wood[700], { opacity: 0.4 }),
      { 'clip-path': clip(rect(0, 0, w, h, 20, '#000')) },
    ) + rect(1.5, 1.5, w - 3, h - 3, 19, 'none', { stroke: paper.edge, 'stroke-width': 3 }),
  );
}
