import { bind, bindAll, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { TipType, TipUI } from '#client/src/manor/core/tips/propTip.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind, isSkinKind } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';

declare global {
  interface Doors {
    VizManorFirstChargeDialog?: typeof VizManorFirstChargeDialog;
  }
  interface HubEvents {
    /** All days of the first purchase are claimed. */
    FRIST_CHARGE_SHOW: [];
  }
}

type Offer = WebPayload<'vizShop vizMnFirst'>;

enum Day {
  unFirstPay,
  Unavailable,
  Available,
  AlreadyGet,
}
/** Delay until the server has updated the days. */
const UPDATE_DELAY_MS = 1500;
const LITTLE_PAID = 6;
const report = BiReportName.reportName;

/** The first purchase: a small payment with a reward on each of three days. */
export class VizManorFirstChargeDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].firstChargeDialog.prefab.vizManorFirstChargeDialog;
  @bind(Node) btn_close!: Node;
  @bindAll(Toggle, 'sv_dayTag') days!: Toggle[];
  @bind(List) sv_reward!: List;
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_buy!: Node;
  @bind(Node) btn_help!: Node;
  data: Offer | null = null;
  /** The current day and the selected day, from 1. */
  curDay = 0;
  curDayNum = 1;

  private get shown(): Offer['reward'][number] | undefined {
    return this.data?.reward[this.curDayNum - 1];
  }

  override onInit(): void {
    onTap(this.btn_close, () => this.leave(), this);
    onTap(this.btn_get, () => this.claim(), this);
    onTap(this.btn_buy, this.buy, this);
    onTap(this.btn_help, this.openRules, this);
    this.btn_get.active = this.btn_buy.active = false;
    this.sv_reward.numItems = 0;
    onNewDay(this, () => this.load());
    for (const day of this.days) NodeTool.setActivity(day.node.getChildByName('nd_redPoint'), false);
  }

  override onOpen(): void {
    BiReportMgr.reportEvent(report.first_charge_exposure);
    void this.load();
  }

  override onClose(): void {
    (this.extra as { cb?: () => void } | null)?.cb?.();
  }

  private async load(): Promise<void> {
    const data = await readWeb(this, () => httpSend.getVIzManorFirstChargeInfo());
    if (!data) return;
    const { currentDate, reward } = (this.data = data);
    this.curDay = currentDate;
    const waiting = reward.findIndex(({ status }) => status === Day.Available) + 1;
    this.choose(currentDate >= 1 && currentDate <= reward.length ? currentDate : waiting || 1);
    this.markDays();
  }

  onDay(_tab: Toggle, index: string): void {
    this.choose(Number(index) + 1);
  }

  private choose(day: number): void {
    this.curDayNum = day;
    this.days[day - 1]!.isChecked = true;
    this.sv_reward.numItems = this.shown?.reward.length ?? 0;
    this.setButton();
  }

  onRewardRender(cell: Node, index: number): void {
    const { id, type, cnt } = this.shown!.reward[index]!;
    const kind = type || GoodKind.Item;
    const { name = '', url } = ConfigMgr.getConfigInfo(kind, id);
    NodeTool.setLabel(cell.getChildByName('label'), `${name}x${calcValueZh(cnt)}`);
    const icon = cell.getChildByName('icon')!;
    void showPicture(icon, ModLoadAsset.loadRes(id, this.retainer, url, kind), 76);
    const isDress = isSkinKind(kind);
    const effectType = isDress ? -1 : (warehouseConfigTable.get(id)?.effectType ?? -1);
    const tip = { target: icon, type: TipType[isDress ? 'Dress' : 'PROP'], data: { id, effectType, type } };
    onTap(icon, () => TipUI.show(tip), this);
  }

  private setButton(): void {
    const status = this.shown?.status;
    this.btn_buy.active = status === Day.unFirstPay;
    this.btn_get.active = status !== undefined && status !== Day.unFirstPay;
    const ahead = { 1: '明日领取', 2: '后日领取' }[this.curDayNum - this.curDay] ?? '';
    const text = status === Day.Unavailable ? ahead : status === Day.Available ? '立即领取' : '已领取';
    NodeTool.setLabel(this.btn_get.getChildByName('label'), text);
    // The disabled button stays tappable, to explain why it is disabled.
    Gray.show(this.btn_get, status !== Day.Available);
  }

  private markDays(): void {
    const { reward = [] } = this.data ?? {};
    reward.forEach(({ status }, index) =>
      NodeTool.setActivity(this.days[index]?.node.getChildByName('nd_redPoint'), status === Day.Available),
    );
    const isWaiting = reward.some(({ status }) => status === Day.Available) ? 1 : 0;
    user.redPointStatus.newFirstPay = isWaiting;
    const redPoints = farm.player?.manorRedPointStatus;
    if (redPoints) redPoints.firstChargeRed = isWaiting;
    if (!reward.every(({ status }) => status === Day.AlreadyGet)) return;
    SwitchControl.newFirstPayOpen = 0;
    events.emit('FRIST_CHARGE_SHOW');
  }

  private async claim(): Promise<void> {
    const day = this.curDayNum;
    const today = this.shown;
    if (!today) return;
    if (today.status === Day.AlreadyGet) toast.show('奖励已领取，请勿重复操作');
    else if (today.status === Day.Unavailable) {
      const text = { 1: '明日可领取！', 2: '后日可领取！' }[day - this.curDay];
      if (text) toast.show(text);
    } else {
      const reply = await ask(this, () => httpSend.getVIzManorFirstChargePayReward(day), {}, { late: true });
      if (!reply) return;
      BiReportMgr.reportFirstChargeReward({ the_day: day });
      const promised = today.reward.map(({ id, type, cnt }) => ({
        id,
        num: cnt,
        ...(isSkinKind(type) && { type }),
      }));
      const propInfo = Array.isArray(reply) ? reply : promised;
      ManorRewardDialog.showUI({ propInfo, dialogData: { title: '首充奖励', btnType: BtnType.COMMON } });
      today.status = Day.AlreadyGet;
      if (!this.isValid) return;
      this.setButton();
      this.markDays();
    }
  }

  private buy(): void {
    if (!this.data) return;
    const { price: use, id, applecfg } = this.data.tool;
    BiReportMgr.replaceTipsReport({ rData: report.viz_FirstChargePay_click, tipStr: ['首充'] });
    const sucCb = (): Promise<void> => waits.for(() => this.onPaid(), false, 0, { text: '正在处理购买结果' });
    GamePayUtil.startPay({ use, id, applecfg, isNeedShowTips: true, buyText: '首充礼包', sucCb });
  }

  private async onPaid(): Promise<void> {
    await utils.sleep(UPDATE_DELAY_MS);
    BiReportMgr.replaceTipsReport({ rData: report.viz_FirstChargePay_Succeed, tipStr: ['首充'] });
    SwitchControl.firstPayOpen = 1;
    if (!this.isValid) return;
    this.btn_buy.active = false;
    await this.load();
  }

  private openRules(): void {
    void ui.waitsOpen(R['activity-assets'].rulesDialog.prefab.rulesDialog, { actType: 'fristCharge' });
  }

  private async leave(): Promise<void> {
    const isOwnWish = (this.extra as { isClick?: boolean } | null)?.isClick;
    if (isOwnWish && user.pamt <= LITTLE_PAID) await moduleDispatcher.showShop();
    if (this.isValid) this.onClickClose();
  }
}

apc.defineVar('VizManorFirstChargeDialog', VizManorFirstChargeDialog);
