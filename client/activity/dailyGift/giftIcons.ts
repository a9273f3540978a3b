import { R } from '#client/core/common/reference/R.ts';

const { gift } = R['activity-assets'].texture;

/** Icons in the order of the gifts' numbers. */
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
