import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { playDraw } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { RealTimeMgr } from '#client/src/common/realTimeMgr/RealTimeMgr.ts';
import { watchVideo } from '#client/src/common/watchVideo.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { blink, runLight, show } from '../shared/lightRun.ts';
import { fillRules, oddsOf } from './bagRules.ts';
import type { BagDraw, OpenedBag } from './DailyGiveAwayDialog.ts';
import { DailyGiveAwayRewardRulesDialog } from './DailyGiveAwayRewardRulesDialog.ts';
import { showBeans } from './showBeans.ts';

const SILVER = 2;
const DAILY_VIDEO = 1;

/** The silver bag: a light runs around a ring of multipliers. */
export class DailyGiveAwaySilverRewardDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].dailyGiveAway.prefab.dailyGiveAwaySilverRewardDialog;

  declare extra: BagDraw;

  @bind(Node) nd_prop!: Node;
  @bind(Node) btn_lottery!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_rule!: Node;
  IsRunningStatus = false;
  curLightIdx = 0;
  _isNeedToChangeTv = false;
  readonly rulesTxt = [
    '1、累积领取{ZWF}次铜钱袋后参与百万转盘玩法',
    '2、根据转盘获得的倍数，来决定您获得的最终金额。',
    '3、最终可得金额计算方式=初始金额*转盘倍数。',
    '4、初始金额为{ZWF}游戏豆。',
    '5、抽奖概率公示如下:',
  ];

  private get draw(): BagDraw {
    return this.extra;
  }

  private get lights(): Node[] {
    return this.nd_prop.children.map((cell) => cell.getChildByName('bg_item_reward')!);
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_rule, this.onClickRules, this);
    onTap(this.btn_lottery, () => this.onClickLottery(), this);
    this.fill();
  }

  private fill(): void {
    const { initData } = this.draw;
    initData.lotteryList.sort((a, b) => a.multiplier - b.multiplier);
    this.lights.forEach((light, index) => (light.active = index === 0));
    this.nd_prop.children.forEach((cell, index) => {
      const entry = initData.lotteryList[index];
      if (!entry || entry.rate === 0) return;
      for (const look of cell.children) NodeTool.setLabel(look.children[0], `${entry.multiplier}倍`);
    });
    NodeTool.setLabel(this.btn_lottery.getChildByName('lbl_base'), `底注:${calcValueZh(initData.base)}游戏豆`);
    this.showVideoMark(false);
  }

  override onOpen(): void {
    if (!this.draw.isTv) return;
    this.setUsable(false);
    void this.openBag();
  }

  private setUsable(isUsable: boolean): void {
    this.btn_lottery.getComponent(Button)!.disable = !isUsable;
  }

  private showVideoMark(isShown: boolean): void {
    NodeTool.setActivity(this.btn_lottery.children[1], isShown);
  }

  private async onClickLottery(): Promise<void> {
    if (this.IsRunningStatus) {
      toast.show('正在抽奖！');
      return;
    }
    BiReportMgr.reportEvent(BiReportName.reportName.dailyGiveAway_silverReward_click);
    if (this._isNeedToChangeTv && !(await this.playVideo())) return;
    await this.openBag();
  }

  private async playVideo(): Promise<boolean> {
    if (this.draw.initData.videoTime < RealTimeMgr.ins.clientTime) {
      toast.show('已超过限定时间');
      return false;
    }
    const way = await watchVideo(() => void Dot.pickDot(DotData.dotName.multiple_lottery_click_video));
    if (way !== null) void dotDateTaskDo(way, DAILY_VIDEO);
    return way !== null;
  }

  private async openBag(): Promise<void> {
    if (this.IsRunningStatus) return;
    playDraw();
    this.setRunning(true);
    const opened = await this.draw.parentContext.onGetReward(SILVER);
    if (!this.isValid) return;
    if (!opened) {
      this.setUsable(true);
      this.setRunning(false);
      return;
    }
    await this.showDraw(opened);
  }

  private setRunning(isRunning: boolean): void {
    this.IsRunningStatus = this.isLock = isRunning;
  }

  private async showDraw({ bagLotteryList, coin }: OpenedBag): Promise<void> {
    const { lights } = this;
    const { lotteryList } = this.draw.initData;
    const drawn = bagLotteryList[0]?.multiplier;
    const target = Math.max(
      0,
      lotteryList.findIndex(({ multiplier }) => multiplier === drawn),
    );
    show(lights[this.curLightIdx]!);
    await runLight(this.nd_prop, lights, this.curLightIdx, target);
    this.curLightIdx = target;
    await blink(lights[target]!);
    // If the shop is open, no reward dialog is shown. The player already has the beans.
    if (!apc.gameShop?.isOpened) showBeans('银钱袋奖励', coin);
    this.setRunning(false);
    this.setUsable(false);
    await this.offerVideo();
  }

  private async offerVideo(): Promise<void> {
    const { parentContext, initData, isTv } = this.draw;
    await parentContext.init();
    if (!this.isValid) return;
    initData.videoTime = parentContext.simulationData[1].initData!.videoTime;
    this._isNeedToChangeTv = !isTv && initData.videoTime > RealTimeMgr.ins.clientTime;
    this.showVideoMark(this._isNeedToChangeTv);
    this.setUsable(this._isNeedToChangeTv);
  }

  private onClickRules(): void {
    const { initData } = this.draw;
    const probability = oddsOf(initData);
    const lines = fillRules(this.rulesTxt, initData).map((info, pos) => ({ pos, info }));
    const rulesInfo = [...lines, { pos: lines.length, info: probability }];
    void ui.waitsOpen(DailyGiveAwayRewardRulesDialog, { rulesInfo });
  }
}
