import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

export class NoviceGiftPackagesRuleDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].noviceGift.view.ui.NoviceGiftPackagesRuleDialog;

  @bind(Node, 'btn_close') close_btn!: Node;

  override onInit(): void {
    onTap(this.close_btn, this.onClickClose, this);
  }
}
