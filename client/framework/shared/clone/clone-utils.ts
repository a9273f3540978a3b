import { logger } from '#engine/log.ts';
import { isFunction, isObject } from '../utils/type-tests.ts';
import { type CloneOptions, FunctionCloneType, GetterCloneType } from './clone-options.ts';
import { toClone } from './clone-symbol.ts';

const log = logger('framework');

type AnyRecord = Record<PropertyKey, any>;

/** These are not copied: the clone refers to the same object. */
const KEPT = [Promise, Error, WeakMap, WeakSet, WeakRef];

/** The steps of a deep copy. */
export const cloneUtils = {
  /** Copies made so far, so that shared and circular references are copied once. */
  caches: new WeakMap<object, unknown>(),

  clone(value: any, options: CloneOptions): any {
    if (isFunction(value)) return cloneUtils.handleFunction(value, options);
    return isObject(value) ? cloneUtils.handleObject(value, options) : value;
  },

  handleFunction(source: Function, options: CloneOptions): unknown {
    if (options.functionCloneType === FunctionCloneType.Original) return source;
    if (options.functionCloneType === FunctionCloneType.Skip) return null;
    return cached(source, () => compile(source));
  },

  handleObject(source: object, options: CloneOptions): unknown {
    const { caches, clone } = cloneUtils;
    if (caches.has(source)) return caches.get(source);
    const own = (source as AnyRecord)[toClone];
    if (isFunction(own)) return cached(source, () => own.call(source, options, caches));
    if (Array.isArray(source)) {
      const copy = enter(source, new (source.constructor as ArrayConstructor)());
      for (let i = 0; i < source.length; i++) if (!skips(source[i], options)) copy[i] = clone(source[i], options);
      return copy;
    }
    if (source.constructor === Map) {
      const copy = enter(source, new Map());
      for (const [key, value] of source as Map<unknown, unknown>) {
        if (!skips(value, options)) copy.set(key, clone(value, options));
      }
      return copy;
    }
    if (source.constructor === Set) {
      const copy = enter(source, new Set());
      for (const value of source as Set<unknown>) if (!skips(value, options)) copy.add(clone(value, options));
      return copy;
    }
    if (KEPT.some((type) => source instanceof type)) return source;
    return copyBuiltIn(source) ?? cloneUtils.handlePainObject(source, options);
  },

  /** Copies a plain object or a class instance without running the constructor. */
  handlePainObject(source: object, options: CloneOptions): object {
    const copy = enter(source, Object.create(options.usePrototype ? Object.getPrototypeOf(source) : Object.prototype));
    cloneUtils.handlePropertys(source, copy, options);
    return copy;
  },

  /** @outside */
  handleUnknowObject: (source: object, options: CloneOptions): object => cloneUtils.handlePainObject(source, options),

  handlePropertys(source: AnyRecord, copy: AnyRecord, options: CloneOptions): void {
    for (const key of Reflect.ownKeys(source)) {
      if (typeof key === 'symbol' && !options.includeSymbol) continue;
      if (!options.includeNonenumerable && !Object.prototype.propertyIsEnumerable.call(source, key)) continue;
      if (options.useDescriptor) cloneUtils.handleSinglePropertyWithDescriptor(source, copy, key, options);
      else if (!skips(source[key], options)) copy[key] = cloneUtils.clone(source[key], options);
    }
  },

  handleSinglePropertyWithDescriptor(
    source: AnyRecord,
    copy: AnyRecord,
    key: PropertyKey,
    options: CloneOptions,
  ): void {
    if (options.getterCloneType === GetterCloneType.Skip || skips(source[key], options)) return;
    const descriptor = Object.getOwnPropertyDescriptor(source, key);
    if (!descriptor) {
      log.error('无法使用对象属性的 descriptor 进行克隆，因为无法获取');
      return;
    }
    if (options.getterCloneType === GetterCloneType.Value) descriptor.value = cloneUtils.clone(source[key], options);
    try {
      Object.defineProperty(copy, key, descriptor);
    } catch (error) {
      log.error(error);
    }
  },
};

const skips = (value: unknown, options: CloneOptions): boolean =>
  options.functionCloneType === FunctionCloneType.Skip && isFunction(value);

function enter<T extends object>(source: object, copy: T): T {
  cloneUtils.caches.set(source, copy);
  return copy;
}

function cached(source: object, make: () => unknown): unknown {
  const { caches } = cloneUtils;
  if (!caches.has(source)) caches.set(source, make());
  return caches.get(source);
}

/** Copies dates, regular expressions and binary data. Returns undefined for anything else. */
function copyBuiltIn(source: object): object | undefined {
  if (source.constructor === Date) return enter(source, new Date(source as Date));
  if (source.constructor === RegExp) {
    const { lastIndex } = source as RegExp;
    return enter(source, Object.assign(new RegExp(source as RegExp), { lastIndex }));
  }
  if (source.constructor === ArrayBuffer) return enter(source, (source as ArrayBuffer).slice(0));
  if (typeof Blob !== 'undefined' && source.constructor === Blob) {
    const blob = source as Blob;
    return enter(source, blob.slice(0, blob.size, blob.type));
  }
  if (!ArrayBuffer.isView(source)) return undefined;
  const View = source.constructor as new (buffer: ArrayBufferLike, offset: number, length: number) => object;
  const length = (source as Uint8Array).length ?? source.byteLength;
  return enter(source, new View(source.buffer.slice(0), source.byteOffset, length));
}

/** The source text of a method only compiles inside an object literal. */
function compile(source: Function): unknown {
  const written = Function.prototype.toString.call(source);
  for (const text of [`Object.values({ ${written} })[0]`, `(${written})`]) {
    try {
      // oxlint-disable-next-line typescript/no-implied-eval
      return new Function(`return ${text}`)();
    } catch (error) {
      if (text.startsWith('(')) log.error(error);
    }
  }
  return null;
}
