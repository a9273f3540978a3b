type Handler = (this: any, ...args: any[]) => unknown;

const wrapped = new WeakMap<Handler, Handler>();
/** Work under way, by owner. */
const running = new WeakMap<object, Set<unknown>>();

/** The latest start of each kind of work, by owner. */
const begun = new WeakMap<object, Map<unknown, object>>();

export const isHere = (owner: object): boolean => !('isValid' in owner) || owner.isValid === true;

/**
 * Marks the start of asynchronous work. The returned function tells whether the result is still wanted: false once the owner
 * is gone or has started the same kind of work again. Calling `newest` just to drop older work is fine.
 */
export function newest(owner: object, kind: unknown): () => boolean {
  const latest = begun.get(owner) ?? new Map<unknown, object>();
  const mark = {};
  begun.set(owner, latest.set(kind, mark));
  return () => isHere(owner) && latest.get(kind) === mark;
}

/** Runs the work, unless the owner's previous work of this kind is still pending; then returns undefined. */
export function unlessRunning<T>(owner: object, kind: unknown, work: () => T): T | undefined {
  const now = running.get(owner) ?? new Set();
  if (now.has(kind)) return undefined;
  const result = work();
  if (result instanceof Promise) {
    running.set(owner, now.add(kind));
    // The caller handles a rejection.
    void result.finally(() => now.delete(kind));
  }
  return result;
}

/**
 * Wraps a handler so that it ignores calls while a previous call of the same owner is pending. A double tap then neither
 * pays twice nor opens two dialogs. The same handler always returns the same function, so the listener can be removed again.
 */
export function oneAtATime<H extends Handler>(handler: H): H {
  const known = wrapped.get(handler);
  if (known) return known as H;
  const guarded = function (this: object | undefined, ...args: unknown[]): void {
    void unlessRunning(this ?? handler, handler, () => handler.apply(this, args));
  };
  wrapped.set(handler, guarded);
  return guarded as H;
}
