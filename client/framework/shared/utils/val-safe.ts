const walk = (object: unknown, path: readonly PropertyKey[]): unknown =>
  path.reduce<any>((value, key) => value?.[key], object);

/** True if the path leads to a value other than null. @outside */
export const exist = (object: unknown, ...path: PropertyKey[]): boolean => (walk(object, path) ?? null) !== null;

export const safeGet = <T>(object: unknown, fallback: T, ...path: PropertyKey[]): T =>
  (walk(object, path) as T | undefined | null) ?? fallback;

/** @outside */
export function safeNumber(object: unknown, ...path: PropertyKey[]): number {
  const value = Number(safeGet<unknown>(object, 0, ...path));
  return Number.isFinite(value) ? value : 0;
}
