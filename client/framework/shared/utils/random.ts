import { logger } from '#engine/log.ts';

const log = logger('framework');

/** Leaves out letters and digits that look alike. */
const TOKEN_ALPHABET = 'ABCDEFGHJKMNPQRSTWXYZabcdefhijkmnprstwxyz2345678';

/** From `min` up to, but not including, `max`. */
export const randomFloat = (min: number, max: number): number => min + Math.random() * (max - min);

/** A whole number; both ends are included. */
export const random = (min: number, max: number): number => Math.floor(randomFloat(min, max + 1));

/** A random index of the list other than the given one. @outside */
export function getOtherIndex(index: number, list: ArrayLike<unknown>): number | undefined {
  if (!list?.length) {
    log.error('长度为0，或者没有length这个属性');
    return undefined;
  }
  if (list.length === 1) return index;
  for (;;) {
    const other = random(0, list.length - 1);
    if (other !== index) return other;
  }
}

/** @outside */
export const randomToken = (length = 32): string =>
  Array.from({ length }, () => TOKEN_ALPHABET[random(0, TOKEN_ALPHABET.length - 1)]).join('');
