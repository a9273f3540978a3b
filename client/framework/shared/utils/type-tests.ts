/** An object of any kind, arrays included; functions are not objects here. */
export const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
export const isArray = (value: unknown): value is unknown[] => Array.isArray(value);
export const isFunction = (value: unknown): value is (...args: any[]) => any => typeof value === 'function';
export const isAnyObject = (value: unknown): value is object => isObject(value) || isFunction(value);
export const isPromiseLike = (value: unknown): value is PromiseLike<unknown> => isAnyObject(value) && 'then' in value;
export const isResultLike = (value: unknown): value is { ok: boolean; value?: unknown; err?: unknown } =>
  isAnyObject(value) && 'ok' in value;

/** Whether `type` derives from `base`; a class counts as its own subclass unless `includeSelf` is false. */
export const isSubClass = (type: Function, base: Function, includeSelf = true): boolean =>
  type === base ? includeSelf : type.prototype instanceof base;

/** @outside */
export const getClass = (value: object): Function => value.constructor;

/** The built-in tag of a value, such as "[object Map]". */
export const getTypeString = (value: unknown): string => Object.prototype.toString.call(value);

/** The definition of a property on the object or on the nearest object that it inherits from. */
export function getPropertyDescriptor(object: object, key: PropertyKey): PropertyDescriptor | undefined {
  for (let holder: object | null = object; holder; holder = Object.getPrototypeOf(holder)) {
    const descriptor = Object.getOwnPropertyDescriptor(holder, key);
    if (descriptor) return descriptor;
  }
  return undefined;
}
