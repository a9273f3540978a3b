import { bind, bindAll, Node, type SpriteFrame } from '#engine';
import { List } from '#client/framework/list/List.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** One thing for sale. */
export const CARD = { w: 232, h: 250 } as const;
const SHELF = 122;
const PICTURE = 112;
/** What a tag takes of the shelf. */
const TAG = 26;
/** Two rows of things fill a tall screen, unless they become higher than this. */
const TALLEST = 390;
/** So much lower than half of the room is a thing. */
const SPARE = 10;
const GAP = { least: 16, most: 30 };
/** Between the things and the edge of the sheet. */
const MARGIN = 28;
/** Above and below the things. */
const HEAD = 46;
const FOOT = 18;
/** What the tabs at the left, the bar at the top and the edges take of the window. */
const LEFT = 236;
const RIGHT = 24;
const TOP = 126;
const BOTTOM = 24;
const AWNING = { side: 18, height: 68 };

/** The sheet under the awning, which hangs from the bar. On wide screens it holds one more thing in a row. */
export class Counter extends XComponent {
  @bind(Node) nd_sheet!: Node;
  @bind(Node) nd_awning!: Node;
  @bindAll(Node, 'nd_areas') areas!: Node[];
  /** For four and for five things. */
  awnings: SpriteFrame[] = [];
  cardHeight: number = CARD.h;

  override onLoad(): void {
    this.retainer.on(view.adapter.event.ON_RESIZED, this.fit, this);
    this.fit();
  }

  fit(): void {
    const { width, height } = view.win_size;
    const { left, right, top, bottom } = view.insets;
    const room = width - left - right - LEFT - RIGHT - 2 * MARGIN;
    const columns = room >= 5 * CARD.w + 4 * GAP.least ? 5 : 4;
    const gap = Math.min(GAP.most, (room - columns * CARD.w) / (columns - 1));
    const inner = columns * CARD.w + (columns - 1) * gap;
    const tall = height - top - bottom - TOP - BOTTOM;
    this.node.setPosition((left - right + LEFT - RIGHT) / 2, (BOTTOM - TOP) / 2);
    this.nd_sheet.setSize(inner + 2 * MARGIN, tall);
    this.nd_awning.y = tall / 2;
    this.nd_awning.sprite!.spriteFrame = this.awnings[columns - 4]!;
    this.nd_awning.setSize(inner + 2 * (MARGIN + AWNING.side), AWNING.height);
    this.cardHeight = Math.min(TALLEST, Math.max(CARD.h, (tall - HEAD - FOOT - GAP.least) / 2 - SPARE));
    for (const area of this.areas) {
      area.setSize(inner, tall - HEAD - FOOT);
      this.fitList(area, columns, gap);
    }
  }

  private fitList(area: Node, columns: number, gap: number): void {
    const list = area.getComponent(List);
    const view = area.getChildByName('view');
    if (!list || !view) return;
    for (const card of list.content.getComponentsInChildren(ShopCard)) card.stretch(this.cardHeight);
    list.columns = columns;
    list.spacing = { x: gap, y: GAP.least };
    view.setSize(area.width, area.height);
    view.setPosition(-area.width / 2, area.height / 2);
    if (list._inited) list._init();
  }
}

/** A thing for sale. On tall screens its shelf is higher and shows a larger picture. */
export class ShopCard extends XComponent {
  @bind(Node) shelf!: Node;
  @bind(Node) itemicon!: Node;
  /** What keeps to the upper edge, and to the lower one. */
  @bind(Node) nd_head!: Node;
  @bind(Node) nd_foot!: Node;
  private isTagged = false;

  /** A tag lies on the lower edge of the shelf, and the picture stands above it. */
  makeRoom(isTagged: boolean): void {
    if (isTagged === this.isTagged) return;
    this.isTagged = isTagged;
    this.stretch(this.node.height);
  }

  /** Cards that were put away while the window changed come back with the old height. */
  override onEnable(): void {
    for (let above = this.node.parent; above; above = above.parent) {
      const counter = above.getComponent(Counter);
      if (counter) return this.stretch(counter.cardHeight);
    }
  }

  stretch(height: number): void {
    const more = height - CARD.h;
    const tag = this.isTagged ? TAG : 0;
    this.node.height = height;
    this.shelf.height = SHELF + more;
    this.itemicon.scale = Math.min(1 + more / 340, (SHELF + more - tag) / (PICTURE + 6));
    this.itemicon.y = 55 + tag / 2;
    this.nd_head.y = more / 2;
    this.nd_foot.y = -more / 2;
  }
}
