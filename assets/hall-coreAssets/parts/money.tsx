import type { Element } from '#engine';
import type { Place } from '#client/kit/place.ts';
import { MoneyBar as Bar, type MoneyBarProps } from '#client/src/common/MoneyBar.tsx';

/** The money bar, by default with beans, coupons and diamonds. `x` is its right end. */
export const MoneyBar = ({
  slots = ['coin', 'fuquan', 'diamond'],
  ...place
}: Place & Partial<Pick<MoneyBarProps, 'slots' | 'w'>>): Element => (
  <Bar name="nd_money" slots={slots} {...place} anchorX={1} />
);
