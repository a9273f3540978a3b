import type { Vec2 } from '#engine';

export const mathUtils = {
  /** Angle from a to b in degrees: down is 0, right 90, up 180, left -90. @outside */
  getAToBAnlge: (a: Vec2, b: Vec2): number => 90 - (Math.atan2(a.y - b.y, b.x - a.x) * 180) / Math.PI,

  /** 0.5 returns "50", 0.125 returns "12.50". @outside */
  formatPercentage: (fraction: number): string => (100 * fraction).toFixed(2).replace('.00', ''),

  /** "12.5%" returns 0.125. */
  parsePercentage: (text: string | number): number => parseFloat(String(text).replace('%', '')) / 100,
};
