import { logger } from '#engine/log.ts';

const log = logger('events');

const DROPPED = new Set("`~!@#$^&*()=|{}':;,[].<>/?% ！￥…（）—【】‘；：”“。，、？·");
const isDot = (char: string | undefined): boolean => char === '.' || char === '·';

/** Removes punctuation from a name, except for dots inside foreign names. Empty if a dot is followed by punctuation. */
export function cleanName(name: string): string {
  const chars = Array.from(name);
  const isLast = (i: number): boolean => i === chars.length - 1;
  if (chars.some((char, i) => isDot(char) && !isLast(i) && DROPPED.has(chars[i + 1]!))) {
    log.info('格式不正确');
    return '';
  }
  return chars.filter((char, i) => !DROPPED.has(char) || (isDot(char) && !isLast(i))).join('');
}
