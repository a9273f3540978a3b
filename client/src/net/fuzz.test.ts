import { expect, test } from 'vitest';
import { seeded } from '../../../server/random.ts';
import { fuzzClient } from './fuzz.ts';
import { TestNet } from './testing.ts';

test('no frame, whole or damaged, throws the game socket', () => {
  const net = new TestNet();
  expect(fuzzClient(1500, seeded(1))).toBeGreaterThan(0);
  net.server.close();
});
