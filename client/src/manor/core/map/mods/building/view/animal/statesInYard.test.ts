import { expect, test } from 'vitest';
import { AnimalState } from '../../../../../animal/ManorFarm.ts';
import { statesInYard } from './statesInYard.ts';

const { HUNGER: H, EAT: E, PRODUCE_FINISH: P } = AnimalState;

test.each([
  ['all of few animals', [E, H], [E, H]],
  ['the later of two equally frequent states more often', [H, H, E, E], [H, E, E]],
  ['the most frequent state more often', [E, H, H, H], [E, H, H]],
  ['a single state for all', [E, E, E, E, E], [E, E, E]],
  ['each of three states once', [P, P, H, H, E, P], [P, H, E]],
])('the yard shows %s', (_, all, shown) => expect(statesInYard(all, 3)).toEqual(shown));
