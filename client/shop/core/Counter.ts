import { bind, bindAll, Node, type SpriteFrame } from '#engine';
import { List } from '#client/framework/list/List.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** One thing for sale. */
const THING = 232;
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

  override onLoad(): void {
    this.retainer.on(view.adapter.event.ON_RESIZED, this.fit, this);
    this.fit();
  }

  fit(): void {
    const { width, height } = view.win_size;
    const { left, right, top, bottom } = view.getUpdateCanvasFit();
    const room = width - left - right - LEFT - RIGHT - 2 * MARGIN;
    const columns = room >= 5 * THING + 4 * GAP.least ? 5 : 4;
    const gap = Math.min(GAP.most, (room - columns * THING) / (columns - 1));
    const inner = columns * THING + (columns - 1) * gap;
    const tall = height - top - bottom - TOP - BOTTOM;
    this.node.setPosition((left - right + LEFT - RIGHT) / 2, (BOTTOM - TOP) / 2);
    this.nd_sheet.setSize(inner + 2 * MARGIN, tall);
    this.nd_awning.y = tall / 2;
    this.nd_awning.sprite!.spriteFrame = this.awnings[columns - 4]!;
    this.nd_awning.setSize(inner + 2 * (MARGIN + AWNING.side), AWNING.height);
    for (const area of this.areas) {
      area.setSize(inner, tall - HEAD - FOOT);
      this.fitList(area, columns, gap);
    }
  }

  private fitList(area: Node, columns: number, gap: number): void {
    const list = area.getComponent(List);
    const view = area.getChildByName('view');
    if (!list || !view) return;
    list.columns = columns;
    list.spacing = { x: gap, y: GAP.least };
    view.setSize(area.width, area.height);
    view.setPosition(-area.width / 2, area.height / 2);
    if (list._inited) list._init();
  }
}
