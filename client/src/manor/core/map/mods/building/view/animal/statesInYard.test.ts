import { expect, test } from 'vitest';
import { AnimalState } from '../../../../../animal/ManorFarm.ts';
import { statesInYard } from './statesInYard.ts';

const { HUNGER: H, EAT: E, PRODUCE_FINISH: P } = AnimalState;

test.each([
  ['few as they are', [E, H], [E, H]],
  ['of two as many the later one', [H, H, E, E], [H, E, E]],
  ['the more frequent one', [E, H, H, H], [E, H, H]],
  ['all alike', [E, E, E, E, E], [E, E, E]],
  ['each once, as they come', [P, P, H, H, E, P], [P, H, E]],
])('the yard shows %s', (_, all, shown) => expect(statesInYard(all, 3)).toEqual(shown));
