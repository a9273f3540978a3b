import { bind, bindAll, instantiate, Label, Node, type Prefab, ProgressBar, Sprite, type SpriteFrame } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { reportOffer, watchFor } from '#client/src/common/watchVideo.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { BarRun, ProgressBarAni } from '#client/src/framework/list/ProgressBarAni.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { DailyGiftDt } from '../dailyGift/DailyGiftData.ts';
import { showRewards } from '../shared/showRewards.ts';
import { freeGiftRewardItem } from './freeGiftRewardItem.ts';
import { freeGiftRuleDialog } from './freeGiftRuleDialog.ts';

const SCENE = '免费好礼';
const COOL_DOWN_MS = 5000;
const BAR_SECONDS = 0.5;
const BAR = 506;
const GRANTED = 2;
const YES = 1;

/** Each video fills a progress bar. Gifts are at some of its points. */
export class freeGiftDialog extends XComponent {
  @bind(ProgressBar) signProgress!: ProgressBar;
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_cd!: Node;
  @bind(Node) btn_rule!: Node;
  @bindAll(Sprite) nd_arr!: Sprite[];
  @bind(Node) reward_area!: Node;
  @bind(Label) lbl_cdTime!: Label;
  @bind(Label) lbl_leftCount!: Label;
  @bind(Label) lbl_curProgress!: Label;
  reward_item: Prefab | null = null;
  /** Pictures of gifts: locked, claimed. */
  node_spf: SpriteFrame[] = [];
  /** By position of the gift. */
  reward_spf: SpriteFrame[] = [];
  data: WebPayload<'freeGift init'> | null = null;
  lastProgress: number | null = null;
  isAlreadyClick = false;
  private isCounting = false;

  override onLoad(): void {
    onTap(this.btn_get, () => this._onGetReward(), this);
    onTap(this.btn_rule, this._onClickRule, this);
    onNewDay(this, () => this.initData());
  }

  async initData(isFirst = false): Promise<void> {
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.activity_exposure, tipStr: [SCENE] });
    const data = await readWeb(this, () => httpSend.initFreeGift());
    if (!data) return;
    this.data = data;
    this._checkLeftTime();
    this.initUI(isFirst);
  }

  // ---- the pause between two videos

  private get secondsLeft(): number {
    return Math.ceil((DailyGiftDt.freeGiftEndTime - serverNow()) / 1000);
  }

  /** Shows the countdown to the next video. `seconds` 0: none today. */
  private showPause(seconds: number): void {
    this.btn_get.active = false;
    this.btn_cd.active = true;
    this.lbl_cdTime.string = seconds > 0 ? `${seconds}秒后可提升` : '';
  }

  private endPause(): void {
    this.stopCounting();
    this.btn_get.active = true;
    this.btn_cd.active = false;
    this.lbl_cdTime.string = '';
  }

  private _checkLeftTime(): void {
    if (this.isCounting) return;
    if (this.secondsLeft <= 0) this.endPause();
    else if (this.data!.surplusTimes > 0) this.startCounting();
    else this.showPause(0);
  }

  private startCounting(): void {
    this.isCounting = true;
    this.showPause(this.secondsLeft);
    this.retainer.schedule(this.count, 1);
  }

  private readonly count = (): void => {
    const { secondsLeft } = this;
    if (secondsLeft > 0) this.lbl_cdTime.string = `${secondsLeft}秒后可提升`;
    else this.endPause();
  };

  private stopCounting(): void {
    this.isCounting = false;
    this.retainer.unschedule(this.count);
  }

  override onDisable(): void {
    this.stopCounting();
  }

  // ---- bar and gifts

  private initUI(isFirst: boolean): void {
    const { surplusTimes, currentRate, reward } = this.data!;
    this.lbl_leftCount.string = `（今天剩${surplusTimes}次）`;
    if (surplusTimes === 0) this.showPause(0);
    if (this.btn_get.active && isFirst) reportOffer(SCENE);
    const rate = Math.min(100, currentRate);
    this.lbl_curProgress.string = `当前进度${rate}%`;
    this._updateProgress(rate / 100);
    this.reward_area.destroyAllChildren();
    reward.forEach((gift, index) => this.placeGift(gift, index));
  }

  private placeGift({ tid, num, rate, status }: WebPayload<'freeGift init'>['reward'][number], index: number): void {
    const cell = instantiate(this.reward_item!);
    this.reward_area.addChild(cell);
    cell.x = (rate / 100) * BAR;
    cell.getComponent(freeGiftRewardItem)!.initData({
      state: status,
      iconSpf: this.reward_spf[index] ?? null,
      name: ConfigMgr.getConfigInfo(GoodKind.Item, tid).name ?? '',
      count: `x${calcCoinUnit(num, 1)}`,
    });
    const mark = this.nd_arr[index];
    if (!mark) return;
    mark.node.x = cell.x;
    mark.spriteFrame = this.node_spf[status === GRANTED ? 1 : 0] ?? null;
  }

  private _updateProgress(progress: number): void {
    const mover = this.signProgress.node.children[0]?.getComponent(ProgressBarAni);
    if (this.lastProgress && mover) mover.playProgressAni(BarRun.Straight, this.lastProgress, progress, BAR_SECONDS);
    else this.signProgress.progress = progress;
    this.lastProgress = progress;
  }

  // ---- videos

  async _onGetReward(): Promise<void> {
    const way = await watchFor(SCENE, DotDateTask.dailysign);
    const gain = way === null ? null : await ask(this, () => httpSend.getRewardFreeGift(), {}, { late: true });
    if (!gain) return;
    if (this.isValid) {
      if (!this.isCounting) this.pause();
      await this.initData();
      await sleep(BAR_SECONDS * 1000);
    }
    this.showGain(gain);
  }

  /** Begins the cool-down, unless that was the last video of the day. */
  private pause(): void {
    if (this.data!.surplusTimes === 1) {
      this.showPause(0);
      return;
    }
    DailyGiftDt.freeGiftEndTime = serverNow() + COOL_DOWN_MS;
    this.startCounting();
  }

  private showGain({ reward, reset }: WebPayload<'freeGift reward'>): void {
    if (reward.length === 0) return;
    const gifts = reward.map(({ tid, num }) => ({ id: tid, num }));
    showRewards(SCENE, gifts, () => {
      if (reset === YES) this.tellNewCycle();
    });
  }

  private tellNewCycle(): void {
    tipsUI.show({
      txt: '已领取所有奖励，将为您获取新的奖励',
      needSureClose: true,
      sureCb: () => {
        if (!this.isValid) return;
        this.lastProgress = null;
        void this.initData();
      },
      btnData: { sureActive: true },
    });
  }

  _onClickRule(): void {
    void ui.waitsOpen(freeGiftRuleDialog);
  }
}
