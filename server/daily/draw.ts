/** A random choice by weight. `random` returns numbers from 0 up to 1. */
export function draw<T extends { rate: number }>(choices: readonly T[], random: () => number): T {
  let left = random() * choices.reduce((sum, { rate }) => sum + rate, 0);
  return choices.find(({ rate }) => (left -= rate) < 0) ?? choices.at(-1)!;
}
