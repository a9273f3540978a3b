import type { AnimalState } from '../../../../../animal/ManorFarm.ts';

/**
 * Chooses the states of the few animals in the yard, so that they represent all of them: each state once, the most frequent
 * one several times.
 */
export function statesInYard(all: readonly AnimalState[], places: number): readonly AnimalState[] {
  if (all.length <= places) return all;
  const kinds = [...new Set(all)].slice(0, places);
  const count = (kind: AnimalState): number => all.filter((state) => state === kind).length;
  const most = kinds.reduce((best, kind) => (count(kind) >= count(best) ? kind : best));
  return [...kinds, ...Array.from({ length: places - kinds.length }, () => most)];
}
