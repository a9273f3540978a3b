import { expect, test } from 'vitest';
import { fuzzServer, growingRequests } from './fuzz.ts';
import { seeded } from './random.ts';

test('no request, whole or damaged, makes the server fail', () => {
  expect(fuzzServer(5000, seeded(1))).toEqual([]);
});

test('no request makes an account grow without end', () => {
  expect(growingRequests(seeded(1))).toEqual([]);
});
