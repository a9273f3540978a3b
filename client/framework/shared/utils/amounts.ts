// Formats numbers for display, with units such as 万 and 亿. Decimals are cut off, never rounded.

import { logger } from '#engine/log.ts';
import { bndiv, longToStr, type Long } from './integers.ts';

const log = logger('framework');

const ZH_STEPS = ['10000', '100000000', '1000000000000', '10000000000000000'];
const ZH_UNITS = ['', '万', '亿', '兆', '京'];
const EN_STEPS = ['1000', '1000000', '1000000000', '1000000000000'];
const EN_UNITS = ['', 'K', 'M', 'B', 'T'];

/** Cuts off decimals. Returns a text if no decimals are left, unless `asNumber` is set. */
export function subStringNum(value: number | string, decimals: number, asNumber: true): number;
export function subStringNum(value: number | string, decimals: number, asNumber?: boolean): number | string;
export function subStringNum(value: number | string, decimals: number, asNumber = false): number | string {
  const text = plainText(value);
  const [whole, fraction] = text.split('.') as [string, string?];
  if (fraction === undefined) return asNumber ? Number(value) : value;
  const kept = fraction.slice(0, Math.max(0, decimals));
  const cut = /[^0]/.test(kept) ? Number(`${whole}.${kept}`) : whole;
  return asNumber ? Number(cut) : cut;
}

/** Formats a number with the unit of the largest step that it reaches. `units` has one more entry than `steps`. */
export function compressUnit(
  value: Long | null | undefined,
  steps: readonly (number | string)[],
  units: readonly string[],
  decimals = 2,
): string {
  try {
    if (!steps?.length || !units) return longToStr(value);
    if (typeof value !== 'number') return compress(wholeOf(value), steps, units, decimals);
    if (Number.isNaN(value)) return '0';
    // Numbers below 1 and special values such as Infinity are shown unchanged.
    return Math.abs(value) < 1 || !Number.isFinite(value)
      ? plainText(value)
      : compress(BigInt(Math.trunc(value)), steps, units, decimals);
  } catch (error) {
    log.error('compressUnit error:', error);
    return longToStr(value);
  }
}

/** The same for a whole number as text. Beyond 15 digits it returns e.g. 1.23e16, where 16 is the number of digits. */
export function compressUnitStr(
  text: string | null | undefined,
  steps: readonly string[],
  units: readonly string[],
  decimals = 2,
): string {
  if (!text || !steps?.length || !units?.length) return text || '0';
  const [, sign, digits] = /^(-?)(.*)$/s.exec(text) as unknown as [string, string, string];
  if (digits.length > 15) {
    const fraction = decimals > 0 ? `.${digits.slice(1, 1 + decimals)}` : '';
    return `${sign}${digits[0]}${fraction}e${digits.length}`;
  }
  try {
    return compress(BigInt(text), steps, units, decimals);
  } catch (error) {
    log.error('compressUnitStr error:', error);
    return '0';
  }
}

export const calcValueZh = (value: Long | null | undefined, decimals = 2): string =>
  compressUnit(value, ZH_STEPS, ZH_UNITS, decimals);
/** @outside */
export const calcValueEn = (value: Long | null | undefined, decimals = 2): string =>
  compressUnit(value, EN_STEPS, EN_UNITS, decimals);
export const calcValueStr = (text: string | null | undefined, decimals = 2, zh = false): string =>
  compressUnitStr(text, zh ? ZH_STEPS : EN_STEPS, zh ? ZH_UNITS : EN_UNITS, decimals);

export const calcCoinDigit = (value: number | string): string => formatNumberWithSeparator(value);

/** Groups the digits before the decimal point by three. */
export function formatNumberWithSeparator(value: number | string | null | undefined, separator = ','): string {
  if (value === null || value === undefined || value === '') return '0';
  const [whole, ...fraction] = plainText(value).split('.') as [string, string?];
  return [whole.replace(/\B(?=(\d{3})+$)/g, () => separator), ...fraction].join('.');
}

/** Calculates with BigInt, since rounding errors of floating-point numbers could turn 2.01 into 2. */
function compress(
  value: bigint,
  steps: readonly (number | string)[],
  units: readonly string[],
  decimals: number,
): string {
  const next = steps.findIndex((step) => value < BigInt(step));
  const rung = next < 0 ? steps.length : next;
  const step = rung === 0 ? 1n : BigInt(steps[rung - 1]!);
  const scale = 10n ** BigInt(Math.max(0, decimals));
  const fraction = String(((value % step) * scale) / step)
    .padStart(decimals, '0')
    .replace(/0+$/, '');
  const whole = bndiv(value, step);
  const grouped = value < 0n ? whole : formatNumberWithSeparator(whole);
  return `${grouped}${fraction && `.${fraction}`}${units[rung] ?? ''}`;
}

function wholeOf(value: Long | null | undefined): bigint {
  try {
    return BigInt(longToStr(value ?? 0).trim());
  } catch {
    return 0n;
  }
}

/** Converts a number to text without an exponent if it is small. */
function plainText(value: number | string): string {
  const text = String(value);
  return typeof value === 'number' && text.includes('e-') ? value.toFixed(20).replace(/0+$/, '') : text;
}
