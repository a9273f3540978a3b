import { Component } from './component.ts';
import type { Node } from './node.ts';
import { watched } from './watched.ts';

export interface Padding {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/**
 * Places the active children in a row, a column or a grid. It runs late in a frame in which something has changed, or at
 * once by `updateLayout`. It ignores the scale of children, so that a pressed button doesn't push its neighbours.
 */
export class Layout extends Component {
  static override readonly slot = 'layout';
  static override readonly saved = ['type', 'spacingX', 'spacingY', 'padding', 'resize'];

  @watched type: 'horizontal' | 'vertical' | 'grid' = 'horizontal';
  @watched spacingX = 0;
  @watched spacingY = 0;
  @watched padding: Partial<Padding> = {};
  /** `container` fits the node's size to its children; a grid keeps its width. */
  @watched resize: 'none' | 'container' = 'none';
  private dirty = true;

  refresh(): void {
    this.dirty = true;
  }

  markDirty(): void {
    this.dirty = true;
  }

  override onBoxChanged(): void {
    this.dirty = true;
  }

  override settleLayout(): boolean {
    if (!this.dirty) return false;
    this.updateLayout();
    return true;
  }

  updateLayout(): void {
    const children = this.node.children.filter((child) => child.active);
    for (const { layout } of children) if (layout?.enabled) layout.settleLayout();
    const { left = 0, right = 0, top = 0, bottom = 0 } = this.padding;
    if (this.type === 'grid') this.placeRows(children, { left, right, top, bottom });
    else this.placeLine(children, { left, right, top, bottom });
    this.dirty = false;
  }

  private placeLine(children: readonly Node[], padding: Padding): void {
    const across = this.type === 'horizontal';
    const spacing = across ? this.spacingX : this.spacingY;
    const lengths = children.map((child) => (across ? child.width : child.height));
    const content = lengths.reduce((sum, length) => sum + length, spacing * Math.max(0, children.length - 1));
    if (this.resize === 'container') {
      if (across) this.node.width = padding.left + content + padding.right;
      else this.node.height = padding.top + content + padding.bottom;
    }
    const { width, height, anchorX, anchorY } = this.node;
    let at = across ? padding.left - anchorX * width : padding.top - (1 - anchorY) * height;
    children.forEach((child, i) => {
      if (across) child.x = at + child.anchorX * lengths[i]!;
      else child.y = -at - (1 - child.anchorY) * lengths[i]!;
      at += lengths[i]! + spacing;
    });
  }

  private placeRows(children: readonly Node[], padding: Padding): void {
    const room = this.node.width - padding.right;
    const places: { x: number; y: number }[] = [];
    let x = padding.left;
    let y = padding.top;
    let rowHeight = 0;
    for (const { width, height } of children) {
      if (x > padding.left && x + width > room + 0.01) {
        x = padding.left;
        y += rowHeight + this.spacingY;
        rowHeight = 0;
      }
      places.push({ x, y });
      x += width + this.spacingX;
      rowHeight = Math.max(rowHeight, height);
    }
    if (this.resize === 'container') this.node.height = y + rowHeight + padding.bottom;
    const { width, height, anchorX, anchorY } = this.node;
    children.forEach((child, i) => {
      const place = places[i]!;
      child.setPosition(
        place.x - anchorX * width + child.anchorX * child.width,
        (1 - anchorY) * height - place.y - (1 - child.anchorY) * child.height,
      );
    });
  }
}
