import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { getNowPatternRightType, selectquickType } from '#client/src/common/mod/functions/rooms.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

/** Asks whether to play a normal game or the stamina challenge. */
export class playChooseDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].playChooseDialog.prefab.playChooseDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_old!: Node;
  @bind(Node) btn_new!: Node;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_old, this.playUsual, this);
    onTap(this.btn_new, () => this.openChallenge(), this);
  }

  private playUsual(): void {
    const gameType = selectquickType(getNowPatternRightType().gType);
    events.emit('PREPARE_TO_ROOM', { gameType, isFast: true });
  }

  private async openChallenge(): Promise<void> {
    while (ModData.matchInfoObj.length === 0 && this.isValid) await socketSend.getSecondHallInfo();
    if (this.isValid) void ui.waitsOpen(R['hall-assets'].secondHall.prefab.powerHall);
  }
}
