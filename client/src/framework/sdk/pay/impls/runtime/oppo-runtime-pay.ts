import { user } from '#client/core/data/WxUserData.ts';
import { logger } from '#engine/log.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { hostAccounts } from '../../../hosts/accounts.ts';
import { systemInfo } from '../../../sysInfo/sysInfo-entry.ts';
import { deliveryOf, PALPay, type PayRequest } from '../../pay-base.ts';
import { orderOf } from '../order.ts';

const log = logger('payment');

interface Order {
  sn: string;
  orderNo: string;
  sign: string;
  timestamp: number | string;
}
const TOLD_AFTER = 500;

export class PALPay_OppoRuntime extends PALPay {
  override async getPayOrder(goods: number): Promise<Order | null> {
    const { platformVersionCode = '' } = systemInfo.ins.sysInfo as { platformVersionCode?: string };
    const order = orderOf<Order>(await httpSend.getOrderForApp(goods, String(platformVersionCode), user.token));
    return order?.orderNo && order.sign && order.timestamp ? order : null;
  }

  override payForGame(request: PayRequest): void {
    void this.androidOsPay(request);
  }

  override async androidOsPay({ shopId, success, fail, complete }: PayRequest): Promise<void> {
    const order = await this.getPayOrder(shopId);
    if (!order) return;
    const { orderNo, sign: paySign } = order;
    qg.pay({
      appId: hostAccounts.oppo.app,
      token: user.token,
      timestamp: Number(order.timestamp),
      orderNo,
      paySign,
      success: () => success(deliveryOf(shopId, order.sn, 0)),
      fail: (error: unknown) => {
        log.info('opporuntime paysdk fail:', error);
        setTimeout(() => fail?.(error), TOLD_AFTER);
      },
      complete: () => complete?.(),
    });
  }
}
