// Signatures that prove to the server that a call comes from this client. The server uses the same secrets.

import { encodeUtils } from '#client/framework/shared/utils/encode-utils.ts';

export const API_SALT = 'b3f1c07d9a5e4826a1d4f70c3e9b5d62';
export const DOT_SALT = 'qkzvha4071';
export const DEVICE_MARKER = '^RK^VU^QD^';
export const ACCOUNT_MARKER = '^AF|WN|^TQ;|';
export const INVITE_MARKER = '^IV|KD|^RN;|';
export const TASK_MARKER = '#tSk;Wz%_qA';
export const DELIVERY_SALT = 'KVQRZT5083';
export const GUEST_SALT = '5c0e7b92d14f4a6e8b3d9f02c7a1e64b';
const RED_PACKET_MARKER = '^RP|ZX|^MB;|^CY|;|';

const md5 = encodeUtils.encodeMD5;
const upTo = (limit: number): number => Math.floor(Math.random() * limit);

/** Sent with every report. */
export function dotQuery(): { sign: string; num: number } {
  const num = upTo(100);
  return { sign: md5(`${num}${DOT_SALT}`), num };
}

export function serviceKeyProof(uid: number | null): { num: number; sign: string } {
  const num = upTo(1_000_000);
  return { num, sign: md5(`${uid}|${num}|${API_SALT}`) };
}

export const profileProof = (uid: number | null, name: string, sex: number, face: string, time: number): string =>
  md5([API_SALT, uid, encodeURIComponent(name), sex, face, time].join('_'));

export const deviceProof = (device: string, time: number): string => md5(md5(`${device}|${time}${DEVICE_MARKER}`));

export const realNameProof = (uid: number | null, device: string, card: string, time: number): string =>
  md5(`${uid}_${device}_${card}_${time}__${ACCOUNT_MARKER}`);

export const qqPaymentProof = (uid: string, order: string): string => md5(`${uid}|${order}|${API_SALT}`);

/** For a guest on an Apple device. */
export const guestProof = (session: string): string => md5(`${GUEST_SALT}|${session}`);

export const giftCodeProof = (uid: number | null, code: string, time: number): string =>
  md5([uid, code, time, API_SALT].join('|'));

export const redPacketProof = (uid: number | null): string => md5(`${uid}_${RED_PACKET_MARKER}`);

export const receiptProof = (pieces: string[]): string => md5(pieces.join('') + DELIVERY_SALT);
