// Every way in which the game draws, once and unseen. The graphics card's driver makes each ready at its first use, which
// takes longer than a frame: a new screen would stand still for it.

import { type BLEND_MODES, Texture } from 'pixi.js';
import { Piece } from './piece.ts';
import { Pieces } from './pieces.ts';

/** A piece without a size. */
class Sample extends Pieces {
  constructor(batcher = 'default', blend: BLEND_MODES = 'normal') {
    super();
    const piece = new Piece(batcher, blend, true, 4, 6);
    piece.texture = { _source: Texture.WHITE.source, uvs: Texture.WHITE.uvs };
    this.pieces = [piece];
  }

  override prepare(): void {}
}

function masked(inverse: boolean): Sample {
  const sample = new Sample();
  sample.setMask({ mask: sample.addChild(new Sample()), inverse });
  return sample;
}

/** What the lobby needs comes first. */
export const samples = (): Pieces[] => [
  masked(false),
  new Sample('default', 'add'),
  new Sample('grey'),
  new Sample('silhouette'),
  masked(true),
];
