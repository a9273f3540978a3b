import { constructor as fakeConstructor } from './fake-ctor-symbol.ts';

type AnyClass = abstract new (...args: any[]) => any;

/** On a mixed class: the classes that it was mixed into. */
const mixedInto = Symbol('mixin-classs');
const ownStatics: ReadonlySet<PropertyKey> = new Set([
  'constructor',
  'length',
  'name',
  'prototype',
  mixedInto,
  Symbol.hasInstance,
]);

/**
 * Copies the members of classes into other classes. Constructors can't be copied, so a method under the `fakeConstructor`
 * key sets up the fields.
 */
export class Mixin {
  /** With `simulation`, `instanceof` also works for mixed-in classes. */
  constructor(readonly simulation = true) {}

  /** Members of a subclass replace those of its base classes. */
  mixClass(target: AnyClass, source: AnyClass, simulate = this.simulation): void {
    for (const type of chainOf(source)) {
      for (const key of Reflect.ownKeys(type.prototype)) this.mixProperty(target.prototype, type.prototype, key);
      for (const key of Reflect.ownKeys(type)) this.mixStatic(target, type, key);
      if (simulate) simulateInstances(type, target);
    }
  }

  mixProperty(target: object, source: object, key: PropertyKey): void {
    if (key !== 'constructor' && key !== fakeConstructor) define(target, source, key);
  }

  mixStatic(target: AnyClass, source: AnyClass, key: PropertyKey): void {
    if (!ownStatics.has(key)) define(target, source, key);
  }

  callSuper(object: object, type: AnyClass, args: unknown[] = []): void {
    type.prototype[fakeConstructor]?.apply(object, args);
  }

  callSupers(object: object, types: readonly AnyClass[], args: readonly unknown[][] = []): void {
    types.forEach((type, i) => this.callSuper(object, type, args[i]));
  }

  /** Creates a class with the members of all given classes. Its constructor takes one list of arguments for each. */
  mix(...types: AnyClass[]): new (...args: unknown[][]) => any {
    return types.length === 0 ? Object : this.mixWithSuper(Object, ...types);
  }

  mixWithSuper(base: new () => object, ...types: AnyClass[]): new (...args: unknown[][]) => any {
    const { callSupers } = this;
    const mixed = class extends base {
      constructor(...args: unknown[][]) {
        super();
        callSupers.call(mixer, this, types, args);
      }
    };
    for (const type of types) this.mixClass(mixed, type);
    return mixed;
  }
}

export const mixer = new Mixin();
export const mix = (...types: AnyClass[]): new (...args: unknown[][]) => any => mixer.mix(...types);
/** Returns the base unchanged; it only documents what a class mixes in. @outside */
export const fakeMix = <T = typeof Object>(base: T = Object as T): T => base;
export const mixWithSuper = (base: new () => object, ...types: AnyClass[]): new (...args: unknown[][]) => any =>
  mixer.mixWithSuper(base, ...types);

/** The class and its base classes, the most basic first. */
function chainOf(type: AnyClass): AnyClass[] {
  const chain: AnyClass[] = [];
  for (let each = type; each && each !== Object && each !== Function.prototype; each = Object.getPrototypeOf(each)) {
    chain.unshift(each);
  }
  return chain;
}

function define(target: object, source: object, key: PropertyKey): void {
  Object.defineProperty(target, key, Object.getOwnPropertyDescriptor(source, key)!);
}

function simulateInstances(type: AnyClass & { [mixedInto]?: Set<AnyClass> }, target: AnyClass): void {
  if (!type[mixedInto]) {
    Object.defineProperty(type, mixedInto, { value: new Set<AnyClass>() });
    Object.defineProperty(type, Symbol.hasInstance, {
      value(this: typeof type, object: unknown) {
        const plain = (of: AnyClass) => Function.prototype[Symbol.hasInstance].call(of, object);
        return plain(this) || [...(this[mixedInto] ?? [])].some(plain);
      },
    });
  }
  type[mixedInto]!.add(target);
}
