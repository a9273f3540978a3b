import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

export class freeGiftRuleDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].freeGiftDialog.prefeb.freeGiftRuleDialog;

  @bind(Node, 'btn_close') close_btn!: Node;

  override onOpen(): void {
    onTap(this.close_btn, this.onClickClose, this);
  }
}
