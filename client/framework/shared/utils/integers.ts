// Arithmetic with whole numbers of any size, given and returned as text.

export type Integer = string | number | bigint;
/** A 64-bit number as it arrives in messages. */
export type Long = Integer | { low: number; high: number; unsigned?: boolean } | { toNumber(): number };

export const bnAdd = (a: Integer, b: Integer): string => String(BigInt(a) + BigInt(b));
export const bnSub = (a: Integer, b: Integer): string => String(BigInt(a) - BigInt(b));
export const bnMul = (a: Integer, b: Integer): string => String(BigInt(a) * BigInt(b));
/** Rounds toward zero. */
export const bndiv = (a: Integer, b: Integer): string => String(BigInt(a) / BigInt(b));
/** @outside */
export const bnPow = (a: Integer, b: Integer): string => String(BigInt(a) ** BigInt(b));
/** True if a >= b. @outside */
export const bnCompareBig = (a: Integer, b: Integer): boolean => BigInt(a) >= BigInt(b);
/** True if a < b. @outside */
export const bnCompareSmall = (a: Integer, b: Integer): boolean => BigInt(a) < BigInt(b);

/** Divides by a power of ten that is at most `a`, and writes out all decimals. @outside */
export function bndivFloat(a: string, b: string, decimals: number): string {
  const whole = bndiv(a, b);
  const rest = BigInt(a) % BigInt(b) === 0n ? '0'.repeat(Math.max(1, decimals)) : a.slice(1 - b.length);
  return `${whole}.${rest}`;
}

export function longToNum(value: Long | null | undefined): number {
  if (typeof value === 'number') return value;
  const converted = convert(value, 'toNumber');
  if (converted !== undefined) return converted as number;
  if (isHalves(value)) return value.high * 2 ** 32 + (value.low >>> 0);
  return Number(value) || 0;
}

export function longToStr(value: Long | null | undefined): string {
  const converted = convert(value, 'toString');
  if (converted !== undefined) return converted as string;
  if (!isHalves(value)) return String(value as Integer);
  const bits = (BigInt(value.high >>> 0) << 32n) | BigInt(value.low >>> 0);
  return String(value.unsigned === true ? bits : BigInt.asIntN(64, bits));
}

const operations = { add: bnAdd, sub: bnSub, mul: bnMul, div: bndiv };

/** @outside */
export function longNumMath(a: Long, b: Long, operation: keyof typeof operations): string {
  return operations[operation]?.(longToStr(a), longToStr(b));
}

function isHalves(value: unknown): value is { low: number; high: number; unsigned?: boolean } {
  const { low, high } = (value ?? {}) as { low?: unknown; high?: unknown };
  return typeof low === 'number' && typeof high === 'number';
}

/** Calls the object's own conversion method. Returns undefined if it has none or if it fails. */
function convert(value: unknown, method: 'toNumber' | 'toString'): unknown {
  if (typeof value !== 'object' || value === null) return undefined;
  const own = (value as Record<string, unknown>)[method];
  if (typeof own !== 'function' || own === Object.prototype.toString) return undefined;
  try {
    return own.call(value);
  } catch {
    return undefined;
  }
}
