import { bind, bindAll, Label, type Node, Node as NodeType } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind, RewardStatus } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { Rules_Dialog } from '../rulesDialog/Rules_Dialog.ts';
import { ActivitySpringWalfareTaskItem } from './ActivitySpringWalfareTaskItem.ts';
import { monthText } from './dates.ts';
import { wearIt } from './wearIt.ts';

const SCALE = 0.6;
const REPORTED = '新春福利';

/** The new-year gift. One of several tasks earns it. */
export class ActivitySpringWalfare extends XComponent {
  @bind(NodeType) btn_rules!: Node;
  @bind(Button) btn_getReward!: Button;
  @bind(Label) lbl_actTime!: Label;
  @bindAll(ActivitySpringWalfareTaskItem) nd_taskArea!: ActivitySpringWalfareTaskItem[];
  @bind(NodeType, 'nd_rewardArea/bg_rewardBg/nd_rewardIcon') nd_rewardIcon!: Node;
  @bind(NodeType, 'nd_rewardArea/bg_rewardBg/nd_pokerface') nd_pokerface!: Node;
  @bind(Label, 'nd_rewardArea/bg_rewardBg/lbl_rewardName') lbl_rewardName!: Label;
  @bind(NodeType, 'nd_rewardArea/icon_got') icon_got!: Node;
  _initReward: WebPayload<'springWelfare init'> | null = null;

  override onLoad(): void {
    onTap(this.btn_rules, this.onRules, this);
    onTap(this.btn_getReward.node, () => this.claim(), this);
    onNewDay(this, () => this.node.activeInHierarchy && this.load());
  }

  async init(): Promise<void> {
    void Dot.pickDot(DotData.dotName.springWalfare_exposure);
    const { activity_click, activity_exposure } = BiReportName.reportName;
    BiReportMgr.replaceTipsReport({
      rData: activity_click,
      tipStr: [REPORTED],
      reportMode: BiReportMgr.reportMode.next,
    });
    BiReportMgr.replaceTipsReport({ rData: activity_exposure, tipStr: [REPORTED] });
    await this.load();
  }

  private async load(): Promise<void> {
    const state = await readWeb(this, () => httpSend.springWelfareInit());
    if (!state) return;
    this._initReward = state;
    const [start, end] = state.timeBet;
    this.lbl_actTime.string = `${monthText(start)}日-${monthText(end)}日`;
    this.nd_taskArea.forEach((row, index) => {
      const task = state.task[index];
      row.node.active = task !== undefined;
      if (!task) return;
      row.initTask(task.tips, task.finish >= task.num);
      row.initProgress(task.num, task.finish);
    });
    const [reward] = state.reward;
    if (reward) void this.showReward(reward);
    this.showStatus();
  }

  private showStatus(): void {
    const { status } = this._initReward!;
    this.btn_getReward.node.active = status !== RewardStatus.Claimed;
    this.btn_getReward.disable = status !== RewardStatus.Claimable;
    this.icon_got.active = status === RewardStatus.Claimed;
  }

  /** A card face is shown on a plain card. */
  private async showReward({ type, tid }: { type: number; tid: number }): Promise<void> {
    const { name = '', url } = ConfigMgr.getConfigInfo(type, tid);
    this.lbl_rewardName.string = name;
    const picture = await ModLoadAsset.loadGather(type, url, this.retainer);
    const plain = type === GoodKind.PokerFace ? await ModLoadAsset.loadRes(0, this.retainer, '', type) : null;
    if (!this.isValid) return;
    NodeTool.setSpriteFrame(this.nd_pokerface, plain);
    NodeTool.setSpriteFrame(this.nd_rewardIcon, type === GoodKind.PokerFace && tid === 0 ? null : picture);
    this.nd_pokerface.scale = this.nd_rewardIcon.scale = SCALE;
  }

  private async claim(): Promise<void> {
    const state = this._initReward;
    if (state?.status !== RewardStatus.Claimable) return;
    const rewards = await ask(this, () => httpSend.springWelfareGetReward(), {}, { late: true });
    if (!rewards) return;
    const isToWear = rewards.every(({ type }) => type !== GoodKind.Item);
    ManorRewardDialog.showUI({
      propInfo: rewards.map(({ tid, num, type = 0 }) => ({ id: tid, num, type })),
      dialogData: {
        title: '新春福利奖励',
        btnType: isToWear ? BtnType.USING : BtnType.COMMON,
        callBack: { useFunc: wearIt() },
      },
    });
    state.status = RewardStatus.Claimed;
    if (this.isValid) this.showStatus();
  }

  private onRules(): void {
    void ui.waitsOpen(Rules_Dialog, { actType: 'springWalfare' });
  }
}
