import { xPool } from '../shared/pool/x-pool.ts';
import { PriorityArray } from '../shared/struct/queue/priority-array.ts';
import { WaitData, WaitPreset, type WaitView } from './wait-data.ts';
import type { WaitsView } from './waits-view.ts';

/** Nothing or a preset for one of the shared records; anything else for a record of one's own. */
export type WaitKind = WaitPreset | boolean | null | undefined;

const pool = xPool.createFromClass<WaitData>(WaitData, 32);

/** Counts who waits. The view shows the record of the highest priority, of equal ones the latest. */
export class Waits {
  readonly datas = new PriorityArray<WaitData>((a, b) => b.priority - a.priority);
  view: WaitsView | null = null;
  readonly defaultData = this.create(0, { text: '加载中' });
  readonly transparentData = this.create(0, null);

  /** The player waits for something. */
  get isHeld(): boolean {
    return this.datas.length > 0;
  }

  /** And sees it. */
  get isShown(): boolean {
    return Boolean(this.datas.peek(true)?.view);
  }

  /** Takes a hold. Give it back with `out`, whatever happens. */
  in(kind?: WaitKind, priority?: number, view?: WaitView | null): WaitData {
    const data =
      kind === undefined || kind === null || typeof kind === 'number'
        ? this.getPresetData(kind ?? WaitPreset.Default)
        : this.create(priority, view);
    this.hold(data);
    return data;
  }

  /** More than was taken is ignored. */
  out(which: WaitData | WaitPreset | null = WaitPreset.Default): void {
    const data = which instanceof WaitData ? which : this.getPresetData(which ?? WaitPreset.Default);
    if (data.count === 0) return;
    if (--data.count === 0) {
      this.datas.remove(data);
      if (!this.isPresetData(data)) pool.put(data);
    }
    this.refresh();
  }

  /** Holds the wait while the work runs. */
  async for<T>(
    work: (() => T | PromiseLike<T>) | PromiseLike<T>,
    kind?: WaitKind,
    priority?: number,
    view?: WaitView | null,
  ): Promise<T> {
    const data = this.in(kind, priority, view);
    try {
      return await (typeof work === 'function' ? work() : work);
    } finally {
      this.out(data);
    }
  }

  /** The function, with the wait held during each call. */
  wrap<O, A extends unknown[], T>(
    call: (this: O, ...args: A) => T | PromiseLike<T>,
    kind?: WaitKind,
    priority?: number,
    view?: WaitView | null,
  ): (this: O, ...args: A) => Promise<T> {
    const hold = this.for.bind(this) as typeof this.for;
    return function (this: O, ...args: A) {
      return hold(() => call.apply(this, args), kind, priority, view);
    };
  }

  getPresetData(preset: WaitPreset): WaitData {
    return preset === WaitPreset.Transparent ? this.transparentData : this.defaultData;
  }

  isPresetData(data: WaitData): boolean {
    return data === this.defaultData || data === this.transparentData;
  }

  hold(data: WaitData): void {
    if (++data.count > 1) return;
    this.datas.insert(data);
    this.refresh();
  }

  private create(priority?: number, view?: WaitView | null): WaitData {
    return pool.get(this, priority, view);
  }

  private refresh(): void {
    this.view?.show(this.datas.peek(true)?.view);
  }
}
