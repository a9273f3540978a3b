import { bind, bindAll, bindOptional, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ownedAmount } from '#client/core/data/purse.ts';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { calendarDay } from '#protocol/calendar.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { HubPage } from '../preferentialDialog/HubPage.ts';
import { preferentialPropChargeDialog } from './preferentialPropChargeDialog.ts';

type Offer = Message<'dayActivity', 'S2C_DISCOUNT_SHOP_INFO'>['goodsList'][number];

const OVER = '活动已结束';
const REFUSALS: Readonly<Record<number, string>> = { 1: OVER, 2: '资源不足', 3: '购买已达上限' };
const report = BiReportName.reportName;

/** 3.05 */
function dayOf(seconds: number): string {
  const { month, day } = calendarDay(seconds * 1000);
  return `${month}.${String(day).padStart(2, '0')}`;
}

/** Discounted props for diamonds, limited per day. */
export class preferentialPropDialog extends HubPage {
  static override PrefabRoute = R['activity-assets'].preferentialPropDialog.prefab.preferentialPropDialogNew;
  @bindOptional(Node) btn_close: Node | null = null;
  @bind(Node) btn_rule!: Node;
  @bindAll(Node, 'nd_prop') cells!: Node[];
  @bind(Label) lbl_time!: Label;
  data: Message<'dayActivity', 'S2C_DISCOUNT_SHOP_INFO'> | null = null;
  private readonly busy = new Set<Offer>();

  override onInit(): void {
    onTap(this.btn_close, this.leave, this);
    onTap(this.btn_rule, this.openRules, this);
    this.cells.forEach((cell, index) => {
      cell.active = false;
      onTap(cell, () => this.onCell(index), this);
    });
    onNewDay(this, () => this.load());
  }

  override onOpen(): void {
    if (this.isDialog) this.forPageOpen();
  }

  forPageOpen(): void {
    void this.load();
  }

  private async load(): Promise<void> {
    const reply = await ask(this, socketSend.getPreferentialPropData(), {}, { failure: OVER });
    if (!reply) return;
    this.data = reply;
    const [start = 0, end = 0] = reply.times;
    if (end <= serverSeconds()) {
      events.emit('PREFERENTIAL_PROP_HIDE');
      toast.show(OVER);
      return;
    }
    this.cells.forEach((cell, index) => this.fill(cell, reply.goodsList[index]));
    this.lbl_time.string = `${dayOf(start)}-${dayOf(end)}`;
    BiReportMgr.replaceTipsReport({ rData: report.activity_exposure, tipStr: ['特惠道具'] });
  }

  private fill(cell: Node, offer: Offer | undefined): void {
    cell.active = offer !== undefined;
    if (!offer) return;
    const { id = 0, cnt = 0 } = offer.goods[0] ?? {};
    const { name = '', url } = ConfigMgr.getConfigInfo(GoodKind.Item, id);
    const [oldPrice = 0, price = 0] = offer.price;
    NodeTool.setLabel(cell.getChildByName('lbl_name'), cnt > 1 ? `${name}x${cnt}` : name);
    NodeTool.setLabel(cell.getChildByName('lbl_limit'), `每日限购${offer.buyCounts[1]}次`);
    NodeTool.setLabel(cell.find('nd_diamond/lbl_old_price'), oldPrice);
    NodeTool.setLabel(cell.find('nd_diamond/row/lbl_price'), price);
    void showPicture(cell.getChildByName('sp_icon')!, ModLoadAsset.loadRes(id, this.retainer, url), 84);
    this.markSoldOut(cell, offer);
  }

  private markSoldOut(cell: Node, { buyCounts: [bought = 0, limit = 0] }: Offer): void {
    const isSoldOut = bought >= limit;
    Gray.show(cell, isSoldOut);
    NodeTool.setActivity(cell.getChildByName('nd_already'), isSoldOut);
  }

  private async onCell(index: number): Promise<void> {
    const offer = this.data?.goodsList[index];
    if (!offer || this.busy.has(offer)) return;
    const [bought = 0, limit = 0] = offer.buyCounts;
    if (bought >= limit) {
      toast.show('购买次数已达上限');
      return;
    }
    this.busy.add(offer);
    const missing = (offer.price[1] ?? 0) - ownedAmount(WarehouseID.Diamond);
    await (missing > 0 ? this.offerDiamonds(missing) : this.buy(offer, this.cells[index]!));
    this.busy.delete(offer);
  }

  private async offerDiamonds(missing: number): Promise<void> {
    const data = await readWeb(this, () => httpSend.getSynShopData(missing));
    if (!data) return;
    const txt = `您的钻石不足,是否花费${data.use}元购买${data.reward}钻石？`;
    await ui.waitsOpen(preferentialPropChargeDialog, { txt, data });
  }

  private async buy(offer: Offer, cell: Node): Promise<void> {
    const reply = await ask(this, () => socketSend.getPreferentialPropGoods(offer.gid, 1), REFUSALS, { late: true });
    if (!reply) return;
    SwitchControl.dayPropBuyFinish = reply.finishBuy;
    BiReportMgr.reportEvent(report.preferential_prop_buy);
    const [got] = reply.list;
    if (got && !apc.gameShop?.isOpened) {
      const propInfo = [{ id: got.id, num: got.cnt }];
      ManorRewardDialog.showUI({ propInfo, dialogData: { title: '特惠活动', btnType: BtnType.COMMON } });
    }
    offer.buyCounts[0] = (offer.buyCounts[0] ?? 0) + 1;
    if (this.isValid) this.markSoldOut(cell, offer);
    events.emit('PREFERENTIAL_PROP_SHOW', !reply.finishBuy);
  }

  private openRules(): void {
    void ui.waitsOpen(R['activity-assets'].rulesDialog.prefab.rulesDialog, { actType: 'preferentialProp' });
  }

  private leave(): void {
    events.emit('PREFERENTIAL_PROP_FLYBOX_SHOW', true);
    this.onClickClose();
  }
}
