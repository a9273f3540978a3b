import { bind, Label, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { DAY_SECONDS } from '#client/framework/shared/utils/times.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { RewardStatus } from '#protocol/numbers.ts';
import type { VipCard } from '#protocol/webApi.ts';
import { loadBenefit } from '../shared/loadBenefit.ts';
import type { PrivilegeCenterDialog } from './PrivilegeCenterDialog.ts';

declare global {
  interface ApcMembers {
    NewVipLevel: typeof NewVipLevel;
  }
}

export enum NewVipLevel {
  Week,
  Month,
  Quarter,
}
const NAMES: Readonly<Record<number, string>> = { 0: '周卡', 1: '月卡', 2: '季卡' };

/** One member card. */
export class privilegeItem extends XComponent {
  @bind(Node) nd_spread!: Node;
  @bind(Node) nd_pack!: Node;
  @bind(Node) nd_unfold!: Node;
  @bind(List) rewardList!: List;
  @bind(List) sv_reward!: List;
  @bind(Label) lbl_rightGet!: Label;
  @bind(Label) lbl_dayGet!: Label;
  @bind(Label) lbl_tips!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Node) btn_buy!: Node;
  @bind(Label, 'btn_buy/price') price!: Label;
  @bind(Label) oldPrice!: Label;
  @bind(Label) lbl_discount!: Label;
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_no!: Node;
  itemData: VipCard | null = null;
  center: PrivilegeCenterDialog | null = null;
  itemIndex = -1;
  isSpread = false;

  override onLoad(): void {
    onTap(this.nd_spread, () => this.unfold(true), this);
    onTap(this.nd_pack, () => this.unfold(false), this);
    onTap(this.btn_buy, this.onBuy, this);
    onTap(this.btn_get, () => this.claim(), this);
  }

  init(record: VipCard, center: PrivilegeCenterDialog, index: number): void {
    Object.assign(this, { itemData: record, center, itemIndex: index });
    const { rewardTips, surplus, status, use, origin, iconNew, reward } = record;
    if (Object.keys(rewardTips).length > 0) {
      this.lbl_rightGet.string = calcValueZh(rewardTips.fisrt);
      this.lbl_dayGet.string = calcValueZh(rewardTips.day);
      this.lbl_tips.string = calcValueZh(rewardTips.all);
    }
    this.lbl_time.node.parent!.active = surplus !== 0;
    this.lbl_time.string = `剩余${Math.ceil(surplus / DAY_SECONDS)}天`;
    this.btn_get.active = status === RewardStatus.Claimable;
    this.btn_no.active = status === RewardStatus.Claimed;
    this.btn_buy.active = status <= RewardStatus.Claimed;
    this.price.string = status === RewardStatus.None ? `${use}元购买` : `${use}元`;
    this.showDiscount(use, origin);
    this.rewardList.numItems = iconNew.length;
    this.sv_reward.numItems = reward.length;
    this.btn_buy.x = status === RewardStatus.None ? 0 : this.btn_get.x * -1;
  }

  private showDiscount(use: number, origin?: number): void {
    this.oldPrice.node.active = Boolean(origin);
    this.lbl_discount.node.parent!.active = Boolean(origin);
    if (!origin) return;
    this.oldPrice.string = `原价${origin}元`;
    this.lbl_discount.string = `${Math.floor((10 * use) / origin)}折`;
  }

  onRenderRewardList(cell: Node, index: number): void {
    const { icon, text } = this.itemData!.iconNew[index]!;
    NodeTool.setLabel(cell.getChildByName('name'), text);
    void showPicture(cell.getChildByName('icon')!, loadBenefit(icon, this.retainer), 46);
  }

  onRenderDayRewardList(cell: Node, index: number): void {
    const { id, num } = this.itemData!.reward[index]!;
    showGood(cell, { id, num }, this.retainer, 44);
    NodeTool.setActivity(cell.getChildByName('nd_received'), this.itemData!.status >= RewardStatus.Claimed);
  }

  private unfold(isSpread: boolean): void {
    this.isSpread = isSpread;
    this.nd_spread.active = !isSpread;
    this.nd_pack.active = isSpread;
    this.nd_unfold.active = isSpread;
    this.center?.itemPosAdaptive(this.itemIndex);
    if (isSpread) this.rewardList.numItems = this.itemData?.iconNew.length ?? 0;
  }

  private onBuy(): void {
    if (!this.itemData) return;
    const { vlevel, use, id, applecfg } = this.itemData;
    const name = NAMES[vlevel] ?? '';
    const { privallege_card_exposure_click, privallege_card_exposure_Succeed } = BiReportName.reportName;
    BiReportMgr.replaceTipsReport({ rData: privallege_card_exposure_click, tipStr: [name] });
    BiReportMgr.reportPay(name, use);
    const sucCb = async (): Promise<void> => {
      BiReportMgr.replaceTipsReport({ rData: privallege_card_exposure_Succeed, tipStr: [name] });
      flyCoin2.showFly(CoinType.Coin);
      events.emit('SHOP_UPDATE_VIP');
      await this.center?.refreshData();
      events.emit('UPDATE_VIP_INFO');
    };
    GamePayUtil.startPay({ use, id: Number(id), applecfg, sucCb });
  }

  private async claim(): Promise<void> {
    const { itemData } = this;
    if (!itemData) return;
    const reply = await ask(this, () => httpSend.vipReward(itemData.vlevel), {}, { late: true });
    if (!reply) return;
    const dialogData = { title: '会员领取奖励', btnType: BtnType.COMMON };
    ManorRewardDialog.showUI({ propInfo: reply.map(({ id, num }) => ({ id, num })), dialogData });
    await this.center?.refreshData();
    events.emit('UPDATE_VIP_INFO');
  }
}

apc.defineVar('NewVipLevel', NewVipLevel);
