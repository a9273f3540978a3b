import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { buyPower, leaveForShop, PowerItem, type PowerOffer } from './PowerItem.ts';

declare global {
  interface Doors {
    PowerNotEnoughDialog?: typeof PowerNotEnoughDialog;
  }
  interface HubEvents {
    CLOSE_POWER_BUY_DIALOG: [];
  }
}

const NO_DIAMONDS = 1;

/** Sells stamina for diamonds. */
export class PowerNotEnoughDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].powerAboutDialog.prefab.powerNotEnoughDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_cannel!: Node;
  @bind(Node) btn_buy!: Node;
  /** Amount of the first offer. */
  @bind(Label) label_power!: Label;
  @bind(Label) label_cost!: Label;
  @bind(List) node_prop!: List;
  private offers: readonly PowerOffer[] = [];

  /** Loads the offers if the challenge's hall hasn't done so, as after a reload at the table. */
  override async onAsync(): Promise<void> {
    if (!ModData.energyInfo) await socketSend.getPowerInfo();
  }

  override onInit(): void {
    for (const button of [this.btn_close, this.btn_cannel]) onTap(button, this.onClickClose, this);
    onTap(this.btn_buy, () => buyPower(this.offers[0]!), this);
    this.retainer.on('S2C_EYSHOP_BUY', this.onBought, this);
    this.retainer.on('CLOSE_POWER_BUY_DIALOG', () => this.ui_director?.close(this), this);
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
    row.getComponent(PowerItem)!.setData(this.offers[index + 1]!, index);
  }

  private onBought({ errCode }: Message<'energy', 'S2C_EYSHOP_BUY'>): void {
    if (errCode === 0) toast.show('购买成功');
    else if (errCode === NO_DIAMONDS) askForDiamonds(leaveForShop);
    else toast.show('已达到购买上限');
  }
}

apc.defineVar('PowerNotEnoughDialog', PowerNotEnoughDialog);
