// App Store purchases, one at a time. The receipt stays on the device until the goods are delivered.

import { Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { defineGlobalVar } from '#client/framework/shared/utils/global-vars.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { WaitData } from '#client/framework/waits/wait-data.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { purchase } from '#client/src/framework/sdk/pay/paid.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { httpSend } from '../../net/http/HttpSend.ts';
import { ErrorReport } from '../report/ErrorReport.ts';
import { ios } from './shell.ts';

const log = logger('host');

declare global {
  interface ApcMembers {
    IosBridge: typeof IosBridge;
  }
  interface HubEvents {
    IOS_NEWAGE_RESULT: [];
  }
}

const STORE = 'CBiOSStoreManager';
const CANCELLED = '-1';
const DELIVERED = 1;
/** The longest time for which the store's window can block the game. */
const STORE_TIMEOUT_MS = 30_000;
const uid = (): string => String(user.uid);

export const IosBridge = {
  isPaying: false,
  /** The purchase that is under way. */
  payInfoCache: { use: 0, shopID: 0, orderID: '', uuid: '' },
  waiting: null as WaitData | null,
  patience: undefined as ReturnType<typeof setTimeout> | undefined,

  onPay(product: string): void {
    if (IosBridge.isPaying) {
      toast.show('当前有订单在处理中，请稍后再试');
      return;
    }
    if (!product) {
      toast.show('商品ID获取失败，请稍后重试');
      return;
    }
    IosBridge.isPaying = true;
    IosBridge.waiting = waits.in(true, 0, { text: '正在支付,请稍后...' });
    IosBridge.patience = setTimeout(() => {
      IosBridge.end();
      toast.show('支付还没有结果，如已付款，商品稍后会到账');
    }, STORE_TIMEOUT_MS);
    log.info('onPay=======>>>>', product);
    const { orderID, uuid } = IosBridge.payInfoCache;
    ios(STORE, 'buyProdution:getUserId:getOrderId:getUUID:', product, uid(), orderID, uuid);
  },

  /** Ends the purchase, whatever the result. */
  end(): void {
    clearTimeout(IosBridge.patience);
    IosBridge.isPaying = false;
    if (IosBridge.waiting) waits.out(IosBridge.waiting);
    IosBridge.waiting = null;
  },

  async onPaySuccess(receipt: string): Promise<void> {
    IosBridge.end();
    const { code, dt } = await httpSend.iosPayPost2(receipt);
    log.info('onPaySuccess:', code, dt?.status);
    IosBridge.payInfoCache.use = 0;
    if (code !== SUCCESS || !dt) return;
    if (dt.status !== DELIVERED) {
      toast.show(String(dt.msg));
      const payOrigin = ErrorReport.origin.ios;
      void ErrorReport.sendErrorDot({ portType: 2, moduleType: 2, errCode: dt.status, payOrigin });
      return;
    }
    toast.show('购买成功!');
    IosBridge.cleanSave();
    const paid = purchase.onPaid;
    purchase.onPaid = null;
    paid?.();
  },

  onPayFail(code: string): void {
    log.info('onPayFail：', code);
    IosBridge.end();
    IosBridge.payInfoCache.use = 0;
    if (code === CANCELLED) {
      toast.show('支付已取消');
      return;
    }
    const route = R['activity-assets'].intoRes(Prefab, 'payFaildDialog', 'prefab', 'payFaildDialog');
    void ui.waitsOpen(route, { txt: `支付失败，错误码：${code}` });
    const payOrigin = ErrorReport.origin.ios;
    void ErrorReport.sendErrorDot({ portType: 1, moduleType: 2, errCode: Number(code), payOrigin });
  },

  /** The receipt of a purchase whose goods haven't been delivered; empty if there is none. */
  async getLocalSavePay(): Promise<string> {
    return String(ios(STORE, 'getLocalSavePay:', uid()) ?? '');
  },

  cleanSave(): void {
    IosBridge.isPaying = false;
    ios(STORE, 'cleanSave:', uid());
  },

  onAgeRangeService(age: string): void {
    log.info('onAgeRangeService:', age);
    user.iosNewAge = Number(age);
    events.emit('IOS_NEWAGE_RESULT');
  },
};

apc.defineVar('IosBridge', IosBridge);
defineGlobalVar('IosBridge', IosBridge);
