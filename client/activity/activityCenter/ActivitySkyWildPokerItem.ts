import { bind, type Node, Node as NodeType, type SpriteFrame } from '#engine';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { selectquickType } from '#client/src/common/mod/functions/rooms.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { CARD_FACE, type EventTask, SkyPokerRewardItem } from './SkyPokerRewardItem.ts';
import { TaskRowItem } from './TaskRowItem.ts';
import { wearIt } from './wearIt.ts';

export enum TaskKind {
  Play = 1,
  Share,
}

const SHARE_TASK = 43;
const REFUSALS: Readonly<Record<number, string>> = { 1: '未完成', 2: '不存在' };

/** A task of the event: go and play, share, or claim. */
export class ActivitySkyWildPokerItem extends TaskRowItem {
  @bind(NodeType) btn_Layer!: Node;
  @bind(NodeType) btn_get!: Node;
  @bind(NodeType) btn_go!: Node;
  @bind(NodeType) btn_share!: Node;
  /** Pictures of the claim button: available, claimed. */
  getBtnSpArr: SpriteFrame[] = [];
  data: EventTask | null = null;

  override onLoad(): void {
    onTap(this.btn_get, () => this.claim(), this);
    onTap(this.btn_go, this.goToPlay, this);
    onTap(this.btn_share, this.share, this);
  }

  initData(task: EventTask): void {
    this.data = task;
    this.refresh();
    this.showRewards(task.rewards, (cell, reward) => cell.getComponent(SkyPokerRewardItem)!.initData(reward));
  }

  private refresh(): void {
    const { type, count, targetVal, state, desc, taskID } = this.data!;
    this.showProgress(desc, count, targetVal);
    const isComplete = count >= targetVal;
    const isClaimed = state === 1;
    for (const button of this.btn_Layer.children) button.active = false;
    this.btn_go.active = !isComplete && type === TaskKind.Play;
    this.btn_share.active = !isComplete && type === TaskKind.Share;
    this.btn_get.active = isComplete;
    if (!isComplete) return;
    NodeTool.setSpriteFrame(this.btn_get, this.getBtnSpArr[isClaimed ? 1 : 0] ?? null);
    NodeTool.setActivity(this.btn_get.getChildByName('lbl_text'), !isClaimed);
    NodeTool.setActivity(this.btn_get.getChildByName('lbl_text_gray'), isClaimed);
    const names = DotData.dotName as Readonly<Record<string, (typeof DotData.dotName)['skyWildPoker_exposure']>>;
    const done = names[`SkyWildPoker_task_over_${taskID}`];
    if (!isClaimed && done) void Dot.pickDot(done);
  }

  private async claim(): Promise<void> {
    const task = this.data;
    if (!task) return;
    if (task.state === 1) {
      toast.show('已领取');
      return;
    }
    const claim = () => socketSend.getSkyWildPokerAreaReward(task.taskID);
    const reply = await ask(this, claim, REFUSALS, { late: true });
    if (!reply) return;
    task.state = 1;
    if (this.isValid) this.refresh();
    const hasFace = reply.rewards.some(({ id }) => id === CARD_FACE);
    const rewards = reply.rewards.map(({ id, cnt: num }) => ({
      id,
      num,
      type: id === CARD_FACE ? GoodKind.PokerFace : GoodKind.Item,
    }));
    const { COMMON, USING } = BtnType;
    ManorRewardDialog.showUI({
      propInfo: rewards,
      dialogData: {
        title: '天地癞子活动奖励',
        btnType: hasFace ? USING : COMMON,
        ...(hasFace && { callBack: { useFunc: wearIt(GoodKind.PokerFace) } }),
      },
    });
    events.emit('UPDATE_SKY_WILD_POKER_DATA_REDOPINT', { taskId: task.taskID, state: task.state });
  }

  private goToPlay(): void {
    ModData.nowSelectPattern = GamePattern.WILD_SKYFLOOR;
    const gameType = selectquickType(10 * GamePattern.WILD_SKYFLOOR);
    const center = ui.layerOf(this.node)!;
    ui.whenClosed(center, () => events.emit('PREPARE_TO_ROOM', { gameType, isFast: true }));
    ui.close(center);
  }

  private share(): void {
    const task = this.data!;
    const { text, path } = shareCfg.getTargetCfg({ key: 'skyWildPoker' });
    ShareExtensions.share({ title: text, imageUrl: path }, (isDone, kind) => {
      if (!isDone) return;
      void dotDateTaskDo(kind, SHARE_TASK);
      task.count++;
      if (this.isValid && this.data === task) this.refresh();
    });
  }
}
