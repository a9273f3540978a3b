import { Texture } from 'pixi.js';
import type { Mask } from '../mask.ts';
import { partOf, Piece } from './piece.ts';
import { Pieces } from './pieces.ts';

const CORNERS = { rect: 4, ellipse: 64 };
const FAN = Uint32Array.from({ length: (CORNERS.ellipse - 2) * 3 }, (_, i) =>
  i % 3 === 0 ? 0 : Math.floor(i / 3) + (i % 3),
);

/** The shape of a mask, drawn into the stencil buffer. */
export class Stencil extends Pieces {
  shape({ node, shape }: Mask): void {
    const corners = CORNERS[shape];
    const piece = new Piece('default', 'normal', false, corners, (corners - 2) * 3);
    const turn = (2 * Math.PI) / corners;
    // For a box the four corners lie on the circle around it.
    const [from, radius] = shape === 'rect' ? [turn / 2, Math.SQRT1_2] : [0, 0.5];
    piece.positions = new Float32Array(corners * 2);
    for (let i = 0; i < corners; i++) {
      piece.positions[i * 2] = (0.5 - node.anchorX + radius * Math.cos(from + i * turn)) * node.width;
      piece.positions[i * 2 + 1] = -(0.5 - node.anchorY + radius * Math.sin(from + i * turn)) * node.height;
    }
    piece.uvs = new Float32Array(corners * 2);
    piece.indices = FAN;
    piece.texture = partOf(Texture.WHITE);
    this.pieces = [piece];
  }

  prepare(): void {
    for (const piece of this.pieces) piece.paint(0xffffff, 1);
  }
}
