import { encodeUtils } from './encode-utils.ts';

/** Secret shared with the server, which uses it to check that the text comes from this client. */
const SALT = 'vz7Kq2mRt9Xp';

const sign = (shopId: string | number, uid: string | number, separator: string): string => {
  const body = [uid, shopId, Date.now()].join(separator);
  return body + separator + encodeUtils.encodeMD5(body + SALT);
};

/** The signed order text that the mini-game host's in-app payment sends to the web API. */
export const iosStr = (shopId: string | number, uid: string | number): string => sign(shopId, uid, '|');
/** The same for a payment through the customer-service chat. */
export const iosStr2 = (shopId: string | number, uid: string | number): string => sign(shopId, uid, '_');
