import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { MoneyPill } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

const { items } = R.common.public;

/** Beans, coupons and diamonds; in the blood mode its own coins in place of the coupons. The right end stands at `x`. */
export const MoneyBar = ({ w = 186, ...place }: Place & { w?: number }): Element => (
  <node name="nd_money" {...place} h={48} anchorX={1}>
    <Layout spacingX={14} resize="container" />
    <MoneyPill name="nd_coinInfo" icon={items['50']} w={w} />
    <MoneyPill name="nd_bloodCoinInfo" icon={items['119']} w={w} active={false} />
    <MoneyPill name="nd_fuquanInfo" icon={items['2']} w={w} />
    <MoneyPill name="nd_diamondInfo" icon={items['5']} w={w} />
  </node>
);
