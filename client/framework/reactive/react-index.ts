// Reactive values. An effect records what it reads, and runs again at once when one of these values changes.

import { Asset, Component, Node } from '#engine';
import { logger } from '#engine/log.ts';
import { arrayUtils } from '../shared/array-utils.ts';
import { Ref } from '../shared/ref/ref.ts';
import { Task } from '../shared/task/task.ts';
import { getPropertyDescriptor, isFunction } from '../shared/utils/type-tests.ts';
import type { ComputedHandler, ComputedOptions, ComputedSource } from './handlers/react-computed.ts';
import { type FieldDescriptor, ReactLegacyHandler, ReactLevel } from './handlers/react-handler-legacy.ts';
import { ValHandler } from './handlers/react-val.ts';
import type { ReactActionProxy } from './react-action-proxy.ts';
import type { ReactAction, ReactActionOptions } from './react-action.ts';
import { __reactive_init } from './react-retain-cycle.ts';
import { type Reactive, ReactiveSystem } from './react-system.ts';

const log = logger('reactive');

export const reactiveSystem = new ReactiveSystem();
__reactive_init(reactiveSystem);
// These objects are never wrapped in proxies.
for (const type of [Node, Component, Asset]) reactiveSystem.markRawClass(type);

export interface EchoOptions extends ReactActionOptions {
  /** False: the effect first runs when it is triggered. */
  immed?: boolean;
}

export interface WatchOptions extends ReactActionOptions {
  /** False: the callback first runs after the first change. */
  immed?: boolean;
  /** Also watches nested values. */
  recursive?: boolean;
}

type Sourced<S> = S extends (() => infer T) | ValHandler<infer T> | Ref<infer T> ? T : S;
type SourcedAll<S extends readonly unknown[]> = { [K in keyof S]: Sourced<S[K]> };

const isMarker = (args: unknown[]): args is [object, string | symbol, FieldDescriptor?] =>
  typeof args[1] === 'string' || typeof args[1] === 'symbol';

/** Makes a value or, as a decorator, a field deeply reactive. */
export function react<T>(value: T): Reactive<T>;
export function react(owner: object, key: string | symbol, descriptor?: PropertyDescriptor): any;
export function react(...args: unknown[]): unknown {
  if (!isMarker(args)) return reactiveSystem.toReact(args[0]);
  return ReactLegacyHandler.getReactPropertyDescriptor(args[1], ReactLevel.Deep, args[2]);
}

/** Makes only the object itself reactive, not the objects inside it. */
export function shallow<T>(value: T): Reactive<T>;
export function shallow(owner: object, key: string | symbol, descriptor?: PropertyDescriptor): any;
export function shallow(...args: unknown[]): unknown {
  if (!isMarker(args)) return reactiveSystem.toShallow(args[0]);
  return ReactLegacyHandler.getReactPropertyDescriptor(args[1], ReactLevel.Shallow, args[2]);
}

/** Only assigning another value counts as a change, not changing it in place. */
export function val<T>(value: T): ValHandler<T>;
export function val(owner: object, key: string | symbol, descriptor?: PropertyDescriptor): any;
export function val(...args: unknown[]): unknown {
  if (!isMarker(args)) return reactiveSystem.toReactVal(args[0]);
  return ReactLegacyHandler.getReactPropertyDescriptor(args[1], ReactLevel.Val, args[2]);
}

/** A computed value, from a getter function or as the decorator of an accessor. */
export function computed<T>(source: ComputedSource<T>, options?: ComputedOptions): ComputedHandler<T>;
export function computed(owner: object, key: string | symbol, descriptor: PropertyDescriptor): any;
export function computed(...args: unknown[]): unknown {
  if (!isMarker(args)) return reactiveSystem.toComputed(args[0] as ComputedSource<unknown>, args[1] as ComputedOptions);
  return ReactLegacyHandler.getComputedPropertyDescriptor(args[1], undefined, args[2]);
}

/** Runs the effect now and after every change of what it read. */
export function echo(effect: (action: ReactAction) => void, options?: EchoOptions): ReactActionProxy {
  const action = reactiveSystem.toAction(effect, options);
  if (options?.immed !== false) action.trigger();
  return action;
}

/** Resolves when a condition over reactive values holds; rejects after the timeout. -1: no timeout. */
export function when(condition: () => unknown, milliseconds = -1): Promise<void> {
  return new Promise((resolve, reject) => void untilTrue(condition, milliseconds, resolve, reject));
}

/** Like `when`, as a task that can be cancelled. @outside */
export function whenX(condition: () => unknown, milliseconds = -1): Task {
  return new Task((task) => {
    const stop = untilTrue(
      condition,
      milliseconds,
      () => task.success(),
      (error) => task.failure(error),
    );
    task.onCancel(stop);
  });
}

/** Calls back with the new and the previous value of the source. */
export function watch<S>(
  source: S,
  callback: (current: Sourced<S>, previous: Sourced<S>, action: ReactAction) => void,
  options?: WatchOptions,
): ReactActionProxy {
  const first = (current: readonly unknown[], previous: readonly unknown[], action: ReactAction) =>
    callback(current[0] as Sourced<S>, previous[0] as Sourced<S>, action);
  return watchs([source], first, options);
}

/** `watch` for several sources. The callback's own reads are not recorded. The same two arrays are passed on every call. */
export function watchs<const S extends readonly unknown[]>(
  sources: S,
  callback: (current: SourcedAll<S>, previous: SourcedAll<S>, action: ReactAction) => void,
  options: WatchOptions = {},
): ReactActionProxy {
  const { immed = true, recursive = false } = options;
  const current: unknown[] = [];
  const previous: unknown[] = [];
  let calls = immed;
  return echo(
    (action) => {
      sources.forEach((source, i) => (current[i] = read(source, recursive)));
      if (previous.length === 0) arrayUtils.assign(previous, current);
      if (calls) action.noTrack(() => callback(current as SourcedAll<S>, previous as SourcedAll<S>, action));
      calls = true;
      arrayUtils.assign(previous, current);
    },
    { ...options, immed: true },
  );
}

/** Makes existing properties of an object reactive. */
export function reactProps<T extends object>(
  object: T,
  markers: { [K in keyof T]?: typeof react | typeof shallow | typeof val | typeof computed },
): void {
  if (!reactiveSystem.toLegacy(object)) return;
  for (const key in markers) {
    const descriptor = getPropertyDescriptor(object, key);
    const marker = markers[key] as ((owner: object, key: string, descriptor: PropertyDescriptor) => any) | undefined;
    if (!descriptor) log.error(new Error(`reactProps: 该对象没有 ${key} 属性`), object);
    else if (marker) Object.defineProperty(object, key, marker(object, key, descriptor));
  }
}

export const raw = <T>(value: T): unknown => reactiveSystem.toRaw(value);
export const markRaw = (object: object, keep?: boolean): void => reactiveSystem.markRaw(object, keep);
export const markRawClass = (type: Function, keep?: boolean): void => reactiveSystem.markRawClass(type, keep);

/**
 * Checks the condition now and after every change, until it holds or the timeout ends. Returns a function that stops
 * waiting.
 */
function untilTrue(
  condition: () => unknown,
  milliseconds: number,
  resolve: () => void,
  reject: (error: Error) => void,
): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const stop = () => {
    clearTimeout(timer);
    action.stop();
  };
  if (milliseconds !== -1) {
    timer = setTimeout(() => {
      stop();
      reject(new Error('timeout'));
    }, milliseconds);
  }
  const action = echo(
    () => {
      if (!condition()) return;
      stop();
      resolve();
    },
    { immed: false },
  );
  action.trigger();
  return stop;
}

/** Reads a source and records the dependency. */
function read(source: unknown, recursive: boolean): unknown {
  reactiveSystem.traversal(source, recursive);
  if (isFunction(source)) return source();
  return source instanceof ValHandler || source instanceof Ref ? source.value : source;
}
