// Draws the slots of a skeleton.

import type { SpriteFrame } from '../assets/index.ts';
import type { Pen, Quad } from '../view.ts';
import type { Attachment, Pose, Slot } from './skeleton-data.ts';

/** An affine transform: a to d turn and scale, x and y move. */
interface Place {
  a: number;
  b: number;
  c: number;
  d: number;
  x: number;
  y: number;
}

const ORIGIN: Place = { a: 1, b: 0, c: 0, d: 1, x: 0, y: 0 };

function within(outer: Place, x: number, y: number, angle: number, scaleX: number, scaleY: number): Place {
  const turn = (angle * Math.PI) / 180;
  const cos = angle === 0 ? 1 : Math.cos(turn);
  const sin = angle === 0 ? 0 : Math.sin(turn);
  return {
    a: (outer.a * cos + outer.c * sin) * scaleX,
    b: (outer.b * cos + outer.d * sin) * scaleX,
    c: (outer.c * cos - outer.a * sin) * scaleY,
    d: (outer.d * cos - outer.b * sin) * scaleY,
    x: outer.a * x + outer.c * y + outer.x,
    y: outer.b * x + outer.d * y + outer.y,
  };
}

/** Draws a picture with its middle at the place. */
function drawPicture(
  pen: Pen,
  frame: SpriteFrame,
  { a, b, c, d, x, y }: Place,
  alpha: number,
  look: Quad['look'],
): void {
  const { texture, rect, trimmed, width, height } = frame;
  const left = trimmed.x - width / 2;
  const bottom = trimmed.y - height / 2;
  const right = left + trimmed.width;
  const top = bottom + trimmed.height;
  // Written out, since this runs for every part of every figure in each frame.
  const points = new Float32Array(8);
  points[0] = a * left + c * top + x;
  points[1] = b * left + d * top + y;
  points[2] = a * right + c * top + x;
  points[3] = b * right + d * top + y;
  points[4] = a * right + c * bottom + x;
  points[5] = b * right + d * bottom + y;
  points[6] = a * left + c * bottom + x;
  points[7] = b * left + d * bottom + y;
  const u0 = rect.x / texture.width;
  const v0 = rect.y / texture.height;
  const u1 = u0 + rect.width / texture.width;
  const v1 = v0 + rect.height / texture.height;
  const mesh = { points, uvs: Float32Array.of(u0, v0, u1, v0, u1, v1, u0, v1) };
  pen.quad({ texture, source: rect, target: trimmed, mesh, alpha, look });
}

/** Draws the slots in order. Each takes over the transform and opacity of its parents. */
export function drawFigure(
  pen: Pen,
  slots: readonly Slot[],
  poses: ReadonlyMap<string, Pose>,
  shownIn: (slot: string) => (Attachment & { frame: SpriteFrame }) | null,
  look: Quad['look'] = 'normal',
): void {
  const places = new Map<string, { place: Place; alpha: number }>();
  for (const { name, parent = '' } of slots) {
    const outer = places.get(parent) ?? { place: ORIGIN, alpha: 1 };
    const { x, y, angle, scaleX, scaleY, opacity } = poses.get(name)!;
    const place = within(outer.place, x, y, angle, scaleX, scaleY);
    const alpha = (outer.alpha * opacity) / 255;
    places.set(name, { place, alpha });
    const shown = shownIn(name);
    if (!shown?.frame || alpha <= 0) continue;
    const { frame, x: dx = 0, y: dy = 0, angle: turn = 0, scale = 1 } = shown;
    drawPicture(pen, frame, within(place, dx, dy, turn, scale, scale), alpha, look);
  }
}
