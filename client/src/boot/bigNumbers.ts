// 64-bit and larger integers for hosts. The game itself uses plain numbers.

import { apc } from '#client/framework/apc.ts';

/** A 64-bit integer as two 32-bit halves, as protobuf libraries store it. */
interface Halves {
  low: number;
  high: number;
}

const jsLong = {
  fromValue(value: number | string | bigint | Halves) {
    const whole = typeof value === 'object' ? (BigInt(value.high) << 32n) | BigInt(value.low >>> 0) : BigInt(value);
    return { toNumber: () => Number(whole), toString: () => String(whole) };
  },
};

declare global {
  interface ApcMembers {
    jsLong: typeof jsLong;
    jsBn: BigIntConstructor;
  }
}

const registry = apc as typeof globalThis.apc;
registry.defineVar('jsLong', jsLong);
registry.defineVar('jsBn', BigInt);
