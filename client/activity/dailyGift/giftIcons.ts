import { R } from '#client/core/common/reference/R.ts';

const { gift } = R['activity-assets'].texture;

/** In the order in which the hub of the daily gifts numbers them. */
export const GIFT_ICONS = [
  gift.sign,
  gift.wheel,
  gift.friend,
  gift.returnGift,
  gift.circle,
  gift.party,
  gift.dailyOffer,
  gift.coupon,
  gift.welfare,
  gift.medal,
  gift.video,
  gift.record,
  gift.flashSale,
  gift.invest,
  gift.rocket,
];
