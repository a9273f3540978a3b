// Whole numbers of 64 bits and more, for callers from outside. The game itself reads them as plain numbers.

import { apc } from '#client/framework/apc.ts';

/** As the wire libraries of hosts hold them. */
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
