import { bind, Label } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { taskDataCrl } from '#client/src/common/redPoint/TaskDataControl.ts';
import { hear } from '../../main/hear.ts';
import { rData } from '../../main/tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    RoomPlayRewardControl: typeof RoomPlayRewardControl;
  }
}

/** Shows the hands played towards a reward. */
export class RoomPlayRewardControl extends XComponent {
  @bind(Label) progress_label!: Label;

  override onLoad(): void {
    super.onLoad();
    hear(this, this.refresh, 'S2C_ENTER_MATCH', 'S2C_END_GAME');
    hear(this, () => (this.node.active = !rData.isReplay), 'S2C_PLAYBACK_INFO', 'REP_OVERPLAY');
  }

  override start(): void {
    this.refresh();
  }

  private refresh(): void {
    const { curCount, tCount, value } = taskDataCrl.pCountInfo;
    if (value !== null) this.progress_label.string = value === 0 ? '完成' : `${curCount}/${tCount}`;
  }
}

apc.defineVar('RoomPlayRewardControl', RoomPlayRewardControl);
