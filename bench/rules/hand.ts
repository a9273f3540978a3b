/**
 * Converts figures to card codes: "3 3 10 17" are two threes, a ten and the big joker. Equal figures get different suits.
 */
export function hand(figures: string): number[] {
  const held = new Map<number, number>();
  return figures
    .split(' ')
    .filter(Boolean)
    .map((text) => {
      const figure = Number(text);
      const copy = held.get(figure) ?? 0;
      held.set(figure, copy + 1);
      return figure * 10 + (figure > 15 ? copy : (copy % 4) + 1);
    });
}

/** The figures of a list of cards as text, for readable results. */
export const figures = (cards: readonly number[]): string => cards.map((card) => Math.trunc(card / 10)).join(' ');
