import { bind, Label, Node } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { taskDataCrl } from '#client/src/common/redPoint/TaskDataControl.ts';
import { hear } from '../../main/hear.ts';
import { rData } from '../../main/tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    RoomDailyShareControl: typeof RoomDailyShareControl;
  }
}

/** Shows how many of the day's shares are done. */
export class RoomDailyShareControl extends XComponent {
  @bind(Label) progress_label!: Label;
  @bind(Node) room_dailyshare_bubble!: Node;

  override onLoad(): void {
    super.onLoad();
    onTap(this.node, this.onClick, this);
    hear(this, this.refresh, 'S2C_PLAYBACK_INFO', 'REP_OVERPLAY', 'REP_RECOVER_OVERREPLAY', 'S2C_END_GAME');
    hear(this, this.beginHand, 'S2C_START_GAME');
    this.beginHand();
  }

  override onEnable(): void {
    const { cCount, nCount } = taskDataCrl.roomShareInfo;
    this.progress_label.string = `分享${cCount}/${nCount}`;
  }

  private refresh(): void {
    this.node.active = !rData.isReplay && TabelState.getMainStatus() < GameState.GameOver;
  }

  private beginHand(): void {
    this.refresh();
    this.room_dailyshare_bubble.opacity = TabelState.getMainStatus() >= GameState.StartGame ? 0 : 255;
  }

  private onClick(): void {
    if (!rData.isEndGame && TabelState.getMainStatus() <= GameState.StartGame) toast.show('牌局开始后才可分享哦');
  }
}

apc.defineVar('RoomDailyShareControl', RoomDailyShareControl);
