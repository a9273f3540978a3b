import { bind, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { manorPrivilegeHelper } from '../core/privilege/ManorPrivilegeHelper.ts';
import { manorPassHelper, type PassPrivilege } from './ManorPassHelper.ts';
import { ManorPassPrivilegeItem } from './ManorPassPrivilegeItem.ts';
import { buyAdvanced, type PassPage, showBuyButton } from './page.ts';
import type { PrivilegeBubble, TipBubble } from './TipBubble.ts';

/** Horizontal position of the list by its number of items, so that a short one is centred. */
const PLACES: readonly number[] = [0, 276, 133];
/** Gap between the items. A list of two uses the whole width. */
const GAP = { few: 134, many: 12 } as const;

/** The privileges of the pass, which last until the season ends. */
export class ManorPassPrivilegePage extends XComponent implements PassPage {
  @bind(List) comp_list!: List;
  @bind(Node) btn_buy!: Node;
  nd_privilegeTips: PrivilegeBubble | null = null;

  override onLoad(): void {
    onTap(this.btn_buy, this.onClickBuy, this);
  }

  initTipsNode(bubble: TipBubble): void {
    this.nd_privilegeTips ??= bubble as PrivilegeBubble;
  }

  onOpen(): void {
    manorPassHelper.loadPrivilegeData();
    this.redraw();
  }

  private redraw(): void {
    const { length } = manorPassHelper.privilegeData;
    this.comp_list.spacing = { x: length > 2 ? GAP.many : GAP.few, y: 0 };
    this.comp_list.numItems = length;
    this.comp_list.node.x = PLACES[length] ?? 0;
    showBuyButton(this.btn_buy);
  }

  onRenderPrivilegeList(node: Node, index: number): void {
    const pair = manorPassHelper.privilegeData[index];
    if (pair) node.getComponent(ManorPassPrivilegeItem)?.init(pair, this);
  }

  explain(cell: Node, { privilegeId, effectName, effectDec, effectValue }: PassPrivilege): void {
    const bubble = this.nd_privilegeTips;
    if (!bubble?.toggle(cell)) return;
    const amount = manorPrivilegeHelper.getChangeNumFormPid(privilegeId, Math.abs(effectValue));
    bubble.lbl_title.string = effectName;
    bubble.lbl_write.string = effectDec.replace('{0}', amount);
  }

  onClickBuy(): void {
    buyAdvanced(() => {
      if (this.isValid) this.redraw();
    });
  }
}
