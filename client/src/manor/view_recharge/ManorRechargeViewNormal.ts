import { bind, Label, Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import { flyCoin2 } from '../../framework/view/flycoin/FlyCoinControl2.ts';
import { WarehouseID } from '../../generated/WarehouseConfigTable/WarehouseID.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { manorRecharge, type RechargeOffer } from '../core/recharge/ManorRecharge.ts';

const NAMES: Readonly<Record<number, string>> = {
  [WarehouseID.Bean]: '游戏豆',
  [WarehouseID.Money]: '纸币',
  [WarehouseID.Gold]: '金条',
};
const PICTURE = 104;

/** An amount of a currency for yuan. */
export class ManorRechargeViewNormal extends XComponent {
  @bind(Node) itemicon!: Node;
  @bind(Label) lbl_amount!: Label;
  @bind(Label) lbl_unit!: Label;
  @bind(Label) lbl_add!: Label;
  @bind(Label) price_label!: Label;
  @bind(Node) nd_double!: Node;
  private offer: RechargeOffer | undefined;
  private bought: (() => unknown) | undefined;

  override onLoad(): void {
    NodeTool.onClickEnd(this.node, this.buy, this);
  }

  /** The callback runs when it was bought. */
  initUi(offer: RechargeOffer, bought: () => unknown): void {
    this.offer = offer;
    this.bought = bought;
    const { reward, add, use, firstDouble, currencyId } = offer;
    this.lbl_amount.string = calcValueZh(reward);
    this.lbl_unit.string = NAMES[currencyId] ?? '';
    this.lbl_add.string = add > 0 ? `多送${calcValueZh(add)}` : '';
    this.price_label.string = `${use} 元`;
    this.nd_double.active = firstDouble === 1;
    void showPicture(this.itemicon, this.loadPicture(currencyId), PICTURE);
  }

  private async loadPicture(currencyId: number): Promise<SpriteFrame | null> {
    const name = `tex_manor_recharge_normal_icon_${currencyId}`;
    return (await this.retainer.load(R['manor-res'].intoRes(SpriteFrame, 'recharge', 'normal', name))).value ?? null;
  }

  private buy(): void {
    const { offer } = this;
    if (!offer) return;
    apc.manor?.audio.playManorAudio(ManorAudioID.CLICK);
    const { id, use, applecfg, reward, add, currencyId } = offer;
    const buyText = `${calcValueZh(reward + add)}${NAMES[currencyId]}`;
    apc.GamePayUtil.startPay({ id, use, applecfg, buyText, sucCb: () => this.succeed(offer) });
  }

  private succeed(offer: RechargeOffer): void {
    const { currencyId, use, reward, add, firstDouble } = offer;
    flyCoin2.showFly(currencyId, true, null, reward * (firstDouble === 1 ? 2 : 1) + add);
    BiReportMgr.reportPay(manorRecharge.BiReportObj[currencyId] ?? '', use);
    const status = apc.manorPlayer?.manorRedPointStatus;
    if (status?.firstChargeIsPay === 0) {
      status.firstChargeIsPay = 1;
      manorRecharge.event.onFirstCharge.emit();
    }
    offer.firstDouble = 0;
    this.bought?.();
  }
}
