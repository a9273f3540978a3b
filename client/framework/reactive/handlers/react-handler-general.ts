import { __reactive_excludeKeys } from '../react-excludes.ts';
import { ReactiveHandlerProp, ReactiveTypeProp, ReactIterateKey } from '../react-symbol.ts';
import { ReactiveTriggerType } from '../react-type.ts';
import { ReactBasicHandler } from './react-handler-basic.ts';

/** True for a property that can't change, such as the retainer of an object. A proxy must return its value unwrapped. */
function isFixed(target: object, key: string | symbol): boolean {
  const own = Reflect.getOwnPropertyDescriptor(target, key);
  return own?.configurable === false && own.writable === false;
}

/** The proxy of a plain object or a class instance. */
export class ReactGeneralHandler extends ReactBasicHandler implements ProxyHandler<object> {
  readonly proxyed: object;

  constructor(original: object, shallow: boolean) {
    super(original, shallow);
    this.proxyed = new Proxy(original, this);
  }

  get(target: object, key: string | symbol, receiver: unknown): unknown {
    const mark = this.mark(key);
    if (mark !== undefined) return mark;
    const value = Reflect.get(target, key, receiver);
    if (__reactive_excludeKeys.has(key)) return value;
    this.collect(key);
    const wrapped = this.wrap(value);
    return wrapped === value || isFixed(target, key) ? value : wrapped;
  }

  set(target: object, key: string | symbol, value: unknown, receiver: unknown): boolean {
    const known = this.hasProperty(target, key);
    const old = this.unwrap(Reflect.get(target, key));
    const next = this.unwrap(value);
    if (!Reflect.set(target, key, next, receiver)) return false;
    if (!known && this.hasProperty(target, key)) this.trigger(ReactiveTriggerType.Add, key, old, next);
    else if (!Object.is(old, next)) this.trigger(ReactiveTriggerType.Modify, key, old, next);
    return true;
  }

  deleteProperty(target: object, key: string | symbol): boolean {
    const deleted = Reflect.deleteProperty(target, key);
    if (deleted) this.trigger(ReactiveTriggerType.Delete, key);
    return deleted;
  }

  has(target: object, key: string | symbol): boolean {
    const hidden = key === ReactiveHandlerProp || key === ReactiveTypeProp || __reactive_excludeKeys.has(key);
    if (!hidden) this.collect(key);
    return Reflect.has(target, key);
  }

  ownKeys(target: object): (string | symbol)[] {
    this.collect(ReactIterateKey);
    return Reflect.ownKeys(target);
  }

  /** Distinguishes a changed property from a new one. */
  protected hasProperty(target: object, key: string | symbol): boolean {
    return Object.hasOwn(target, key);
  }
}
