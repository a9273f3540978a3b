// Frames of the match servers: packages with a type. A data package contains a message with a route.
const HEAD = 4;
export const PackageType = { handshake: 1, handshakeAck: 2, heartbeat: 3, data: 4, kick: 5 } as const;
const MessageType = { request: 0, notify: 1, response: 2, push: 3 } as const;
const COMPRESSED_ROUTE = 1;

/** One byte for the type, three for the length, then the content. */
export function encodePackage(type: number, body: Uint8Array): Uint8Array {
  const bytes = new Uint8Array(HEAD + body.length);
  bytes.set([type, (body.length >> 16) & 0xff, (body.length >> 8) & 0xff, body.length & 0xff]);
  bytes.set(body, HEAD);
  return bytes;
}

export function decodePackage(bytes: Uint8Array): { type: number; body: Uint8Array } {
  if (bytes.length < HEAD) throw new RangeError('package too short');
  const length = (bytes[1]! << 16) | (bytes[2]! << 8) | bytes[3]!;
  if (bytes.length < HEAD + length) throw new RangeError('package too short');
  return { type: bytes[0]!, body: bytes.subarray(HEAD, HEAD + length) };
}

/** Encodes a request with its id (7 bits per byte) and its route. */
export function encodeRequest(id: number, route: string, body: Uint8Array): Uint8Array {
  const head = [MessageType.request << 1];
  let rest = id;
  for (; rest > 0x7f; rest >>= 7) head.push((rest & 0x7f) | 0x80);
  head.push(rest, route.length, ...Array.from(route, (letter) => letter.charCodeAt(0)));
  const bytes = new Uint8Array(head.length + body.length);
  bytes.set(head);
  bytes.set(body, head.length);
  return bytes;
}

/** Returns the content of a message, or null for an unknown type. */
export function decodeMessage(bytes: Uint8Array): Uint8Array | null {
  const flag = bytes[0] ?? 0xff;
  const type = (flag >> 1) & 0x7;
  let at = 1;
  if (type === MessageType.request || type === MessageType.response) while (bytes[at++]! & 0x80);
  if (type === MessageType.response) return bytes.subarray(at);
  if (type > MessageType.push) return null;
  return bytes.subarray(flag & COMPRESSED_ROUTE ? at + 2 : at + 1 + (bytes[at] ?? 0));
}
