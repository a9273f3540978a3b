import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('pay');

/** The goods to buy. */
export interface PayRequest {
  /** Yuan. */
  use: number;
  shopId: number;
  /** Product id in the App Store. */
  applecfg: string;
  success: (delivery?: Delivery) => void;
  fail?: (reason?: unknown) => void;
  /** Runs when the host's payment has ended, whatever the result. */
  complete?: () => void;
  isShowTips?: boolean;
  buyText?: string;
  closeDialog?: boolean;
}

/** The data with which the web API delivers the goods. */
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
  /** On some hosts: 0 paid from the balance, 1 paid. */
  callbackType?: number;
  /** The karaoke host's own order and amount. */
  kgorder?: string;
  productId?: string;
  offerIdForTME?: string;
}

/** The delivery of an order, with the host's data and the amount. */
export function deliveryOf(id: number, orderId: string, use: number): Delivery {
  const { wxId: offerId, openId, uid, openkey } = user;
  const { session_key } = sys;
  // Only the page of the web QQ game has a separate key.
  const session = openkey || sys.session;
  return { id, offerId, openId, uid, session, session_key, prepayId: -1, orderId, use };
}

/** Creates an order and lets the host take the payment. */
export class PALPay {
  async getPayOrder(_shopId: number): Promise<unknown> {
    logger.unsupport('getPayOrder');
    return 1;
  }
  payForGame(_request: PayRequest): void {
    logger.unsupport('payForGame');
  }
  /** False if the player may not pay this amount. The player has been told why. */
  async payRestrictions(_amount: number): Promise<boolean> {
    logger.unsupport('payRestrictions');
    return true;
  }
  /** Finds goods that were paid but not delivered. */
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
