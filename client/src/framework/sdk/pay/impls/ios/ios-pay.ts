import { Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { purchase } from '#client/src/framework/sdk/pay/paid.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { IosBridge } from '../../../../app/IosBridge.ts';
import { PALPay, type PayRequest } from '../../pay-base.ts';
import { payRestrictionsByAge } from '../order.ts';

interface Order {
  sn: string;
  uuid: string;
}
const AGAIN = 1;
const DELIVERED = 1;

export const askRealName = (): void =>
  void ui.waitsOpen(R['activity-assets'].intoRes(Prefab, 'realNameAuthDialog', 'prefab', 'realNameAuthDialog'));

export class PALPay_IOS extends PALPay {
  override async getPayOrder(goods: number): Promise<Order | null> {
    const { code, dt } = await httpSend.getOrderForIos(goods);
    if (code !== SUCCESS) toast.show('网络异常,请重试');
    else if (dt.status === 0) toast.show(dt.msg);
    else return dt.res ?? null;
    return null;
  }

  override payForGame(request: PayRequest): void {
    void this.iosOsPay(request);
  }

  override async iosOsPay({ shopId, use, applecfg, success }: PayRequest): Promise<void> {
    const receipt = await IosBridge.getLocalSavePay();
    if (receipt && !(await this.isRefused(receipt))) return;
    const order = await this.getPayOrder(shopId);
    if (!order) return;
    if (user.certification !== 1) {
      askRealName();
      return;
    }
    IosBridge.payInfoCache = { use, shopID: shopId, orderID: order.sn, uuid: order.uuid };
    purchase.onPaid = success;
    IosBridge.onPay(applecfg);
  }

  /**
   * Requests the goods of a paid receipt from an earlier purchase. If the server refuses the receipt, it stays on the
   * device, and the player can still buy.
   */
  private async isRefused(receipt: string): Promise<boolean> {
    const { code, dt } = await httpSend.iosPayPost2(receipt, AGAIN);
    if (code !== SUCCESS) {
      toast.show('网络异常,请重试');
      return false;
    }
    if (dt.status !== DELIVERED) {
      toast.show(dt.msg);
      return true;
    }
    IosBridge.cleanSave();
    toast.show('上次购买的商品已到账');
    return false;
  }

  override payRestrictions(amount: number): Promise<boolean> {
    return payRestrictionsByAge(amount);
  }
}
