// Generates the land of the farm: its plots, and the trees and water at the start.

import type { ConfigRows } from '#client/src/generated/configTypes.ts';

type Plot = ConfigRows['cfg_sceneExpansion'];

/** Area with land; the sea surrounds it. */
const VALLEY = { m: 24, n: 21, rows: 91, columns: 87 };
/** 16 × 15 plots that can be opened. */
const FARM = { m: 42, n: 43, rows: 16, columns: 15, size: 3 };
/** The 4 × 4 plots around the player's house. */
const HOME = { m: 78, n: 61, size: 12 };

const isHome = (m: number, n: number): boolean =>
  m >= HOME.m && m < HOME.m + HOME.size && n >= HOME.n && n < HOME.n + HOME.size;

export function plots(): Plot[] {
  const all: Plot[] = [];
  const add = (openingMode: number, ...expansion: number[]): void => {
    all.push({ id: 0, openingMode, expansion });
  };
  const { size } = FARM;
  for (let i = 0; i < FARM.rows; i++)
    for (let j = 0; j < FARM.columns; j++) {
      const [m, n] = [FARM.m + i * size, FARM.n + j * size];
      add(isHome(m, n) ? 1 : 2, m, n, size, size);
    }
  // The land around them can't be opened: a row of plots, then strips down to the sea.
  const end = { m: FARM.m + FARM.rows * size, n: FARM.n + FARM.columns * size };
  for (let j = 0; j < FARM.columns; j++) add(3, end.m, FARM.n + j * size, size, size);
  const strip = (m: number, n: number, width: number, height: number, parts: number): void => {
    const step = Math.ceil(height / parts);
    for (let at = 0; at < height; at += step) add(3, m, n + at, width, Math.min(step, height - at));
  };
  const last = { m: VALLEY.m + VALLEY.rows, n: VALLEY.n + VALLEY.columns };
  strip(VALLEY.m, VALLEY.n, FARM.m - VALLEY.m, VALLEY.columns, 6);
  strip(end.m + size, VALLEY.n, last.m - end.m - size, VALLEY.columns, 6);
  strip(FARM.m, VALLEY.n, end.m + size - FARM.m, FARM.n - VALLEY.n, 5);
  strip(FARM.m, end.n, end.m + size - FARM.m, last.n - end.n, 5);
  // Ids as on a map of 41 × 41 plots, leaving out those that don't exist here.
  const step = (1050 - 185) / (all.length - 1);
  return all.map((plot, i) => ({ ...plot, id: Math.round(185 + i * step) }));
}

// ---- the ground

const noise = (m: number, n: number, seed: number): number => {
  const x = Math.sin(m * 127.1 + n * 311.7 + seed * 74.7) * 43758.5453;
  return x - Math.floor(x);
};
/** 1 in the centre of an ellipse, falling to 0 at its edge. */
const hill = (m: number, n: number, [cm, cn, rm, rn]: readonly number[]): number =>
  1 - Math.hypot((m - cm!) / rm!, (n - cn!) / rn!);

const PONDS: readonly (readonly [number, number, number, number])[] = [
  [73.5, 80, 3.2, 2.6],
  [71.5, 82.5, 2, 2.2],
  [56, 52, 4, 3],
  [53, 54.5, 2.4, 2.4],
  [48, 74, 2.6, 3.4],
  [98, 70, 4.5, 6],
  [96, 76, 3, 4],
];
/** Clearings without trees, in front of the house and beside the ponds. */
const GLADES: readonly (readonly [number, number, number, number])[] = [
  [66, 66, 5, 4],
  [80, 52, 5, 4],
  [62, 79, 4, 4],
];

/** Whether a cell is land. The shoreline is a slightly irregular rectangle. */
function isLand(m: number, n: number): boolean {
  const sway = Math.sin(m * 0.31) * 1.6 + Math.sin(n * 0.27 + 1.3) * 1.6 + Math.sin((m + n) * 0.13) * 1.8;
  const inside = Math.min(
    m - VALLEY.m,
    VALLEY.m + VALLEY.rows - 1 - m,
    n - VALLEY.n,
    VALLEY.n + VALLEY.columns - 1 - n,
  );
  return inside + sway > 6.5;
}

/** Kinds of trees in each forest. */
const FORESTS = ['abb', 'ccf', 'abf'] as const;

function cell(m: number, n: number): string {
  if (!isLand(m, n)) return '~';
  const isFree = !isHome(m, n);
  if (isFree && PONDS.some((pond) => hill(m, n, pond) > 0)) return '~';
  const shore = [-1, 0, 1].some((i) => [-1, 0, 1].some((j) => !isLand(m + i, n + j)));
  if (shore) return noise(m, n, 5) < 0.12 ? 'p' : ',';
  if (!isFree || hill(m, n, [84, 67, 9, 9]) > 0.12) return '.';
  if (GLADES.some((glade) => hill(m, n, glade) > 0)) return '.';
  const wood = Math.sin(m * 0.42 + 1) + Math.sin(n * 0.37) + Math.sin((m - n) * 0.21);
  const thick = wood > 0.9 ? 0.42 : wood > 0 ? 0.16 : 0.05;
  if (noise(m, n, 1) > thick) return '.';
  const forest = FORESTS[Math.floor((Math.sin(m * 0.11) + Math.sin(n * 0.09) + 2) * 0.74)] ?? 'abb';
  return forest[Math.floor(noise(m, n, 2) * forest.length)]!;
}

/**
 * One string for each m, with one character for each n. ".": grass, "~": water, ",": sand, a and b: broad trees, c: cedars,
 * f: firs, p: palms on sand.
 */
export const valley = (): { m: number; n: number; rows: string[] } => ({
  m: VALLEY.m,
  n: VALLEY.n,
  rows: Array.from({ length: VALLEY.rows }, (_, i) =>
    Array.from({ length: VALLEY.columns }, (__, j) => cell(VALLEY.m + i, VALLEY.n + j)).join(''),
  ),
});
