import type { Element } from '#engine';
import type { Place } from '#client/kit/place.ts';
import { MoneyBar as Bar, type MoneyBarProps } from '#client/src/common/MoneyBar.tsx';

/** Beans, coupons and diamonds, unless a screen wants others. The right end stands at `x`. */
export const MoneyBar = ({
  slots = ['coin', 'fuquan', 'diamond'],
  ...place
}: Place & Partial<Pick<MoneyBarProps, 'slots' | 'w'>>): Element => (
  <Bar name="nd_money" slots={slots} {...place} anchorX={1} />
);
