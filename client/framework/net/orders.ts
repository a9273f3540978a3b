// Claims: requests that are granted once, such as purchases and rewards. After a claim without an answer, the client can't
// know whether the server granted it. So the next claim for the same thing is a retry with the same id, and the server
// grants and charges it only once (idempotent). Once another claim has been answered, it gets a new id.

import { user } from '#client/core/data/WxUserData.ts';
import { storage } from '../persist/storage.ts';
import { waits } from '../waits/waits-root.ts';

/** A later claim for the same thing is a new one, such as the next day's gift. */
const RETRY_WINDOW_MS = 180_000;

/** A claim that takes longer shows the waiting view. */
const SHOWN_AFTER_MS = 1500;

async function waitingIfSlow<T>(reply: Promise<T>): Promise<T> {
  let hold: ReturnType<typeof waits.in> | undefined;
  const timer = setTimeout(() => (hold = waits.in(false, 0, { text: '请稍候' })), SHOWN_AFTER_MS);
  try {
    return await reply;
  } finally {
    clearTimeout(timer);
    if (hold) waits.out(hold);
  }
}

class Orders {
  /** Ids of claims that wait for an answer. */
  private readonly underWay = new Set<string>();
  /** Claims without an answer, by their content. A retry uses the same id until `until`. */
  private readonly left = new Map<string, { id: string; until: number }>();

  /** Sends a claim with its id. `silent`: the player didn't start it, so no waiting view is shown. */
  async claim<T>(
    order: string,
    fresh: () => string,
    send: (id: string) => Promise<T | null>,
    silent = false,
  ): Promise<T | null> {
    const id = this.begin(order, fresh);
    const reply = await (silent ? send(id) : waitingIfSlow(send(id)));
    if (reply === null) this.leave(order, id);
    else this.close(id);
    return reply;
  }

  /** Returns the id of the unanswered claim, or a new id. The device stores it until the answer arrives. */
  begin(order: string, fresh: () => string): string {
    const left = this.left.get(order);
    const known = left && Date.now() < left.until ? left.id : null;
    const id = known ?? fresh();
    this.left.delete(order);
    this.underWay.add(id);
    if (!known) storage.set('openOrders', [...storage.get('openOrders'), { uid: user.uid, id }]);
    return id;
  }

  /** Ends a claim that got no answer. */
  leave(order: string, id: string): void {
    this.underWay.delete(id);
    this.left.set(order, { id, until: Date.now() + RETRY_WINDOW_MS });
  }

  /** Ends a claim that was answered, perhaps late. Returns false if it had ended before. */
  close(id: string): boolean {
    if (this.underWay.delete(id)) this.left.clear();
    for (const [order, left] of this.left) if (left.id === id) this.left.delete(order);
    const open = storage.get('openOrders');
    const others = open.filter((order) => order.id !== id);
    if (others.length === open.length) return false;
    storage.set('openOrders', others);
    return true;
  }

  /** Ids of the player's claims that are unanswered and no longer waited for, also from earlier runs. */
  get lost(): string[] {
    const own = storage.get('openOrders').filter(({ uid }) => uid === user.uid);
    return own.map(({ id }) => id).filter((id) => !this.underWay.has(id));
  }
}

export const orders = new Orders();
