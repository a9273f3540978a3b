import type { Vec2 } from '#engine';

const COLUMNS = 5;
const ROWS = 4;

/** Fourteen positions around a board, clockwise from the upper left. `w` and `h` are the distances between them. */
export function ringPlaces({ w, h }: { w: number; h: number }): Vec2[] {
  const at = (column: number, row: number): Vec2 => ({
    x: (column - (COLUMNS - 1) / 2) * w,
    y: ((ROWS - 1) / 2 - row) * h,
  });
  const across = Array.from({ length: COLUMNS - 1 }, (_, index) => index);
  const down = Array.from({ length: ROWS - 1 }, (_, index) => index);
  return [
    ...across.map((column) => at(column, 0)),
    ...down.map((row) => at(COLUMNS - 1, row)),
    ...across.map((column) => at(COLUMNS - 1 - column, ROWS - 1)),
    ...down.map((row) => at(0, ROWS - 1 - row)),
  ];
}
