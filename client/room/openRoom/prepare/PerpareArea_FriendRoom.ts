import { bind, Label, Node, RichText } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { hear } from '#client/room/main/hear.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { RoomComponentUiMod } from '#client/room/main/ui/RoomComponentUiMod.ts';
import { Shape, shiftForShape } from '#client/room/main/ui/shape.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { openCheer } from '../cheer/openCheer.ts';
import { inviteFriends, mayInvite } from './invite.ts';

/** Position of the ready button, alone and beside the invitation. */
const ALONE = 0;
const BESIDE = -124;
const TABLET_DROP = 80;
/** A second tap within this time belongs to a double tap, and does not undo the first one. */
const DOUBLE_TAP_MS = 500;

const line = (title: string, color: string, text: string | number): string =>
  `<color=#99837f>${title}：</c><color=#${color}>${text}</color>`;

/** Between the hands of a friend room: the ready button, the room's number, invitations, cheers. */
export class PerpareArea_FriendRoom extends RoomComponentUiMod {
  @bind(Node) btn_prepare!: Node;
  @bind(Label, 'btn_prepare/label') lbl_prepare!: Label;
  @bind(Node) btn_invite!: Node;
  @bind(Node) info_bg!: Node;
  @bind(RichText) roomid_label!: RichText;
  @bind(RichText) playcount_label!: RichText;
  @bind(RichText) maxscore_label!: RichText;
  @bind(Node) btn_cheer!: Node;
  @bind(Node) red_point!: Node;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_prepare, this.onClickPrepare, this);
    onTap(this.btn_invite, () => inviteFriends(), this);
    onTap(this.btn_cheer, () => this.onClickCheer(), this);
    hear(this, this.showInfo, 'S2C_ENTER_ROOMCARD');
    hear(this, this.conditionShow, 'S2C_SOMEONE_ENTERROOM', 'S2C_SOMEONE_QUIT');
  }

  override start(): void {
    this.showInfo();
    this.red_point.active = storage.get('CheerRed') <= 0;
    shiftForShape(this, this.node, (shape) => (shape === Shape.pad ? { y: -TABLET_DROP } : {}));
    this.echo(() => this.showCheer()); // the server tells later whether cheers are offered
  }

  override onEnable(): void {
    this.showCheer();
  }

  override onDisable(): void {
    events.emit('BANNER_PLACE_TAKEN', false);
  }

  private showInfo(): void {
    const { pCount, heightMultiple: top } = rData.readRoomObj;
    this.roomid_label.string = line('房号', 'cd423b', user.verifyCode);
    this.playcount_label.string = line('局数', '674235', `${pCount}局`);
    this.maxscore_label.string = line('封顶', '674235', top === 0 ? '不封顶' : `${top}倍`);
  }

  private showCheer(): void {
    this.btn_cheer.active = rData.cheerData?.zhuweiInfo?.sw === 1 && rData.curPlayCount <= 0;
  }

  conditionShow(): boolean {
    const isReady = rData.getSelfUserInfo()?.prepare === true;
    this.lbl_prepare.string = isReady ? '取消准备' : '准备';
    const isWaiting = rData.isReplay === 0 && TabelState.getMainStatus() === GameState.EnterRoom;
    this.node.active = isWaiting;
    if (isWaiting) this.layOut(isReady);
    return isWaiting;
  }

  private layOut(isReady: boolean): void {
    // The other friends wait for this button, so no banner may cover it.
    events.emit('BANNER_PLACE_TAKEN', !isReady);
    const isFull = rData.friendsHere === rData.Seat.length;
    const invites = mayInvite() && !rData.isStart && !isFull;
    this.btn_prepare.x = invites ? BESIDE : ALONE;
    this.btn_invite.active = invites;
    // It would cover the cards of the last hand.
    if (rData.isStart || rData.isFriendRoomEnd) this.info_bg.active = false;
    else this.info_bg.active = !isReady;
  }

  private async onClickPrepare(): Promise<void> {
    socketSend.prepare(rData.gametype, rData.getSelfUserInfo()?.prepare ? 0 : 1);
    await sleep(DOUBLE_TAP_MS);
  }

  private async onClickCheer(): Promise<void> {
    if (await openCheer(this)) this.red_point.active = false;
  }
}
