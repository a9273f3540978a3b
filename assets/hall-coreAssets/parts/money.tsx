import type { Element } from '#engine';
import type { Place } from '#client/kit/place.ts';
import { MoneyBar as Bar } from '#client/src/common/MoneyBar.tsx';

/** Beans, coupons and diamonds. The right end stands at `x`. */
export const MoneyBar = ({ w, ...place }: Place & { w?: number }): Element => (
  <Bar name="nd_money" slots={['coin', 'fuquan', 'diamond']} w={w} {...place} anchorX={1} />
);
