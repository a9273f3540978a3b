import { bind, bindAll, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { dayOf, startOfDay } from '#protocol/calendar.ts';
import type { PassTask } from '../../generated/ManorPassTaskConfigTable/ManorPassTaskConfigTable.ts';
import { manorPrivilegeConfigTable } from '../../generated/ManorPrivilegeConfigTable/ManorPrivilegeConfigTable.ts';
import { manorPrivilegeHelper } from '../core/privilege/ManorPrivilegeHelper.ts';
import { ManorPassDayTaskItem } from './ManorPassDayTaskItem.ts';
import { manorPassHelper, PassTaskType, TaskState, Track } from './ManorPassHelper.ts';
import { ManorPassListTaskItem } from './ManorPassListTaskItem.ts';
import { ManorPassListTaskNewItem } from './ManorPassListTaskNewItem.ts';
import { ManorPassView } from './ManorPassView.ts';
import { buyAdvanced, type PassPage, showBuyButton } from './page.ts';
import { PassTaskRow } from './PassTaskRow.ts';
import type { TaskBubble, TipBubble } from './TipBubble.ts';

declare global {
  interface HubEvents {
    /** Points were claimed from tasks. */
    MANOR_PASS_TASKREWARD: [];
  }
}

/** Type of the privilege that gives more points with the advanced pass. */
const BONUS_PRIVILEGE = 28;
const CLAIM_AFTER_SECONDS = 1;
/** Delay after midnight, because the server's clock may be slightly behind. */
const RENEW_AFTER_SECONDS = 2;
/** Time in which all slots of a new day begin to appear. */
const ENTRANCE_SECONDS = 0.3;

/**
 * Today's tasks for the pass. Completed tasks are claimed automatically. The page opens with one list of all tasks. If it is
 * open at midnight, it changes to slots with the new farm tasks next to a list of card game tasks.
 */
export class ManorPassTaskPage extends XComponent implements PassPage {
  @bind(List) sv_dayTask!: List;
  @bind(Node) nd_newDay!: Node;
  @bindAll(ManorPassDayTaskItem) nd_dayTaskItem!: ManorPassDayTaskItem[];
  @bind(List) comp_listTask!: List;
  @bind(Label) lbl_listTaskTitle!: Label;
  @bind(Label) lbl_dayTaskTime!: Label;
  @bind(Label) lbl_scoreTip!: Label;
  @bind(Node) lbl_finishTips!: Node;
  @bind(Node) btn_buy!: Node;
  nd_taskTips: TaskBubble | null = null;
  private tasks: readonly PassTask[] = [];
  private midnight = 0;

  override onLoad(): void {
    onTap(this.btn_buy, this.onClickBuy, this);
  }

  override onDisable(): void {
    this.unschedule(this.tick);
    this.unschedule(this.claim);
    this.unschedule(this.renew);
  }

  initTipsNode(bubble: TipBubble): void {
    this.nd_taskTips ??= bubble as TaskBubble;
  }

  onOpen(): void {
    this.lbl_listTaskTitle.string = manorPassHelper.listTaskTitle;
    this.showOffer();
    this.startCountDown();
    this.refreshAllListTask();
    this.scheduleOnce(this.claim, CLAIM_AFTER_SECONDS);
  }

  private showOffer(): void {
    showBuyButton(this.btn_buy);
    const rate = Math.abs(manorPrivilegeConfigTable.getDataFormPid(BONUS_PRIVILEGE)?.effectValue ?? 0);
    const text = manorPrivilegeHelper.getChangeNumFormPid(BONUS_PRIVILEGE, rate);
    this.lbl_scoreTip.string = manorPassHelper.checkRewardTypeIsUnLock(Track.Advanced)
      ? `完成任务获得通行证积分+${text}`
      : `购买高级通行证，享有通行证积分${parseFloat(text) / 100}倍加成权益`;
  }

  onClickBuy(): void {
    buyAdvanced(() => {
      if (!this.isValid) return;
      this.refreshAllListTask();
      this.showOffer();
    });
  }

  // ---- midnight

  private get now(): number {
    return farm.manor!.serverTimestamp;
  }

  private startCountDown(): void {
    this.midnight = startOfDay(dayOf(this.now) + 1);
    this.schedule(this.tick, 1);
    this.tick();
  }

  private readonly tick = (): void => {
    const left = Math.ceil((this.midnight - this.now) / 1000);
    this.lbl_dayTaskTime.string = left > 0 ? secondeTime2DHMS(left) : '0';
    if (left > 0) return;
    manorPassHelper.resetAllTaskState();
    this.startCountDown();
    this.refreshDayTask();
    this.refreshListTask();
    this.scheduleOnce(this.renew, RENEW_AFTER_SECONDS);
  };

  /** Loads the tasks of the new day. */
  private readonly renew = async (): Promise<void> => {
    const info = await manorPassHelper.getPassMainInfo();
    manorPassHelper.checkIsHaveTaskReward();
    if (!this.isValid || !this.node.activeInHierarchy) return;
    if (!info) {
      this.scheduleOnce(this.renew, RENEW_AFTER_SECONDS);
      return;
    }
    if (info.errCode === 0) ui.get(ManorPassView)?.showSeason();
    this.refresh();
    this.scheduleOnce(this.claim, CLAIM_AFTER_SECONDS);
  };

  // ---- lists

  private refresh(): void {
    if (this.nd_newDay.active) {
      this.refreshDayTask();
      this.refreshListTask();
    } else this.refreshAllListTask();
  }

  private show(isNewDay: boolean): void {
    this.unschedule(this.claim);
    this.nd_newDay.active = isNewDay;
    this.sv_dayTask.node.active = !isNewDay;
  }

  refreshAllListTask(): void {
    this.show(false);
    this.tasks = manorPassHelper.getAllTaskData();
    this.sv_dayTask.numItems = this.tasks.length;
    this.lbl_finishTips.active = this.tasks.length === 0;
  }

  onRenderAllListTask(node: Node, index: number): void {
    const task = this.tasks[index];
    if (task) node.getComponent(ManorPassListTaskNewItem)?.init(task, this);
  }

  refreshDayTask(): void {
    const isNew = !this.nd_newDay.active;
    this.show(true);
    manorPassHelper.loadTaskDataFormTaskType(PassTaskType.Farm, true);
    const { dayTaskData } = manorPassHelper;
    const slots = this.nd_dayTaskItem;
    slots.forEach((slot, at) => {
      const task = dayTaskData[at];
      slot.node.active = task !== undefined;
      if (!task) return;
      slot.init(task, this);
      if (isNew) slot.showTween((at * ENTRANCE_SECONDS) / slots.length);
    });
    this.lbl_finishTips.active = dayTaskData.length === 0;
  }

  refreshListTask(): void {
    this.show(true);
    manorPassHelper.loadTaskDataFormTaskType(PassTaskType.Cards, true);
    this.comp_listTask.numItems = manorPassHelper.listTaskData.length;
  }

  onRenderListTask(node: Node, index: number): void {
    const task = manorPassHelper.listTaskData[index];
    if (task) node.getComponent(ManorPassListTaskItem)?.init(task, this);
  }

  /** Explains a task. Slots have no button, so the bubble contains it. */
  explain(row: PassTaskRow, { taskDesc, passPoint }: PassTask): void {
    const bubble = this.nd_taskTips;
    if (!bubble?.toggle(row.node, [bubble.btn_go])) return;
    bubble.lbl_taskDesc.string = taskDesc;
    bubble.lbl_score.string = `x${passPoint}`;
    bubble.btn_go.active = row instanceof ManorPassDayTaskItem && row.canGo;
    onTap(bubble.btn_go, () => row.go());
  }

  // ---- claims

  private readonly claim = async (): Promise<void> => {
    const ids = manorPassHelper.finishTaskIdCache;
    if (ids.length === 0) return;
    const reply = await manorPassHelper.getTaskReward(ids);
    const isShown = this.isValid && this.node.activeInHierarchy;
    if (!reply) {
      if (isShown) toast.show('任务奖励领取超时,请重新刷新界面');
      return;
    }
    if (reply.errCode !== 0 && reply.errCode !== 6) {
      const why = manorPassHelper.getTaskErrCode[reply.errCode];
      if (why) toast.show(why);
      return;
    }
    const dialog = ui.get(ManorPassView);
    if (!dialog?.isValid) return;
    dialog.progressAniState = 0;
    const rows = isShown ? this.claimedRows() : [];
    for (const row of rows) {
      row.showLight();
      dialog.flyExp(row.node.toWorld());
    }
    if (rows.length === 0) dialog.updateNewProgress();
    if (!isShown) return;
    this.refresh();
    events.emit('MANOR_PASS_TASKREWARD');
    manorPassHelper.loadTaskDataFormTaskType(PassTaskType.Farm, true);
    manorPassHelper.loadTaskDataFormTaskType(PassTaskType.Cards, true);
    manorPassHelper.checkIsHaveTaskReward();
  };

  private claimedRows(): PassTaskRow[] {
    return this.node
      .getComponentsInChildren(PassTaskRow)
      .filter((row) => row.node.activeInHierarchy && row.getNowState() === TaskState.Claimed);
  }
}
