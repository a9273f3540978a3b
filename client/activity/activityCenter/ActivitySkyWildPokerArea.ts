import { bind, Label, Node } from '#engine';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { Rules_Dialog } from '../rulesDialog/Rules_Dialog.ts';
import { ActivitySkyWildPokerItem, TaskKind } from './ActivitySkyWildPokerItem.ts';
import { dateText } from './dates.ts';

declare global {
  interface HubEvents {
    /** A reward of the event was claimed. */
    UPDATE_SKY_WILD_POKER_DATA_REDOPINT: [claimed: { taskId: number; state: number }];
  }
}

/** The month's event for games with sky and floor wild cards. */
export class ActivitySkyWildPokerArea extends XComponent {
  @bind(Node) btn_help!: Node;
  @bind(Label) lab_time!: Label;
  @bind(List) scrollView!: List;
  data: Message<'dayActivity', 'S2C_TDLZ_ACT_INFO'> | null = null;

  override onLoad(): void {
    this.retainer.on('UPDATE_SKY_WILD_POKER_DATA', this.onProgress, this);
    this.retainer.on('UPDATE_SKY_WILD_POKER_DATA_REDOPINT', this.onClaimed, this);
    onTap(this.btn_help, this.onHelp, this);
    onNewDay(this, () => this.node.activeInHierarchy && this.onOpen());
  }

  async onOpen(): Promise<void> {
    void Dot.pickDot(DotData.dotName.skyWildPoker_exposure);
    const data = await socketSend.getSkyWildPokerAreaData();
    if (!this.isValid) return;
    if (!data) {
      toast.show('数据更新失败');
      return;
    }
    this.scrollView.numItems = 0;
    this.data = data;
    this.sort();
    this.showTasks();
    this.lab_time.string = `${dateText(data.startTime)} - ${dateText(data.endTime)}`;
  }

  private sort(): void {
    this.data!.tActTask.sort((a, b) => a.state - b.state);
  }

  /** Tasks to share are only shown if ads are switched off. */
  private showTasks(): void {
    const data = this.data!;
    if (!SwitchControl.hideAllAdvert) data.tActTask = data.tActTask.filter(({ type }) => type !== TaskKind.Share);
    this.scrollView.numItems = data.tActTask.length;
  }

  onItemRender(row: Node, index: number): void {
    row.getComponent(ActivitySkyWildPokerItem)!.initData(this.data!.tActTask[index]!);
  }

  private onProgress({ tActTask }: Message<'dayActivity', 'S2C_TDLZ_ACT_PROGRESS'>): void {
    if (!this.data) return;
    for (const { taskID, count, targetVal } of tActTask) {
      const task = this.data.tActTask.find((one) => one.taskID === taskID);
      if (task) task.count = Math.min(count, targetVal);
    }
    this.updateRedPoint();
    this.showTasks();
  }

  private onClaimed({ taskId, state }: { taskId: number; state: number }): void {
    const task = this.data?.tActTask.find(({ taskID }) => taskID === taskId);
    if (!task) return;
    task.state = state;
    this.sort();
    this.showTasks();
    this.updateRedPoint();
  }

  private updateRedPoint(): void {
    const hasOpen = this.data!.tActTask.some(({ count, targetVal, state }) => count >= targetVal && state === 0);
    redDotCfg.skyWildPokerRedState = hasOpen ? 1 : 0;
    events.emit('S2C_ACTIV_REDDOT_TIP');
  }

  private onHelp(): void {
    void ui.waitsOpen(Rules_Dialog, { actType: 'skyWildPoker' });
  }
}
