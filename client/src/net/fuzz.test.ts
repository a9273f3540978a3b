import { expect, test } from 'vitest';
import { seeded } from '../../../server/random.ts';
import { fuzzClient } from './fuzz.ts';
import { TestNet } from './testing.ts';

test('survives random valid and damaged frames', () => {
  const net = new TestNet();
  expect(fuzzClient(1500, seeded(1))).toBeGreaterThan(0);
  net.server.close();
});
