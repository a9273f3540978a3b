import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';

const AGREE = 1;
const REFUSE = 2;
const ABOVE_DIALOGS = 80;

/** Asks a player who has not voted yet whether to dissolve the friend room. */
export class DissoluRoomDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].dissoluRoomDialog;
  /** Also above the records of a hand that ends meanwhile. */
  override speicalZIndex = zIndex.UIDialog + ABOVE_DIALOGS;
  /** Ignores taps for a second. The dialog opens by itself, and on phones its 是 covers the lower edge of 提示 and 出牌. */
  protected override freshFor = 1;

  @bind(Node) btn_sure!: Node;
  @bind(Node) btn_cancel!: Node;
  @bind(Node) btn_close!: Node;

  override onInit(): void {
    this.touchMask = false;
    onTap(this.btn_sure, () => this.vote(AGREE), this);
    onTap(this.btn_cancel, () => this.vote(REFUSE), this);
    onTap(this.btn_close, () => this.vote(REFUSE), this);
    this.retainer.on('S2C_VOTE_CLOSE_ROOM_RESULT', this.onClickClose, this);
  }

  override onOpen(): void {
    if (!rData.voteData.isVote) this.onClickClose();
  }

  /** Without a connection, the question stays open. */
  private vote(state: number): void {
    if (!mainSocket.isOnline) return;
    void socketSend.voteCloseRoom(state);
    this.onClickClose();
  }
}
