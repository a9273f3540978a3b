// Where the cards of the player's hand stand.

/** Between the middles of two cards, by the number of cards. */
const GAPS: readonly (readonly [count: number, gap: number])[] = [
  [29, 45],
  [21, 53],
  [20, 58],
  [19, 60],
  [18, 65],
  [17, 68],
  [16, 66],
  [15, 69],
  [0, 75],
];
/** A long row stands to the right of the player's head. */
const LONG_ROW = { count: 17, shift: 30 };

export const gapOf = (count: number): number => GAPS.find(([from]) => count >= from)![1];

export function placeOf(index: number, count: number): number {
  const shift = count >= LONG_ROW.count ? LONG_ROW.shift : 0;
  return (index - (count / 2 - 0.5)) * gapOf(count) + shift;
}
