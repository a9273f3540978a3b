type AnyRecord = Record<string, any>;

export const isValid = <T>(value: T): value is NonNullable<T> => value !== null && value !== undefined;
/** @outside */
export const copyArray = <T>(list: readonly T[]): T[] => [...list];
/** Copies through JSON, so functions and undefined values are lost. @outside */
export const deepCopy = <T>(value: T): T => JSON.parse(JSON.stringify(value));

/** Copies the existing fields of `dst` from `src`: those that `src` has itself, or with `all` every one. */
export function copy<T extends object>(src: object, dst: T, all = false): T {
  for (const key in dst) if (all || Object.hasOwn(src, key)) dst[key] = (src as T)[key];
  return dst;
}

/** @outside */
export function copyAll<S extends object, T extends object>(src: S, dst: T): T & S {
  for (const key in src) (dst as AnyRecord)[key] = src[key];
  return dst as T & S;
}

/** Copies the fields that `dst` already has, except those in `skip`. @outside */
export function copyAllContinue<T extends object>(src: object, dst: T, skip: readonly string[] = []): T {
  for (const key in src) {
    if (Object.hasOwn(dst, key) && !skip.includes(key)) (dst as AnyRecord)[key] = (src as AnyRecord)[key];
  }
  return dst;
}

/**
 * normal: copies existing fields of `dst` that have a value in `src`. force: copies all existing fields. join: copies all
 * fields of `src`.
 */
export function copyProp(
  src: object | null | undefined,
  dst: object | null | undefined,
  mode: 'normal' | 'force' | 'join' = 'normal',
): void {
  if (!src || !dst) return;
  for (const key of Object.keys(mode === 'join' ? src : dst)) {
    const value = (src as AnyRecord)[key];
    if (mode !== 'normal' || isValid(value)) (dst as AnyRecord)[key] = value;
  }
}

/** Treats a number and its text as equal. */
const alike = (a: unknown, b: unknown): boolean => a === b || (typeof a !== typeof b && String(a) === String(b));

/** @outside */
export const compareNumArray = (a: readonly (number | string)[], b: readonly (number | string)[]): boolean =>
  a.length === b.length && a.every((value, i) => alike(value, b[i]));
/** @outside */
export const matchingOwner = (value: number | string, list: readonly (number | string)[]): boolean =>
  list.some((each) => alike(each, value));

/** @outside */
export const arrEquar = <T>(a: readonly T[], b: readonly T[]): boolean =>
  a.length === b.length && a.every((value, i) => value === b[i]);
/** @outside */
export const isContainsElement = <T>(list: ArrayLike<T>, value: T): boolean => Array.from(list).indexOf(value) >= 0;
/** @outside */
export const getArrDifference = <T>(a: readonly T[], b: readonly T[]): T[] => [
  ...a.filter((value) => !b.includes(value)),
  ...b.filter((value) => !a.includes(value)),
];
/** @outside */
export const getArrIntersection = <T>(a: readonly T[], b: readonly T[]): T[] => a.filter((value) => b.includes(value));
/** @outside */
export const getArrUnion = <T>(a: readonly T[], b: readonly T[]): T[] => [
  ...a,
  ...b.filter((value) => !a.includes(value)),
];
/** @outside */
export const objToArr = <T>(record: Record<string, T>): T[] => Object.values(record);

type Compare = (a: AnyRecord, b: AnyRecord) => number;
export const sortRise =
  (key = 'value', tieKey = 'type'): Compare =>
  (a, b) =>
    a[key] - b[key] || a[tieKey] - b[tieKey];
/** @outside */
export const sortDes =
  (key = 'value', tieKey = 'type'): Compare =>
  (a, b) =>
    b[key] - a[key] || b[tieKey] - a[tieKey];

/** Sorts in place. @outside */
export function sortNumArr(list: number[], order: 'small' | 'big'): number[] {
  if (order === 'small') list.sort((a, b) => a - b);
  else if (order === 'big') list.sort((a, b) => b - a);
  return list;
}
