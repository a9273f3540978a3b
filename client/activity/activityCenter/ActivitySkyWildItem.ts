import { bind, type Node, Node as NodeType } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { RewardStatus } from '#protocol/numbers.ts';
import type { Task } from '#protocol/webApi.ts';
import { showRewards } from '../shared/showRewards.ts';
import { SkyRewardItem } from './SkyRewardItem.ts';
import { TaskRowItem } from './TaskRowItem.ts';

/** A task for games with sky and floor wild cards. */
export class ActivitySkyWildItem extends TaskRowItem {
  @bind(NodeType) btn_get!: Node;
  @bind(NodeType) btn_noget!: Node;
  @bind(NodeType) node_finish!: Node;
  data: Task | null = null;

  override onLoad(): void {
    onTap(this.btn_get, () => this.claim(), this);
  }

  initData(task: Task): void {
    this.data = task;
    this.showButtons();
    this.showProgress(task.tips, task.finish, task.num);
    this.showRewards(task.reward, (cell, reward) => cell.getComponent(SkyRewardItem)!.initData(reward));
  }

  private showButtons(): void {
    const { status } = this.data!;
    this.btn_noget.active = status === RewardStatus.None;
    this.btn_get.active = status === RewardStatus.Claimable;
    this.node_finish.active = status === RewardStatus.Claimed;
  }

  /** When the reply arrives, the row may show another task. */
  private async claim(): Promise<void> {
    const task = this.data;
    const gains = task && (await ask(this, () => httpSend.getSkyWildReward(task.id), {}, { late: true }));
    if (!gains) return;
    task.status = RewardStatus.Claimed;
    if (this.isValid) this.showButtons();
    user.redPointStatus.laiziTaskCount--;
    const rewards = gains.map(({ rtp, tid, num }) => ({ id: calculateUnitID(rtp, tid), num }));
    showRewards('获得道具', rewards);
    events.emit('S2C_ACTIV_REDDOT_TIP');
  }
}
