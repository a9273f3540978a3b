import { bind, instantiate, Label, Node, ProgressBar } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { taskActiveChestConfigTable } from '../../generated/TaskActiveChestConfigTable/TaskActiveChestConfigTable.ts';
import { ActType, type ManorTask, ManorTaskType } from '../core/task/ManorTask.ts';
import { type ChestEntry, targetOf } from '../core/task/ManorTasks.ts';
import { ActRewardDialog } from './ActRewardDialog.ts';
import { showChest } from './chest.ts';
import { DailyItem } from './DailyItem.ts';
import { claimTask } from './rewards.ts';
import type { TaskPage } from './TaskDialog.ts';

const DAILY_TAB = 1;
const CLAIMED = 1;

/** Daily or weekly tasks, and the chests for their activity points. */
export class DailyPanel extends XComponent implements TaskPage {
  @bind(List) sv_list!: List;
  @bind(Label) lbl_weekAct!: Label;
  @bind(ProgressBar) pb_exp!: ProgressBar;
  /** Template, copied for each chest. */
  @bind(Node) nd_gift!: Node;
  @bind(Label) lbl_tips!: Label;
  actInfo: readonly ChestEntry[] = [];
  taskData: readonly ManorTask[] = [];
  _isDay = true;
  private readonly gifts: Node[] = [];

  override onLoad(): void {
    this.gifts.push(this.nd_gift);
    this.retainer.on('UPDATE_TASK_LIST', this.refresh, this);
    this.retainer.on('REFRESH_TASK_REDPOINT', this.refresh, this);
    const rows = (): DailyItem[] => this.sv_list.content.children.map((row) => row.getComponent(DailyItem)!);
    this.sv_list.node.on('scrolling', () => rows().forEach((row) => row.dropClub()), this);
    this.sv_list.node.on('scroll-ended', () => rows().forEach((row) => row.createGameClub()), this);
  }

  init(tab: number): void {
    this._isDay = tab === DAILY_TAB;
    this.lbl_tips.string = this._isDay ? '每天0点更新' : '每周一0点更新';
    this.refresh();
  }

  private get points(): number {
    return farm.player?.tasks?.actVals[this._isDay ? 0 : 1] ?? 0;
  }

  private refresh(): void {
    const { tasks } = farm.player ?? {};
    if (!this.node.activeInHierarchy || !tasks) return;
    const kinds: readonly number[] = this._isDay ? [ActType.Day, ActType.Once] : [ActType.Week];
    this.actInfo = tasks.taskActInfo.filter(({ taskType }) => kinds.includes(taskType));
    this.taskData = tasks
      .getTasksByType(this._isDay ? ManorTaskType.Daily : ManorTaskType.Week)
      .sort((a, b) => a.state - b.state || a.taskId - b.taskId);
    this.lbl_weekAct.string = String(this.points);
    this.showChests();
    this.sv_list.numItems = this.taskData.length;
  }

  onListRender(row: Node, index: number): void {
    row.getComponent(DailyItem)!.setUI(this.taskData[index]!);
  }

  // ---- chests

  private showChests(): void {
    const scale = targetOf(this.actInfo.at(-1) ?? { vals: [] });
    this.pb_exp.progress = scale > 0 ? Math.min(1, this.points / scale) : 0;
    while (this.gifts.length < this.actInfo.length) {
      const gift = instantiate(this.nd_gift);
      this.nd_gift.parent!.addChild(gift);
      this.gifts.push(gift);
    }
    const { width } = this.pb_exp.node;
    this.gifts.forEach((gift, index) => {
      const chest = this.actInfo[index];
      gift.active = chest !== undefined && scale > 0;
      if (!chest || scale === 0) return;
      gift.x = (width * targetOf(chest)) / scale - width / 2;
      const icon = taskActiveChestConfigTable.get(chest.taskId)?.chestIcon;
      const { points } = this;
      showChest(gift, { icon, need: targetOf(chest), points, isClaimed: chest.state === CLAIMED }, this.retainer);
      onTap(gift, () => this.tapChest(index), this);
    });
  }

  private async tapChest(index: number): Promise<void> {
    const chest = this.actInfo[index];
    if (!chest || chest.state === CLAIMED) return;
    const [type, act] = [this._isDay ? 'day' : 'week', targetOf(chest)] as const;
    if (this.points < act) {
      const reward = taskActiveChestConfigTable.get(chest.taskId)?.reward ?? [];
      const propInfo = reward.map(([id, cnt]) => ({ id, cnt }));
      ActRewardDialog.showUI({ propInfo, actType: type, actNum: act });
      return;
    }
    await claimTask(chest, { type, act });
  }
}
