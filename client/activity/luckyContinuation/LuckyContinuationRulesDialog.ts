import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { captionOf, type Prize } from './prizes.ts';

/** The rules of the draw, with the probability of each prize. */
export class LuckyContinuationRulesDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].luckyContinuation.prefab.luckyContinuationRulesDialog;

  declare extra: { data: Prize[] };
  @bind(Node) btn_close!: Node;
  @bind(List) nd_listContent!: List;

  private get prizes(): Prize[] {
    return this.extra.data;
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.nd_listContent.numItems = this.prizes.length;
  }

  onRow(row: Node, index: number): void {
    const prize = this.prizes[index]!;
    NodeTool.setActivity(row.getChildByName('bg_item'), index % 2 === 0);
    NodeTool.setLabel(row.getChildByName('lbl_write01'), captionOf(prize));
    NodeTool.setLabel(row.getChildByName('lbl_write02'), `${prize.weight}%`);
  }
}
