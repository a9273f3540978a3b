import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { DAY_SECONDS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { BonusTag, withBonus } from '#client/src/common/BonusTag.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { showGood } from '#client/src/common/showGood.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { WebPayload } from '#protocol/webApi.ts';

declare global {
  interface Doors {
    FlashSaleDialog?: typeof FlashSaleDialog;
  }
}

const REPORT = { tipStr: ['限量抢购'] };
const report = BiReportName.reportName;

/** A cheap pack per day, in limited number. */
export class FlashSaleDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].flashSaleDialog.prefab.flashSaleDialog;
  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_residue!: Label;
  @bind(Node) btn_buy!: Node;
  @bind(Label) lbl_price!: Label;
  @bind(Label) lbl_beanNum!: Label;
  @bind(BonusTag) tags!: BonusTag;
  @bind(List) rewardList!: List;
  data: WebPayload<'vizShop limitSale'> | null = null;

  private get items(): { id: number; num: number; expire: number }[] {
    return this.data?.info.reward.filter(({ id }) => id !== WarehouseID.Bean) ?? [];
  }

  override async onAsync(): Promise<void> {
    this.data = (await readWeb(this, () => httpSend.getFlashSaleData())) ?? this.data;
  }

  override onInit(): void {
    BiReportMgr.replaceTipsReport({ rData: report.viz_FlashSale_exposure, ...REPORT });
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_buy, this.buy, this);
    onNewDay(this, () => this.renew());
    this.fill();
  }

  private async renew(): Promise<void> {
    await this.onAsync();
    if (this.isValid) this.fill();
  }

  private fill(): void {
    this.tags.show(this.data?.add);
    this.rewardList.numItems = this.items.length;
    if (!this.data) return;
    const { surplus, info } = this.data;
    this.lbl_residue.string = calcValueZh(surplus);
    this.lbl_beanNum.string = calcValueZh(info.reward.find(({ id }) => id === WarehouseID.Bean)?.num ?? 0);
    this.showState();
  }

  onReward(cell: Node, index: number): void {
    const { id, num, expire } = this.items[index]!;
    const amount = expire > 0 ? `${expire / DAY_SECONDS}天` : `x${calcValueZh(num)}`;
    NodeTool.setLabel(cell.getChildByName('label'), amount);
    showGood(cell.getChildByName('icon')!, { id }, this.retainer, 70);
  }

  private get refusal(): string {
    if (!this.data) return '';
    if (this.data.surplus <= 0) return '今日已售完!';
    return this.data.status === 1 ? '明日再来!' : '';
  }

  private showState(): void {
    const { refusal } = this;
    const { originPrice, price } = this.data!.info;
    this.lbl_price.node.active = !refusal;
    this.lbl_price.string = `原价${originPrice}元`;
    NodeTool.setLabel(this.btn_buy.getChildByName('label'), refusal || `${price}元抢购`);
    Gray.show(this.btn_buy, refusal !== '');
  }

  private buy(): void {
    const { data, refusal } = this;
    if (!data) return;
    if (refusal) {
      toast.show(refusal);
      return;
    }
    BiReportMgr.replaceTipsReport({ rData: report.viz_FlashSalePay_click, ...REPORT });
    const { price: use, toolId: id, applecfg, reward } = data.info;
    const sucCb = (): void => {
      BiReportMgr.replaceTipsReport({ rData: report.viz_FlashSalePay_Succeed, ...REPORT });
      const propInfo = withBonus(reward, data.add);
      ManorRewardDialog.showUI({ propInfo, dialogData: { title: '限时抢购', btnType: BtnType.COMMON } });
      data.status = 1;
      ModData.dailySaleInfo.isGet = true;
      if (!this.isValid) return;
      this.showState();
      // Updates the number of packs that are left.
      void this.renew();
    };
    GamePayUtil.startPay({ use, id, applecfg, isNeedShowTips: true, buyText: '游戏豆和道具', sucCb });
  }
}

apc.defineVar('FlashSaleDialog', FlashSaleDialog);
