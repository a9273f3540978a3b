import { bind, Label, Node } from '#engine';
import { canPay } from '#client/core/data/purse.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

/** The numbers of props in reports. */
const REPORTED: Readonly<Record<number, number>> = { 52: 3, 53: 4, 51: 5 };

export interface RoomGoods {
  name: string;
  /** Diamonds. */
  price: number;
  id: number;
  plist: { id: number; cnt: number };
}

/** A pack of a prop at the table. */
export class RoomPropItem extends XComponent {
  @bind(Node) itemicon!: Node;
  @bind(Label) price_label!: Label;
  @bind(Label) description_node!: Label;
  @bind(Label) lbl_cnt!: Label;
  data: RoomGoods | null = null;
  index = -1;

  override onLoad(): void {
    onTap(this.node, this.onBuy, this);
  }

  init(data: RoomGoods, index: number): void {
    Object.assign(this, { data, index });
    const { name, price, plist } = data;
    this.description_node.string = name.replaceAll('头衔分', '');
    this.price_label.string = String(price);
    this.lbl_cnt.string = plist.cnt > 1 ? `x${plist.cnt}` : '';
    showGood(this.itemicon, { id: plist.id }, this.retainer, 96);
  }

  private onBuy(): void {
    if (!this.data) return;
    const { price, name, id } = this.data;
    DotFunction.roomBuyPropDot('CLICK', REPORTED[table.roomBuyPropType] ?? 0, this.index + 1);
    if (!canPay(price)) {
      askForDiamonds(() => ui.close(ui.layerOf(this.node)));
    } else tipsUI.ask(`您确定要花费${price}钻石购买${name}吗?`, () => this.buy(id));
  }

  /** The dialog may have closed before the reply, for example because the next hand began. */
  private async buy(pack: number): Promise<void> {
    const buy = () => socketSend.getExchangeProp(pack, 1);
    const bought = await ask(this, buy, {}, { failure: '购买失败', late: true });
    if (!bought) return;
    const propInfo = bought.pInfo.map(({ id, count: num }) => ({ id, num }));
    ManorRewardDialog.showUI({ propInfo, dialogData: { title: '获得道具', btnType: BtnType.COMMON } });
  }
}
