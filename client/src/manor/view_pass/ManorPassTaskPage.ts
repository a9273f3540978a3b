import { bind, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { dayOf } from '#client/protocol/calendar.ts';
import type { PassTask } from '../../generated/ManorPassTaskConfigTable/ManorPassTaskConfigTable.ts';
import { manorPrivilegeConfigTable } from '../../generated/ManorPrivilegeConfigTable/ManorPrivilegeConfigTable.ts';
import { manorPrivilegeHelper } from '../core/privilege/ManorPrivilegeHelper.ts';
import { manorPassHelper, PassTaskType, TaskState, Track } from './ManorPassHelper.ts';
import { ManorPassListTaskNewItem } from './ManorPassListTaskNewItem.ts';
import { ManorPassView } from './ManorPassView.ts';
import { buyAdvanced, type PassPage, showBuyButton } from './page.ts';
import type { TaskBubble, TipBubble } from './TipBubble.ts';

declare global {
  interface HubEvents {
    /** Points of tasks were claimed. */
    MANOR_PASS_TASKREWARD: [];
  }
}

/** More points for holders of the advanced pass. */
const BONUS = 28;
const CLAIM_AFTER = 1;
/** Seconds after midnight: the server's may come a little later. */
const RENEW_AFTER = 2;
const DAY = 86_400_000;
const CHINA = 8 * 3_600_000;

/** What brings points today. Whatever is done is claimed by itself. */
export class ManorPassTaskPage extends XComponent implements PassPage {
  @bind(List) sv_dayTask!: List;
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
    this.showOffer();
    this.startCountDown();
    this.refreshAllListTask();
    this.scheduleOnce(this.claim, CLAIM_AFTER);
  }

  private showOffer(): void {
    showBuyButton(this.btn_buy);
    const rate = Math.abs(manorPrivilegeConfigTable.getDataFormPid(BONUS)?.effectValue ?? 0);
    const text = manorPrivilegeHelper.getChangeNumFormPid(BONUS, rate);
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

  // ---- the day's end

  private get now(): number {
    return farm.manor!.serverTimestamp;
  }

  private startCountDown(): void {
    this.midnight = (dayOf(this.now) + 1) * DAY - CHINA;
    this.schedule(this.tick, 1);
    this.tick();
  }

  private readonly tick = (): void => {
    const left = Math.ceil((this.midnight - this.now) / 1000);
    this.lbl_dayTaskTime.string = left > 0 ? secondeTime2DHMS(left) : '0';
    if (left > 0) return;
    manorPassHelper.resetAllTaskState();
    this.startCountDown();
    this.scheduleOnce(this.renew, RENEW_AFTER);
  };

  /** The server knows what the new day has brought so far. */
  private readonly renew = async (): Promise<void> => {
    const info = await manorPassHelper.getPassMainInfo();
    manorPassHelper.checkIsHaveTaskReward();
    if (!this.isValid || !this.node.activeInHierarchy) return;
    if (!info) {
      this.scheduleOnce(this.renew, RENEW_AFTER);
      return;
    }
    if (info.errCode === 0) ui.get(ManorPassView)?.showSeason();
    this.refreshAllListTask();
    this.scheduleOnce(this.claim, CLAIM_AFTER);
  };

  // ---- the list

  refreshAllListTask(): void {
    this.unschedule(this.claim);
    this.tasks = manorPassHelper.getAllTaskData();
    this.sv_dayTask.numItems = this.tasks.length;
    this.lbl_finishTips.active = this.tasks.length === 0;
  }

  onRenderAllListTask(node: Node, index: number): void {
    const task = this.tasks[index];
    if (task) node.getComponent(ManorPassListTaskNewItem)?.init(task, this);
  }

  explain(row: Node, { taskDesc, passPoint }: PassTask): void {
    const bubble = this.nd_taskTips;
    if (!bubble?.toggle(row)) return;
    bubble.lbl_taskDesc.string = taskDesc;
    bubble.lbl_score.string = `x${passPoint}`;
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
    this.refreshAllListTask();
    events.emit('MANOR_PASS_TASKREWARD');
    manorPassHelper.loadTaskDataFormTaskType(PassTaskType.Farm, true);
    manorPassHelper.loadTaskDataFormTaskType(PassTaskType.Cards, true);
    manorPassHelper.checkIsHaveTaskReward();
  };

  private claimedRows(): ManorPassListTaskNewItem[] {
    return this.sv_dayTask.content.children
      .map((row) => row.getComponent(ManorPassListTaskNewItem)!)
      .filter((row) => row.getNowState() === TaskState.Claimed);
  }
}
