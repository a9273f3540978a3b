type Handler = (this: any, ...args: any[]) => unknown;

const wrapped = new WeakMap<Handler, Handler>();
/** What runs at the moment, by whose it is. */
const running = new WeakMap<object, Set<unknown>>();

/** What each owner began last of every kind. */
const begun = new WeakMap<object, Map<unknown, object>>();

export const isHere = (owner: object): boolean => !('isValid' in owner) || owner.isValid === true;

/**
 * Marks the beginning of something that waits, such as for an answer. The function that it returns is true as long as the
 * owner is there and has not begun the same again. To drop what is still waiting, call it and ignore the result.
 */
export function newest(owner: object, kind: unknown): () => boolean {
  const latest = begun.get(owner) ?? new Map<unknown, object>();
  const mark = {};
  begun.set(owner, latest.set(kind, mark));
  return () => isHere(owner) && latest.get(kind) === mark;
}

/** Does the work unless the owner's last one of this kind still waits for something. Undefined when it does. */
export function unlessRunning<T>(owner: object, kind: unknown, work: () => T): T | undefined {
  const now = running.get(owner) ?? new Set();
  if (now.has(kind)) return undefined;
  const result = work();
  if (result instanceof Promise) {
    running.set(owner, now.add(kind));
    // A failure goes on to whoever reports failures.
    void result.finally(() => now.delete(kind));
  }
  return result;
}

/**
 * The handler, deaf while an earlier call of the same owner still waits for something, such as the server's answer: a
 * second tap neither pays nor opens anything twice. The same handler always gives the same function, so that it can be
 * taken off again.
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
