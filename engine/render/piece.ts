// What the batcher draws. Members that the renderer keeps to itself, the ones that begin with an underscore, are
// used here alone: this was written for pixi.js 8.23, so look here first after an update.

import type { Batch, BatchableElement, Batcher, BLEND_MODES, Container, Matrix, Texture } from 'pixi.js';
import type { Color } from '../values.ts';

/** What the batcher reads of a texture: the picture, and the corners of the drawn part. */
export type Part = Pick<Texture, '_source' | 'uvs'>;

export const partOf = ({ source, uvs }: Pick<Texture, 'source' | 'uvs'>): Part => ({ _source: source, uvs });

/** Tells the renderer that a view with others below it has moved. */
export const tellOfMove = (view: Container): void => view._onUpdate();

/** Numbers per corner in the batcher's buffer. The first two are its position. */
const CORNER = 6;

/** One rectangle or mesh of a node, with the fields that the batcher reads. Y is down here. */
export class Piece implements Omit<BatchableElement, 'texture'> {
  readonly topology = 'triangle-list';
  readonly attributeOffset = 0;
  readonly indexOffset = 0;
  transform!: Matrix;
  texture!: Part;
  /** Red and blue swapped, alpha in the highest byte. */
  color = 0;
  roundPixels: 0 | 1 = 0;
  /** Whether it shows text, which would blur between two pixels. */
  crisp = false;
  // A rectangle. Its sides are fields of the piece itself, which is faster for the processor's cache.
  readonly bounds = this;
  minX = 0;
  minY = 0;
  maxX = 0;
  maxY = 0;
  // A mesh.
  positions!: Float32Array;
  uvs!: Float32Array;
  indices!: Uint32Array;

  /** By default the node's colour. */
  tint: Color | undefined;
  alpha = 1;

  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher!: Batcher;
  _batch!: Batch;

  constructor(
    readonly batcherName: string,
    readonly blendMode: BLEND_MODES,
    readonly packAsQuad: boolean,
    /** Room for so many corners and indices. */
    readonly attributeSize: number,
    readonly indexSize: number,
  ) {}

  /** Sets another picture. False if the batches have to be rebuilt for it. */
  setPart(part: Part): boolean {
    const known = this._batcher !== undefined && (this.texture._source === part._source || this.batchHas(part));
    this.texture = part;
    return known;
  }

  private batchHas(part: Part): boolean {
    // A reused batch has `null` for the pictures that it held before.
    const id = this._batch.textures.ids[part._source.uid] as number | null | undefined;
    if (typeof id !== 'number') return false;
    this._textureId = id;
    return true;
  }

  /** Updates its position in the batch. */
  follow(): void {
    if (this.packAsQuad) this.followAsQuad();
    else this.copy();
  }

  /** Brings the batch up to date with all of the piece. */
  copy(): void {
    this._batcher.updateElement(this as unknown as BatchableElement);
  }

  followAsQuad(): void {
    const { _batcher: batcher } = this;
    const { a, b, c, d, tx, ty } = this.transform;
    const { minX, minY, maxX, maxY } = this;
    const corners = batcher.attributeBuffer.float32View;
    const at = this._attributeStart;
    batcher.dirty = true;
    if (b === 0 && c === 0) {
      // The fast path for nodes that aren't turned, which are nearly all.
      corners[at] = corners[at + 3 * CORNER] = a * minX + tx;
      corners[at + CORNER] = corners[at + 2 * CORNER] = a * maxX + tx;
      corners[at + 1] = corners[at + CORNER + 1] = d * minY + ty;
      corners[at + 2 * CORNER + 1] = corners[at + 3 * CORNER + 1] = d * maxY + ty;
      return;
    }
    corners[at] = a * minX + c * minY + tx;
    corners[at + 1] = b * minX + d * minY + ty;
    corners[at + CORNER] = a * maxX + c * minY + tx;
    corners[at + CORNER + 1] = b * maxX + d * minY + ty;
    corners[at + 2 * CORNER] = a * maxX + c * maxY + tx;
    corners[at + 2 * CORNER + 1] = b * maxX + d * maxY + ty;
    corners[at + 3 * CORNER] = a * minX + c * maxY + tx;
    corners[at + 3 * CORNER + 1] = b * minX + d * maxY + ty;
  }

  paint(nodeColor: Color, nodeAlpha: number): void {
    const tint = this.tint ?? nodeColor;
    const alpha = Math.min(255, Math.max(0, Math.round(nodeAlpha * this.alpha * 255)));
    this.color = ((alpha << 24) | ((tint & 0xff) << 16) | (tint & 0xff00) | (tint >> 16)) >>> 0;
  }
}

// The first object has a fractional `alpha`, so that the browser compiles the class for fractions from the start. Otherwise
// it would have to recompile all code for batches later, in the middle of a hand.
new Piece('default', 'normal', true, 4, 6).alpha = 0.5;
