import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { Scene } from '#protocol/numbers.ts';
import { askHost, endAsking } from './hostProfile.ts';

declare global {
  interface Doors {
    AccreditDialog?: typeof AccreditDialog;
  }
}

/** Asks the player to let the host share the player's name and picture. */
export class AccreditDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].accreditDialog.accreditDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_affirm!: Node;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
  }

  override onOpen(): void {
    askHost(this.btn_affirm, () => this.onTaken());
  }

  private onTaken(): void {
    const { uname, uface, usex } = user;
    toast.show('更新成功');
    if (game.SCENE === Scene.Room) void socketSend.roomAuthorize(uname, uface, usex);
    if (this.isValid) this.onClickClose();
  }

  override onClose(): void {
    endAsking();
  }
}

apc.defineVar('AccreditDialog', AccreditDialog);
