import { expect, test } from 'vitest';
import { fuzzServer } from './fuzz.ts';
import { seeded } from './random.ts';

test('no request, whole or damaged, makes the server fail', () => {
  expect(fuzzServer(5000, seeded(1))).toEqual([]);
});
