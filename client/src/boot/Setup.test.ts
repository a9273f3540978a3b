import { expect, test } from 'vitest';
import './Setup.ts';
import '#protocol/runtime.ts';

test('gives hosts the tools to read numbers and messages', () => {
  const { jsLong, jsBn } = apc;
  expect(jsLong.fromValue('9007199254740991').toNumber()).toBe(2 ** 53 - 1);
  expect(String(jsLong.fromValue({ low: -1, high: 1 }))).toBe('8589934591');
  expect(jsBn(2) ** 70n).toBe(1_180_591_620_717_411_303_424n);
  expect(globalThis).toHaveProperty('customMinmal.Reader');
});
