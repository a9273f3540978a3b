import { xPool } from '../shared/pool/x-pool.ts';
import { PriorityArray } from '../shared/struct/queue/priority-array.ts';
import { WaitData, WaitPreset, type WaitView } from './wait-data.ts';
import type { WaitsView } from './waits-view.ts';

/** Nothing or a preset: uses one of the shared waits. Anything else: creates a new one. */
export type WaitKind = WaitPreset | boolean | null | undefined;

const pool = xPool.createFromClass<WaitData>(WaitData, 32);

/**
 * Blocks the screen while anything waits. The view shows the wait with the highest priority, and of equal ones the latest.
 */
export class Waits {
  readonly datas = new PriorityArray<WaitData>((a, b) => b.priority - a.priority);
  view: WaitsView | null = null;
  readonly defaultData = this.create(0, { text: '加载中' });
  readonly transparentData = this.create(0, null);

  /** Whether anything waits. */
  get isHeld(): boolean {
    return this.datas.length > 0;
  }

  /** Whether the waiting view is visible. */
  get isShown(): boolean {
    return Boolean(this.datas.peek(true)?.view);
  }

  /** Starts a wait. Every `in` needs an `out`, also after an error. */
  in(kind?: WaitKind, priority?: number, view?: WaitView | null): WaitData {
    const data =
      kind === undefined || kind === null || typeof kind === 'number'
        ? this.getPresetData(kind ?? WaitPreset.Default)
        : this.create(priority, view);
    this.hold(data);
    return data;
  }

  /** Ends a wait. Calling it too often has no effect. */
  out(which: WaitData | WaitPreset | null = WaitPreset.Default): void {
    const data = which instanceof WaitData ? which : this.getPresetData(which ?? WaitPreset.Default);
    if (data.count === 0) return;
    if (--data.count === 0) {
      this.datas.remove(data);
      if (!this.isPresetData(data)) pool.put(data);
    }
    this.refresh();
  }

  /** Waits while the work runs. */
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

  /** Wraps a function so that the screen waits during each call. */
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
