import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';

/** Contact details of the customer service. */
export class ChatToNoticeDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].notice.prefab.ChatToNoticeDialog;
  @bind(Label) wechatID_label!: Label;
  @bind(Node) btn_copy!: Node;
  @bind(Node) btn_canel!: Node;
  @bind(Node) btn_close!: Node;

  override onInit(): void {
    onTap(this.btn_copy, () => func.ins.setCopyData(this.wechatID_label.string), this);
    onTap(this.btn_canel, this.onClickClose, this);
    onTap(this.btn_close, this.onClickClose, this);
  }
}
