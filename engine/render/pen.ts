// Turns what components draw into pieces for the batcher, and reuses the pieces of the last drawing where it can.

import type { BLEND_MODES, TextureSource } from 'pixi.js';
import type { Texture } from '../assets/index.ts';
import type { Color, Rect } from '../values.ts';
import type { Pen, Quad, TextRun } from '../view.ts';
import { sourceOf } from './picture-source.ts';
import { Piece, type Part } from './piece.ts';
import type { Glyph, TypePages } from './type.ts';

const WHITE: Color = 0xffffff;
/** Texts get room for a few more characters, so that a change rarely rebuilds the batches. */
const STEP = 4;
/** Text exactly between two pixels would be distorted by rounding, so it is moved by this much. */
const NUDGE = 1 / 64;

const NO_CORNERS: Part['uvs'] = { x0: 0, y0: 0, x1: 0, y1: 0, x2: 0, y2: 0, x3: 0, y3: 0 };

/** Indices of two triangles for each rectangle, shared by all meshes. */
let quadIndices = new Uint32Array(0);
function indicesFor(quads: number): Uint32Array {
  if (quadIndices.length < quads * 6) {
    quadIndices = new Uint32Array(quads * 12);
    for (let i = 0; i < quads * 2; i++)
      quadIndices.set(
        [0, 1, 2, 0, 2, 3].map((corner) => corner + i * 4),
        i * 6,
      );
  }
  return quadIndices;
}

/** Characters of one page and colour. */
interface Block {
  source: TextureSource;
  tint: Color | undefined;
  batcher: string;
  glyphs: Glyph[];
  places: number[];
}

function upsideDown(points: Float32Array): Float32Array {
  const turned = new Float32Array(points);
  for (let i = 1; i < turned.length; i += 2) turned[i] = -turned[i]!;
  return turned;
}

/** From the upper left, clockwise. */
function setCorners(into: Float32Array, at: number, left: number, top: number, right: number, bottom: number): void {
  into[at] = into[at + 6] = left;
  into[at + 1] = into[at + 3] = top;
  into[at + 2] = into[at + 4] = right;
  into[at + 5] = into[at + 7] = bottom;
}

export class PiecePen implements Pen {
  /** Whether the batches have to be rebuilt. */
  rebuilt = false;
  /** Whether there is more to draw in the next frame, such as missing characters. */
  unfinished = false;
  private pieces: Piece[] = [];
  private count = 0;
  private last: Part = { _source: null as never, uvs: NO_CORNERS };
  private readonly edges: Block[] = [];
  private readonly faces: Block[] = [];

  constructor(private readonly type: TypePages) {}

  begin(pieces: Piece[]): void {
    this.pieces = pieces;
    this.count = 0;
    this.rebuilt = this.unfinished = false;
  }

  end(): void {
    for (const block of this.edges) this.addBlock(block);
    for (const block of this.faces) this.addBlock(block);
    if (this.edges.length > 0) this.edges.length = 0;
    if (this.faces.length > 0) this.faces.length = 0;
    if (this.count === this.pieces.length) return;
    this.rebuilt = true;
    this.pieces.length = this.count;
  }

  quad({ texture, source, target, mesh, tint, alpha = 1, look = 'normal', glow }: Quad): void {
    if (!texture.source) return;
    const batcher = look === 'normal' ? 'default' : look;
    const blend = glow ? 'add' : 'normal';
    const part = this.partOf(texture, source);
    const corners = mesh ? mesh.points.length / 2 : 0;
    const piece = this.next(batcher, blend, corners, mesh?.indices?.length ?? corners * 1.5, part);
    piece.tint = tint;
    piece.alpha = alpha;
    if (mesh) {
      if (piece.uvs === mesh.uvs) return;
      piece.crisp = false;
      piece.positions = upsideDown(mesh.points);
      piece.uvs = mesh.uvs;
      piece.indices = mesh.indices ?? indicesFor(corners / 4);
      return;
    }
    piece.minX = target.x;
    piece.maxX = target.x + target.width;
    piece.minY = -target.y - target.height;
    piece.maxY = -target.y;
  }

  /**
   * Neighbouring pieces mostly show the same picture, and then share this object: that is better for the processor's cache.
   */
  private partOf(texture: Texture, { x, y, width, height }: Rect): Part {
    const x0 = x / texture.width;
    const y0 = y / texture.height;
    const x1 = (x + width) / texture.width;
    const y1 = (y + height) / texture.height;
    const from = sourceOf(texture);
    const { _source, uvs } = this.last;
    if (_source !== from || uvs.x0 !== x0 || uvs.y0 !== y0 || uvs.x2 !== x1 || uvs.y2 !== y1)
      this.last = { _source: from, uvs: { x0, y0, x1, y1: y0, x2: x1, y2: y1, x3: x0, y3: y1 } };
    return this.last;
  }

  later(): void {
    this.unfinished = true;
  }

  text(run: TextRun): void {
    const batcher = run.look === 'grey' ? 'grey' : 'default';
    const edge = run.outline?.width ?? 0;
    if (!this.type.prepare(run, 0) || (edge > 0 && !this.type.prepare(run, edge))) {
      this.unfinished = true;
      return;
    }
    if (run.outline) this.addRun(run, this.edges, run.outline.width, run.outline.color, batcher);
    this.addRun(run, this.faces, 0, run.tint, batcher);
  }

  private addRun(run: TextRun, blocks: Block[], edge: number, tint: Color | undefined, batcher: string): void {
    const set = this.type.setOf(run, edge);
    let block: Block | undefined;
    for (let i = 0; i < run.chars.length; i++) {
      const glyph = set.get(run.chars[i]!);
      if (!glyph) continue;
      const color = glyph.coloured && !edge ? WHITE : tint;
      const { source } = glyph;
      // Usually the same block as that of the last character.
      if (!block || block.source !== source || block.tint !== color) {
        block = blocks.find((b) => b.source === source && b.tint === color && b.batcher === batcher);
        if (!block) blocks.push((block = { source, tint: color, batcher, glyphs: [], places: [] }));
      }
      block.glyphs.push(glyph);
      block.places.push(run.xs[i]!, -run.y);
    }
  }

  private addBlock({ source, tint, batcher, glyphs, places }: Block): void {
    const room = Math.ceil(glyphs.length / STEP) * STEP;
    const piece = this.next(batcher, 'normal', room * 4, room * 6, { _source: source, uvs: NO_CORNERS });
    piece.tint = tint;
    // The arrays of text belong to the piece and can be reused. Those of a mesh may be shared.
    if (piece.crisp && piece.positions.length === room * 8) piece.positions.fill(0, glyphs.length * 8);
    else {
      piece.crisp = true;
      piece.positions = new Float32Array(room * 8);
      piece.uvs = new Float32Array(room * 8);
      piece.indices = indicesFor(room);
    }
    const nudge = NUDGE / this.type.scale;
    for (let i = 0; i < glyphs.length; i++) {
      const { left, top, width, height, u0, v0, u1, v1 } = glyphs[i]!;
      const x = places[i * 2]! + left + nudge;
      const y = places[i * 2 + 1]! + top + nudge;
      setCorners(piece.positions, i * 8, x, y, x + width, y + height);
      setCorners(piece.uvs, i * 8, u0, v0, u1, v1);
    }
  }

  /** The next piece, reused if it fits. `corners` 0: a rectangle. */
  private next(batcher: string, blend: BLEND_MODES, corners: number, indices: number, part: Part): Piece {
    const old = this.pieces[this.count];
    const asQuad = corners === 0;
    const fits =
      old &&
      old.batcherName === batcher &&
      old.blendMode === blend &&
      old.packAsQuad === asQuad &&
      (asQuad || (old.attributeSize === corners && old.indexSize === indices));
    const piece = fits ? old : new Piece(batcher, blend, asQuad, corners || 4, indices || 6);
    if (!fits) this.pieces[this.count] = piece;
    if (!piece.setPart(part)) this.rebuilt = true;
    this.count++;
    return piece;
  }
}
