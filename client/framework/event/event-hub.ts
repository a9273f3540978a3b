import { logger } from '#engine/log.ts';
import { ListenerList } from './listener-list.ts';

const log = logger('events hub');

declare global {
  /** Event names (tags) of the hub and the arguments of each event. Each module adds the events that it emits. */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface HubEvents {}
}

export type EventArgs<E, K extends keyof E> = E[K] extends unknown[] ? E[K] : never;

/** Publish and subscribe by tag, for modules that don't know each other. */
export class EventHub<E = HubEvents> {
  private readonly entries = new Map<keyof E, ListenerList>();

  on<K extends keyof E>(tag: K, callback: (...args: EventArgs<E, K>) => void, thisArg?: object | null): void {
    this.addListener(tag, callback, thisArg, false);
  }

  once<K extends keyof E>(tag: K, callback: (...args: EventArgs<E, K>) => void, thisArg?: object | null): void {
    this.addListener(tag, callback, thisArg, true);
  }

  addListener<K extends keyof E>(
    tag: K,
    callback: (...args: EventArgs<E, K>) => void,
    thisArg?: object | null,
    once = false,
  ): void {
    if (missing(tag, '添加监听者 Tag 无效') || missing(callback, '添加监听者函数无效')) return;
    let entry = this.entries.get(tag);
    if (!entry) this.entries.set(tag, (entry = new ListenerList()));
    entry.add(callback, thisArg, once);
  }

  emit<K extends keyof E>(tag: K, ...args: EventArgs<E, K>): void {
    if (missing(tag, '发送事件的 Tag 无效')) return;
    const entry = this.entries.get(tag);
    if (!entry) return;
    entry.call(...args);
    this.drop(tag, entry);
  }

  off<K extends keyof E>(tag: K, callback: (...args: EventArgs<E, K>) => void, thisArg?: object | null): void {
    if (missing(tag, '取消监听者 Tag 无效') || missing(callback, '取消监听者函数无效')) return;
    this.change(tag, (entry) => entry.remove(callback, thisArg));
  }

  /** Removes the listeners of one owner, for one tag or all. */
  offThisArg(thisArg: object, tag?: keyof E | null): void {
    if (missing(thisArg, '取消监听者 thisArg 无效')) return;
    for (const each of tag ? [tag] : this.entries.keys()) {
      this.change(each, (entry) => entry.removeThisArg(thisArg));
    }
  }

  offTag(tag: keyof E): void {
    if (missing(tag, '取消监听者 Tag 无效')) return;
    this.change(tag, (entry) => entry.removeAll());
  }

  offAll(): void {
    for (const tag of this.entries.keys()) this.offTag(tag);
  }

  /** @outside */
  clearRemoved(): void {
    for (const [tag, entry] of this.entries) {
      if (entry.calling) log.warn('[EventManager] 无法清理，处于事件通知过程中');
      else this.change(tag, () => entry.compact());
    }
  }

  destroy(): void {
    this.offAll();
  }

  private change(tag: keyof E, edit: (entry: ListenerList) => void): void {
    const entry = this.entries.get(tag);
    if (!entry) return;
    edit(entry);
    this.drop(tag, entry);
  }

  private drop(tag: keyof E, entry: ListenerList): void {
    if (entry.empty && !entry.calling) this.entries.delete(tag);
  }
}

/** Logs an error for a missing argument instead of throwing. */
export function missing(value: unknown, complaint: string): boolean {
  if (value !== undefined && value !== null) return false;
  log.error(`[EventManager] ${complaint}`);
  return true;
}

export const events = new EventHub();
/** The same hub, for tags that are only known at run time, such as message names. */
export const eventsAny = events as unknown as EventHub<Record<string, any[]>>;
