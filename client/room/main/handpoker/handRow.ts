// Layout of the player's hand: where each card stands.

interface Row {
  /** The row applies from this number of cards on. */
  readonly count: number;
  /** Distance between the centres of two cards. */
  readonly gap: number;
  /** Moves a long row to the right, away from the player's head. */
  readonly shift: number;
}

const ROWS: readonly Row[] = [
  { count: 29, gap: 43, shift: 62 },
  { count: 21, gap: 53, shift: 30 },
  { count: 20, gap: 55, shift: 42 },
  { count: 19, gap: 58, shift: 42 },
  { count: 18, gap: 62, shift: 42 },
  { count: 17, gap: 66, shift: 42 },
  { count: 16, gap: 66, shift: 0 },
  { count: 15, gap: 69, shift: 0 },
  { count: 0, gap: 75, shift: 0 },
];
const rowOf = (cards: number): Row => ROWS.find(({ count }) => cards >= count)!;

export const gapOf = (count: number): number => rowOf(count).gap;

export function placeOf(index: number, count: number): number {
  const { gap, shift } = rowOf(count);
  return (index - (count / 2 - 0.5)) * gap + shift;
}
