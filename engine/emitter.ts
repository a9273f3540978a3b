import { report } from './errors.ts';

interface Listener {
  /** Null once removed, so that a running emit skips it. */
  cb: Function | null;
  readonly target: object | undefined;
  readonly capture: boolean;
  readonly once: boolean;
}

/** Calls listeners in the order in which they were added. */
export class Emitter {
  /** Lists are replaced, never changed: a listener added during an emit waits for the next one. */
  private listeners: Map<string, readonly Listener[]> | null = null;

  on(type: string, cb: Function, target?: object, capture = false): this {
    return this.add(type, { cb, target, capture, once: false });
  }

  once(type: string, cb: Function, target?: object, capture = false): this {
    return this.add(type, { cb, target, capture, once: true });
  }

  /** Without a callback it removes all listeners of the type. */
  off(type: string, cb?: Function, target?: object, capture = false): this {
    this.drop(type, (l) => !cb || (l.cb === cb && l.target === target && l.capture === capture));
    return this;
  }

  targetOff(target: object): void {
    if (!this.listeners) return;
    for (const type of this.listeners.keys()) this.drop(type, (l) => l.target === target);
  }

  emit(type: string, ...args: unknown[]): void {
    this._call(type, false, args);
  }

  /** Whether there are listeners, in the given phase or in any. */
  hears(type: string, capture?: boolean): boolean {
    const list = this.listeners?.get(type);
    return list !== undefined && (capture === undefined || list.some((l) => l.capture === capture));
  }

  /** @internal */
  _call(type: string, capture: boolean, args: readonly unknown[]): void {
    const list = this.listeners?.get(type);
    if (!list) return;
    for (const listener of list) {
      const { cb } = listener;
      if (!cb || listener.capture !== capture) continue;
      if (listener.once) this.drop(type, (l) => l === listener);
      try {
        cb.apply(listener.target, args);
      } catch (error) {
        report(error, `listener of ${type}`);
      }
    }
  }

  protected dropListeners(): void {
    if (!this.listeners) return;
    for (const type of this.listeners.keys()) this.drop(type, () => true);
  }

  private add(type: string, listener: Listener): this {
    this.listeners ??= new Map<string, readonly Listener[]>();
    const list = this.listeners.get(type) ?? [];
    const known = list.some(
      (l) => l.cb === listener.cb && l.target === listener.target && l.capture === listener.capture,
    );
    if (!known) this.listeners.set(type, [...list, listener]);
    return this;
  }

  private drop(type: string, goes: (listener: Listener) => boolean): void {
    const list = this.listeners?.get(type);
    if (!list) return;
    const rest: Listener[] = [];
    for (const listener of list) {
      if (goes(listener)) listener.cb = null;
      else rest.push(listener);
    }
    if (rest.length > 0) this.listeners!.set(type, rest);
    else this.listeners!.delete(type);
  }
}
