// A virtual list: only visible rows exist, however many items there are. Rows that scroll out are reused for items that
// scroll in.

import {
  Component,
  engine,
  type Handler,
  instantiate,
  methodOf,
  type Node,
  type Prefab,
  ScrollView,
  stopAfter,
  stopTweens,
  tween,
  type Vec2,
} from '#engine';
import type { ReactActionProxy } from '../reactive/react-action-proxy.ts';
import { echo, reactiveSystem } from '../reactive/react-index.ts';
import { isFunction, isPromiseLike } from '../shared/utils/type-tests.ts';
import { ListItem } from './ListItem.ts';
import { EvenRows, MeasuredRows, type RowPlaces } from './rows.ts';

/**
 * Fills a row. Rows are reused: set every field, and compare the row's `listId` before showing a picture that arrives late.
 */
export type RenderRow = (row: Node, index: number) => unknown;

/**
 * reuse: few rows for many items. keep: every item has its own row. measured: like keep, and each row keeps the length that
 * its handler gave it. pages: one item fills the window, and scrolling stops at whole items.
 */
export type ListMode = 'reuse' | 'keep' | 'measured' | 'pages';

/** Fade-in of a list's first rows: seconds between two rows, seconds for each, and how many rows are staggered. */
const ENTRANCE = { gap: 0.05, each: 0.15, last: 8 } as const;
/** A gradual list creates at most this many rows per frame, and only one if that takes longer than LONG_MS. */
const ROWS_PER_FRAME = 2;
const LONG_MS = 4;

/** The list component of a scroll view. Setting `numItems`, even to the same number, fills every visible row again. */
export class List extends Component {
  /** By default the first child of the scroll view's content. */
  template: Prefab | Node | null = null;
  render: Handler | RenderRow | null = null;
  direction: 'vertical' | 'horizontal' = 'vertical';
  /** Items side by side, across the scroll direction. */
  columns = 1;
  spacing: Vec2 = { x: 0, y: 0 };
  mode: ListMode = 'reuse';
  /** Creates the first rows over several frames, since all at once would take longer than one frame. */
  gradual = false;

  /** Whether the sizes of the window and the rows are known. */
  _inited = false;
  private count = 0;
  private places: RowPlaces = new EvenRows(0, 1, 0, 0);
  private readonly shown = new Map<number, Node>();
  private readonly idle: Node[] = [];
  /** The list is filled inside an effect, which runs again when the data of its rows changes. */
  private isWatched = false;
  /** Effects of rows that came in later, by scrolling. */
  private readonly watches = new Map<Node, ReactActionProxy>();
  private hasEntered = false;
  /** The first rows are still being created, over several frames. */
  private isComing = false;
  private entering: { row: Node; at: number; full: number; now: number }[] = [];
  /** The template, if it was taken from the content. */
  private inline: Node | null = null;
  private item = { width: 0, height: 0 };
  private room = { width: 0, height: 0 };

  /** Hides the template row until the list gets its data. */
  override onLoad(): void {
    const inline = this.template ? null : this.node.getComponent(ScrollView)?.content.children[0];
    if (inline && !this._inited) inline.active = false;
  }

  get scrollView(): ScrollView {
    return this.node.getComponent(ScrollView)!;
  }

  get content(): Node {
    return this.scrollView.content;
  }

  private get vertical(): boolean {
    return this.direction === 'vertical';
  }

  private get window(): { width: number; height: number } {
    return this.content.parent ?? this.node;
  }

  private get keeps(): boolean {
    return this.mode === 'keep' || this.mode === 'measured';
  }

  get numItems(): number {
    return this.count;
  }
  set numItems(value: number) {
    this.count = Math.max(0, Math.floor(value) || 0);
    this.isWatched = reactiveSystem.tracking;
    if (!this._inited) this._init();
    this.endEntrance();
    this.isComing ||= this.gradual && this.shown.size === 0;
    this.arrange(true);
    if (this.hasEntered || this.shown.size === 0) return;
    this.hasEntered = true;
    this.enter();
  }

  /** Fades in the rows one after another. A row whose opacity is set meanwhile keeps that opacity. */
  private enter(): void {
    this.entering = [];
    for (const [index, row] of this.shown) this.lineUp(row, index);
    const last = this.isComing ? ENTRANCE.last * ENTRANCE.gap : Math.max(...this.entering.map(({ at }) => at));
    const seconds = last + ENTRANCE.each;
    const onUpdate = (_: unknown, ratio: number): void => this.fadeIn(ratio * seconds);
    tween(this)
      .to(seconds, {}, { onUpdate })
      .call(() => (this.entering = []))
      .start();
  }

  private lineUp(row: Node, index: number): void {
    const place = index - Math.min(...this.shown.keys());
    const at = Math.min(ENTRANCE.last, Math.floor(place / this.columns) + (place % this.columns));
    this.entering.push({ row, at: at * ENTRANCE.gap, full: row.opacity, now: (row.opacity = 0) });
  }

  private fadeIn(time: number): void {
    for (const entry of this.entering) {
      const { row, at, full, now } = entry;
      if (!row.isValid || row.opacity !== now) continue;
      const ratio = Math.min(1, Math.max(0, (time - at) / ENTRANCE.each));
      entry.now = row.opacity = Math.round(full * ratio);
    }
  }

  private endEntrance(): void {
    if (this.entering.length === 0) return;
    stopTweens(this);
    this.fadeIn(Infinity);
    this.entering = [];
  }

  /** Measures the window and the rows again after a change of size. */
  _init(): void {
    const first = !this._inited;
    this._inited = true;
    if (first) this.begin();
    const { width, height } = (this.room = { width: this.window.width, height: this.window.height });
    const row = this.shown.values().next().value ?? this.idle[0] ?? this.makeIdle();
    this.item =
      this.mode === 'pages'
        ? { width, height }
        : { width: row.width * Math.abs(row.scaleX), height: row.height * Math.abs(row.scaleY) };
    if (!first) this.arrange(false);
  }

  private begin(): void {
    this.takeTemplate();
    this.content.setAnchor(0, 1);
    this.node.off('scrolling', this.onScrolling, this);
    this.node.on('scrolling', this.onScrolling, this);
  }

  override settleLayout(): boolean {
    const { room, window } = this;
    if (!this._inited || (room.width === window.width && room.height === window.height)) return false;
    this._init();
    return true;
  }

  /** Places the rows, and fills all visible ones or only new ones. */
  private arrange(all: boolean): void {
    const { vertical, spacing, count, columns } = this;
    const gap = vertical ? spacing.y : spacing.x;
    const size = vertical ? this.item.height : this.item.width;
    if (size <= 0 && this.mode !== 'measured') throw new Error(`the rows of the list "${this.node.name}" have no size`);
    this.places = new EvenRows(count, columns, size, gap);
    for (const index of this.shown.keys()) if (index >= count) this.drop(index);
    if (this.mode === 'measured') this.measure(gap, all);
    this.fitContent();
    this.showRows(all && this.mode !== 'measured');
  }

  private measure(gap: number, all: boolean): void {
    for (let index = 0; index < this.count; index++) {
      const known = this.shown.get(index);
      const row = known ?? this.show(index);
      if (all || !known) this.fill(row, index);
    }
    const sizes = Array.from({ length: this.count }, (_, index) => {
      const row = this.shown.get(index)!;
      return this.vertical ? row.height : row.width;
    });
    this.places = new MeasuredRows(sizes, gap);
  }

  /** Keeps the scroll position as far as the new length allows. */
  private fitContent(): void {
    const { length } = this.places;
    if (this.vertical) this.content.setSize(this.room.width, length);
    else this.content.setSize(length, this.room.height);
    this.scrollView.settleLayout();
  }

  private showRows(all: boolean): void {
    const [first, end] = this.inReach();
    for (const index of this.shown.keys()) if (index < first || index >= end) this.drop(index);
    const began = performance.now();
    let made = 0;
    for (let index = first; index < end; index++) {
      const known = this.shown.get(index);
      const isEnough = made === ROWS_PER_FRAME || (made > 0 && performance.now() - began > LONG_MS);
      if (!known && this.isComing && isEnough) {
        this.scheduleOnce(this.goOn);
        return;
      }
      if (!known) made++;
      const row = known ?? this.show(index);
      this.place(row, index);
      if (this.mode !== 'measured' && (all || !known)) this.fill(row, index);
      if (!known && this.isComing && this.entering.length > 0) this.lineUp(row, index);
    }
    if (end > first) this.isComing = false;
  }

  private readonly goOn = (): void => this.showRows(false);

  /** The range of items that have rows; the end is exclusive. */
  private inReach(): readonly [number, number] {
    if (this.keeps) return [0, this.count];
    const from = this.along(this.scrollView.getOffset());
    return this.places.between(from, from + (this.vertical ? this.room.height : this.room.width));
  }

  private along({ x, y }: Vec2): number {
    return this.vertical ? y : x;
  }

  /** Takes a row for an item and inserts it in order. */
  private show(index: number): Node {
    const row = this.idle.pop() ?? this.make();
    const rows = this.content.children;
    let place = rows.length;
    while (place > 0 && rows[place - 1]!.getComponent(ListItem)!.listId > index) place--;
    this.shown.set(index, row);
    row.getComponent(ListItem)!.listId = index;
    row.active = true;
    this.content.addChild(row, place);
    return row;
  }

  private drop(index: number): void {
    const row = this.shown.get(index)!;
    this.shown.delete(index);
    this.unwatch(row);
    if (this.keeps) {
      row.destroy();
      return;
    }
    row.getComponent(ListItem)!.listId = -1;
    row.removeFromParent();
    this.idle.push(row);
  }

  private place(row: Node, index: number): void {
    const { vertical, item, spacing, columns, room } = this;
    const along = this.places.start(index);
    const cross = vertical ? item.width : item.height;
    const gap = vertical ? spacing.x : spacing.y;
    const free = (vertical ? room.width : room.height) - columns * (cross + gap) + gap;
    const across = free / 2 + (index % columns) * (cross + gap);
    const width = row.width * Math.abs(row.scaleX);
    const height = row.height * Math.abs(row.scaleY);
    const [left, top] = vertical ? [across, along] : [along, across];
    row.setPosition(left + row.anchorX * width, -top - (1 - row.anchorY) * height);
  }

  private fill(row: Node, index: number): void {
    this.unwatch(row);
    if (this.isWatched && !reactiveSystem.tracking)
      this.watches.set(
        row,
        echo(() => this.renderRow(row, index)),
      );
    else this.renderRow(row, index);
  }

  private unwatch(row: Node): void {
    this.watches.get(row)?.stop();
    this.watches.delete(row);
  }

  private renderRow(row: Node, index: number): void {
    const report = (error: unknown): void => engine.onError(error, `row ${index} of ${this.node.name}`);
    try {
      const pending = this.renderer()(row, index);
      if (isPromiseLike(pending)) pending.then(undefined, report);
    } catch (error) {
      report(error);
    }
  }

  private renderer(): RenderRow {
    const { render } = this;
    if (isFunction(render)) return render;
    const method = render && methodOf(this, render);
    if (!method) throw new Error(`nobody above has the method ${render?.method}`);
    return method;
  }

  private takeTemplate(): void {
    if (this.template) return;
    const inline = this.content.children[0];
    if (!inline) throw new Error(`the list "${this.node.name}" has no row to copy`);
    inline.removeFromParent();
    this.template = this.inline = inline;
  }

  private make(): Node {
    const row = instantiate(this.template!);
    if (!row.getComponent(ListItem)) row.addComponent(ListItem);
    return row;
  }

  private makeIdle(): Node {
    const row = this.make();
    this.idle.push(row);
    return row;
  }

  private onScrolling(): void {
    if (!this.keeps) this.showRows(false);
  }

  /** The row of an item, or null if it isn't visible. */
  getItemByListId(index: number): Node | null {
    const [first, end] = this.isComing ? this.inReach() : [0, 0];
    if (!this.shown.has(index) && index >= first && index < end) {
      this.isComing = false;
      this.showRows(false);
    }
    return this.shown.get(index) ?? null;
  }

  /** Scrolls an item to the start of the window. Without a time, or with a negative one, it jumps. */
  scrollTo(index: number, s = 0): void {
    const start = this.places.start(Math.min(Math.max(0, index), Math.max(0, this.count - 1)));
    this.scrollView.scrollToOffset(this.vertical ? { x: 0, y: start } : { x: start, y: 0 }, Math.max(0, s));
    // If no row is visible yet, the fade-in starts again with the new rows.
    if (this.entering.length === 0 || this.entering.some(({ now }) => now > 0)) return;
    this.endEntrance();
    this.enter();
  }

  private pageAt(offset: number): number {
    const page = Math.round(offset / (this.places.start(1) || 1));
    return Math.min(Math.max(0, page), Math.max(0, this.count - 1));
  }

  /** The page that fills most of the window. */
  get curPageNum(): number {
    return this.pageAt(this.along(this.scrollView.getOffset()));
  }

  skipPage(page: number, s?: number): void {
    this.scrollTo(page, s);
  }

  /** Where a page list stops after it is released at this speed. */
  pageAfter(speed: Vec2): Vec2 | null {
    if (this.mode !== 'pages') return null;
    const stops = Array.from({ length: this.count }, (_, page) => this.places.start(page));
    const to = stops[stopAfter(stops, this.along(this.scrollView.getOffset()), this.along(speed))] ?? 0;
    return this.vertical ? { x: 0, y: to } : { x: to, y: 0 };
  }

  override onRelease(): void {
    stopTweens(this);
    for (const watch of this.watches.values()) watch.stop();
    for (const row of this.idle) row.destroy();
    this.inline?.destroy();
  }
}

/** The scroll view of a list with pages. */
export class PageScroll extends ScrollView {
  /** Ignores the mouse wheel, which would stop between two pages. */
  protected override turned(): void {}

  protected override stopAfter(speed: Vec2): Vec2 | null {
    return this.node.getComponent(List)?.pageAfter(speed) ?? null;
  }
}
