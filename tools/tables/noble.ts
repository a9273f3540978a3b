// Generates the rewards of the noble levels, interpolated between the first and the last.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';

const LEVELS = 15;

interface Course {
  item: number;
  /** The first level with this reward, and its amount. */
  from: readonly [level: number, count: number];
  /** Amount at the last level. */
  to: number;
}
const COURSES: readonly Course[] = [
  { item: 50, from: [1, 5_000_000], to: 550_000_000 },
  { item: 10000, from: [1, 50], to: 6000 },
  { item: 51, from: [5, 2], to: 80 },
  { item: 53, from: [5, 2], to: 60 },
  { item: 52, from: [5, 2], to: 80 },
];

/** Rounds to 1, 1.5, 2 … times a power of ten. */
function round(count: number): number {
  const unit = Math.max(1, 10 ** Math.floor(Math.log10(count)) / 2);
  return Math.round(count / unit) * unit;
}

export const nobleReward = (level: number): ItemPair[] =>
  COURSES.filter(({ from }) => level >= from[0]).map(({ item, from: [first, count], to }) => [
    item,
    round(count * (to / count) ** ((level - first) / (LEVELS - first))),
  ]);
