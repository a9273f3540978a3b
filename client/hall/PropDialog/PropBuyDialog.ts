import { bind, Label } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay } from '#client/core/data/purse.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { PropCountDialog } from './PropCountDialog.ts';

interface PropInfo {
  /** `id`: the item whose picture is shown. `shopId`: the item that the player gets. */
  id: number;
  shopId: number;
  name: string;
  /** Items per unit. */
  count: number;
  price: number;
  taskId: number;
  write: string;
}

/** Cards that are sold by the number of days. */
const DAY_CARDS: Readonly<Record<number, readonly [name: string, days: number]>> = {
  78: ['记牌器', 7],
  93: ['记牌器', 1],
  94: ['看底牌', 7],
  95: ['看底牌', 1],
};

/** Buys props for diamonds. */
export class PropBuyDialog extends PropCountDialog {
  static override PrefabRoute = R['activity-assets'].propDialog.prefab.PropBuyDialog;

  declare extra: { info: PropInfo };
  @bind(Label) lbl_write!: Label;
  @bind(Label) lbl_price!: Label;
  protected override most = 100;

  private get info(): PropInfo {
    return this.extra.info;
  }
  private get price(): number {
    return this.info.price * this.count;
  }

  override onInit(): void {
    super.onInit();
    showGood(this.sp_icon, { id: this.info.id }, this.retainer, 120);
  }

  protected override fill(): void {
    const { shopId, name, count, write } = this.info;
    const card = DAY_CARDS[shopId];
    const several = count > 1 ? `${name}x${count * this.count}` : name;
    this.lbl_name.string = card ? `${card[0]}(${card[1] * this.count}天)` : several;
    this.lbl_write.string = write;
    this.lbl_count.string = String(this.count);
    this.lbl_price.string = String(this.price);
  }

  protected override confirm(): void {
    if (!canPay(this.price)) askForDiamonds(() => this.onClickClose());
    else void this.buy();
  }

  private async buy(): Promise<void> {
    const units = this.count;
    const buy = () => socketSend.getExchangeProp(this.info.taskId, units);
    if (!(await ask(this, buy, {}, { failure: '领取失败', late: true }))) return;
    const { shopId, count } = this.info;
    const num = shopId in DAY_CARDS ? units : count * units;
    const dialogData = { title: '获得道具', btnType: BtnType.COMMON };
    ManorRewardDialog.showUI({ propInfo: [{ id: shopId, num }], dialogData });
    if (this.isValid) this.onClickClose();
  }
}
