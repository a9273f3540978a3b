export type DataBoxKind = 'json-arr-str' | 'json-obj-str' | 'json-arr' | 'json-obj';

/** Rows by key. Caches them as a map and an array, and holds named caches for derived values. */
export class DataBox<T = any> {
  data: Record<string, T> = Object.create(null);
  private map: Map<string, T> | null = null;
  private array: T[] | null = null;
  private readonly pools = new Map<string, Map<unknown, any>>();

  constructor(data?: unknown, kind?: DataBoxKind) {
    if (data !== undefined && kind) this.importDatas(data, kind);
  }

  /** Adds rows; existing rows with the same key are replaced. */
  importDatas(data: unknown, kind: DataBoxKind): void {
    this.clearCache();
    if (kind === 'json-arr-str' || kind === 'json-obj-str') Object.assign(this.data, JSON.parse(data as string));
    else if (kind === 'json-arr' || kind === 'json-obj') Object.assign(this.data, data);
  }

  get(key: string | number): T | undefined {
    return this.data[key];
  }

  toMap(useCache = true): Map<string, T> {
    if (!useCache) return new Map(Object.entries(this.data));
    return (this.map ??= this.toMap(false));
  }

  toArray(useCache = true): T[] {
    if (!useCache) return Object.values(this.data);
    return (this.array ??= this.toArray(false));
  }

  /** @outside */
  toCache(pool: string, key: unknown, value: unknown): void {
    const values = this.pools.get(pool) ?? new Map<unknown, unknown>();
    this.pools.set(pool, values);
    values.set(key, value);
  }

  /** @outside */
  getCache(pool: string, key: unknown): any {
    const values = this.pools.get(pool);
    return values ? values.get(key) : null;
  }

  /** @outside */
  getCaches(pool: string): Map<unknown, any> | undefined {
    return this.pools.get(pool);
  }

  /** @outside */
  cacheToArray(pool: string): any[] | null {
    const values = this.pools.get(pool);
    return values ? [...values.values()] : null;
  }

  /** @outside */
  clearDatas(): void {
    this.data = Object.create(null);
    this.clearCache();
  }

  clearCache(): void {
    this.map = null;
    this.array = null;
    this.pools.clear();
  }
}
