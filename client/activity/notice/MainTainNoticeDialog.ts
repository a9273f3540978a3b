import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';

/** The maintenance notice. The login can't continue until the program is restarted. */
export class MainTainNoticeDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].notice.prefab.MainTainNoticeDialog;
  override touchMask = false;
  @bind(Label) notice_label!: Label;
  @bind(Node) btn_exitGame!: Node;
  @bind(Node) btn_service!: Node;

  override onInit(): void {
    if (game.ISAPP === 1) {
      NodeTool.setActivity(this.btn_service, false);
      this.btn_exitGame.x = 0;
    }
    this.notice_label.string = user.noticeMsg;
    onTap(this.btn_exitGame, () => application.ins.exit(), this);
    onTap(this.btn_service, () => func.ins.openCustomerServiceConversation(false), this);
  }
}
