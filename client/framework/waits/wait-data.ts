import type { Waits } from './waits.ts';

export enum WaitPreset {
  /** "加载中" over a view that takes all touches. */
  Default = 0,
  /** Shows nothing and, while it comes first, uncovers the screen. */
  Transparent = 1,
}

/** What the player sees while a wait comes first. */
export interface WaitView {
  text?: string;
  /** Adds the clouds that cover a change of scene. */
  isChangeScene?: boolean;
}

/** One holder of the wait. Records are pooled. */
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
