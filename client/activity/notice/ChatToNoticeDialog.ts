import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';

/** Where the customer service is reached. */
export class ChatToNoticeDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].notice.prefab.ChatToNoticeDialog;
  @bind(Label) wechatID_label!: Label;
  @bind(Node) btn_copy!: Node;
  @bind(Node) btn_canel!: Node;
  @bind(Node) btn_close!: Node;

  override onInit(): void {
    NodeTool.onClickEnd(this.btn_copy, () => func.ins.setCopyData(this.wechatID_label.string), this);
    NodeTool.onClickEnd(this.btn_canel, this.onClickClose, this);
    NodeTool.onClickEnd(this.btn_close, this.onClickClose, this);
  }
}
