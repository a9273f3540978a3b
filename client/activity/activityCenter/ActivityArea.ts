import { bind, Label, Node, type SpriteFrame } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { List } from '#client/framework/list/List.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { ActivityItem, ITEMS, type LadderReward, showClaimed } from './ActivityItem.ts';
import { dateText } from './dates.ts';
import { StepKind } from './stepKinds.ts';

/** The numbers of the three ladders (step-by-step rewards) in the activity centre. */
export enum LadderMode {
  Ever = 3,
  Recharge = 4,
  Spending = 5,
}

type PaidStep = Message<'dayActivity', 'S2C_ACCRUAL_RECHARGE'>['rechInfo'][number];
type SpentStep = Message<'dayActivity', 'S2C_ACTIV_CONSUME'>['consuInfo'][number];

/** One step of a ladder. */
export interface LadderRow {
  id: number;
  taskType: StepKind;
  /** 1 spent today, 2 spent in all, 3 per payment. */
  taskId: number;
  /** Item of the main reward, and how many. */
  type: number;
  num: number;
  curPro: number;
  maxPro: number;
  /** 1: claimed. */
  state: number;
  reward: PaidStep['rewards'];
}

interface Ladder {
  startTime: number;
  endTime: number;
  reward: LadderRow[];
}

const FLAGS = {
  [LadderMode.Ever]: 'allRechState',
  [LadderMode.Recharge]: 'rechWelState',
  [LadderMode.Spending]: 'dayCousumeState',
} as const;
const CLAIMS = [
  'S2C_ACTIVITY_REWARD',
  'S2C_ACTIV_RECHARGE_REWARD',
  'S2C_DAY_RECHARGE_REWARD',
  'S2C_ACTIV_CONSUME_REWARD',
] as const;

const common = ({ id, type, count, state, rewards }: PaidStep | SpentStep) => ({
  id,
  type: ITEMS[type] ?? 0,
  num: count,
  state,
  reward: rewards.filter(isForPlayer),
});
const paidRow =
  (taskType: StepKind) =>
  (step: PaidStep): LadderRow => ({
    ...common(step),
    taskType,
    taskId: 0,
    curPro: step.recharge,
    maxPro: step.needRecharge,
  });
const spentRow = (step: SpentStep): LadderRow => ({
  ...common(step),
  taskType: StepKind.Spent,
  taskId: step.taskID,
  curPro: step.consume,
  maxPro: step.needConsume,
});

interface FarmSkins {
  get(id: number): { gender: number } | undefined;
}

/** Farm clothes are for men or for women. */
function isForPlayer({ id }: PaidStep['rewards'][number]): boolean {
  const farmer = farm.player as { skin?: FarmSkins; gender: number } | undefined;
  const skin = farmer?.skin?.get(id);
  return !skin || skin.gender === farmer!.gender + 1;
}

export const isClaimable = ({ curPro, maxPro, state }: LadderRow): boolean => curPro >= maxPro && state === 0;

/** Step-by-step rewards for payments or spent diamonds. */
export class ActivityArea extends XComponent {
  @bind(Node) node_bgTitle!: Node;
  @bind(Label) lab_time!: Label;
  @bind(List) scrollView!: List;
  /** By mode. */
  titleSFList: SpriteFrame[] = [];
  _index = LadderMode.Ever;
  _data: Ladder = { startTime: 0, endTime: 0, reward: [] };

  override onLoad(): void {
    super.onLoad();
    onNewDay(this, () => this._initData());
  }

  async onOpen(mode: LadderMode): Promise<void> {
    this.offEvent();
    for (const claim of CLAIMS) this.retainer.on(claim, this.onReward, this);
    this._index = mode;
    NodeTool.setSpriteFrame(this.node_bgTitle, this.titleSFList[mode - LadderMode.Ever] ?? null);
    await this._initData();
  }

  offEvent(): void {
    for (const claim of CLAIMS) this.retainer.off(claim, this.onReward, this);
  }

  async _initData(): Promise<void> {
    const isLatest = newest(this, 'ladder');
    this._data = { startTime: 0, endTime: 0, reward: [] };
    this.scrollView.numItems = 0;
    const ladder = await this.fetch(this._index);
    if (!ladder || !isLatest() || !this.node.activeInHierarchy) return;
    ladder.reward.sort((a, b) => a.state - b.state);
    this._data = ladder;
    const { startTime, endTime, reward } = ladder;
    this.lab_time.string = endTime === 0 ? '活动时间：永久' : `活动时间: ${dateText(startTime)} - ${dateText(endTime)}`;
    this.scrollView.numItems = reward.length;
    // Scrolls to the first reward that can be claimed.
    this.scrollView.scrollTo(Math.max(0, reward.findIndex(isClaimable)));
    user[FLAGS[this._index]] = reward.some(isClaimable) ? 1 : 0;
    events.emit('S2C_ACTIV_REDDOT_TIP');
  }

  private async fetch(mode: LadderMode): Promise<Ladder | null> {
    if (mode === LadderMode.Ever) {
      const ever = await socketSend.getAccrualRewInfo();
      return ever && { startTime: 0, endTime: 0, reward: ever.rechInfo.map(paidRow(StepKind.PaidEver)) };
    }
    if (mode === LadderMode.Spending) {
      const spending = await socketSend.getDayCousumeRewInfo();
      const { startTime = 0, endTime = 0, consuInfo = [] } = spending ?? {};
      return { startTime, endTime, reward: consuInfo.map(spentRow) };
    }
    const activity = await socketSend.getActAccrualRewInfo();
    const day = await socketSend.getDayAccrualRewInfo();
    const { startTime = 0, endTime = 0 } = day ?? activity ?? {};
    const reward = [
      ...(activity?.rechInfo ?? []).map(paidRow(StepKind.PaidInActivity)),
      ...(day?.rechInfo ?? []).map(paidRow(StepKind.PaidInDay)),
    ];
    return reward.length > 0 ? { startTime, endTime, reward } : null;
  }

  onItemRender(row: Node, index: number): void {
    row.getComponent(ActivityItem)!.initData(this._data.reward[index]!);
  }

  private onReward(reward: LadderReward): void {
    if (reward.errCode !== 0) {
      toast.show('领取失败');
      return;
    }
    void this._initData();
    showClaimed(reward);
  }
}
