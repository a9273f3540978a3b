// What the lobby draws in ways of its own, once and unseen. The graphics card's driver makes each way ready at its first use,
// which takes longer than a frame: the lobby would stand still while it slides in.

import { type BLEND_MODES, Texture } from 'pixi.js';
import { partOf, Piece } from './piece.ts';
import { Pieces } from './pieces.ts';

/** A piece without a size. */
class Sample extends Pieces {
  constructor(blend: BLEND_MODES = 'normal') {
    super();
    const piece = new Piece('default', blend, true, 4, 6);
    piece.texture = partOf(Texture.WHITE);
    this.pieces = [piece];
  }

  override prepare(): void {}
}

function masked(): Sample {
  const sample = new Sample();
  sample.setMask({ mask: sample.addChild(new Sample()) });
  return sample;
}

export const samples = (): Pieces[] => [masked(), new Sample('add')];
