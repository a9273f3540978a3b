import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';

/** The age rating of the game. */
export class rightAgeTipsDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].rightAgeTips.prefab.rightAgeTipsDialog;
  override speicalZIndex = zIndex.UIDialog + 90;
  override touchMask = false;
  @bind(Node) btn_close!: Node;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
  }
}
