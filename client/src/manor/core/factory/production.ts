// How a factory works, shared by client and server. It makes one product after the other; finished ones wait in the store
// until they are collected. While the store is full, nothing new begins. Times are Unix times in seconds.

export interface Order {
  /** Item id. */
  product: number;
  seconds: number;
  /** When it will be done; 0 while it waits. */
  end: number;
}

export interface Mill {
  /** Production slots that are bought. */
  slots: number;
  /** How many products the store holds. */
  room: number;
  orders: Order[];
  /** Finished products by their place in the store. */
  store: { place: number; product: number }[];
}

/**
 * Advances the factory to `now`. Products that end within `ahead` seconds count as done. Returns true when anything has
 * changed.
 */
export function settle(mill: Mill, now: number, ahead = 0): boolean {
  let changed = false;
  let free = now;
  for (let head = mill.orders[0]; head && mill.store.length < mill.room; head = mill.orders[0]) {
    if (head.end === 0) {
      head.end = free + head.seconds;
      changed = true;
    }
    if (head.end > now + ahead) break;
    free = head.end;
    mill.orders.shift();
    put(mill, head.product);
    changed = true;
  }
  return changed;
}

/** Puts a product on the first free place of the store. */
function put({ store }: Mill, product: number): void {
  let place = 1;
  while (store.some((one) => one.place === place)) place++;
  store.push({ place, product });
  store.sort((a, b) => a.place - b.place);
}
