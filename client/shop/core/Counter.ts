import { bind, bindAll, Node, type SpriteFrame } from '#engine';
import { List } from '#client/framework/list/List.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** Size of an item's card. */
export const CARD = { w: 232, h: 250 } as const;
const SHELF = 122;
const PICTURE = 112;
/** Height that a tag takes from the shelf. */
const TAG = 26;
/** Two rows fill a tall screen. This is the maximum height of a card then. */
const TALLEST = 390;
/** How much lower a card is than half of the available height. */
const SPARE = 10;
const GAP = { least: 16, most: 30 };
/** Margin between the cards and the edge of the sheet. */
const MARGIN = 28;
/** Margins above and below the cards. */
const HEAD = 46;
const FOOT = 18;
/** The room that tabs, top bar and margins take from the window. */
const LEFT = 236;
const RIGHT = 24;
const TOP = 126;
const BOTTOM = 24;
const AWNING = { side: 18, height: 68 };

/** The sheet with the goods, below the awning. On wide screens a row has one more item. */
export class Counter extends XComponent {
  @bind(Node) nd_sheet!: Node;
  @bind(Node) nd_awning!: Node;
  @bindAll(Node, 'nd_areas') areas!: Node[];
  /** Awnings for four and five items. */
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

/** A card with an item. On tall screens its shelf is higher and the picture larger. */
export class ShopCard extends XComponent {
  @bind(Node) shelf!: Node;
  @bind(Node) itemicon!: Node;
  /** Parts that keep to the upper and to the lower edge. */
  @bind(Node) nd_head!: Node;
  @bind(Node) nd_foot!: Node;
  private isTagged = false;

  /** A tag covers the lower edge of the shelf, so the picture moves up. */
  makeRoom(isTagged: boolean): void {
    if (isTagged === this.isTagged) return;
    this.isTagged = isTagged;
    this.stretch(this.node.height);
  }

  /** The window may have changed while the card was unused. */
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
