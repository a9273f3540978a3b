/** True for any object or array, but not for functions. */
export const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
export const isArray = (value: unknown): value is unknown[] => Array.isArray(value);
export const isFunction = (value: unknown): value is (...args: any[]) => any => typeof value === 'function';
export const isAnyObject = (value: unknown): value is object => isObject(value) || isFunction(value);
export const isPromiseLike = (value: unknown): value is PromiseLike<unknown> => isAnyObject(value) && 'then' in value;
export const isResultLike = (value: unknown): value is { ok: boolean; value?: unknown; err?: unknown } =>
  isAnyObject(value) && 'ok' in value;

/** True if `type` extends `base`. With `includeSelf`, also if they are the same class. */
export const isSubClass = (type: Function, base: Function, includeSelf = true): boolean =>
  type === base ? includeSelf : type.prototype instanceof base;

/** @outside */
export const getClass = (value: object): Function => value.constructor;

/** The built-in type tag of a value, such as "[object Map]". */
export const getTypeString = (value: unknown): string => Object.prototype.toString.call(value);

/** Finds the descriptor of an own or inherited property. */
export function getPropertyDescriptor(object: object, key: PropertyKey): PropertyDescriptor | undefined {
  for (let holder: object | null = object; holder; holder = Object.getPrototypeOf(holder)) {
    const descriptor = Object.getOwnPropertyDescriptor(holder, key);
    if (descriptor) return descriptor;
  }
  return undefined;
}
