type Handler = (this: any, ...args: any[]) => unknown;

const wrapped = new WeakMap<Handler, Handler>();
/** What runs at the moment, by whose it is. */
const running = new WeakMap<object, Set<Handler>>();

/**
 * The handler, deaf while an earlier call of the same owner still waits for something, such as the server's answer: a
 * second tap neither pays nor opens anything twice. The same handler always gives the same function, so that it can be
 * taken off again.
 */
export function oneAtATime<H extends Handler>(handler: H): H {
  const known = wrapped.get(handler);
  if (known) return known as H;
  const guarded = function (this: object | undefined, ...args: unknown[]): void {
    const owner = this ?? handler;
    const now = running.get(owner) ?? new Set();
    if (now.has(handler)) return;
    const result = handler.apply(this, args);
    if (!(result instanceof Promise)) return;
    running.set(owner, now.add(handler));
    // A failure goes on to whoever reports failures.
    void result.finally(() => now.delete(handler));
  };
  wrapped.set(handler, guarded);
  return guarded as H;
}
