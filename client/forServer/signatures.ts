// How the client signs its web requests, so that the server can check them.

export { encodeUtils } from '../framework/shared/utils/encode-utils.ts';
export { crc32 } from '../src/framework/BI_report/crc32.ts';
export { API_SALT, DOT_SALT, redPacketProof } from '../src/net/http/signatures.ts';
