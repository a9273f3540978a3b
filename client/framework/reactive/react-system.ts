import { logger } from '#engine/log.ts';
import { getTypeString, isObject } from '../shared/utils/type-tests.ts';
import { ComputedHandler, type ComputedOptions, type ComputedSource } from './handlers/react-computed.ts';
import { ReactArrayHandler } from './handlers/react-handler-array.ts';
import { ReactBasicHandler } from './handlers/react-handler-basic.ts';
import { ReactCollectionHandler } from './handlers/react-handler-collection.ts';
import { ReactGeneralHandler } from './handlers/react-handler-general.ts';
import { ReactLegacyHandler } from './handlers/react-handler-legacy.ts';
import { ValHandler } from './handlers/react-val.ts';
import type { ReactActionProxy } from './react-action-proxy.ts';
import { ReactAction, type ReactActionOptions, type ReactCallback } from './react-action.ts';
import { ReactAnyKey, ReactiveHandlerProp, ReactiveTypeProp, ReactIterateKey } from './react-symbol.ts';
import { ReactiveType } from './react-type.ts';

const log = logger('reactive');

export type ReactHandler = ReactBasicHandler | ReactLegacyHandler | ValHandler<unknown>;
/** The reactive form of a value: an object keeps its type, anything else is put in a box with `value`. */
export type Reactive<T> = T extends Function ? ValHandler<T> : T extends object ? T : ValHandler<T>;

type Marked = { [ReactiveTypeProp]?: ReactiveType; [ReactiveHandlerProp]?: ReactHandler };

/** Knows which objects are reactive, which effect is running, and the number of the next write. */
export class ReactiveSystem {
  curAction: ReactAction | null = null;
  /** Counts the writes that trigger effects, so that each effect runs once per write. */
  triggerTick = 0;
  private readonly reactMap = new WeakMap<object, ReactHandler>();
  private readonly trackStack: (ReactAction | null)[] = [];
  private stackPointer = 0;

  get tracking(): boolean {
    return this.curAction !== null;
  }

  /** Each object has only one proxy, so the first conversion decides whether it is deep or shallow. */
  createReactiveObject<T extends object>(object: T, shallow: boolean): T {
    const existing = this.checkReactive(object);
    if (existing) return existing;
    const tag = getTypeString(object);
    const handler = this.createProxyHandler(tag, object, shallow);
    if (!handler) {
      log.warn('无法转换该类型为响应式类型', tag, object);
      return object;
    }
    this.reactMap.set(object, handler);
    return handler.proxyed as T;
  }

  toReactOnlyObject<T>(value: T): T {
    return isObject(value) ? this.createReactiveObject(value, false) : value;
  }

  toShallowOnlyObject<T>(value: T): T {
    return isObject(value) ? this.createReactiveObject(value, true) : value;
  }

  toReact<T>(value: T): Reactive<T> {
    return (isObject(value) ? this.createReactiveObject(value, false) : this.toReactVal(value)) as Reactive<T>;
  }

  toShallow<T>(value: T): Reactive<T> {
    return (isObject(value) ? this.createReactiveObject(value, true) : this.toReactVal(value)) as Reactive<T>;
  }

  toReactVal<T>(value: T): ValHandler<T> {
    return this.enter(new ValHandler(value));
  }

  toComputed<T>(source: ComputedSource<T>, options?: ComputedOptions): ComputedHandler<T> {
    return this.enter(new ComputedHandler(source, options));
  }

  /** Prepares an object for reactive properties. */
  toLegacy(object: object): ReactLegacyHandler | undefined {
    const existing = this.checkReactive(object);
    const handler = existing ? this.getHandler(existing) : new ReactLegacyHandler(object);
    if (!(handler instanceof ReactLegacyHandler)) {
      log.error('该对象已转换为其它类型的响应式对象，无法转换为 Legacy 响应式对象', object);
      return undefined;
    }
    if (!existing) this.reactMap.set(object, handler);
    return handler;
  }

  toRaw(value: unknown): unknown {
    const handler = this.getHandler(value);
    if (handler instanceof ReactBasicHandler) return handler.original;
    return handler instanceof ValHandler ? handler._value : value;
  }

  toRawOnlyProxy<T>(value: T): T {
    const handler = this.getHandler(value);
    return handler instanceof ReactBasicHandler ? (handler.original as T) : value;
  }

  /** Creates an effect without running it. */
  toAction(callback: ReactCallback, options?: ReactActionOptions): ReactActionProxy {
    const action = ReactAction.pool.get(callback);
    if (options) {
      action.setScheduler(options.scheduler ?? null);
      action.retrack = options.retrack === false ? 1 : -1;
    }
    return action.proxy!;
  }

  /** Marks an object that must never become reactive; `keep = false` removes the mark. */
  markRaw(object: object, keep = true): void {
    const mark = this.getReactiveType(object);
    if (mark !== ReactiveType.None && mark !== ReactiveType.KeepRaw) {
      log.warn('该数据已经是响应式数据，无法标记为保持原始数据', object);
    } else if (keep !== (mark === ReactiveType.KeepRaw)) {
      const value = keep ? ReactiveType.KeepRaw : ReactiveType.None;
      Object.defineProperty(object, ReactiveTypeProp, { value, writable: true, configurable: true });
    }
  }

  markRawClass(type: Function, keep = true): void {
    this.markRaw(type.prototype, keep);
  }

  /** Returns the object's existing proxy, or the object itself if it can't have one. */
  checkReactive<T extends object>(object: T): T | undefined {
    if (this.getReactiveType(object) !== ReactiveType.None) return object;
    const handler = this.reactMap.get(object);
    if (handler instanceof ReactBasicHandler) return handler.proxyed as T;
    if (Object.isExtensible(object)) return undefined;
    log.error('无法扩展的对象不能进行响应式处理');
    return object;
  }

  createProxyHandler(tag: string, object: object, shallow: boolean): ReactBasicHandler | undefined {
    switch (tag) {
      case '[object Object]':
        return new ReactGeneralHandler(object, shallow);
      case '[object Array]':
        return new ReactArrayHandler(object, shallow);
      case '[object Map]':
      case '[object WeakMap]':
      case '[object XWeakMap]':
      case '[object Set]':
      case '[object WeakSet]':
      case '[object XWeakSet]':
        return new ReactCollectionHandler(object, shallow);
      default:
        return undefined;
    }
  }

  getHandler(value: unknown): ReactHandler | undefined {
    return isObject(value) ? (value as Marked)[ReactiveHandlerProp] : undefined;
  }

  /** @outside */
  getHandlerByRaw(object: object): ReactHandler | undefined {
    return this.reactMap.get(object);
  }

  getReactiveType(object: object): ReactiveType {
    return (object as Marked)[ReactiveTypeProp] ?? ReactiveType.None;
  }

  /** @outside */
  isReactive(value: unknown): boolean {
    if (!isObject(value)) return false;
    const type = this.getReactiveType(value);
    return type !== ReactiveType.None && type !== ReactiveType.KeepRaw;
  }

  /** Records the following reads for the effect, or for none. Returns the nesting depth. */
  pushTrackStack(action: ReactAction | null = null): number {
    this.trackStack[this.stackPointer] = action;
    this.curAction = action;
    return this.stackPointer++;
  }

  popTrackStack(): void {
    this.trackStack[--this.stackPointer] = null;
    this.curAction = this.stackPointer > 0 ? this.trackStack[this.stackPointer - 1]! : null;
  }

  /** Stops recording for the rest of a stopped effect's run. */
  blankFrames(action: ReactAction): void {
    for (let i = 0; i < this.stackPointer; i++) if (this.trackStack[i] === action) this.trackStack[i] = null;
    if (this.curAction === action) this.curAction = null;
  }

  /** Makes the running effect depend on any change of the value; with `recursive`, also on nested values. */
  traversal(value: unknown, recursive = false, visited = new WeakSet<object>()): void {
    if (!isObject(value) || visited.has(value)) return;
    visited.add(value);
    const handler = this.getHandler(value);
    if (handler instanceof ValHandler) {
      handler.collect();
    } else if (handler) {
      handler.collect(ReactAnyKey);
      handler.collect(ReactIterateKey);
    }
    if (recursive) for (const member of membersOf(this.toRaw(value))) this.traversal(member, true, visited);
  }

  stopAllLegacyComputeds(object: object): void {
    const handler = this.getHandler(object);
    if (handler instanceof ReactLegacyHandler) handler.stopAllComputeds();
  }

  private enter<H extends ValHandler<any>>(handler: H): H {
    this.reactMap.set(handler, handler);
    return handler;
  }
}

function membersOf(value: unknown): Iterable<unknown> {
  if (Array.isArray(value) || value instanceof Set) return value;
  if (value instanceof Map) return value.values();
  if (!isObject(value)) return [];
  const members: unknown[] = [];
  for (const key in value) members.push((value as Record<string, unknown>)[key]);
  return members;
}
