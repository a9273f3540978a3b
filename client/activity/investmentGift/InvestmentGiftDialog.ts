import { bind, bindAll, bindOptional, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { BonusTag } from '#client/src/common/BonusTag.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind, RewardStatus } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { HubPage } from '../preferentialDialog/HubPage.ts';

type Product = WebPayload<'invert init'>['list'][number];

enum Kind {
  Ordinary,
  Advanced,
  AdvancedStage,
}
/** The products' names in reports. */
const NAMES = ['普通', '高级', '进阶'] as const;
const PAY_REPORTS = ['', '投资好礼高级版', '投资好礼进阶版'] as const;
const NUMERALS = ['', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十'];
const REPORT = '投资好礼';
const WITHOUT_ADS = 4;

/** An investment product: its purchase and today's payout. */
export class InvestmentCard extends XComponent {
  @bind(Label) lbl_desc!: Label;
  @bind(Label) lbl_day!: Label;
  @bind(Node) sp_icon!: Node;
  @bind(Node) btn_activate!: Node;
  @bind(Node) sp_video!: Node;
  @bind(Node) but_reward!: Node;
  @bind(Node) nd_has!: Node;

  fill({ reward, price, status, days }: Product): void {
    const { tid = 0, num = 0 } = reward[0] ?? {};
    const { name, url } = ConfigMgr.getConfigInfo(GoodKind.Item, tid);
    this.lbl_desc.string = `每天可领${calcValueZh(num)}${name}`;
    void showPicture(this.sp_icon, ModLoadAsset.loadRes(tid, this.retainer, url), 100);
    NodeTool.setLabel(this.btn_activate.find('row/lbl_text'), price ? `${price}元激活` : '免费激活');
    this.sp_video.active = !price && !SwitchControl.hideAllAdvert;
    this.show(status, days);
  }

  show(status: number, days: number): void {
    this.btn_activate.active = status !== RewardStatus.Claimable && status !== RewardStatus.Claimed;
    this.but_reward.active = status === RewardStatus.Claimable;
    this.nd_has.active = status === RewardStatus.Claimed;
    this.lbl_day.node.active = status > 0 && days > 0;
    this.lbl_day.string = `第${NUMERALS[days] ?? ''}天`;
  }
}

/** Investment products, which pay out over seven days. */
export class InvestmentGiftDialog extends HubPage {
  static override PrefabRoute = R['activity-assets'].InvestmentGiftDialog.prefab.InvestmentGiftDialog2;
  @bindAll(InvestmentCard, 'nd_prop') cards!: InvestmentCard[];
  @bind(Node) but_rule!: Node;
  @bindOptional(Node) btn_close: Node | null = null;
  @bindOptional(BonusTag) tags: BonusTag | null = null;
  data: WebPayload<'invert init'> | null = null;

  get isActivatePay(): boolean {
    return this.data?.list.some(({ price, status }) => price > 0 && status > 0) ?? false;
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.but_rule, this.openRules, this);
    this.tags?.show(null);
    this.cards.forEach((card, kind) => {
      onTap(card.btn_activate, () => this.activate(kind), this);
      onTap(card.but_reward, () => this.claim(kind), this);
    });
    onNewDay(this, () => this.load());
  }

  override onOpen(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.inestment_exposure);
    void this.load();
  }

  private async load(): Promise<void> {
    const reply = await readWeb(this, () => httpSend.getInvestmentGiftData());
    if (!reply) return;
    this.data = reply;
    this.tags?.show(reply.add);
    reply.list.forEach((product, kind) => this.cards[kind]?.fill(product));
    if (reply.list[Kind.Ordinary]?.status === RewardStatus.None) BiReportMgr.reportVideo(REPORT, 1);
  }

  private activate(kind: Kind): void {
    if (!this.data) return;
    if (kind === Kind.Ordinary) this.showVideo();
    else if (this.isActivatePay) toast.show('抱歉，您已激活过一款投资产品');
    else {
      const { price: use, giftid: id, applecfg } = this.data.list[kind]!;
      BiReportMgr.reportPay(PAY_REPORTS[kind]!, use);
      const sucCb = (): void => {
        if (!this.isValid) return;
        this.onActivated(kind);
        void this.load();
      };
      GamePayUtil.startPay({ use, id, applecfg, sucCb });
    }
  }

  private showVideo(): void {
    BiReportMgr.reportVideo(REPORT, 2, '', ReportMode.next);
    const onFinish = (isFinished: boolean, way: number): void => {
      if (isFinished) void this.activateFree(way);
    };
    if (SwitchControl.hideAllAdvert) {
      onFinish(true, WITHOUT_ADS);
      return;
    }
    BiReportMgr.reportVideo(REPORT, 3);
    AdExtensions.showVideo('normal', { listener: { onFinish } });
  }

  private async activateFree(way: number): Promise<void> {
    BiReportMgr.reportVideo(REPORT, 4);
    void dotDateTaskDo(way, DotDateTask.multiplLottery);
    if (await ask(this, () => httpSend.getInvestmentGiftActivate(Kind.Ordinary))) this.onActivated(Kind.Ordinary);
  }

  private onActivated(kind: Kind): void {
    report(`激活${NAMES[kind]}`);
    this.setStatus(kind, RewardStatus.Claimable, 1);
  }

  private setStatus(kind: Kind, status: number, days?: number): void {
    const product = this.data!.list[kind]!;
    Object.assign(product, { status, days: days ?? product.days });
    if (this.isValid) this.cards[kind]!.show(status, product.days);
    const isWaiting = this.data!.list.some((one) => one.status === RewardStatus.Claimable);
    user.redPointStatus.invert = isWaiting ? 1 : 0;
  }

  private async claim(kind: Kind): Promise<void> {
    const reply = await ask(this, () => httpSend.getInvestmentGiftRewards(kind), {}, { late: true });
    if (!reply) return;
    report(`领取${NAMES[kind]}`);
    this.setStatus(kind, RewardStatus.Claimed);
    const propInfo = reply.map(({ tid: id, num }) => ({ id, num }));
    const dialogData = { title: '投资好礼', btnType: BtnType.COMMON, isShowBanner: false };
    ManorRewardDialog.showUI({ propInfo, dialogData });
  }

  private openRules(): void {
    void ui.waitsOpen(R['activity-assets'].rulesDialog.prefab.rulesDialog, { actType: 'InvestmentGift' });
  }
}

const report = (tips: string): void => BiReportMgr.reportEvent(BiReportName.reportName.investment_gift, { tips });
