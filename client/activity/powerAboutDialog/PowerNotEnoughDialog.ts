import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { Message } from '#client/protocol/messages.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import ModData from '#client/src/common/mod/ModData.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

declare global {
  interface Doors {
    PowerNotEnoughDialog?: typeof PowerNotEnoughDialog;
  }
}

type Offer = Message<'energy', 'S2C_ENERGY_INFO'>['eInfo']['cnaBuyInfo'][number];

const NO_DIAMONDS = 1;

/** Stamina for diamonds. */
export class PowerNotEnoughDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].powerAboutDialog.prefab.powerNotEnoughDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_cannel!: Node;
  @bind(Node) btn_buy!: Node;
  /** The first offer. */
  @bind(Label) label_power!: Label;
  @bind(Label) label_cost!: Label;
  @bind(List) node_prop!: List;
  private offers: readonly Offer[] = [];

  override onInit(): void {
    for (const button of [this.btn_close, this.btn_cannel]) onTap(button, this.onClickClose, this);
    onTap(this.btn_buy, () => this.buy(this.offers[0]), this);
    this.retainer.on('S2C_EYSHOP_BUY', this.onBought, this);
    this.offers = ModData.energyInfo?.cnaBuyInfo ?? [];
    const [first] = this.offers;
    this.btn_buy.active = first !== undefined;
    if (!first) return;
    this.label_power.string = `x${first.eyCnt}`;
    this.label_cost.string = `${first.cnt} 钻石`;
  }

  override onOpen(): void {
    this.node_prop.numItems = Math.max(0, this.offers.length - 1);
  }

  onRow(row: Node, index: number): void {
    const offer = this.offers[index + 1]!;
    NodeTool.setLabel(row.getChildByName('lab_name'), `体力x${offer.eyCnt}`);
    NodeTool.setLabel(row.getChildByName('lab_price'), offer.cnt);
    onTap(row.getChildByName('btn_buy')!, () => this.buy(offer), this);
  }

  private buy(offer: Offer | undefined): void {
    if (!offer) return;
    if (offer.cnt > user.userAssetsUi.diamond) {
      askForDiamonds(() => this.ui_director?.close(this));
      return;
    }
    tipsUI.ask('是否确认购买?', () => {
      BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.power_click, tipStr: ['体力不足购买'] });
      void socketSend.requestBuyPower(offer.buyId, 1);
    });
  }

  private onBought({ errCode }: Message<'energy', 'S2C_EYSHOP_BUY'>): void {
    if (errCode === 0) toast.show('购买成功');
    else if (errCode === NO_DIAMONDS) askForDiamonds(() => this.ui_director?.close(this));
    else toast.show('已达到购买上限');
  }
}

apc.defineVar('PowerNotEnoughDialog', PowerNotEnoughDialog);
