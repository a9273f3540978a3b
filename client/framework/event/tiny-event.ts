import { missing } from './event-hub.ts';
import { ListenerList } from './listener-list.ts';
import { type Listener, pool } from './listener.ts';

type Callback<A extends unknown[]> = (...args: A) => void;

/** One event of one object. Besides normal listeners it has queues by key: each `emitQueue` wakes only the oldest waiter. */
export class TinyEvent<A extends unknown[] = []> {
  private readonly list = new ListenerList();
  private readonly queues = new Map<unknown, Listener[]>();

  on(callback: Callback<A>, thisArg?: object | null): void {
    this.addListener(callback, thisArg, false);
  }

  once(callback: Callback<A>, thisArg?: object | null): void {
    this.addListener(callback, thisArg, true);
  }

  addListener(callback: Callback<A>, thisArg?: object | null, once = false): void {
    if (!missing(callback, '添加监听者函数无效')) this.list.add(callback, thisArg, once);
  }

  emit(...args: A): void {
    this.list.call(...args);
  }

  off(callback: Callback<A>, thisArg?: object | null): void {
    if (!missing(callback, '取消监听者函数无效')) this.list.remove(callback, thisArg);
  }

  offThisArg(thisArg: object): void {
    if (!missing(thisArg, '取消监听者 thisArg 无效')) this.list.removeThisArg(thisArg);
  }

  /** Keeps the queues. */
  offAll(): void {
    this.list.removeAll();
  }

  /** @outside */
  clearRemoved(): void {
    this.list.compact();
  }

  destroy(): void {
    this.offAll();
  }

  onQueue(callback: Callback<A>, key: unknown = null): void {
    if (missing(callback, '添加监听者函数无效')) return;
    const queue = this.queues.get(key) ?? [];
    this.queues.set(key, queue);
    queue.push(pool.get(callback, key as object | null));
  }

  emitQueue(key: unknown, ...args: A): void {
    const listener = this.queues.get(key ?? null)?.shift();
    if (!listener) return;
    const outermost = this.list.enter();
    listener.call(...args);
    pool.put(listener);
    if (outermost) this.list.leave();
  }

  offForQueue(callback: Callback<A>, key: unknown = null): void {
    if (missing(callback, '取消监听者函数无效')) return;
    const queue = this.queues.get(key);
    if (!queue) return;
    for (let i = queue.length - 1; i >= 0; i--) {
      if (queue[i]!.callback === callback) pool.put(queue.splice(i, 1)[0]!);
    }
    if (queue.length === 0) this.queues.delete(key);
  }
}
