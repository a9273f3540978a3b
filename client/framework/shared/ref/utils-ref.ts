import { Ref, type RefSource } from './ref.ts';

/** Creates a reference to a property of an object, or to the result of a getter. */
export function ref<T extends object, K extends keyof T>(target: T, key: K): Ref<T[K]>;
export function ref<T>(source: RefSource<T>): Ref<T>;
export function ref(target: any, key?: PropertyKey | null): Ref<unknown> {
  if (key === undefined || key === null) return new Ref(target);
  return new Ref({ get: () => target[key], set: (value) => (target[key] = value) });
}

/** A proxy that returns a `Ref` for each key of an object, always the same one. */
export function refs<T extends object>(target: T): { readonly [K in keyof T]-?: Ref<T[K]> } {
  return new Proxy(Object.create(null), {
    get: (cache, key) => (cache[key] ??= ref(target, key as keyof T)),
  });
}
