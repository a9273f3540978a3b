import { bind, EditBox, Label, Node, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { forceUpdateMoneyByType } from '#client/core/data/purse.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { NO_REPLY } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import type { ExchangeGoods } from './ExchangeBuyDialog.ts';
import { notice } from './notice.ts';

const COUPONS = 2;

/** Asks for the phone number or address to which goods are sent. */
export class ExchangeDialog extends UIDialog {
  static override PrefabRoute = R['shop-assets'].others.exchangeDialog.prefab.exchangeDialog;
  override touchMask = false;
  @bind(EditBox) phoneEditbox!: EditBox;
  @bind(EditBox) nameEditbox!: EditBox;
  @bind(EditBox) addressEditbox!: EditBox;
  @bind(Label) phone_tips_labelnode!: Label;
  @bind(Node) nd_address!: Node;
  @bind(Node) tips_labelnode!: Node;
  @bind(Node) reward_sp!: Node;
  @bind(Label) reward_label!: Label;
  @bind(Label) price_label!: Label;
  @bind(Node, 'btn_sure') changebtn_node!: Node;
  @bind(Node, 'btn_close') closebtn_node!: Node;

  private get goods(): ExchangeGoods & { itemsp: SpriteFrame | null; isPhone: boolean } {
    return this.extra;
  }

  override onInit(): void {
    const { isPhone, itemname, price, itemsp } = this.goods;
    this.phone_tips_labelnode.string = isPhone ? '手机号码:' : '电话:';
    this.tips_labelnode.active = isPhone;
    this.nd_address.active = !isPhone;
    this.reward_label.string = itemname;
    this.price_label.string = String(price);
    void showPicture(this.reward_sp, Promise.resolve(itemsp), 110);
    onTap(this.closebtn_node, this.onClickClose, this);
    onTap(this.changebtn_node, () => this.exchange(), this);
  }

  private async exchange(): Promise<void> {
    if (this.isLock) return;
    const { type, id, itemname, isPhone } = this.goods;
    const [phone, name, address] = [this.phoneEditbox, this.nameEditbox, this.addressEditbox].map((box) => box.string);
    this.isLock = true;
    const { code, dt } = await httpSend.getExchangeReward(type, id, phone, name, address);
    this.isLock = false;
    if (code !== SUCCESS || !dt.res) return notice(NO_REPLY);
    if (dt.res.code !== SUCCESS) {
      // The typed text stays, so that the player can correct it.
      notice(dt.res.message);
      return;
    }
    forceUpdateMoneyByType(COUPONS);
    events.emit('SHOP_UPDATE_EXCHANGE', 2);
    if (isPhone) events.emit('HALL_FLASH');
    this.ui_director?.close(this);
    notice(`您成功兑换了${itemname}`);
  }
}
