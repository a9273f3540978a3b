// Two simple object pools with the same methods, and a registry of pools.

import { logger } from '#engine/log.ts';

const log = logger('framework');

export interface Recycled {
  onRecycle?(): void;
}

export type PoolBuilder<T> = (new () => T) | { creator(): T };

const GROWING = 'Pool 执行一次扩容操作，建议加大该池容量或检查代码逻辑是否有内存泄漏';

/** An object pool that returns the last free object first. */
export class PoolWithLoose<T extends Recycled> {
  use = 0;
  size = 0;
  protected collect: T[] = [];
  protected builder: PoolBuilder<T> | null = null;

  constructor(
    builder?: PoolBuilder<T>,
    size = 0,
    readonly append_num = 10,
  ) {
    if (builder && size) this.init(builder, size);
  }

  get surplus(): number {
    return this.size - this.use;
  }

  init(builder: PoolBuilder<T>, size: number): this {
    this.clear();
    this.builder = builder;
    this.setSize(size);
    return this;
  }

  /** Adds a free object to the pool. */
  create(object: T = this.build()): void {
    this.collect.push(object);
    this.size++;
  }

  pop(): T {
    if (this.collect.length === 0) {
      log.warn(GROWING);
      this.setSize(this.size + this.append_num);
    }
    this.use++;
    return this.collect.pop()!;
  }

  put(object: T): void {
    this.use--;
    this.collect.push(object);
    object.onRecycle?.();
  }

  clear(): void {
    this.collect = [];
    this.use = this.size = 0;
    this.builder = null;
  }

  /** Returns false if more objects are in use than the new size. */
  setSize(size: number): boolean {
    if (size < this.use) return false;
    while (this.size < size) this.create();
    this.collect.length -= this.size - size;
    this.size = size;
    return true;
  }

  private build(): T {
    const builder = this.builder!;
    return 'creator' in builder ? builder.creator() : new builder();
  }
}

/** An object pool that returns objects in the order of their creation. */
export class Pool<T extends Recycled> extends PoolWithLoose<T> {
  override create(object?: T): void {
    super.create(object);
    this.collect.unshift(this.collect.pop()!);
  }
}

type PoolKey = string | PoolBuilder<any>;

export class MultPool {
  readonly pools = new Map<PoolKey, PoolWithLoose<any>>();

  /** Without a name, the builder is the key. */
  createPool<T extends Recycled>(name: string, builder: PoolBuilder<T>, size: number, append?: number): Pool<T>;
  createPool<T extends Recycled>(builder: PoolBuilder<T>, size: number, append?: number): Pool<T>;
  createPool(...args: any[]): Pool<any> {
    return this.add(Pool, args);
  }

  createPoolWithLoose<T extends Recycled>(
    name: string,
    builder: PoolBuilder<T>,
    size: number,
    append?: number,
  ): PoolWithLoose<T>;
  createPoolWithLoose<T extends Recycled>(builder: PoolBuilder<T>, size: number, append?: number): PoolWithLoose<T>;
  createPoolWithLoose(...args: any[]): PoolWithLoose<any> {
    return this.add(PoolWithLoose, args);
  }

  getPool(key: PoolKey): PoolWithLoose<any> | undefined {
    return this.pools.get(key);
  }

  private add(type: typeof PoolWithLoose, args: any[]): PoolWithLoose<any> {
    const [key] = args as [PoolKey];
    const pool = new type(...(typeof args[1] === 'number' ? args : args.slice(1)));
    this.pools.set(key, pool);
    return pool;
  }
}
