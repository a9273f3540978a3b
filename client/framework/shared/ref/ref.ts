import { isFunction } from '../utils/type-tests.ts';

export type RefSource<T> = (() => T) | { get: () => T; set?: (value: T) => void };

/** A reference to a value stored elsewhere. Without a setter, writes are ignored. */
export class Ref<T> {
  readonly getter: () => T;
  readonly setter: ((value: T) => void) | undefined;

  constructor(source: RefSource<T>) {
    this.getter = isFunction(source) ? source : source.get;
    this.setter = isFunction(source) ? undefined : source.set;
  }

  get value(): T {
    return this.getter();
  }

  set value(value: T) {
    this.setter?.(value);
  }
}
