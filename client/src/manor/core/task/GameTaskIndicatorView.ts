// The player's next task: a bar at the lower edge of the farm, a button in the lobby.

import { bindOptional, Mask, Node, stopTweens, tween } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { Scene } from '#protocol/numbers.ts';
import { ChannelType } from '../../../framework/sdk/base/enums/type.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { ManorRewardDialog } from '../reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';
import { askForRoom } from '../warehouse/askForRoom.ts';
import { ETaskState, type ManorTask, ManorTaskTarget, ManorTaskType } from './ManorTask.ts';
import { NO_ROOM } from './ManorTasks.ts';
import { canFarm } from './taskJump.ts';

const OF_A_TASK = 2;
const NO_TALK = '-1';
const SLIDE_SECONDS = 0.2;
const HIDDEN_X = -261;
/** Task types other than the main line. */
const BESIDES = [ManorTaskType.Branch, ManorTaskType.Daily, ManorTaskType.Week];
const LEADING: readonly ManorTaskTarget[] = [ManorTaskTarget.Build, ManorTaskTarget.Planting];

export class GameTaskIndicatorView extends XComponent {
  @bindOptional(Node) btn_taskIcon: Node | null = null;
  /** Only exists on the farm. */
  @bindOptional(Node) nd_taskBar: Node | null = null;
  @bindOptional(Node) btn_taskBarClickArea: Node | null = null;
  /** Clips the bar while it slides behind the button. */
  @bindOptional(Mask) comp_mask: Mask | null = null;
  @bindOptional(Node) btn_taskShow: Node | null = null;
  @bindOptional(Node) btn_taskHide: Node | null = null;
  /** A hand that points beginners to a reward. */
  @bindOptional(Node) nd_hand: Node | null = null;
  taskInfo: ManorTask | undefined;
  _taskBarState = true;
  private isClaiming = false;
  /** The next task shows after the player has seen the last reward. */
  private isRewarding = false;

  private get tasks() {
    return farm.player?.tasks;
  }
  private get button(): Node {
    return this.btn_taskIcon ?? this.node;
  }

  override onLoad(): void {
    this.retainer.on('REFRESH_TASK_REDPOINT', this.show, this);
    this.retainer.on('UPDATE_TASK_LIST', this.show, this);
    this.retainer.on('MANOR_CLOUDS_PARTED', this.show, this);
    onTap(this.button, () => this.openDialog(), this);
    const { btn_taskBarClickArea: area, btn_taskShow, btn_taskHide } = this;
    onTap(area, () => this.follow(), this);
    for (const arrow of [btn_taskShow, btn_taskHide]) onTap(arrow, this.slide, this);
  }

  override start(): void {
    if (SwitchControl.isReviewed) {
      this.node.active = false;
      return;
    }
    NodeTool.setActivity(this.btn_taskShow, false);
    if (this.comp_mask) this.comp_mask.enabled = false;
    this.show();
    this.echo(() => this.mark());
    // Hidden on visited farms.
    if (this.nd_taskBar) this.echo(() => (this.node.active = !farm.manor?.accessPlayer));
  }

  private show(): void {
    if (SwitchControl.isReviewed) return;
    this.taskInfo = this.tasks?.screeningTaskForCondition()[0];
    this.tasks?.getFirstTaskState();
    this.mark();
    const { taskInfo: task, nd_taskBar: bar } = this;
    if (bar) bar.active = Boolean(task);
    if (!task) return;
    if (bar) {
      const progress = task.maxCount > 0 ? `(${Math.min(task.progress, task.maxCount)}/${task.maxCount})` : '';
      NodeTool.setLabel(bar.getChildByName('lbl_taskDetail'), `${task.desc}${progress}`);
      NodeTool.setActivity(bar.getChildByName('light'), task.isReady);
    }
    // No conversation or guide while clouds cover the map.
    if (!this.isRewarding && !(bar && farm.map?.view?.isClouded)) this.talk(task);
  }

  /** Starts the task's conversation with the butler, or its guide. */
  private talk({ taskId, row }: ManorTask): void {
    const { tasks } = this;
    const talked = storage.get('conversation');
    if (row.dialogue === NO_TALK) {
      if (talked.taskId !== -1) tasks!.conversation = taskId;
      this.askGuide(taskId);
      return;
    }
    tasks!.conversation = taskId;
    storage.set('conversation', { ...talked, taskId });
    if (!heard().includes(taskId)) void skipManager.skip(SkipID.ConversationsDialog, { taskId, call: hideFarmBars });
    // The page was reloaded during the conversation, so the guide that follows it is still missing.
    else if (!apc.ConversationsDialog || !ui.get(apc.ConversationsDialog)) this.askGuide(taskId);
  }

  private askGuide(taskId: number): void {
    events.emit('MANORNOVICE_CHECK_GUIDE', OF_A_TASK, taskId, { checkIsUpLevel: Boolean(farm.player?.levelData) });
  }

  // ---- red points and hints

  private isWaiting(): boolean {
    return this.taskInfo?.isReady === true || this.tasks!.countReady(BESIDES) > 0;
  }

  private mark(): void {
    if (!this.tasks) return;
    const { daily, week } = this.tasks.flowerRewardTips;
    const hasFlowers = game.PFID === ChannelType.Ksong && (daily || week) && SwitchControl.isHaveFlower;
    const isWaiting = this.isWaiting();
    NodeTool.setActivity(this.nd_hand, this.isPointedAt());
    for (const name of ['redPoint', 'red_point'])
      NodeTool.setActivity(this.button.getChildByName(name), isWaiting && !hasFlowers);
    NodeTool.setActivity(this.button.getChildByName('red_tips_flowers'), hasFlowers);
  }

  /**
   * True if the hand should point at the task: a beginner has a reward to claim, or, on the farm, a building or crop task.
   */
  private isPointedAt(): boolean {
    const { taskInfo: task, nd_taskBar: bar } = this;
    // Read before the returns below, so that the effect always follows the fields.
    const canHarvest = task !== undefined && canFarm(task);
    if (!task || this.tasks!.guideOPen || !farm.player?.isBeginner) return false;
    const { skipType } = task.row;
    const leads = skipType === ManorTaskTarget.collect ? canHarvest : LEADING.includes(skipType);
    return task.isReady || (bar !== null && leads);
  }

  // ---- taps

  private async openDialog(): Promise<void> {
    const loaded = await this.tasks!.commandTasks();
    if (loaded.ok) await skipManager.skip(SkipID.TaskDialog);
    else toast.show(String(loaded.err));
  }

  private async follow(): Promise<void> {
    const { taskInfo: task, tasks } = this;
    if (!task || !tasks || task.state === ETaskState.DONE || this.isClaiming) return;
    if (task.progress < task.maxCount) {
      if (farm.manor?.guideHelper.checkIsNeedGuide(OF_A_TASK, task.taskId)) return;
      const gone = await tasks.taskJump({ tId: task.taskId });
      if (!gone.ok) toast.show(String(gone.err));
      return;
    }
    this.isClaiming = this.isRewarding = true;
    const claimed = await tasks.commandReward(task.taskId, task.taskType);
    this.isClaiming = false;
    const propInfo = claimed.ok ? (claimed.value ?? []) : [];
    if (!claimed.ok && claimed.code === NO_ROOM) askForRoom(claimed.err);
    else if (!claimed.ok) toast.show(claimed.err);
    if (propInfo.length === 0) {
      this.goOn();
      return;
    }
    if (game.SCENE !== Scene.Farm) events.emit('TASKUPDATE_FRESH_UI');
    // Waits until the dialog has closed, so that a new level shows before the next task.
    const callBack = (): void => this.scheduleOnce(() => this.goOn());
    ManorRewardDialog.showUI({ propInfo, dialogData: { callBack: { callBack } } });
  }

  private goOn(): void {
    this.isRewarding = false;
    this.show();
  }

  private slide(): void {
    const bar = this.nd_taskBar!;
    this._taskBarState = !this._taskBarState;
    const isIn = this._taskBarState;
    stopTweens(bar);
    const show = (): void => {
      NodeTool.setActivity(this.btn_taskShow, !isIn);
      NodeTool.setActivity(this.btn_taskHide, isIn);
    };
    if (isIn) show();
    this.comp_mask!.enabled = true;
    tween(bar)
      .to(SLIDE_SECONDS, { x: isIn ? 0 : HIDDEN_X })
      .call(() => {
        show();
        this.comp_mask!.enabled = !isIn;
      })
      .start();
  }
}

const hideFarmBars = (): void => farm.scene?.hideUI();

/** Tasks whose conversation has already played on this device. */
const heard = (): readonly number[] => storage.get(user.manorGuideNpckey) ?? [];
