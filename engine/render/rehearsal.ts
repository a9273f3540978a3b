// Draws invisible samples of what the lobby needs first: a mask and additive blending. Their first use blocks the graphics
// driver for longer than a frame, which would interrupt the lobby's opening animation.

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
