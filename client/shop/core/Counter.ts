import { bind, bindAll, Node, type SpriteFrame } from '#engine';
import { List } from '#client/framework/list/List.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** One thing for sale. */
const THING = 232;
const GAP = { least: 16, most: 30 };
/** Between the things and the edge of the sheet. */
const MARGIN = 28;
/** What the tabs at the left and the edge at the right take of the window. */
const LEFT = 236;
const RIGHT = 24;
const AWNING = { side: 18, height: 68 };

/** The sheet under the awning. On wide screens it holds one more thing in a row. */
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
    const { width } = view.win_size;
    const { left, right } = view.getUpdateCanvasFit();
    const room = width - left - right - LEFT - RIGHT - 2 * MARGIN;
    const columns = room >= 5 * THING + 4 * GAP.least ? 5 : 4;
    const gap = Math.min(GAP.most, (room - columns * THING) / (columns - 1));
    const inner = columns * THING + (columns - 1) * gap;
    this.node.x = (left - right + LEFT - RIGHT) / 2;
    this.nd_sheet.width = inner + 2 * MARGIN;
    this.nd_awning.sprite!.spriteFrame = this.awnings[columns - 4]!;
    this.nd_awning.setSize(inner + 2 * (MARGIN + AWNING.side), AWNING.height);
    for (const area of this.areas) this.fitArea(area, columns, gap, inner);
  }

  private fitArea(area: Node, columns: number, gap: number, inner: number): void {
    area.width = inner;
    const list = area.getComponent(List);
    const view = area.getChildByName('view');
    if (!list || !view) return;
    list.columns = columns;
    list.spacing = { x: gap, y: GAP.least };
    view.width = inner;
    view.x = -inner / 2;
    if (list._inited) list._init();
  }
}
