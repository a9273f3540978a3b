import { bind, Label, Node, ProgressBar } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ask } from '#client/src/net/ask.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { loadPrivilegeIcon } from '../core/privilegeIcon.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import {
  ClaimKind,
  ESevenDayState,
  type ManorSevenDayTask,
  SevenDayTaskTarget,
} from '../core/sevenDay/ManorSevenDayTasks.ts';

const NONE = -1;
const POINTS = 10_004;
const ICON_SIZE = 60;
const NO_WAY: readonly number[] = [NONE, SevenDayTaskTarget.NoSkip];

export class SevenDayItem extends XComponent {
  @bind(Label) lbl_task!: Label;
  @bind(Label) lbl_progress!: Label;
  @bind(ProgressBar) pb_task!: ProgressBar;
  @bind(Node) sp_icon!: Node;
  @bind(List) nd_rewardArea!: List;
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_go!: Node;
  @bind(Node) nd_unDone!: Node;
  @bind(Node) nd_done!: Node;
  private task: ManorSevenDayTask | undefined;
  private rewards: readonly ItemPair[] = [];
  /** Closes the dialog when the player follows the task. */
  private leave: (() => void) | undefined;

  override onLoad(): void {
    onTap(this.btn_get, () => this.claim(), this);
    onTap(this.btn_go, () => this.go(), this);
  }

  setUI(task: ManorSevenDayTask | undefined, leave: () => void): void {
    this.leave = leave;
    if (!task) return;
    this.task = task;
    const { taskDec, taskIcon, progress, maxCount, state, skipType, integral, taskReward } = task;
    this.lbl_task.string = taskDec;
    this.lbl_progress.string = `${Math.min(progress, maxCount)}/${maxCount}`;
    this.pb_task.progress = maxCount > 0 ? Math.min(1, progress / maxCount) : 0;
    if (taskIcon !== NONE) void showPicture(this.sp_icon, loadPrivilegeIcon(this.retainer, taskIcon), ICON_SIZE);
    const isRunning = state === ESevenDayState.NORMAL && progress < maxCount;
    this.btn_get.active = state === ESevenDayState.GET && progress >= maxCount;
    this.nd_done.active = state === ESevenDayState.DONE;
    this.nd_unDone.active = isRunning && NO_WAY.includes(skipType);
    this.btn_go.active = isRunning && !NO_WAY.includes(skipType);
    this.rewards = [[POINTS, integral], ...taskReward];
    this.nd_rewardArea.numItems = this.rewards.length;
  }

  onRewardRender(cell: Node, index: number): void {
    const [id, cnt] = this.rewards[index]!;
    showGood(cell, { id, cnt }, this.retainer);
    explainOnTap(cell, { id });
  }

  private async go(): Promise<void> {
    const gone = await farm.manor!.sevenDayTasks.taskJump({ tId: this.task!.taskId });
    if (gone.ok) this.leave?.();
    else toast.show(String(gone.err));
  }

  private async claim(): Promise<void> {
    const claim = () => farm.manor!.sevenDayTasks.commandReward(ClaimKind.Task, this.task!.taskId);
    const propInfo = await ask(this, claim, {}, { late: true });
    if (propInfo) ManorRewardDialog.showUI({ propInfo });
  }
}
