import { StorageUtils } from './storage-utils.ts';

export interface StorageBoxParam<T> {
  key: keyof T & string;
  default_val: unknown;
}

type LoadHook = (keys: string[], texts: (string | null)[]) => Promise<boolean>;
type SaveHook<T> = (target: T, keys: string[]) => Promise<boolean>;

/** Saves fields of an object as text entries on the device, and loads them. */
export class StorageBox<T extends object> {
  private loadHook: LoadHook | null = null;
  private saveHook: SaveHook<T> | null = null;

  constructor(
    private readonly target: T,
    private readonly params: readonly StorageBoxParam<T>[],
  ) {}

  /** @outside */
  setLoadHook(hook: LoadHook): void {
    this.loadHook = hook;
  }

  /** @outside */
  setSaveHook(hook: SaveHook<T>): void {
    this.saveHook = hook;
  }

  /** Returns false, without changes, if the load hook refuses. */
  async load(keys: readonly (keyof T & string)[]): Promise<boolean> {
    const params = this.params.filter(({ key }) => keys.includes(key));
    const texts = params.map(({ key }) => StorageUtils.getStorage(key));
    const names = params.map(({ key }) => key);
    if (this.loadHook && !(await this.loadHook(names, texts))) return false;
    params.forEach(({ key, default_val }, i) => {
      this.target[key] = valueOf(texts[i] ?? null, default_val) as T[keyof T & string];
    });
    return true;
  }

  loadAll(): Promise<boolean> {
    return this.load(this.params.map(({ key }) => key));
  }

  /** Always saves; returns the result of the save hook. */
  async save(keys: readonly (keyof T & string)[]): Promise<boolean> {
    const names = this.params.map(({ key }) => key).filter((key) => keys.includes(key));
    const answer = this.saveHook ? await this.saveHook(this.target, names) : true;
    for (const key of names) {
      const value: unknown = this.target[key];
      StorageUtils.setStorage(key, typeof value === 'string' ? value : (JSON.stringify(value) ?? ''));
    }
    return answer;
  }

  /** @outside */
  saveAll(): Promise<boolean> {
    return this.save(this.params.map(({ key }) => key));
  }
}

/** Converts a stored text to the type of the default value. */
function valueOf(text: string | null, defaultValue: unknown): unknown {
  if (!text) return defaultValue ?? text;
  if (typeof defaultValue === 'string') return text;
  let value: unknown = text;
  try {
    value = JSON.parse(text);
  } catch {
    // not JSON: keep the text
  }
  return typeof defaultValue === 'number' ? Number(value) : value;
}
