import { bind, bindAll, Label, type Node, Node as NodeType, ProgressBar } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { showRewards } from '../shared/showRewards.ts';
import type { LadderRow } from './ActivityArea.ts';
import { StepKind } from './stepKinds.ts';

export type LadderReward = Message<'dayActivity', 'S2C_RECHARGE_REWARD'>;

/** The items behind the server's types of main rewards. */
export const ITEMS: Readonly<Record<number, number>> = { 1: 50, 2: 58, 3: 71, 4: 72, 5: 59 };

/** Widths of two pictures side by side, and of a single one. */
const EACH_WIDTH = 62;
const ONE_WIDTH = 80;
const FIRST_X = { one: -330, two: -366 };

const SPENDING = ['', '每日消费', '累计消费', '每消费'];

function titleOf({ taskType, taskId, maxPro }: LadderRow): string {
  switch (taskType) {
    case StepKind.PaidEver:
      return `累计充值${maxPro}元`;
    case StepKind.PaidInActivity:
      return `活动期间，累计充值${maxPro}元`;
    case StepKind.PaidInDay:
      return `活动期间，每日充值${maxPro}元`;
    default:
      return SPENDING[taskId] ? `活动期间，${SPENDING[taskId]}${maxPro}钻石` : '';
  }
}

const rewardText = ({ reward }: LadderRow): string =>
  reward
    .map(({ id, cnt, type }) => {
      const name = warehouseConfigTable.get(id)?.name ?? ConfigMgr.getConfigInfo(type, id).name ?? '';
      return `${name}x${calcValueZh(cnt)}`;
    })
    .join('+');

export function showClaimed({ rewards, type, count }: LadderReward): void {
  const received = rewards.map(({ id, cnt, type: kind }) => ({ id, num: cnt, type: kind }));
  showRewards('活动奖励', received.length > 0 ? received : [{ id: ITEMS[type] ?? 0, num: count }]);
}

function askForReward({ id, taskId, taskType }: LadderRow): Promise<LadderReward | null> {
  switch (taskType) {
    case StepKind.PaidEver:
      return socketSend.getAccrualRew(id);
    case StepKind.PaidInActivity:
      return socketSend.getActAccrualRew(id);
    case StepKind.PaidInDay:
      return socketSend.getDayActAccrualRew(id);
    default:
      return socketSend.getDayCousumeRew(id, taskId);
  }
}

/** One step of a ladder. */
export class ActivityItem extends ListItem {
  @bindAll(NodeType) node_icon!: Node[];
  @bind(Button) btn_get!: Button;
  @bind(NodeType) node_comp!: Node;
  @bind(Label) lab_title!: Label;
  @bind(Label) lab_num!: Label;
  @bind(ProgressBar) node_progress!: ProgressBar;
  @bind(Label) lab_pro!: Label;
  @bind(NodeType) lbl_symbol!: Node;
  data: LadderRow | null = null;

  override onLoad(): void {
    onTap(this.btn_get.node, () => this.onGet(), this);
  }

  initData(row: LadderRow): void {
    this.data = row;
    const { curPro, maxPro, state, reward } = row;
    this.lab_title.string = titleOf(row);
    this.lab_num.string = rewardText(row);
    this.lbl_symbol.active = this.node_icon[1]!.active = reward.length > 1;
    this.node_icon[0]!.x = reward.length > 1 ? FIRST_X.two : FIRST_X.one;
    this.node_icon.forEach((icon, index) => void this.drawIcon(icon, index, row));
    this.node_comp.active = state === 1;
    this.btn_get.node.active = state !== 1;
    this.btn_get.disable = curPro < maxPro;
    this.lab_pro.string = `${Math.min(curPro, maxPro)}/${maxPro}`;
    this.node_progress.progress = curPro / maxPro;
  }

  private async drawIcon(icon: Node, index: number, row: LadderRow): Promise<void> {
    const reward = row.reward[index];
    if (!reward) return;
    const picture = await ModLoadAsset.loadRes(reward.id, this.retainer, '', reward.type);
    if (!this.isValid || this.data !== row || !picture) return;
    NodeTool.setSpriteFrame(icon, picture);
    icon.scale = (row.reward.length > 1 ? EACH_WIDTH : ONE_WIDTH) / icon.width;
  }

  /** Claims the step's reward. The open page shows it; if the page has closed meanwhile, this does. */
  private async onGet(): Promise<void> {
    const { data } = this;
    if (!data || data.curPro < data.maxPro) return;
    const page = ui.layerOf(this.node);
    const reward = await ask(this, () => askForReward(data), {}, { silence: '', late: true });
    if (reward && page && !page.isValid) showClaimed(reward);
  }
}
