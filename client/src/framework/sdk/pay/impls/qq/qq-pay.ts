import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { tipsUI } from '../../../../../common/mod/TipsDialog.ts';
import { maySell } from '../../../../../common/selling.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { errorCode } from '../../../hosts/hosts.ts';
import { deliveryOf, type PayRequest } from '../../pay-base.ts';
import { COINS_A_YUAN, PALPay_WechatGame } from '../wechat/wechat-pay.ts';

const log = logger('payment');

interface Order {
  amount: number;
  orderId: string;
  prepayId: string;
}
const RECHARGE_STEPS =
  '第一步：打开微信,搜索“Tovrak文化”并关注公众号【Tovrak文化】\n第二步：进入公众号,点击【游戏充值】,并按照提示完成充值';

export class PALPay_QQGame extends PALPay_WechatGame {
  override async getPayOrder(goods: number): Promise<Order | null> {
    const { code, dt } = await httpSend.getQQOrder_Shop(goods);
    if (code !== SUCCESS) return null;
    if (dt.status === 0 && dt.res) return dt.res;
    toast.show(dt.msg || '订单异常');
    return null;
  }

  override async androidOsPay({ shopId, success, fail, complete }: PayRequest): Promise<void> {
    const order = await this.getPayOrder(shopId);
    if (!order) return;
    const { prepayId } = order;
    const bought = { ...deliveryOf(shopId, order.orderId, order.amount), prepayId };
    qq.requestMidasPayment({
      prepayId,
      setEnv: 0,
      starCurrency: COINS_A_YUAN * Math.trunc(bought.use),
      success: () => success(bought),
      fail: (error) => {
        log.info('qqgame paysdk fail', errorCode(error));
        fail?.();
      },
      complete: () => complete?.(),
    });
  }

  /** Players on Apple devices pay in another app. */
  override async iosOsPay(): Promise<void> {
    if (maySell(true)) tipsUI.show({ txt: RECHARGE_STEPS });
  }
}
