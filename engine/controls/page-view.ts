import type { Node } from '../node.ts';
import type { Vec2 } from '../values.ts';
import { stopAfter } from './scroll-axis.ts';
import { ScrollView } from './scroll-view.ts';

/** A scroll view that always stops at a page, a child of its content. At "scroll-ended" `pageIndex` is up to date. */
export class PageView extends ScrollView {
  override horizontal = true;
  override vertical = false;
  private index = 0;

  get pages(): Node[] {
    return this.content.children.filter((page) => page.active);
  }

  /** @outside */
  get pageIndex(): number {
    return this.index;
  }

  /** @outside */
  set pageIndex(value: number) {
    this.scrollToPage(value);
  }

  scrollToPage(index: number, s?: number): void {
    this.index = Math.max(0, Math.min(index, this.pages.length - 1));
    this.scrollToOffset(this.placeOf(this.index), s);
  }

  /** The offset that shows the page. */
  private placeOf(index: number): Vec2 {
    const page = this.pages[index];
    if (!page) return { x: 0, y: 0 };
    const { content } = this;
    const box = page.getBoundingBox();
    return {
      x: box.x + content.anchorX * content.width,
      y: (1 - content.anchorY) * content.height - box.y - box.height,
    };
  }

  /** Ignores the mouse wheel, which would stop between two pages. */
  protected override turned(): void {}

  protected override stopAfter(speed: Vec2): Vec2 {
    const axis = this.horizontal ? 'x' : 'y';
    const stops = this.pages.map((_, i) => this.placeOf(i)[axis]);
    this.index = stopAfter(stops, this.getOffset()[axis], speed[axis]);
    return this.placeOf(this.index);
  }
}
