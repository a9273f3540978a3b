import { logger } from '#engine/log.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { hostAccounts } from '../../../hosts/accounts.ts';
import { ask, errorCode, succeeds } from '../../../hosts/hosts.ts';
import { deliveryOf, PALPay, type PayRequest } from '../../pay-base.ts';
import { orderOf } from '../order.ts';

const log = logger('payment');

interface Order {
  sn: string;
  amount: number;
  publicKey: string;
  /** Product id in the vendor's store. */
  goodsId: string;
}
interface Purchase {
  productId: string;
  purchaseToken: string;
  /** Id of the order that was paid. */
  developerPayload?: string;
  /** 0: paid. */
  purchaseState: number;
}
/** The store already holds a purchase of these goods. */
const OWNED = [-1, 60051];
const USED_UP = 0;
const NONE = 1;

const requestOf = (publicKey: string) => ({ applicationID: hostAccounts.huawei.app, publicKey });

export class PALPay_HuaweiRuntime extends PALPay {
  override async getPayOrder(goods: number): Promise<Order | null> {
    return orderOf<Order>(await httpSend.getOrderForApp(goods), '网络异常，请重试', '订单获取失败，请重试');
  }

  override payForGame(request: PayRequest): void {
    void this.androidOsPay(request);
  }

  override async androidOsPay({ shopId, success, fail }: PayRequest): Promise<void> {
    const order = await this.getPayOrder(shopId);
    if (!order) return;
    const { publicKey, goodsId: productId, sn: developerPayload } = order;
    let refusal: unknown;
    let code: number | undefined;
    const bought = await ask<{ inAppPurchaseData: string }>(
      (ends) =>
        qg.createPurchaseIntent({
          purchaseIntentReq: { ...requestOf(publicKey), priceType: 0, productId, developerPayload },
          ...ends,
        }),
      (error, number) => {
        refusal = error;
        code = errorCode(error, number);
      },
    );
    if (bought) {
      await consume(publicKey, (JSON.parse(bought.inAppPurchaseData) as Purchase).purchaseToken);
      success(deliveryOf(shopId, order.sn, order.amount));
      return;
    }
    log.info('huaweiruntime paysdk fail:', refusal, code);
    if (!OWNED.includes(Number(code))) return fail?.(refusal);
    // First delivers purchases that an earlier run has paid for.
    const goOn = (result: number, paidOrder?: string): void =>
      result === USED_UP && paidOrder ? success(deliveryOf(shopId, paidOrder, order.amount)) : fail?.(refusal);
    this.queryPurchases(goOn, publicKey, productId);
  }

  /** Consumes a purchase that was paid but not delivered. The callback gets 0 and the order if there was one. */
  override queryPurchases(
    callback: (result: number, paidOrder?: string) => void,
    publicKey: string,
    productId: string,
  ): void {
    void findPurchase(publicKey, productId).then(async (found) => {
      if (found?.purchaseState !== 0) return callback(NONE);
      return callback(await consume(publicKey, found.purchaseToken), found.developerPayload);
    });
  }
}

/** The store's list has several pages. */
async function findPurchase(publicKey: string, productId: string): Promise<Purchase | undefined> {
  let continuationToken: string | undefined;
  do {
    const page = await ask<{ inAppPurchaseDataList?: string[]; continuationToken?: string }>(
      (ends) =>
        qg.obtainOwnedPurchases({
          ownedPurchasesReq: { ...requestOf(publicKey), priceType: 0, continuationToken },
          ...ends,
        }),
      (error) => log.error(' huaweiruntime obtainOwnedPurchases fail:', error),
    );
    const purchases = (page?.inAppPurchaseDataList ?? []).map((text) => JSON.parse(text) as Purchase);
    const found = purchases.find((purchase) => purchase.productId === productId);
    if (found) return found;
    continuationToken = page?.continuationToken;
  } while (continuationToken);
  return undefined;
}

async function consume(publicKey: string, purchaseToken: string): Promise<number> {
  const consumeOwnedPurchaseReq = { ...requestOf(publicKey), purchaseToken };
  return (await succeeds((ends) => qg.consumeOwnedPurchase({ consumeOwnedPurchaseReq, ...ends }))) ? USED_UP : NONE;
}
