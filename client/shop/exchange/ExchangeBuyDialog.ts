import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { forceUpdateMoneyByType } from '#client/core/data/purse.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { NO_REPLY } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { notice } from './notice.ts';

export interface ExchangeGoods {
  /** Price in coupons. */
  price: number;
  itemname: string;
  id: number;
  type: number;
}

const COUPONS = 2;

/** Confirms an exchange of coupons for goods that arrive at once. */
export class ExchangeBuyDialog extends UIDialog {
  static override PrefabRoute = R['shop-assets'].others.exchangeBuyDialog.prefab.exchangeBuyDialog;

  declare extra: ExchangeGoods;
  @bind(Label) describe_label!: Label;
  @bind(Node, 'btn_sure') changeBtn_node!: Node;
  @bind(Node, 'btn_cancel') closeBtn_node!: Node;

  override onInit(): void {
    const { price, itemname } = this.extra;
    this.describe_label.string = `您确定要花费${price}福券兑换\n${itemname}吗？`;
    onTap(this.closeBtn_node, this.onClickClose, this);
    onTap(this.changeBtn_node, () => this.exchange(), this);
  }

  /** Without a reply the dialog stays open for another try. */
  private async exchange(): Promise<void> {
    if (this.isLock) return;
    const { type, id } = this.extra;
    this.isLock = true;
    const { code, dt } = await httpSend.getExchangeReward(type, id);
    this.isLock = false;
    if (code !== SUCCESS || !dt.res) return notice(NO_REPLY);
    if (dt.res.code === SUCCESS) {
      const [reward] = dt.res.data;
      const propInfo = reward ? [{ id: reward.rtp, num: reward.num }] : [];
      ManorRewardDialog.showUI({ propInfo, dialogData: { title: '获得道具', btnType: BtnType.COMMON } });
      forceUpdateMoneyByType(COUPONS);
      events.emit('SHOP_UPDATE_EXCHANGE', 1);
    } else notice(dt.res.message);
    this.ui_director?.close(this);
  }
}
