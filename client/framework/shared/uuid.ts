import { md5, sha1 } from '@noble/hashes/legacy.js';
import { bytesToHex, concatBytes, hexToBytes, utf8ToBytes } from '@noble/hashes/utils.js';

/** Time from the start of the Gregorian calendar to 1970, in units of 100 ns. */
const GREGORIAN = 0x01b21dd213814000n;

const random = (length: number): Uint8Array => crypto.getRandomValues(new Uint8Array(length));
const toArray = (text: string): Uint8Array => hexToBytes(text.replaceAll('-', ''));
const fromArray = (bytes: Uint8Array, offset = 0): string =>
  bytesToHex(bytes.slice(offset, offset + 16)).replace(/(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');

/** Sets the version bits of 16 bytes, and also writes them to the buffer if there is one. */
function finish(source: Uint8Array, version: number, buffer?: Uint8Array, offset = 0): string {
  const bytes = source.slice(0, 16);
  bytes[6] = (bytes[6]! & 0x0f) | (version << 4);
  bytes[8] = (bytes[8]! & 0x3f) | 0x80;
  buffer?.set(bytes, offset);
  return fromArray(bytes);
}

function v1(buffer?: Uint8Array, offset?: number): string {
  const hex = (BigInt(Date.now()) * 10000n + GREGORIAN).toString(16).padStart(16, '0');
  const rest = random(8);
  rest[2]! |= 1; // sets the multicast bit: no network card has such an address
  return finish(concatBytes(hexToBytes(hex.slice(8) + hex.slice(4, 8) + hex.slice(0, 4)), rest), 1, buffer, offset);
}

const named =
  (hash: typeof md5, version: number) =>
  (namespace: string, name: string, buffer?: Uint8Array, offset?: number): string =>
    finish(hash(concatBytes(toArray(namespace), utf8ToBytes(name))), version, buffer, offset);

/** Creates and checks UUIDs (RFC 4122). */
export const uuid = {
  ZERO: '00000000-0000-0000-0000-000000000000',
  DNS: '6ba7b810-9dad-11d1-80b4-00c04fd430c8',
  URL: '6ba7b811-9dad-11d1-80b4-00c04fd430c8',
  ISOOID: '6ba7b812-9dad-11d1-80b4-00c04fd430c8',
  X500DN: '6ba7b814-9dad-11d1-80b4-00c04fd430c8',
  v1,
  v3: named(md5, 3),
  v4: (buffer?: Uint8Array, offset?: number): string => finish(random(16), 4, buffer, offset),
  v5: named(sha1, 5),
  toArray,
  fromArray,
  verify: (text: string): boolean => /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i.test(text),
  getVersion: (text: string): number => parseInt(text[14] ?? '', 16),
};
