import { view } from './View.ts';

/** Size of the window that the clouds between lobby and farm cover unscaled. */
const COVERED = { width: 2080, height: 1100 };

/** Scales the clouds up in very wide or high windows, so that they cover the edges. */
export function cloudScale(): number {
  const { width, height } = view.win_size;
  return Math.max(1, width / COVERED.width, height / COVERED.height);
}
