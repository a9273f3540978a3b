// Types that all parts of the engine share.

export interface Vec2 {
  x: number;
  y: number;
}
export interface Size {
  width: number;
  height: number;
}
/** x, y: the lower left corner. */
export interface Rect extends Vec2, Size {}
/** 0xRRGGBB */
export type Color = number;
export type Class<T> = abstract new (...args: any[]) => T;
