import { Component } from './component.ts';
import type { Node } from './node.ts';
import type { Rect } from './values.ts';
import { watched } from './watched.ts';

/**
 * Aligns its node to the edges of the parent's box, or of the target's. Opposite edges stretch the node. It aligns only when
 * the node is first shown, when that box or a distance changes, and by `updateAlignment`, so that tweens can move the node.
 */
export class Widget extends Component {
  static override readonly slot = 'widget';
  static override readonly saved = ['left', 'right', 'top', 'bottom', 'centerX', 'centerY', 'target'];

  @watched left?: number;
  @watched right?: number;
  @watched top?: number;
  @watched bottom?: number;
  /** From the middle of the box to the middle of the node. */
  @watched centerX?: number;
  @watched centerY?: number;
  @watched target: Node | null = null;
  /** The node that it was aligned to, and its size then. */
  private seen: Node | null = null;
  private width = 0;
  private height = 0;

  refresh(): void {
    this.seen = null;
  }

  override settleLayout(): boolean {
    const frame = this.target ?? this.node.parent;
    if (!frame || (this.seen === frame && this.width === frame.width && this.height === frame.height)) return false;
    this.updateAlignment();
    return true;
  }

  updateAlignment(): void {
    const { node } = this;
    const frame = this.target ?? node.parent;
    if (!frame) return;
    if (frame.widget?.enabled) frame.widget.settleLayout();
    [this.seen, this.width, this.height] = [frame, frame.width, frame.height];
    const box = boxOf(frame, node);
    const [x, width] = align({
      start: box.x,
      room: box.width,
      low: this.left,
      high: this.right,
      center: this.centerX,
      length: node.width,
      scale: node.scaleX,
      anchor: node.anchorX,
    });
    const [y, height] = align({
      start: box.y,
      room: box.height,
      low: this.bottom,
      high: this.top,
      center: this.centerY,
      length: node.height,
      scale: node.scaleY,
      anchor: node.anchorY,
    });
    node.setSize(width, height);
    node.setPosition(x ?? node.x, y ?? node.y);
  }
}

/** The frame's box in the coordinates of the node's parent. */
function boxOf(frame: Node, node: Node): Rect {
  const corner = { x: -frame.anchorX * frame.width, y: -frame.anchorY * frame.height };
  if (frame === node.parent || !node.parent) return { ...corner, width: frame.width, height: frame.height };
  const low = node.parent.toLocal(frame.toWorld(corner));
  const high = node.parent.toLocal(frame.toWorld({ x: corner.x + frame.width, y: corner.y + frame.height }));
  return { ...low, width: high.x - low.x, height: high.y - low.y };
}

interface Axis {
  start: number;
  room: number;
  low: number | undefined;
  high: number | undefined;
  center: number | undefined;
  length: number;
  scale: number;
  anchor: number;
}

/** Position and length along one axis. Without a distance the position stays undefined. */
function align(axis: Axis): [place: number | undefined, length: number] {
  const { start, room, low, high, center, anchor } = axis;
  const size = Math.abs(axis.scale);
  const length = low !== undefined && high !== undefined && size > 0 ? (room - low - high) / size : axis.length;
  const taken = length * size;
  if (low !== undefined) return [start + low + anchor * taken, length];
  if (high !== undefined) return [start + room - high - (1 - anchor) * taken, length];
  if (center !== undefined) return [start + room / 2 + center + (anchor - 0.5) * taken, length];
  return [undefined, length];
}
