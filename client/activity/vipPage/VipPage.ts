import { bind, bindAll, Label, Node, type SpriteFrame, Toggle } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { AppSpecialFunc } from '#client/src/framework/app/AppSpecialFunc.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { RewardStatus } from '#protocol/numbers.ts';
import type { VipCard } from '#protocol/webApi.ts';
import { loadBenefit } from '../shared/loadBenefit.ts';
import { showRewards } from '../shared/showRewards.ts';

/** Membership levels, in the order of the tabs. */
enum Tag {
  FREE,
  GOLD,
  Diamond,
}

const NAMES = ['体验VIP', '黄金VIP', '钻石VIP'];
const SCENE = 'VIP';
/** The channel of the App Store's app, which sells subscriptions. */
const APPLE = 536;
const PICTURE = 56;

/** The three memberships: benefits, remaining time and purchase. */
export class VipPage extends XComponent {
  @bindAll(Toggle) nd_selectContaniner!: Toggle[];
  /** Days, hours, minutes, seconds. */
  @bindAll(Label, ['nd_dateArr/days/txt', 'nd_dateArr/hours/txt', 'nd_dateArr/minutes/txt', 'nd_dateArr/seconds/txt'])
  nd_dateArr!: Label[];
  @bind(Node) nd_logo!: Node;
  /** By tab. */
  spf_logoArr: SpriteFrame[] = [];
  @bind(Label) txt_surplusTime!: Label;
  @bind(List) sv_vipFun!: List;
  @bind(List) privilegeFun!: List;
  @bind(Node) btn_getReward!: Node;
  @bind(Label) getBean!: Label;
  @bind(Node) btn_buy!: Node;
  @bind(Node) btn_continue!: Node;
  @bind(Node) btn_servers!: Node;

  _nowSelect = -1;
  _vipDataMap = new Map<Tag, { endTime: number; vData: VipCard }>();
  _isHaveFree = false;
  _comServiceFun: (() => void) | null = null;

  private get record(): VipCard | undefined {
    return this._vipDataMap.get(this._nowSelect)?.vData;
  }

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_getReward, () => this.getReward(), this);
    onTap(this.btn_buy, () => this.record && this.buy(this.record), this);
    onTap(this.btn_continue, () => this.record && this.buy(this.record.continueMonth), this);
    onTap(this.btn_servers, () => this._comServiceFun?.(), this);
    for (const button of [this.btn_getReward, this.btn_buy, this.btn_continue]) button.active = false;
    onNewDay(this, () => this.initVipData());
  }

  /** `showAgreement` opens the terms of the subscription. */
  onOpen(showAgreement?: () => void): void {
    this._comServiceFun = showAgreement ?? AppSpecialFunc.openAutoPay;
    void this.initVipData(true);
  }

  async initVipData(isOpening = false): Promise<void> {
    const cards = await readWeb(this, () => httpSend.initVipNew());
    if (!cards || !this.node.activeInHierarchy) return;
    for (const vData of cards) {
      this._vipDataMap.set(vData.vlevel, { endTime: serverNow() + 1000 * vData.surplus, vData });
    }
    const { isNewApp, hideAllAdvert } = SwitchControl;
    this._isHaveFree = this._vipDataMap.has(Tag.FREE) && !isNewApp && !hideAllAdvert;
    this.nd_selectContaniner[Tag.FREE]!.node.active = this._isHaveFree;
    const running = cards.filter(({ surplus }) => surplus > 0).map(({ vlevel }) => vlevel);
    if (running.length > 0) user.uvip = Math.max(...running);
    const first = this._nowSelect >= 0 ? this._nowSelect : this._isHaveFree ? Tag.FREE : Tag.GOLD;
    this.select(isOpening && user.uvip >= 0 ? user.uvip : first);
    if (isOpening && this.btn_getReward.active) BiReportMgr.reportVideo(SCENE, 1);
  }

  onTab(_toggle: Toggle, data: string): void {
    if (Number(data) === this._nowSelect) return;
    playClickAudio();
    this.select(Number(data));
  }

  private select(tag: Tag): void {
    this._nowSelect = tag;
    this.nd_selectContaniner[tag]!.isChecked = true;
    this.txt_surplusTime.string = `${NAMES[tag]}剩余时间:`;
    NodeTool.setSpriteFrame(this.nd_logo, this.spf_logoArr[tag] ?? null);
    this.unschedule(this.countDown);
    this.schedule(this.countDown, 1);
    this.countDown();
    this.sv_vipFun.numItems = this.record?.tips.length ?? 0;
    this.privilegeFun.numItems = this.record?.icon.length ?? 0;
    this.showButtons();
  }

  private readonly countDown = (): void => {
    const end = this._vipDataMap.get(this._nowSelect)?.endTime ?? 0;
    const left = Math.max(0, Math.floor((end - serverNow()) / 1000));
    const parts = [Math.floor(left / 86_400), Math.floor(left / 3600) % 24, Math.floor(left / 60) % 60, left % 60];
    this.nd_dateArr.forEach((label, index) => (label.string = String(parts[index])));
    if (left === 0) this.unschedule(this.countDown);
  };

  onTip(row: Node, index: number): void {
    NodeTool.setRichText(row.getChildByName('write'), this.record!.tips[index]!);
  }

  onBenefit(cell: Node, index: number): void {
    const { icon, text } = this.record!.icon[index]!;
    NodeTool.setRichText(cell.getChildByName('write'), text);
    void showPicture(cell.getChildByName('icon')!, loadBenefit(icon, this.retainer), PICTURE);
  }

  // ---- buttons

  private showButtons(): void {
    const { record } = this;
    const isFree = this._nowSelect === Tag.FREE;
    const isClaimable = record?.status === RewardStatus.Claimable;
    const isTrial = isFree && record?.status === RewardStatus.None;
    this.btn_getReward.active = isClaimable || isTrial;
    NodeTool.setLabel(this.btn_getReward.getChildByName('label'), isTrial ? '分享免费领' : '领取奖励');
    this.getBean.node.active = isClaimable && !isFree;
    this.getBean.string = `今日领取${calcValueZh(record?.reward[0]?.num ?? 0)}豆`;
    this.btn_buy.active = Boolean(record) && !isFree && !isClaimable;
    this.btn_continue.active = this.btn_buy.active && isThisPfid([APPLE]);
    if (!record) return;
    NodeTool.setLabel(this.btn_buy.getChildByName('price'), `价格:${record.use}元/月`);
    NodeTool.setLabel(this.btn_continue.getChildByName('price'), `价格:${record.continueMonth.use}元/月`);
  }

  private async getReward(): Promise<void> {
    if (!this.record) return;
    if (this.record.status === RewardStatus.None) {
      this.shareForTrial();
      return;
    }
    const { record } = this;
    const gains = await ask(this, () => httpSend.vipReward(record.vlevel), {}, { late: true });
    if (!gains) return;
    showRewards(
      'vip领取奖励',
      gains.map(({ rtp, tid, num }) => ({ id: calculateUnitID(rtp, tid), num })),
    );
    record.status = RewardStatus.Claimed;
    this.onGranted();
  }

  private shareForTrial(): void {
    BiReportMgr.reportVideo(SCENE, 2, '', ReportMode.next);
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
    ShareExtensions.share({ title, imageUrl }, (isShared) => {
      if (isShared) void this.beginTrial();
    });
    BiReportMgr.reportVideo(SCENE, 3);
  }

  private async beginTrial(): Promise<void> {
    BiReportMgr.reportVideo(SCENE, 4);
    if (await ask(this, () => httpSend.freeVip())) this.onGranted();
  }

  private onGranted(): void {
    toast.show('领取成功');
    user.redPointStatus.vipReward = 0;
    events.emit('UPDATE_VIP_INFO');
    if (!this.isValid) return;
    if (this._nowSelect === Tag.FREE) void this.initVipData();
    else this.showButtons();
  }

  private buy({ use, id, applecfg }: { use: number; id: number; applecfg: string }): void {
    BiReportMgr.reportPay(NAMES[this._nowSelect]!, use);
    const sucCb = (): void => {
      flyCoin2.showFly(CoinType.Coin);
      events.emit('SHOP_UPDATE_VIP');
      if (this.isValid) void this.initVipData();
    };
    GamePayUtil.startPay({ use, id: Number(id), applecfg, sucCb });
  }
}
