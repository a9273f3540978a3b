import type { SpriteFrame } from './assets/index.ts';
import { Component } from './component.ts';
import type { Rect } from './values.ts';
import { Changed, type Drawn, type Pen, type Quad } from './view.ts';
import { watched } from './watched.ts';

/**
 * Shows a picture as large as fits into its node, with its own proportions. Pictures with borders are nine-slices and fill
 * the node.
 */
export class Sprite extends Component implements Drawn {
  static override readonly slot = 'sprite';
  static override readonly saved = ['sizeMode', 'type', 'fillRange', 'look', 'spriteFrame'];

  @watched spriteFrame: SpriteFrame | null = null;
  /**
   * `raw` and `trimmed` set the node's size to the picture's, with or without its transparent margin. The default is `raw`
   * for nodes without a size.
   */
  @watched sizeMode!: 'custom' | 'trimmed' | 'raw';
  @watched type: 'simple' | 'sliced' | 'filled' = 'simple';
  /** For `filled`: the visible part, 0 to 1 from the left. */
  @watched fillRange = 1;
  @watched look: 'normal' | 'grey' | 'silhouette' = 'normal';

  override onAttached(): void {
    const { width, height } = this.node;
    this.sizeMode ??= width || height ? 'custom' : 'raw';
    this.refresh();
  }

  override onBoxChanged(): void {
    this.node.view?.changed(Changed.quads);
  }

  refresh(): void {
    const frame = this.spriteFrame;
    if (frame && this.sizeMode === 'raw') this.node.setSize(frame.width, frame.height);
    if (frame && this.sizeMode === 'trimmed') this.node.setSize(frame.trimmed.width, frame.trimmed.height);
    this.node.view?.changed(Changed.quads);
  }

  paint(pen: Pen): void {
    const frame = this.spriteFrame;
    if (!frame || !frame.texture.isValid) return;
    const quad: Quad = { texture: frame.texture, source: frame.rect, target: this.target(frame), look: this.look };
    if (this.type === 'filled') pen.quad(filled(quad, this.fillRange));
    else if (frame.borders)
      pen.quad({ ...quad, mesh: sliced(quad, frame.borders, frame.rect.width / frame.trimmed.width) });
    else pen.quad(quad);
  }

  /** The picture's box in the node, without its transparent margin. */
  private target(frame: SpriteFrame): Rect {
    const { trimmed } = frame;
    const whole = this.sizeMode === 'trimmed' ? trimmed : { x: 0, y: 0, width: frame.width, height: frame.height };
    const { box } = this.node;
    let [sx, sy] = [box.width / whole.width, box.height / whole.height];
    if (!frame.borders) sx = sy = Math.min(sx, sy);
    return {
      x: box.x + (box.width - whole.width * sx) / 2 + (trimmed.x - whole.x) * sx,
      y: box.y + (box.height - whole.height * sy) / 2 + (trimmed.y - whole.y) * sy,
      width: trimmed.width * sx,
      height: trimmed.height * sy,
    };
  }
}

function filled(quad: Quad, range: number): Quad {
  const part = Math.min(1, Math.max(0, range || 0));
  const { source, target } = quad;
  return {
    ...quad,
    source: { ...source, width: source.width * part },
    target: { ...target, width: target.width * part },
  };
}

type Borders = NonNullable<SpriteFrame['borders']>;

/** The positions of nine-slice corners along one axis. Borders shrink only if the box is too small for both. */
function stops(from: number, length: number, first: number, last: number): number[] {
  const shrink = Math.min(1, length / (first + last || 1));
  return [from, from + first * shrink, from + length - last * shrink, from + length];
}

const NINE = Uint32Array.from(
  [0, 1, 2, 4, 5, 6, 8, 9, 10].flatMap((corner) => [corner, corner + 1, corner + 5, corner, corner + 5, corner + 4]),
);

/** The mesh of a nine-slice picture. `scale`: texture pixels per unit of the borders. */
function sliced({ texture, source, target }: Quad, borders: Borders, scale: number): NonNullable<Quad['mesh']> {
  const xs = stops(target.x, target.width, borders.left, borders.right);
  const ys = stops(target.y, target.height, borders.bottom, borders.top).reverse();
  const us = stops(source.x, source.width, borders.left * scale, borders.right * scale);
  const vs = stops(source.y, source.height, borders.top * scale, borders.bottom * scale);
  const points = new Float32Array(32);
  const uvs = new Float32Array(32);
  for (let i = 0; i < 16; i++) {
    points[i * 2] = xs[i % 4]!;
    points[i * 2 + 1] = ys[i >> 2]!;
    uvs[i * 2] = us[i % 4]! / texture.width;
    uvs[i * 2 + 1] = vs[i >> 2]! / texture.height;
  }
  return { points, uvs, indices: NINE };
}
