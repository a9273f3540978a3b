// What is granted once. While there is no answer nobody knows whether the server has granted it, so whoever orders the same
// next means that one: under its old number it is granted and paid once. Once anything else has been answered it is an order
// of its own.

import { user } from '#client/core/data/WxUserData.ts';
import { storage } from '../persist/storage.ts';
import { waits } from '../waits/waits-root.ts';

/** Milliseconds. Whoever orders the same later, such as the gift of the next day, means another one. */
const TRIES_AGAIN = 180_000;

/** A claim that takes longer is shown to the player. */
const SHOWN_AFTER_MS = 1500;

async function showIfSlow<T>(reply: Promise<T>): Promise<T> {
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
  /** Those that somebody waits for. */
  private readonly underWay = new Set<string>();
  /** Those of which nothing came. */
  private readonly left = new Map<string, { id: string; until: number }>();

  /** Sends a claim under its number. `silent`: nobody tapped for it, so nobody sees that it is under way. */
  async claim<T>(
    order: string,
    fresh: () => string,
    send: (id: string) => Promise<T | null>,
    silent = false,
  ): Promise<T | null> {
    const id = this.begin(order, fresh);
    const reply = await (silent ? send(id) : showIfSlow(send(id)));
    if (reply === null) this.leave(order, id);
    else this.close(id);
    return reply;
  }

  /** The number of the order that goes on, or a new one. The device keeps it until there is an answer. */
  begin(order: string, fresh: () => string): string {
    const left = this.left.get(order);
    const known = left && Date.now() < left.until ? left.id : null;
    const id = known ?? fresh();
    this.left.delete(order);
    this.underWay.add(id);
    if (!known) storage.set('openOrders', [...storage.get('openOrders'), { uid: user.uid, id }]);
    return id;
  }

  /** Nothing came. */
  leave(order: string, id: string): void {
    this.underWay.delete(id);
    this.left.set(order, { id, until: Date.now() + TRIES_AGAIN });
  }

  /** Its answer came, if only late. False: it was known already. */
  close(id: string): boolean {
    if (this.underWay.delete(id)) this.left.clear();
    for (const [order, left] of this.left) if (left.id === id) this.left.delete(order);
    const open = storage.get('openOrders');
    const others = open.filter((order) => order.id !== id);
    if (others.length === open.length) return false;
    storage.set('openOrders', others);
    return true;
  }

  /** The player's orders that nobody waits for any more, also of an earlier run. */
  get lost(): string[] {
    const own = storage.get('openOrders').filter(({ uid }) => uid === user.uid);
    return own.map(({ id }) => id).filter((id) => !this.underWay.has(id));
  }
}

export const orders = new Orders();
