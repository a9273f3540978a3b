import { view } from './View.ts';

/** What the clouds between lobby and farm cover in their own size. */
const COVERED = { width: 2080, height: 1100 };

/** In a very wide or high window they are larger, so that nothing looks out at its edges. */
export function cloudScale(): number {
  const { width, height } = view.win_size;
  return Math.max(1, width / COVERED.width, height / COVERED.height);
}
