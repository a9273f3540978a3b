import { clip, g, lin, line, num, path, rect, rng, svg } from '../svg.ts';
import { amber, coral, leaf, paper, wood } from '../tokens.ts';

/** A window with a view of the fields. */
const window = (x: number, y: number, scale = 1): string =>
  g(
    rect(0, 0, 150, 104, 16, wood[500]) +
      rect(8, 8, 134, 88, 11, lin(['#9EDDF0', '#E2F7EE'])) +
      path('M8 74C40 56 70 60 94 70C116 60 132 62 142 66V96H8Z', lin([leaf[400], leaf[600]])) +
      rect(72, 8, 6, 88, 0, wood[500]) +
      path('M20 96L62 8H84L42 96Z', '#FFFFFF', { opacity: 0.25 }),
    { transform: `translate(${x} ${y}) scale(${scale})` },
  );

/** A paper notice in a wooden frame. */
const noticeBoard = (x: number, y: number, w: number, h: number): string =>
  g(
    rect(0, 5, w, h, 16, wood[800], { opacity: 0.22 }) +
      rect(0, 0, w, h, 16, wood[500]) +
      rect(8, 8, w - 16, h - 16, 11, lin([paper.top, paper.base])),
    { transform: `translate(${x} ${y})` },
  );

const frame = (w: number, h: number, body: string): string =>
  svg(
    w,
    h,
    g(body, { 'clip-path': clip(rect(0, 0, w, h, 20, '#000')) }) +
      rect(1.5, 1.5, w - 3, h - 3, 19, 'none', { stroke: paper.edge, 'stroke-width': 3 }),
  );

/** The room behind the machine: tiles, a window to the fields, a notice board and a wooden floor. */
export function millHall(w: number, h: number): string {
  const floor = h - 118;
  const tiles =
    Array.from({ length: Math.ceil(w / 74) }, (_, i) => rect(i * 74, 0, 2, floor, 0, '#FFFFFF', { opacity: 0.4 })).join(
      '',
    ) + Array.from({ length: 5 }, (_, i) => rect(0, 40 + i * 74, w, 2, 0, '#FFFFFF', { opacity: 0.4 })).join('');
  return frame(
    w,
    h,
    rect(0, 0, w, floor, 0, lin(['#CBEADF', '#AEDCCB'])) +
      tiles +
      window(46, 26) +
      noticeBoard(236, 26, 332, 104) +
      rect(0, floor, w, h - floor, 0, lin([wood[400], wood[600]])) +
      rect(0, floor, w, 7, 0, wood[300]) +
      rect(0, floor + 60, w, 2.5, 0, wood[700], { opacity: 0.4 }),
  );
}

const BALE = { w: 96, h: 54 } as const;
const bale = (x: number, y: number): string =>
  g(
    rect(4, 6, BALE.w, BALE.h, 12, '#8A5A1E', { opacity: 0.25 }) +
      rect(0, 0, BALE.w, BALE.h, 12, lin([amber[300], '#E0A545'])) +
      rect(0, 0, BALE.w, 14, 7, amber[200], { opacity: 0.7 }) +
      [24, 64].map((at) => rect(at, 0, 7, BALE.h, 2, coral[600], { opacity: 0.75 })).join(''),
    { transform: `translate(${x} ${y})` },
  );

/** Where the animals live: two rows with a fence between them, and straw on the floor. */
export function stable(w: number, h: number): string {
  const [floor, fence] = [h * 0.28, h * 0.5];
  const third = w / 3;
  const planks = Array.from({ length: Math.ceil(w / 56) }, (_, i) =>
    rect(i * 56, 0, 3, floor, 0, wood[700], { opacity: 0.3 }),
  ).join('');
  const random = rng('straw');
  const straw = Array.from({ length: 190 }, () => {
    const [x, y] = [random() * w, floor + 12 + random() * (h - floor - 20)];
    const color = random() < 0.5 ? '#FFF4CB' : '#CF9B42';
    return line(`M${num(x)} ${num(y)}l${num(9 + random() * 14)} ${num((random() - 0.5) * 9)}`, color, 2.5, {
      opacity: 0.65,
    });
  }).join('');
  const rails = [8, 30].map((dy) => rect(0, fence + dy, w, 11, 5, lin([wood[300], wood[500]]))).join('');
  const posts = Array.from({ length: 10 }, (_, i) =>
    rect((i * w) / 9 - 8, fence - 6, 16, 58, 7, lin([wood[400], wood[600]])),
  ).join('');
  return frame(
    w,
    h,
    rect(0, 0, w, floor, 0, lin([wood[400], wood[500]])) +
      planks +
      [0, 1, 2].map((i) => window(i * third + third / 2 - 60, 18, 0.8)).join('') +
      rect(0, 0, w, 10, 0, wood[700]) +
      rect(0, floor, w, h - floor, 0, lin(['#F8E3A6', '#EBC873'])) +
      rect(0, floor, w, 8, 0, wood[800], { opacity: 0.25 }) +
      straw +
      [1, 2].map((i) => bale(i * third - BALE.w / 2, floor - BALE.h + 16)).join('') +
      rect(0, fence + 46, w, 8, 4, '#8A5A1E', { opacity: 0.16 }) +
      rails +
      posts +
      // If an animal is beside a bale, its button covers the bale.
      [0, 1, 2].map((i) => bale((i + 0.5) * third + 38, h - 92)).join(''),
  );
}
