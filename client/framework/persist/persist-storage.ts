// Settings that survive a restart. They are cached in memory and stored as text under "identifier-key"; an index entry lists
// the keys that have a value.

import { sys } from '#engine';
import { logger } from '#engine/log.ts';
import { isObject } from '../shared/utils/type-tests.ts';
import { XObject } from '../x-object.ts';

const log = logger('storage');

/** When changed values are written. */
export enum PersistStorageStrategy {
  Immed,
  /** Writes all changes of one turn together. */
  NextTick,
  /** Writes only when `sync` is called. */
  Manual,
}

export interface PersistStorageOptions<T> {
  version?: {
    /** -1: no version. */
    current?: number;
    /** Converts the values of another version. Without a converter they are dropped. */
    converter?: (values: Partial<T>, oldVersion: number) => Partial<T>;
  };
  strategy?: PersistStorageStrategy;
  internal?: typeof sys.storage;
  serializer?: { serialize(value: unknown): string; deserialize(text: string): unknown };
}

type Key<T> = keyof T & string;

const INDEX = 'storageInfo';

export class PersistStorage<T extends object> extends XObject {
  /** The current values. Assigning one calls `set`; after changing a value in place, call `sync`. */
  data!: T;
  private readonly version: NonNullable<PersistStorageOptions<T>['version']>;
  private readonly strategy: PersistStorageStrategy;
  private readonly internal: typeof sys.storage;
  private readonly serializer: NonNullable<PersistStorageOptions<T>['serializer']>;
  private values!: T;
  private index = { version: -1, keys: new Set<Key<T>>() };
  private keysDirty = false;
  private pending = false;

  constructor(
    readonly identifier: string,
    readonly defaultData: Readonly<T>,
    options: PersistStorageOptions<T> = {},
  ) {
    super();
    this.version = options.version ?? {};
    this.strategy = options.strategy ?? PersistStorageStrategy.Immed;
    this.internal = options.internal ?? sys.storage;
    this.serializer = options.serializer ?? { serialize: JSON.stringify, deserialize: JSON.parse };
    this.init();
  }

  init(): void {
    const current = this.version.current ?? -1;
    const { version, keys } = this.readIndex(current);
    const converts = current !== -1 && version !== current;
    const stored = converts ? this.convert(this.readAll(keys), version) : this.readAll(keys);
    if (converts) for (const key of keys) this.internal.remove(this.entryOf(key));
    this.index = { version: converts ? current : version, keys: new Set(converts ? keysOf(stored) : keys) };
    this.values = { ...this.copy(this.defaultData), ...stored };
    if (converts) this.sync();
    this.writeIndex();
    this.data = new Proxy(this.values, {
      set: (_, key, value) => {
        this.set(key as Key<T>, value);
        return true;
      },
      deleteProperty: (_, key) => {
        this.delete(key as Key<T>);
        return true;
      },
    });
  }

  get<K extends Key<T>>(key: K): T[K] {
    return this.values[key];
  }

  /** Reads the value again, since another tab may have changed it. */
  latest<K extends Key<T>>(key: K): T[K] {
    const stored = this.read(key);
    if (isValue(stored)) this.values[key] = stored as T[K];
    return this.values[key];
  }

  /** Null or undefined resets the key to its default. */
  set<K extends Key<T>>(key: K, value: T[K] | null | undefined): void {
    const next = value ?? this.copy(this.defaultData[key]);
    this.values[key] = next;
    const { keys } = this.index;
    const holds = next !== null && next !== undefined;
    if (holds !== keys.has(key)) this.keysDirty = true;
    if (holds) keys.add(key);
    else keys.delete(key);
    if (this.strategy === PersistStorageStrategy.Immed) this.sync(key);
    else if (this.strategy === PersistStorageStrategy.NextTick) this.syncLater();
  }

  delete(key: Key<T>): void {
    this.set(key, undefined);
  }

  /** Writes one value, or all of them. */
  sync(key?: Key<T>): void {
    for (const each of key === undefined ? this.index.keys : [key]) this.write(each, this.values[each]);
    if (this.keysDirty) this.writeIndex();
  }

  /** Reads one value again, or all of them. */
  restore(key?: Key<T>): void {
    for (const each of key === undefined ? this.index.keys : [key]) {
      this.values[each] = (this.read(each) ?? this.copy(this.defaultData[each])) as T[Key<T>];
    }
  }

  /** Decorator: makes a field of a class read and write a stored value. */
  persist(key: Key<T>): (owner: object, field: string) => any {
    return () => ({
      get: () => this.get(key),
      set: (value: T[Key<T>]) => this.set(key, value),
      configurable: true,
    });
  }

  /** Removes all entries and starts again with the defaults. */
  clear(): void {
    const keys = [...this.index.keys, ...keysOf(this.defaultData), INDEX];
    for (const key of keys) this.internal.remove(this.entryOf(key));
    this.init();
  }

  /** Also finds entries that are missing in the index: another tab may have overwritten it, or it may be damaged. */
  private readIndex(current: number): { version: number; keys: Key<T>[] } {
    if (!this.internal.get(this.entryOf(INDEX))) return { version: current, keys: [] };
    const index = this.read(INDEX) as { version?: unknown; keys?: unknown } | undefined;
    const isSound = isObject(index) && Array.isArray(index.keys);
    const keys = isSound ? (index.keys as Key<T>[]) : [];
    const missing = keysOf(this.defaultData).filter((key) => !keys.includes(key) && isValue(this.read(key)));
    return { version: isSound ? Number(index.version) : current, keys: [...keys, ...missing] };
  }

  private readAll(keys: readonly Key<T>[]): Partial<T> {
    const entries = keys.map((key) => [key, this.read(key)] as const);
    return Object.fromEntries(entries.filter(([, value]) => isValue(value))) as Partial<T>;
  }

  private convert(values: Partial<T>, old: number): Partial<T> {
    const { current, converter } = this.version;
    if (converter) return converter(values, old);
    const complaint = 'PersistStorage 持久化数据的版本不一致，并且没有设置转换器';
    log.error(complaint, this.identifier, 'old:', old, 'new:', current);
    return {};
  }

  private syncLater(): void {
    if (this.pending) return;
    this.pending = true;
    this.retainer.setTimeout(() => {
      this.pending = false;
      this.sync();
    }, 0);
  }

  private entryOf(key: string): string {
    return `${this.identifier}-${key}`;
  }

  private read(key: string): unknown {
    const text = this.internal.get(this.entryOf(key));
    if (!text) return undefined; // some hosts return an empty text for a missing entry
    try {
      return this.serializer.deserialize(text);
    } catch (error) {
      log.error(error);
      return undefined;
    }
  }

  private write(key: string, value: unknown): void {
    if (value === undefined) this.internal.remove(this.entryOf(key));
    else this.internal.set(this.entryOf(key), this.serialize(value));
  }

  private writeIndex(): void {
    this.write(INDEX, { version: this.index.version, keys: [...this.index.keys] });
    this.keysDirty = false;
  }

  private serialize(value: unknown): string {
    try {
      return this.serializer.serialize(value);
    } catch (error) {
      log.error(error);
      return '';
    }
  }

  /** Copies a default, so that changing the value in place never changes the default. */
  private copy<V>(value: V): V {
    return value === undefined ? value : (this.serializer.deserialize(this.serializer.serialize(value)) as V);
  }
}

const isValue = (value: unknown): boolean => value !== null && value !== undefined;
const keysOf = <T extends object>(record: T): Key<T>[] => Object.keys(record) as Key<T>[];
