import { type EventArgs, eventsAny } from '../event/event-hub.ts';
import { type Listener, pool } from '../event/listener.ts';
import { RetainerCore } from './retainer-core.ts';

type Callback<A extends unknown[]> = (...args: A) => void;
type HubCallback<K extends keyof HubEvents> = Callback<EventArgs<HubEvents, K>>;

/** A `TinyEvent`, or any object with the same methods for listeners. */
export interface OneEvent<A extends unknown[]> {
  on(callback: Callback<A>, thisArg?: object | null): void;
  once(callback: Callback<A>, thisArg?: object | null): void;
  off(callback: Callback<A>, thisArg?: object | null): void;
  offThisArg(thisArg: object): void;
}

type Target = string | OneEvent<any>;

/** Removes event listeners when the owner ends, on the event hub and on single-event emitters. */
export class RetainerEvent extends RetainerCore {
  private readonly events = new Map<Listener, Target>();

  on<K extends keyof HubEvents>(tag: K, callback: HubCallback<K>, thisArg?: object | null): void;
  on<A extends unknown[]>(emitter: OneEvent<A>, callback: Callback<A>, thisArg?: object | null): void;
  on(target: Target, callback: Callback<any>, thisArg?: object | null): void {
    ask('on', target, callback, thisArg);
    this.addEvent(target, callback, thisArg);
  }

  once<K extends keyof HubEvents>(tag: K, callback: HubCallback<K>, thisArg?: object | null): void;
  once<A extends unknown[]>(emitter: OneEvent<A>, callback: Callback<A>, thisArg?: object | null): void;
  once(target: Target, callback: Callback<any>, thisArg?: object | null): void {
    ask('once', target, callback, thisArg);
    this.addEvent(target, callback, thisArg);
  }

  off<K extends keyof HubEvents>(tag: K, callback: HubCallback<K>, thisArg?: object | null): void;
  off<A extends unknown[]>(emitter: OneEvent<A>, callback: Callback<A>, thisArg?: object | null): void;
  off(target: Target, callback: Callback<any>, thisArg?: object | null): void {
    ask('off', target, callback, thisArg);
    this.removeEvent(target, callback, thisArg, true);
  }

  offThisArg(target: keyof HubEvents | OneEvent<any>, thisArg: object): void {
    if (typeof target === 'string') eventsAny.offThisArg(thisArg, target);
    else (target as OneEvent<any>).offThisArg(thisArg);
    this.forget(true, (listener, of) => of === target && listener.thisArg === thisArg);
  }

  offAll(): void {
    this.forget(true, () => true);
  }

  /** Tracks a listener that was added elsewhere. */
  addEvent(target: Target, callback: Callback<any>, thisArg?: object | null): void {
    if (this.disposed) ask('off', target, callback, thisArg);
    else this.events.set(pool.get(callback, thisArg), target);
  }

  removeEvent(target: Target, callback: Callback<any>, thisArg?: object | null, alsoOff = false): void {
    this.forget(alsoOff, (listener, of) => of === target && listener.matches(callback, thisArg ?? null));
  }

  override dispose(): void {
    this.offAll();
    super.dispose();
  }

  private forget(alsoOff: boolean, which: (listener: Listener, target: Target) => boolean): void {
    for (const [listener, target] of this.events) {
      if (!which(listener, target)) continue;
      this.events.delete(listener);
      if (alsoOff) ask('off', target, listener.callback as Callback<any>, listener.thisArg);
      pool.put(listener);
    }
  }
}

function ask(operation: 'on' | 'once' | 'off', target: Target, callback: Callback<any>, thisArg?: object | null): void {
  if (typeof target === 'string') eventsAny[operation](target, callback, thisArg);
  else target[operation](callback, thisArg);
}
