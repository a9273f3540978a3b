// Formats amounts for display, rounded to the nearest value.

import { formatNumberWithSeparator } from '#client/framework/shared/utils/amounts.ts';
import { type Long, longToNum } from '#client/framework/shared/utils/integers.ts';

const TEN_THOUSAND = 10_000;
const TEN_MILLION = 10_000_000;
const HUNDRED_MILLION = 100_000_000;

/**
 * Divides with a fixed number of decimals, or none if the result is whole. Uses BigInt, since a floating-point division
 * would round 1.005 down.
 */
function inUnit(amount: number, unit: number, decimals: number): string {
  if (amount % unit === 0) return String(amount / unit);
  const scale = 10n ** BigInt(decimals);
  const size = BigInt(unit);
  const rounded = (BigInt(Math.trunc(Math.abs(amount))) * scale * 2n + size) / (size * 2n);
  return `${amount < 0 ? '-' : ''}${(Number(rounded) / Number(scale)).toFixed(decimals)}`;
}

/** 15,000 returns 1.50万, 300,000,000 returns 3亿. */
export function calcCoinUnit(amount: number | string, decimals = 2): string {
  const value = Number(amount);
  const size = Math.abs(value);
  if (size >= HUNDRED_MILLION) return `${inUnit(value, HUNDRED_MILLION, decimals)}亿`;
  return size >= TEN_THOUSAND ? `${inUnit(value, TEN_THOUSAND, decimals)}万` : String(amount);
}

/** For small panels at the table: leaves out the decimals from ten million to 100 million. */
export function calcCoinUnitForRoom(amount: number | string, decimals = 2): string {
  const size = Math.abs(Number(amount));
  return calcCoinUnit(amount, size >= TEN_MILLION && size < HUNDRED_MILLION ? 0 : decimals);
}

const RANGE_UNITS = [
  [HUNDRED_MILLION, '亿'],
  [TEN_MILLION, '千万'],
  [1_000_000, '百万'],
  [TEN_THOUSAND, '万'],
  [1_000, '千'],
] as const;

/** The limit of a room, not rounded. 0 means no limit. */
export function calcMatchPageUnit(amount: Long): string {
  const value = longToNum(amount);
  if (value === 0) return '无限';
  const [size, unit] = RANGE_UNITS.find(([step]) => value >= step) ?? [1, ''];
  return `${value / size}${unit}`;
}

/** Groups digits by three. Text with decimals stays unchanged. */
export function calcCoinDigit(amount: number | string): string {
  const text = String(amount);
  return text.includes('.') ? text : formatNumberWithSeparator(text);
}

export function setSafeBoxLabel(amount: Long): string {
  const value = longToNum(amount);
  return `x${value >= 10_000_000_000 ? calcCoinUnit(value) : calcCoinDigit(value)}`;
}

/** Latin letters and digits are half as wide as Chinese characters. */
const isNarrow = (character: string): boolean => character.codePointAt(0)! < 0x250;

/** Shortens texts that are wider than `limit` Chinese characters to the width `keep`. */
export function simpleLongString(
  text: string | null | undefined,
  limit: number,
  keep: number,
  ellipsis = true,
): string {
  if (!text) return '';
  const characters = Array.from(text);
  const widths = characters.map((character) => (isNarrow(character) ? 0.5 : 1));
  const fits = (end: number, room: number): boolean => widths.slice(0, end).reduce((a, b) => a + b, 0) <= room;
  if (fits(characters.length, limit)) return text;
  const end = characters.findLastIndex((_, i) => fits(i + 1, keep)) + 1;
  return characters.slice(0, end).join('') + (ellipsis ? '...' : '');
}
