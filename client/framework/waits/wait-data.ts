import type { Waits } from './waits.ts';

export enum WaitPreset {
  /** Shows "加载中" and blocks touches. */
  Default = 0,
  /** Shows nothing. While it has the highest priority, the waiting view is hidden. */
  Transparent = 1,
}

/** What the waiting view shows for a wait. */
export interface WaitView {
  text?: string;
  /** Shows clouds that cover a scene change. */
  isChangeScene?: boolean;
}

/** One wait, with its priority and a counter. Taken from an object pool. */
export class WaitData {
  count = 0;
  waits: Waits | null = null;
  priority = 0;
  view: WaitView | null = null;

  reuse(waits: Waits, priority = 0, view: WaitView | null = null): void {
    this.count = 0;
    this.waits = waits;
    this.priority = priority;
    this.view = view;
  }

  recycle(): void {
    this.count = 0;
    this.waits = null;
  }

  in(): void {
    this.waits?.hold(this);
  }

  out(): void {
    this.waits?.out(this);
  }
}
