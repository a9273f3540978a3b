import { bind, bindAll, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { type Tier, tierTexts } from './medalTexts.ts';

/** The rewards for numbers of medals. */
export class MedalRuleDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].medalrulesDialog.prefab.medalRulesDialog;

  declare extra: readonly Tier[];

  @bind(Node) btn_close!: Node;
  @bindAll(Node) nd_tiers!: Node[];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    const tiers = this.extra;
    this.nd_tiers.forEach((row, at) => {
      const tier = tiers[at];
      row.active = tier !== undefined;
      if (!tier) return;
      const { once, always } = tierTexts(tier);
      NodeTool.setLabel(row.getChildByName('lbl_count'), `${tier.count}个`);
      NodeTool.setLabel(row.getChildByName('lbl_once'), once);
      NodeTool.setLabel(row.getChildByName('lbl_always'), always);
    });
  }
}
