import { bind, Label, Node, ProgressBar } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { clubButtonOver } from '../../common/clubButton.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import type { GameClubButton } from '../../framework/sdk/hosts/hosts.ts';
import { ETaskState, type ManorTask, ManorTaskTarget } from '../core/task/ManorTask.ts';
import { claimTask, goToTask } from './rewards.ts';
import { TaskDialog } from './TaskDialog.ts';

/** A daily or weekly task. */
export class DailyItem extends XComponent {
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_desc!: Label;
  @bind(ProgressBar) pb_exp!: ProgressBar;
  @bind(Label) lbl_exp!: Label;
  @bind(Label) lbl_act!: Label;
  @bind(List) sv_reward!: List;
  @bind(Node) btn_go!: Node;
  @bind(Node) btn_get!: Node;
  @bind(Node) nd_done!: Node;
  @bind(Node) nd_unDone!: Node;
  mTaskData: ManorTask | null = null;
  /** The host's button above the jump button. */
  private club: GameClubButton | null = null;

  private get target(): ManorTaskTarget | undefined {
    return this.mTaskData?.row.skipType;
  }

  override onLoad(): void {
    onTap(this.btn_go, this.onClickGo, this);
    onTap(this.btn_get, () => this.onClickGet(), this);
  }
  override onDisable(): void {
    this.dropClub();
  }

  setUI(task: ManorTask): void {
    this.dropClub();
    this.mTaskData = task;
    const { progress, maxCount, state } = task;
    const isOver = progress >= maxCount;
    const isRunning = state === ETaskState.NORMAL && !isOver;
    const hasWay = this.target !== ManorTaskTarget.NoSkip;
    this.lbl_name.string = task.name;
    this.lbl_desc.string = task.desc;
    this.lbl_act.string = String(task.points);
    this.lbl_exp.string = `${Math.min(progress, maxCount)}/${maxCount}`;
    this.pb_exp.progress = maxCount > 0 ? Math.min(1, progress / maxCount) : 0;
    this.btn_go.active = hasWay && isRunning;
    this.nd_unDone.active = !hasWay && isRunning;
    this.btn_get.active = isOver && state === ETaskState.GET;
    this.nd_done.active = state === ETaskState.DONE;
    NodeTool.setLabelForChild(this.btn_go, this.target === ManorTaskTarget.GameClub ? '前往游戏圈' : '前往');
    this.sv_reward.numItems = task.row.reward.length;
    this.scheduleOnce(() => this.createGameClub());
  }

  onLiseRender(cell: Node, index: number): void {
    const [id, cnt] = this.mTaskData!.row.reward[index]!;
    showGood(cell, { id, cnt }, this.retainer);
    explainOnTap(cell, { id });
  }

  private onClickGo(): void {
    if (this.target === ManorTaskTarget.GameClub) toast.show('请在微信小游戏中前往游戏圈');
    else void goToTask(this.mTaskData!.taskId, () => ui.get(TaskDialog)?.uiClose());
  }

  private async onClickGet(): Promise<void> {
    await claimTask(this.mTaskData!);
  }

  // ---- game club

  /** Creates the button only while ours is visible, because the host draws it above everything. */
  createGameClub(): void {
    this.dropClub();
    const isWanted = this.btn_go.active && this.target === ManorTaskTarget.GameClub;
    const window = this.node.parent?.parent;
    if (isWanted && window?.hitTest(this.btn_go.toWorld())) this.club = clubButtonOver(this.btn_go);
  }
  dropClub(): void {
    this.club?.destroy();
    this.club = null;
  }
}
