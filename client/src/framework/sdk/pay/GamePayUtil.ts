// Sells goods for all screens: the host takes the money, the server delivers the goods, and the player sees the result.

import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { logger } from '#engine/log.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import { socketSend } from '../../../net/websocket/ServerSend.ts';
import { QQ_WEB_TOO } from '../base/enums/type.ts';
import { device } from '../device/device-entry.ts';
import { deliver, isUndelivered, REFUSED } from './delivery.ts';
import type { Delivery } from './pay-base.ts';
import { pay } from './pay-entry.ts';

const log = logger('payment');

declare global {
  interface ApcMembers {
    GamePayUtil: typeof GamePayUtil;
  }
  interface HubEvents {
    /** The host has been paid. */
    GOODS_BOUGHT: [];
  }
}

export interface PayOptions {
  /** Id of the goods. */
  id: number;
  /** Yuan. */
  use: number;
  /** Product id in the App Store. */
  applecfg?: string | undefined;
  /** Runs when the goods have arrived. */
  sucCb?: (() => unknown) | undefined;
  /** Message for the player, by default that the purchase succeeded. */
  thanks?: string;
  isNeedShowTips?: boolean;
  /** Describes the goods. */
  buyText?: string;
}

const NATIVE = 1;
const DELIVERING = '正在发放商品';
/** The waiting view for the goods closes after this time. They are still delivered later. */
const WAIT_FOR_GOODS_MS = 15_000;

async function isDelivered(bought: Delivery): Promise<boolean> {
  const delivery = deliver(bought);
  const soon = Promise.race([delivery, sleep(WAIT_FOR_GOODS_MS).then(() => null)]);
  const isSoon = (await waits.for(soon, false, 0, { text: DELIVERING })) !== null;
  if (!isSoon) toast.show('发生异常，请联系客服');
  const isThere = await delivery;
  if (isThere === false) toast.show(REFUSED);
  // The screen that would show flying coins may have closed.
  if (isThere && !isSoon) void socketSend.getMyMoney();
  return isThere === true;
}

export const GamePayUtil = {
  /** The latest purchase of each kind of goods, for pushes about payments. */
  payOptionsMap: new Map<number, PayOptions>(),

  startPay(options: PayOptions): void {
    void this.pay(options);
  },

  async pay(options: PayOptions): Promise<void> {
    const { id, use, applecfg = '', isNeedShowTips: isShowTips = false, buyText = '' } = options;
    if (isUndelivered(id)) return toast.show(DELIVERING);
    if (!(await this.checkPayRestrictions(use))) return;
    this.payOptionsMap.set(id, options);
    pay.ins.payForGame({
      use,
      shopId: id,
      applecfg,
      success: async (bought) => {
        await this.succeed(options, bought);
        void httpSend.getPamt();
      },
      fail: (reason) => {
        log.info('失败原因:', reason);
        toast.show('购买失败，请重新尝试');
      },
      complete() {},
      isShowTips,
      buyText,
      closeDialog: device.ins.isIOS(),
    });
  },

  /** Whether the player may pay this amount. */
  async checkPayRestrictions(amount: number): Promise<boolean> {
    return game.ISAPP === NATIVE ? pay.ins.payRestrictions(amount) : true;
  },

  onRecivePaySuc(goods: number): void {
    const options = this.payOptionsMap.get(goods);
    if (!options) return;
    log.info('GamePayUtil onRecivePaySuc', options);
    this.payOptionsMap.delete(goods);
    void this.succeed(options);
  },

  async succeed({ sucCb, thanks }: PayOptions, bought?: Delivery): Promise<void> {
    events.emit('GOODS_BOUGHT');
    const isReported = game.ISAPP !== NATIVE && game.PFID === QQ_WEB_TOO;
    if (isReported) log.info('回调');
    else if (game.ISAPP !== NATIVE && !(bought && (await isDelivered(bought)))) return;
    toast.show(thanks ?? (isReported ? null : '购买成功!'));
    sucCb?.();
  },
};

apc.defineVar('GamePayUtil', GamePayUtil);
