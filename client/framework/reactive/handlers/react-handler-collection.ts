import { __reactive } from '../react-retain-cycle.ts';
import { ReactAnyKey, ReactIterateKey, ReactMapKeyIterateKey } from '../react-symbol.ts';
import { ReactiveTriggerType } from '../react-type.ts';
import { ReactBasicHandler } from './react-handler-basic.ts';

const { Add, Modify, Delete, Clear } = ReactiveTriggerType;

/** The proxy of a Map, Set, WeakMap or WeakSet. It replaces the collection's methods. */
export class ReactCollectionHandler extends ReactBasicHandler implements ProxyHandler<object> {
  readonly proxyed: object;
  private readonly methodsHook: Record<PropertyKey, Function>;

  constructor(original: object, shallow: boolean) {
    super(original, shallow);
    this.methodsHook = original instanceof Map || original instanceof WeakMap ? mapMethods : setMethods;
    this.proxyed = new Proxy(original, this);
  }

  get(target: object, key: string | symbol, receiver: unknown): unknown {
    const mark = this.mark(key);
    if (mark !== undefined) return mark;
    if (key === 'size') {
      this.collect(ReactMapKeyIterateKey);
      return Reflect.get(target, key);
    }
    return Object.hasOwn(this.methodsHook, key) ? this.methodsHook[key] : Reflect.get(target, key, receiver);
  }

  override trigger(type: ReactiveTriggerType, key?: unknown): void {
    const wave = __reactive.triggerTick++;
    if (type === Clear) {
      for (const actions of this.actions.values()) actions.trigger(wave);
      return;
    }
    this.actions.get(key)?.trigger(wave);
    if (type !== Modify) this.actions.get(ReactMapKeyIterateKey)?.trigger(wave);
    this.actions.get(ReactIterateKey)?.trigger(wave);
    this.actions.get(ReactAnyKey)?.trigger(wave);
  }
}

/** Returns the handler and the raw collection of a proxy. Sets are typed as maps, since only shared methods are used. */
function open(proxy: object): [ReactCollectionHandler, Map<unknown, unknown>] {
  const handler = __reactive.getHandler(proxy) as ReactCollectionHandler;
  return [handler, handler.original as Map<unknown, unknown>];
}

/** Converts each step of a raw iterator. */
function* steps(raw: Iterable<unknown>, convert: (step: any) => unknown): Generator<unknown> {
  for (const step of raw) yield convert(step);
}

// Entries are stored under raw keys. An entry that was stored under a proxy before the collection became reactive is found
// too.
const shared = {
  has(this: object, key: unknown): boolean {
    const [handler, items] = open(this);
    const raw = handler.unwrap(key);
    handler.collect(raw);
    return items.has(raw) || items.has(key);
  },

  delete(this: object, key: unknown): boolean {
    const [handler, items] = open(this);
    const raw = handler.unwrap(key);
    const deleted = [items.delete(raw), items.delete(key)].includes(true);
    if (deleted) handler.trigger(Delete, raw);
    return deleted;
  },

  clear(this: object): void {
    const [handler, items] = open(this);
    if (items.size === 0) return;
    items.clear();
    handler.trigger(Clear);
  },

  forEach(this: object, callback: Function, thisArg?: unknown): void {
    const [handler, items] = open(this);
    handler.collect(ReactIterateKey);
    items.forEach((value, key) => callback.call(thisArg, handler.wrap(value), handler.wrap(key), this));
  },

  values(this: object): Iterator<unknown> {
    const [handler, items] = open(this);
    handler.collect(ReactIterateKey);
    return steps(items.values(), (value) => handler.wrap(value));
  },

  entries(this: object): Iterator<unknown> {
    const [handler, items] = open(this);
    handler.collect(ReactIterateKey);
    return steps(items.entries(), ([key, value]) => [handler.wrap(key), handler.wrap(value)]);
  },
};

const mapMethods = {
  ...shared,
  [Symbol.iterator]: shared.entries,

  get(this: object, key: unknown): unknown {
    const [handler, items] = open(this);
    const raw = handler.unwrap(key);
    handler.collect(raw);
    return handler.wrap(items.get(items.has(raw) ? raw : key));
  },

  set(this: object, key: unknown, value: unknown): object {
    const [handler, items] = open(this);
    const raw = handler.unwrap(key);
    const next = handler.unwrap(value);
    const stored = items.has(raw) ? raw : key;
    const known = items.has(stored);
    const old = handler.unwrap(items.get(stored));
    if (raw !== key) items.delete(key);
    items.set(raw, next);
    if (!known) handler.trigger(Add, raw);
    else if (!Object.is(old, next)) handler.trigger(Modify, raw);
    return this;
  },

  keys(this: object): Iterator<unknown> {
    const [handler, items] = open(this);
    handler.collect(ReactMapKeyIterateKey);
    return steps(items.keys(), (key) => handler.wrap(key));
  },
};

const setMethods = {
  ...shared,
  [Symbol.iterator]: shared.values,
  keys: shared.values,

  add(this: object, item: unknown): object {
    const [handler, items] = open(this);
    const set = items as unknown as Set<unknown>;
    const raw = handler.unwrap(item);
    if (set.has(raw)) return this;
    const replaced = set.delete(item);
    set.add(raw);
    if (!replaced) handler.trigger(Add, raw);
    return this;
  },
};
