import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** Encodes the text's UTF-8 bytes. */
export const encodeBase64 = (text: string): string =>
  btoa(Array.from(utf8ToBytes(text), (byte) => String.fromCharCode(byte)).join(''));

/** Throws on invalid input. */
export const decodeBase64 = (text: string): string =>
  new TextDecoder().decode(Uint8Array.from(atob(text), (char) => char.charCodeAt(0)));

export const encodeUtils = {
  /** Returns 32 lower-case hexadecimal digits. */
  encodeMD5: (text: string): string => bytesToHex(md5(utf8ToBytes(text))),
};
