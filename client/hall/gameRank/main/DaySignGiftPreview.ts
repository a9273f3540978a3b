import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { TipType, TipUI } from '#client/src/manor/core/tips/propTip.ts';

export interface RewardPreview {
  txt: string;
  props: { id: number; cnt: number }[];
}

/** Shows rewards before they are earned. */
export class DaySignGiftPreview extends UIDialog {
  static override PrefabRoute = R['gameRank-assets'].core.DaySignGiftPreview;

  declare extra: RewardPreview;

  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_tip!: Label;
  @bind(List) sv_list!: List;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
  }

  override onOpen(): void {
    const { txt, props } = this.extra;
    this.lbl_tip.string = txt;
    this.sv_list.numItems = props.length;
    this.sv_list.scrollTo(0, -1);
  }

  async onListRender(row: Node, index: number): Promise<void> {
    const { id, cnt } = this.extra.props[index]!;
    const item = row.getComponent(ListItem)!;
    NodeTool.setLabel(row.getChildByName('lbl_num'), calcValueZh(cnt));
    const icon = row.getChildByName('sp_icon')!;
    NodeTool.unsetTouchEnd(icon);
    const picture = await ModLoadAsset.loadRes(id, this.retainer);
    if (!this.isValid || item.listId !== index) return;
    if (picture) NodeTool.setSpriteFrame(icon, picture);
    const data = { id, effectType: warehouseConfigTable.get(id)?.effectType ?? 0 };
    onTap(icon, () => TipUI.show({ target: row, type: TipType.PROP, data }), this);
  }
}
