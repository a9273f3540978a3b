import { expect, test } from 'vitest';
import { withoutCaller } from '../tools/callers.ts';
import './src/boot/outside.ts';

test('marks exports without a caller as @outside', () => {
  expect(withoutCaller()).toEqual([]);
});

test('callers from outside get what no screen needs', async () => {
  const { LinkedList, passBuyConfigTable } = await apc.outside();
  expect(new LinkedList()).toBeTruthy();
  expect(passBuyConfigTable.datas.size).toBe(0);
});
