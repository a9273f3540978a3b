// The listeners of one event, newest called first. Listeners may be added, removed and called again while they run: removed
// ones leave empty slots until the call ends, so that the loop's positions stay valid.

import { arrayUtils } from '../shared/array-utils.ts';
import { type Listener, pool } from './listener.ts';

export class ListenerList {
  calling = false;
  private hasRemoved = false;
  private readonly listeners: (Listener | null)[] = [];

  get empty(): boolean {
    return this.listeners.length === 0;
  }

  add(callback: Function, thisArg?: object | null, once = false): void {
    this.listeners.push(pool.get(callback, thisArg, once));
  }

  call(...args: unknown[]): void {
    const outermost = this.enter();
    for (let i = this.listeners.length - 1; i >= 0; i--) {
      const listener = this.listeners[i];
      if (!listener) continue;
      if (!listener.once) {
        listener.call(...args);
        continue;
      }
      this.vacate(i);
      listener.call(...args);
      pool.put(listener);
    }
    if (outermost) this.leave();
  }

  /** Starts a call; removals are compacted in `leave`. Returns false for a nested call. */
  enter(): boolean {
    if (this.calling) return false;
    this.calling = true;
    return true;
  }

  leave(): void {
    this.calling = false;
    this.compact();
  }

  /** Removes the newest listener with this callback and receiver. */
  remove(callback: Function, thisArg?: object | null): void {
    const at = this.listeners.findLastIndex((listener) => listener?.matches(callback, thisArg ?? null));
    if (at >= 0) this.removeAt(at);
  }

  removeThisArg(thisArg: object): void {
    for (let i = this.listeners.length - 1; i >= 0; i--) if (this.listeners[i]?.thisArg === thisArg) this.removeAt(i);
  }

  removeAll(): void {
    for (let i = this.listeners.length - 1; i >= 0; i--) if (this.listeners[i]) this.removeAt(i);
  }

  /** Removes the empty slots that removals during a call have left. */
  compact(): void {
    if (this.calling || !this.hasRemoved) return;
    this.hasRemoved = false;
    for (let i = this.listeners.length - 1; i >= 0; i--) {
      if (!this.listeners[i]) arrayUtils.fastRemoveAt(this.listeners, i);
    }
  }

  private removeAt(index: number): void {
    const listener = this.listeners[index]!;
    if (this.calling) this.vacate(index);
    else arrayUtils.fastRemoveAt(this.listeners, index);
    pool.put(listener);
  }

  private vacate(index: number): void {
    this.listeners[index] = null;
    this.hasRemoved = true;
  }
}
