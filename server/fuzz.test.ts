import { expect, test } from 'vitest';
import { fuzzServer, growingRequests } from './fuzz.ts';
import { seeded } from './random.ts';

test('no request, valid or damaged, makes a handler fail', () => {
  expect(fuzzServer(5000, seeded(1))).toEqual([]);
});

test('no request makes an account grow without limit', () => {
  expect(growingRequests(seeded(1))).toEqual([]);
});
