import { expect, test } from 'vitest';
import { divide } from './fonts.ts';

test.each([
  ['U+41-45', 'CX', 'C', 'U+41-42,U+44-45'],
  ['U+41,U+43-44,U+60', 'ADC', 'ACD', 'U+60'],
  ['U+4E00-4E02', '甲', '', 'U+4e00-4e02'],
  ['U+1F600-1F601', '😀', '😀', 'U+1f601'],
])('splits %s by the characters of %s', (range, text, chars, rest) => {
  expect(divide(range, text)).toEqual({ chars, rest });
});
