import { logger } from '#engine/log.ts';

const log = logger('framework');

/** Optional methods of a pooled object. The pool calls them if its options have no function for it. */
export interface PoolItem {
  reuse?(...args: any[]): void;
  recycle?(): void;
  destroy?(): void;
}

export interface PoolOptions<T extends object, A extends unknown[] = any[]> {
  /** Number of items to create at first. Growth and `unlimited` refer to it. */
  size: number;
  ctor(): T;
  /** Called for every item taken, with the arguments of `get`. */
  reuse?(item: T, ...args: A): void;
  /** Called for every item put back. */
  recycle?(item: T): void;
  /** Called for every item that the pool discards. */
  destroy?(item: T): void;
  expand?: XPoolExpandHandler;
  /** Also tracks the items in use, so that all of them can be taken back at once. */
  retain?: boolean;
  /** False: an item put back is discarded if `size` items are already free. */
  unlimited?: boolean;
}

/** Decides how an empty pool grows. */
export abstract class XPoolExpandHandler {
  pool!: XPool<any>;
  /** Called once when `get` finds no free item. May change the pool's size. */
  abstract empty(): void;
  /** Creates items. Return true to be called again at the next `get`. */
  abstract restock(): boolean;
  reset?(): void;
}

export class XPoolBuiltinExpandHandler extends XPoolExpandHandler {
  /** `expand`: added to the size; negative: the size doubles. `step`: items created at a time; 0: all missing ones. */
  constructor(
    readonly expand = -1,
    readonly step = 0,
  ) {
    super();
  }

  empty(): void {
    this.pool.size = this.expand < 0 ? this.pool.size * 2 || 1 : this.pool.size + this.expand;
  }

  restock(): boolean {
    this.pool.fill(this.step > 0 ? this.step : undefined);
    return this.pool.surplus < this.pool.size;
  }
}

/** An object pool. Returns the item that was put back last. */
export class XPool<T extends object, A extends unknown[] = any[]> {
  size = 0;
  private options!: PoolOptions<T, A>;
  private expand!: XPoolExpandHandler;
  private expanding = false;
  private readonly free: T[] = [];
  private readonly used = new Set<T>();

  constructor(options: PoolOptions<T, A>) {
    this.init(options);
  }

  /** Number of free items. */
  get surplus(): number {
    return this.free.length;
  }

  init(options: PoolOptions<T, A>): void {
    if (this.options) this.clear();
    this.options = options;
    this.expand = options.expand ?? new XPoolBuiltinExpandHandler();
    this.expand.pool = this;
    this.size = options.size;
    if (this.size < 0) {
      this.size = 0;
      log.warn('请勿将对象池的大小设置为非正数，已矫正为 0', this);
    }
    this.fill();
  }

  fill(count = this.size - this.surplus): void {
    for (let i = 0; i < count; i++) this.store(this.options.ctor());
  }

  get(...args: A): T {
    this.restock();
    const item = this.free.pop() ?? this.options.ctor();
    if (this.options.retain) this.used.add(item);
    if (this.options.reuse) this.options.reuse(item, ...args);
    else (item as PoolItem).reuse?.(...args);
    return item;
  }

  put(item: T): void {
    if (this.store(item)) this.recycle(item);
  }

  /** Removes an item from the pool. */
  remove(item: T, destroy = false): void {
    this.forget(item);
    if (destroy) this.discard(item);
  }

  recovery(item: T, recycle = true): void {
    this.forget(item);
    if (recycle) this.recycle(item);
  }

  /** Makes all items in use free again, or destroys them. Needs `retain`, like the next two methods. */
  removeAll(destroy = false): void {
    this.callBack(destroy ? (item) => this.discard(item) : (item) => this.free.push(item));
  }

  /** @outside */
  recoveryAll(recycle = true): void {
    this.callBack((item) => {
      if (recycle) this.recycle(item);
      this.free.push(item);
    });
  }

  /** Discards all items in use. */
  clean(destroy = true): void {
    this.callBack((item) => destroy && this.discard(item));
  }

  /** Discards all items. */
  clear(): void {
    for (const item of this.free.splice(0)) this.discard(item);
    this.clean();
    this.expanding = false;
    this.expand.reset?.();
  }

  destroy(): void {
    this.clear();
  }

  private restock(): void {
    if (!this.expanding && this.surplus > 0) return;
    if (!this.expanding) this.expand.empty();
    this.expanding = this.expand.restock();
  }

  private store(item: T): boolean {
    this.used.delete(item);
    const kept = this.options.unlimited !== false || this.surplus < this.size;
    if (kept) this.free.push(item);
    else this.discard(item);
    return kept;
  }

  private forget(item: T): void {
    const at = this.free.indexOf(item);
    if (at >= 0) this.free.splice(at, 1);
    this.used.delete(item);
  }

  private callBack(each: (item: T) => void): void {
    const items = [...this.used];
    this.used.clear();
    items.forEach(each);
  }

  private recycle(item: T): void {
    if (this.options.recycle) this.options.recycle(item);
    else (item as PoolItem).recycle?.();
  }

  private discard(item: T): void {
    if (this.options.destroy) this.options.destroy(item);
    else (item as PoolItem).destroy?.();
  }
}

export const xPool = <T extends object, A extends unknown[] = any[]>(options: PoolOptions<T, A>): XPool<T, A> =>
  new XPool(options);

xPool.createFromClass = <T extends object>(type: new () => T, size: number): XPool<T> =>
  xPool({ size, ctor: () => new type() });
