// Converts rectangles between the scene and the host's screen, for widgets that the host draws over the game, such as ads.

import type { Node, Rect, Size } from '#engine';
import { sys } from '#client/core/data/SystemData.ts';

/** Describes a rectangle; all fields are optional. */
export class ConvertRectOpt {
  /** Uses the bounding box of this node. */
  node?: Node;
  /** Uses this rectangle of the scene if there is no node. */
  rect?: Rect;
  /** Moves the rectangle to an edge of the window. */
  widget?: { type: 'top' | 'bottom' | 'left' | 'right'; margin?: number };
  /** Centres the rectangle on one axis of the window. */
  center?: { type: 'horizontal' | 'vertical'; offset?: number };
}

/** Host units per scene unit. The host may report the size of a device in portrait while the game runs in landscape. */
function scales(win: Size): { across: number; up: number; height: number } {
  const Width = sys.Width || win.width;
  const Height = sys.Height || win.height;
  const turned = Width > Height !== win.width > win.height;
  const [width, height] = turned ? [Height, Width] : [Width, Height];
  return { across: width / win.width, up: height / win.height, height };
}

export function toHost(rect: Rect, win: Size): Rect {
  const { across, up, height } = scales(win);
  const size = { width: rect.width * across, height: rect.height * up };
  return { x: rect.x * across, y: height - rect.y * up - size.height, ...size };
}

export function toGame(rect: Rect, win: Size): Rect {
  const { across, up } = scales(win);
  const size = { width: rect.width / across, height: rect.height / up };
  return { x: rect.x / across, y: win.height - rect.y / up - size.height, ...size };
}

/** Returns scene coordinates. Centring comes last, so it wins on its axis. */
export function placeRect({ node, rect, widget, center }: ConvertRectOpt, win: Size): Rect {
  const placed = { ...(node?.getBoundingBoxToWorld() ?? rect ?? { x: 0, y: 0, width: 0, height: 0 }) };
  const margin = widget?.margin ?? 0;
  if (widget?.type === 'top') placed.y = win.height - placed.height - margin;
  else if (widget?.type === 'bottom') placed.y = margin;
  else if (widget?.type === 'left') placed.x = margin;
  else if (widget?.type === 'right') placed.x = win.width - placed.width - margin;
  const offset = center?.offset ?? 0;
  if (center?.type === 'horizontal') placed.x = (win.width - placed.width) / 2 + offset;
  else if (center) placed.y = (win.height - placed.height) / 2 + offset;
  return placed;
}
