import { expect, test } from 'vitest';
import { withoutCaller } from '../tools/callers.ts';
import './src/boot/outside.ts';

test('marks exports without a caller as @outside', () => {
  expect(withoutCaller()).toEqual([]);
});

test('loads code that no screen needs for callers from outside', async () => {
  const { LinkedList, passBuyConfigTable } = await apc.outside();
  expect(new LinkedList()).toBeTruthy();
  expect(passBuyConfigTable.datas.size).toBe(0);
});
