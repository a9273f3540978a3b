import { Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { iosStr, iosStr2 } from '#client/framework/shared/utils/pay-strings.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { maySell } from '../../../../../common/selling.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { ErrorReport } from '../../../../report/ErrorReport.ts';
import { SwitchControl } from '../../../../utils/SwitchControl.ts';
import { device } from '../../../device/device-entry.ts';
import { func } from '../../../func/func-entry.ts';
import { hostAccounts } from '../../../hosts/accounts.ts';
import { errorCode } from '../../../hosts/hosts.ts';
import { deliveryOf, PALPay, type PayRequest } from '../../pay-base.ts';
import { type OrderList, orderListOf, refused } from '../order.ts';

const log = logger('payment');

interface Order {
  /** Yuan. */
  amount: number;
  sn: string;
  /** 1: the balance is sufficient. */
  isenough?: number | string;
}

/** The host's currency is a tenth of a yuan. */
export const COINS_A_YUAN = 10;
/** How players on Apple devices can pay. */
const PayWay = { conversation: 0, code: 1, asked: 3 } as const;

export class PALPay_WechatGame extends PALPay {
  override payForGame(request: PayRequest): void {
    if (device.ins.isIOS() || device.ins.isMac()) void this.iosOsPay(request);
    else void this.androidOsPay(request);
  }

  override async getPayOrder(goods: number): Promise<unknown> {
    const reply = await httpSend.getOrder_Shop(goods, user.session);
    if (reply.code !== SUCCESS) return null;
    const order = orderListOf<Order>(reply);
    return order?.[0] === 0 && order[2]?.sn ? order : refused(order?.[1], 'wechatgame get order');
  }

  override async androidOsPay({ shopId, success, fail, complete }: PayRequest): Promise<void> {
    const [, , order] = ((await this.getPayOrder(shopId)) as OrderList<Order> | null) ?? [];
    if (!order) return;
    const bought = deliveryOf(shopId, order.sn, order.amount);
    if (Number(order.isenough) === 1) {
      success(bought);
      return;
    }
    wx.requestMidasPayment({
      mode: 'game',
      env: 0,
      offerId: hostAccounts.wechat.offer,
      zoneId: '1',
      currencyType: 'CNY',
      platform: 'android',
      buyQuantity: COINS_A_YUAN * Math.trunc(bought.use),
      outTradeNo: order.sn,
      success: () => success(bought),
      fail: (error) => {
        log.info('wechatgame paysdk fail', error);
        const payOrigin = ErrorReport.origin.wxmini;
        void ErrorReport.sendErrorDot({ portType: 1, moduleType: 2, errCode: errorCode(error) ?? '', payOrigin });
        fail?.();
      },
      complete: () => complete?.(),
    });
  }

  /** The host takes no payments on Apple devices. The player pays elsewhere, and has the money on the return. */
  override async iosOsPay({ shopId }: PayRequest): Promise<void> {
    if (!maySell(true)) return;
    const { redirectMini, newIosMiniGamePayOpen } = SwitchControl;
    if (device.ins.isMac()) {
      toast.show('暂不支持游戏支付');
      return;
    }
    user.iosClickRecharge = true;
    if (redirectMini !== 0) {
      openRechargeApp();
      return;
    }
    const [way, text] = newIosMiniGamePayOpen as readonly [number, string];
    const uid = user.uid!;
    const converse = (): void => func.ins.openCustomerServiceConversation(true, iosStr2(shopId, uid));
    if (way === PayWay.code) await showCode(iosStr(shopId, uid));
    else if (way === PayWay.conversation) converse();
    else if (way === PayWay.asked) {
      const question = { title: '温馨提示', content: text, confirmText: '前往充值', showCancel: true };
      func.ins.showModal({ ...question, success: converse });
    } else toast.show(text);
  }
}

function openRechargeApp(): void {
  const { uid, uname: nickname, uface: avatarUrl } = user;
  const { PFID: pfid, USID: usid, GAMEID: gameid } = game;
  const extraData = { curPage: 0, curName: 'Tovrak斗地主', nickname, uid, pfid, usid, gameid, avatarUrl };
  wx.navigateToMiniProgram({ appId: hostAccounts.wechat.rechargeApp, extraData, envVersion: 'release' });
}

/** Shows a payment code to save and scan. */
async function showCode(line: string): Promise<void> {
  const { code, dt } = await httpSend.newIOSWechatGamePay(line);
  if (code !== SUCCESS) {
    toast.show(dt?.msg);
    return;
  }
  const route = R['activity-assets'].intoRes(Prefab, 'miniGameIosPayDialog');
  void ui.waitsOpen(route, { imgData: dt.res });
}
