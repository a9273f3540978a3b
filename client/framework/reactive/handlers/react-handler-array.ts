import { __reactive } from '../react-retain-cycle.ts';
import { ReactAnyKey } from '../react-symbol.ts';
import { ReactiveTriggerType } from '../react-type.ts';
import { ReactGeneralHandler } from './react-handler-general.ts';

const { Add, Modify, Delete } = ReactiveTriggerType;

/**
 * The proxy of an array. Methods such as `push` and `splice` change the array in one step and then trigger the effects of
 * every changed index.
 */
export class ReactArrayHandler extends ReactGeneralHandler {
  override get(target: unknown[], key: string | symbol, receiver: unknown): unknown {
    return Object.hasOwn(overrides, key) ? overrides[key as keyof typeof overrides] : super.get(target, key, receiver);
  }

  override ownKeys(target: unknown[]): (string | symbol)[] {
    this.collect('length');
    return Reflect.ownKeys(target);
  }

  override trigger(type: ReactiveTriggerType, key: unknown, old?: unknown, value?: unknown): void {
    const wave = __reactive.triggerTick++;
    if (key === 'length') {
      const [from, to] = [old as number, value as number].sort((a, b) => a - b) as [number, number];
      for (let i = from; i < to; i++) this.actions.get(String(i))?.trigger(wave);
    } else {
      this.actions.get(typeof key === 'number' ? String(key) : key)?.trigger(wave);
    }
    if (key === 'length' || type !== Modify) this.actions.get('length')?.trigger(wave);
    this.actions.get(ReactAnyKey)?.trigger(wave);
  }

  triggerRange(type: ReactiveTriggerType, from: number, to: number): void {
    for (let i = from; i < to; i++) this.trigger(type, i);
  }

  protected override hasProperty(target: unknown[], key: string | symbol): boolean {
    const index = typeof key === 'string' ? Number(key) : NaN;
    return index >= 0 ? index < target.length : Object.hasOwn(target, key);
  }
}

/** Returns the handler and the raw array of a proxy. */
function open(proxy: unknown[]): [ReactArrayHandler, unknown[]] {
  const handler = __reactive.getHandler(proxy) as ReactArrayHandler;
  return [handler, handler.original as unknown[]];
}

const overrides = {
  pop(this: unknown[]): unknown {
    const [handler, array] = open(this);
    if (array.length === 0) return undefined;
    const removed = array.pop();
    handler.trigger(Delete, array.length, removed);
    return handler.wrap(removed);
  },

  push(this: unknown[], ...items: unknown[]): number {
    const [handler, array] = open(this);
    const from = array.length;
    for (const item of items) array.push(handler.unwrap(item));
    const { length } = array;
    handler.triggerRange(Add, from, length);
    return length;
  },

  reverse(this: unknown[]): unknown[] {
    __reactive.pushTrackStack();
    try {
      Array.prototype.reverse.call(this);
    } finally {
      __reactive.popTrackStack();
    }
    return this;
  },

  shift(this: unknown[]): unknown {
    const [handler, array] = open(this);
    if (array.length === 0) return undefined;
    const removed = array.shift();
    const last = array.length;
    handler.triggerRange(Modify, 0, last);
    handler.trigger(Delete, last);
    return handler.wrap(removed);
  },

  splice(this: unknown[], start: number, count?: number, ...items: unknown[]): unknown[] {
    const [handler, array] = open(this);
    const before = array.length;
    const from = start < 0 ? Math.max(0, start + before) : Math.min(start, before);
    const most = before - from;
    const removed = array.splice(
      from,
      arguments.length < 2 ? most : Math.min(most, count ?? 0),
      ...items.map((item) => handler.unwrap(item)),
    );
    const after = array.length;
    const changed = after === before ? after : from + Math.min(removed.length, items.length);
    handler.triggerRange(Modify, from, changed);
    handler.triggerRange(after < before ? Delete : Add, changed, Math.max(before, after));
    return removed.map((item) => handler.wrap(item));
  },

  unshift(this: unknown[], ...items: unknown[]): number {
    const [handler, array] = open(this);
    const before = array.length;
    array.unshift(...items.map((item) => handler.unwrap(item)));
    const { length } = array;
    handler.triggerRange(Modify, 0, before);
    handler.triggerRange(Add, before, length);
    return length;
  },
};
