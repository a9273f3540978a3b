import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('pay');

/** What is bought. */
export interface PayRequest {
  /** Yuan. */
  use: number;
  shopId: number;
  /** Product of the App Store. */
  applecfg: string;
  success: (delivery?: Delivery) => void;
  fail?: (reason?: unknown) => void;
  /** The host's payment has ended, either way. */
  complete?: () => void;
  isShowTips?: boolean;
  buyText?: string;
  closeDialog?: boolean;
}

/** With it the web API hands out the goods. */
export interface Delivery {
  id: number;
  offerId: string;
  openId: string;
  uid: number | null;
  session: string;
  session_key: string;
  prepayId: string | number;
  orderId: string;
  use: number;
  /** Some hosts: 0 the balance covered it, 1 paid. */
  callbackType?: number;
  /** The karaoke host's own order, and what was paid there. */
  kgorder?: string;
  productId?: string;
  offerIdForTME?: string;
}

/** For the order's number, what the host gave with it, and its amount. */
export function deliveryOf(id: number, orderId: string, use: number): Delivery {
  const { wxId: offerId, openId, uid, openkey } = user;
  const { session_key } = sys;
  // Only the page of the web QQ game has a key of its own.
  const session = openkey || sys.session;
  return { id, offerId, openId, uid, session, session_key, prepayId: -1, orderId, use };
}

/** Makes an order and lets the host take the money. */
export class PALPay {
  async getPayOrder(_shopId: number): Promise<unknown> {
    logger.unsupport('getPayOrder');
    return 1;
  }
  payForGame(_request: PayRequest): void {
    logger.unsupport('payForGame');
  }
  /** False: the player may not pay this much, and knows why. */
  async payRestrictions(_amount: number): Promise<boolean> {
    logger.unsupport('payRestrictions');
    return true;
  }
  /** Looks for goods that were paid and never handed out. */
  queryPurchases(_callback: (...purchases: unknown[]) => void, ..._more: unknown[]): void {
    logger.unsupport('queryPurchases');
  }
  androidOsPay(_request: PayRequest, ..._more: unknown[]): void {
    logger.unsupport('androidOsPay');
  }
  iosOsPay(_request: PayRequest, ..._more: unknown[]): void {
    logger.unsupport('iosOsPay');
  }
}
