import { bind, Label, Node, ProgressBar, RichText } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { unlockCondition } from '#client/src/common/mod/functions/screens.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import { taskDataCrl } from '#client/src/common/redPoint/TaskDataControl.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GamePattern } from '#protocol/cards.ts';
import { rData } from '../../main/tableinfo/RData.ts';
import { isIncludeThesePatterns } from '../../main/tableinfo/RoomData_PatternGuard.ts';

declare global {
  interface ApcMembers {
    RoomTaskCrl: typeof RoomTaskCrl;
  }
}

const TASKS = 3;
/** Id of the task to play some hands. */
const PLAY = 3;
const BUBBLE_SECONDS = 5;

/** Button of the tasks. Its badge counts the finished ones; a bubble tells when one hand is missing. */
export class RoomTaskCrl extends XComponent {
  @bind(Node) nd_bubble!: Node;
  @bind(ProgressBar, 'nd_bubble/pg') pg!: ProgressBar;
  @bind(RichText, 'nd_bubble/rtxt_write') rtxt_write!: RichText;
  @bind(Label, 'nd_bubble/ltxt_pg') ltxt_pg!: Label;
  @bind(Node) red_point!: Node;
  @bind(Label) red_count!: Label;

  override onLoad(): void {
    super.onLoad();
    onTap(this.node, () => {}, this);
    this.retainer.on('S2C_TASK_INFO_TIPS', this.tell, this);
    this.retainer.on('S2C_UNLOCK_INFO', this.unlock, this);
    this.echo(() => {
      const { code, count } = redDotCfg.HallTaskTips[TASKS];
      this.red_point.active = code >= 1;
      this.red_count.string = String(count);
    });
  }

  override start(): void {
    this.nd_bubble.active = false;
    this.tell();
    this.unlock();
  }

  private get mayShow(): boolean {
    const { MATCH, BREAK_THROUGH } = GamePattern;
    return !isIncludeThesePatterns(rData.gamePattern, [MATCH, BREAK_THROUGH]) && !SwitchControl.isReviewed;
  }

  private tell(): void {
    this.node.active = this.mayShow;
    const { taskId, curCount, totalCount } = taskDataCrl.roomTaskInfo;
    if (taskId !== PLAY || totalCount - curCount !== 1) return;
    this.pg.progress = curCount / totalCount;
    this.rtxt_write.string = `<color=#4b5944>任意对局</color><color=#ff6e0d>${totalCount}</color><color=#4b5944>次</color>`;
    this.ltxt_pg.string = `${curCount}/${totalCount}`;
    this.nd_bubble.active = true;
    this.unschedule(this.hideBubble);
    this.scheduleOnce(this.hideBubble, BUBBLE_SECONDS);
  }

  private readonly hideBubble = (): void => {
    this.nd_bubble.active = false;
  };

  private unlock(): void {
    this.node.active = unlockCondition() && this.mayShow;
  }
}

apc.defineVar('RoomTaskCrl', RoomTaskCrl);
