import { bind, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../../main/tableinfo/RData.ts';
import { isFriendGame } from '../../main/tableinfo/RoomData_PatternGuard.ts';
import { LONG_SCREEN } from '../longScreen.ts';

declare global {
  interface ApcMembers {
    RoomSynTipsControl: typeof RoomSynTipsControl;
  }
}

const TO_LOBBY = 0;

/** Tip with a button that leaves the table for another mode. The button works only between hands. */
export class RoomSynTipsControl extends XComponent {
  /** A tap outside the tip closes it. */
  @bind(Node) mask!: Node;
  @bind(Node) btn_toSyn!: Node;

  override onLoad(): void {
    super.onLoad();
    onTap(this.mask, this.hide, this);
    onTap(this.btn_toSyn, this.leave, this);
  }

  override start(): void {
    if (rData.screenType === LONG_SCREEN) this.node.x -= rData.roomBothSidesAdapta;
    const { width, height } = view.win_size;
    Object.assign(this.mask, { width, height });
    Object.assign(this.mask, this.node.toLocal({ x: width / 2, y: height / 2 }));
    this.node.active = false;
  }

  show(): void {
    this.node.active = true;
  }

  private hide(): void {
    this.node.active = false;
  }

  private leave(): void {
    const isFriend = isFriendGame(rData.gamePattern);
    const mayLeave = isFriend ? !rData.isStart : rData.isClickCloseResult;
    if (mayLeave) void rData.quitRoomFormQuitType(TO_LOBBY);
    else toast.show('正在对局中，请在对局结束后进入');
    if (isFriend || !mayLeave) this.node.active = false;
  }
}

apc.defineVar('RoomSynTipsControl', RoomSynTipsControl);
