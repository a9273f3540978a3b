import { bind, Label, Node, ProgressBar } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { Scene } from '#protocol/numbers.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { ETaskState, type ManorTask, ManorTaskType } from '../core/task/ManorTask.ts';
import { FIRST_TASK, progressOf, type TaskEntry, targetOf } from '../core/task/ManorTasks.ts';
import { claimTask, goToTask } from './rewards.ts';
import { TaskDialog, type TaskPage } from './TaskDialog.ts';
import { showTaskPicture } from './taskPicture.ts';

/** The current main task. */
export class MainPanel extends XComponent implements TaskPage {
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_task!: Label;
  @bind(ProgressBar) pb_task!: ProgressBar;
  @bind(Label) lbl_pb!: Label;
  @bind(Node) lbl_levelTips!: Node;
  @bind(Node) btn_go!: Node;
  @bind(Node) btn_get!: Node;
  @bind(Node) icon_done!: Node;
  @bind(Node) nd_mainUI!: Node;
  @bind(Node) nd_mainTaskTips!: Node;
  @bind(List) sv_reward!: List;
  @bind(Node) sp_pic!: Node;
  mainTasks: TaskEntry[] = [];

  private get task(): ManorTask | undefined {
    return farm.player?.tasks?.get(this.mainTasks[0]?.taskId ?? 0);
  }

  override onLoad(): void {
    onTap(this.btn_go, () => goToTask(this.task!.taskId, () => ui.get(TaskDialog)?.uiClose()), this);
    onTap(this.btn_get, () => this.claim(), this);
    this.echo(() => this.refresh());
  }

  init(): void {}

  private refresh(): void {
    const entries = [...(farm.player?.tasks?.taskAllInfo.values() ?? [])];
    this.mainTasks = entries
      .filter(({ taskType }) => taskType === (ManorTaskType.Main as number))
      .sort((a, b) => a.state - b.state);
    const { task } = this;
    this.nd_mainTaskTips.active = !task;
    this.nd_mainUI.active = Boolean(task);
    if (task) this.draw(task, this.mainTasks[0]!);
  }

  private draw(task: ManorTask, entry: TaskEntry): void {
    const [progress, target] = [progressOf(entry), targetOf(entry)];
    const { manorLevel } = task.row;
    const isOpen = (farm.player?.lv ?? 0) >= manorLevel || manorLevel <= 1;
    this.lbl_name.string = task.name;
    this.lbl_task.string = task.desc;
    this.lbl_pb.string = `${Math.min(progress, target)}/${target}`;
    this.pb_task.progress = target > 0 ? Math.min(1, progress / target) : 0;
    this.lbl_levelTips.active = !isOpen;
    NodeTool.setLabel(this.lbl_levelTips, `庄园提升至${manorLevel}级`);
    this.btn_go.active = isOpen && progress < target;
    this.btn_get.active = isOpen && progress >= target && entry.state === (ETaskState.GET as number);
    this.icon_done.active = entry.state === (ETaskState.DONE as number);
    this.sv_reward.numItems = task.row.reward.length;
    showTaskPicture(this.sp_pic, task, this.retainer);
  }

  onListReward(cell: Node, index: number): void {
    const [id, cnt] = this.task!.row.reward[index]!;
    showGood(cell, { id, cnt }, this.retainer);
    explainOnTap(cell, { id });
  }

  private async claim(): Promise<void> {
    const { task } = this;
    if (!task || !(await claimTask(task))) return;
    // The first task unlocks the farm's button in the lobby, and a guide points at it.
    if (game.SCENE === Scene.Lobby) events.emit('TASKUPDATE_FRESH_UI');
    if (task.taskId === FIRST_TASK) ui.get(TaskDialog)?.uiClose();
  }
}
