import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { explainOnTap, showGood } from '#client/src/common/showGood.ts';

export interface RewardPreview {
  txt: string;
  props: { id: number; cnt: number }[];
}

/** Previews rewards that the player hasn't earned yet. */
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
    centreFew(this.sv_list);
  }

  onListRender(cell: Node, index: number): void {
    const prop = this.extra.props[index]!;
    showGood(cell, prop, this.retainer);
    explainOnTap(cell, prop);
  }
}
