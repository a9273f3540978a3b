import { encodeUtils } from './encode-utils.ts';

/** Shared with the server: shows it that a string comes from this client. */
const SALT = 'vz7Kq2mRt9Xp';

const sign = (shopId: string | number, uid: string | number, separator: string): string => {
  const body = [uid, shopId, Date.now()].join(separator);
  return body + separator + encodeUtils.encodeMD5(body + SALT);
};

/** What the in-app payment of the mini-game host hands to the web API. */
export const iosStr = (shopId: string | number, uid: string | number): string => sign(shopId, uid, '|');
/** The same for the customer-service conversation. */
export const iosStr2 = (shopId: string | number, uid: string | number): string => sign(shopId, uid, '_');
