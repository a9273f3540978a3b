import { methodOf, type Node, ScrollView, stopTweens, tween } from '#engine';
import { logger } from '#engine/log.ts';
import { ManorRechargeOptionsItem, type OptionsSettings } from './ManorRechargeOptionsItem.ts';

const log = logger('farm');

interface Size {
  width: number;
  height: number;
}

const DELAY_SECONDS = 0.05;
const MOVE_SECONDS = 0.24;
const FADE_SECONDS = 0.1;

/**
 * A list that scrolls horizontally through sections of cells arranged in columns. While collapsed, each section shows its
 * first cells and uses slots left free by others.
 */
export class ManorRechargeOptionsList extends ScrollView {
  static override readonly saved = [...ScrollView.saved, 'sections', 'spacingX'];

  /** One section for each child of the node "templates", which is copied for its cells. */
  sections: readonly OptionsSettings[] = [];
  spacingX = 0;
  comp_optionsItem: ManorRechargeOptionsItem[] = [];
  private readonly cells: Node[][] = [];
  private sizes: { indent: Size; expansion: Size } | undefined;
  private isExpanded = false;
  /** Ends a cell's current animation before another one starts. */
  private readonly moves = new WeakMap<Node, () => void>();

  override onLoad(): void {
    const templates = this.node.getChildByName('templates')!;
    this.comp_optionsItem = this.sections.map(
      (settings, index) => new ManorRechargeOptionsItem(templates.children[index]!, settings),
    );
  }

  override onDestroy(): void {
    for (const section of this.comp_optionsItem) section.clearPool();
  }

  // ---- sizes

  private get own(): NonNullable<typeof this.sizes> {
    const { width, height } = this.node;
    return (this.sizes ??= { indent: { width, height }, expansion: { width, height } });
  }

  get indentSize(): Size {
    return this.own.indent;
  }
  set indentSize(size: Size) {
    this.own.indent = size;
    this.resize(size);
  }
  get expansionSize(): Size {
    return this.own.expansion;
  }
  set expansionSize(size: Size) {
    this.own.expansion = size;
  }
  get viewSize(): Size {
    return this.isExpanded ? this.expansionSize : this.indentSize;
  }

  get displayExpansionSize(): boolean {
    return this.isExpanded;
  }
  set displayExpansionSize(isExpanded: boolean) {
    this.isExpanded = isExpanded;
    this.resize(this.viewSize);
    this.updateAll();
  }

  /** Keeps the cells in place on the screen until they move to their new positions. */
  private resize({ width, height }: Size): void {
    const { node, view } = this;
    const shift = (width - node.width) / 2;
    node.anchorX = 0;
    node.setSize(width, height);
    node.x = -width / 2;
    view.setSize(width, height);
    view.x = width / 2;
    for (const cell of this.cells.flat()) if (cell.active) cell.x += shift;
  }

  // ---- cells

  /** Slots left free by sections with few cells. */
  get freeSpace(): number {
    return this.comp_optionsItem.reduce(
      (sum, { initMaxNums, numItems, occupiedSpace }) => sum + Math.max(0, initMaxNums - numItems) * occupiedSpace,
      0,
    );
  }

  initList(): void {
    this.comp_optionsItem.forEach((section, index) => {
      this.cells[index] ??= [];
      section.initOptionsItem(index, (changed) => this.render(changed));
    });
  }

  updateAll(): void {
    for (const section of this.comp_optionsItem) section.numItems = Number(section.numItems);
  }

  /** @outside */
  delItem(section: number, index: number): void {
    const [cell] = this.cells[section]?.splice(index, 1) ?? [];
    if (!cell) return;
    this.remove(section, cell);
    this.comp_optionsItem[section]!.numItems--;
  }

  private render(changed: number): void {
    const section = this.comp_optionsItem[changed]!;
    const cells = this.cells[changed]!;
    for (let added = 1; cells.length < section.numItems; added++) {
      const cell = section.getItem();
      this.content.addChild(cell);
      cells.push(cell);
      appear(cell, DELAY_SECONDS * added);
    }
    for (const cell of cells.splice(section.numItems)) this.remove(changed, cell);
    this.cells.flat().forEach((cell, place) => (cell.zIndex = place));
    this.arrange();
    this.comp_optionsItem.forEach(({ handler_render }, at) => {
      const fill = methodOf(this, handler_render);
      this.cells[at]!.forEach((cell, index) => fill?.(cell, index));
    });
  }

  private remove(section: number, cell: Node): void {
    stopTweens(cell);
    tween(cell)
      .to(0.4, { scale: 0.8, opacity: 0 })
      .call(() => this.comp_optionsItem[section]!.putItem(cell))
      .start();
  }

  /** The visible cells of a section, in order. */
  private shown(section: ManorRechargeOptionsItem, cells: readonly Node[]): Node[] {
    if (this.isExpanded) return [...cells];
    const order = section.showIndexs?.() ?? cells.map((_, index) => index);
    const room = section.initMaxNums + this.freeSpace / section.occupiedSpace;
    return order.flatMap((index, place) => (place < room && cells[index]) || []);
  }

  /** Places each cell below the previous one, or at the top of the next column. */
  private arrange(): void {
    const { height } = this.viewSize;
    const column = { x: 0, width: 0, free: height };
    this.comp_optionsItem.forEach((section, at) => {
      const cells = this.cells[at] ?? [];
      const shown = this.shown(section, cells);
      for (const cell of cells) cell.active = shown.includes(cell);
      shown.forEach((cell, place) => {
        if (cell.height > height) {
          log.warn("item's height is exceed the limit");
          return;
        }
        if (cell.height > column.free)
          Object.assign(column, { x: column.x + column.width + this.spacingX, width: 0, free: height });
        column.width = Math.max(column.width, cell.width);
        this.move(cell, column.x + cell.width / 2, column.free - height / 2 - cell.height / 2, place);
        column.free -= cell.height;
      });
    });
    this.content.setSize(column.x + column.width, height);
  }

  private move(cell: Node, x: number, y: number, place: number): void {
    this.moves.get(cell)?.();
    this.moves.delete(cell);
    const isNew = cell.x === 0 && cell.y === 0;
    if (isNew || (cell.x === x && cell.y === y)) {
      cell.setPosition(x, y);
      return;
    }
    const delay = DELAY_SECONDS * place;
    const move = tween(cell).delay(delay).to(MOVE_SECONDS, { x, y }, { easing: 'backIn' });
    this.moves.set(cell, () => move.stop());
    if (!meet(cell.getBoundingBoxToWorld(), this.node.getBoundingBoxToWorld())) {
      const fade = tween(cell).delay(delay).to(FADE_SECONDS, { opacity: 0 }).start();
      const show = (): void => void (cell.opacity = 255);
      move.call(show);
      this.moves.set(cell, () => {
        move.stop();
        fade.stop();
        show();
      });
    }
    move.start();
  }
}

type Box = Size & { x: number; y: number };
const meet = (a: Box, b: Box): boolean =>
  a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;

/** Fades the cell in with a bounce. */
function appear(cell: Node, delay: number): void {
  stopTweens(cell);
  Object.assign(cell, { opacity: 0, scale: 1 });
  const bounce = tween(cell).delay(delay).to(0.35, { opacity: 255 });
  for (const [seconds, scale] of [
    [0.12, 0.9],
    [0.1, 1.04],
    [0.1, 0.96],
    [0.1, 1],
  ] as const)
    bounce.to(seconds, { scale });
  bounce.start();
}
