// How a factory works, for client and server alike: one thing after the other is made, and what is done waits in the
// store until somebody collects it. While the store is full, nothing new begins. Times are whole seconds since 1970.

export interface Order {
  /** The item that it makes. */
  product: number;
  seconds: number;
  /** When it is done; 0 while it waits. */
  end: number;
}

export interface Mill {
  /** Places to make things in that are open. */
  slots: number;
  /** Things that the store takes. */
  room: number;
  orders: Order[];
  /** What is done, by the place where it lies. */
  store: { place: number; product: number }[];
}

/** Brings it up to this moment. What ends within `ahead` seconds is done as well. True when anything has changed. */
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

/** On the first free place. */
function put({ store }: Mill, product: number): void {
  let place = 1;
  while (store.some((one) => one.place === place)) place++;
  store.push({ place, product });
  store.sort((a, b) => a.place - b.place);
}
