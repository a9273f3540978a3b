import { expect, test } from 'vitest';
import { Piece } from './piece.ts';

test('rebuilds the batches for a picture that they no longer hold', () => {
  const part = (uid: number): never => ({ _source: { uid } }) as never;
  const piece = new Piece('default', 'normal', true, 4, 6);
  expect(piece.setPart(part(1))).toBe(false);
  Object.assign(piece, { _batcher: {}, _batch: { textures: { ids: { 1: 0, 2: 1, 3: null } } } });
  expect([part(1), part(2), part(3), part(4)].map((one) => piece.setPart(one))).toEqual([true, true, false, false]);
});
