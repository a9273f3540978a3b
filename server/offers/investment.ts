// Investments: products that pay out on seven days. One costs a video, two cost yuan, and only one of those two can run at a
// time.

import { RewardStatus } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { dayOf } from '../clock.ts';
import { award } from '../goods.ts';
import { DIAMONDS } from '../items.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';
import { refuse } from '../web.ts';

declare global {
  interface AccountSections {
    /** Product → the day of its activation, and the claimed days, from 1. */
    investment: { products: Record<number, { start: number; taken: number[] }> };
  }
}

const FIRST_NUMBER = 3300;
const DAYS = 7;
const FREE = 0;
const PRODUCTS = [
  { name: '普通投资', price: 0, reward: { tid: 50, num: 100_000 } },
  { name: '投资好礼高级版', price: 12, reward: { tid: DIAMONDS, num: 20 } },
  { name: '投资好礼进阶版', price: 60, reward: { tid: DIAMONDS, num: 100 } },
];
/** The offer has no end, so the client gets a month around today. */
const MONTH_SECONDS = 30 * 24 * 3600;

/**
 * The payouts start on the day after the purchase, unless the first one was claimed at once: the purchase may have been just
 * before midnight.
 */
const firstDay = ({ start, taken }: { start: number; taken: number[] }, today: number): number =>
  taken.length === 0 && today > start ? start + 1 : start;

/** Which day of the product it is, from 1; 0 if it does not run. */
function dayIn(player: Player, product: number): number {
  const own = player.data('investment').products[product];
  const today = dayOf(player.server.clock.now());
  const day = own ? today - firstDay(own, today) + 1 : 0;
  return day <= DAYS ? day : 0;
}

function statusOf(player: Player, product: number): number {
  const day = dayIn(player, product);
  if (day === 0) return RewardStatus.None;
  return player.data('investment').products[product]!.taken.includes(day)
    ? RewardStatus.Claimed
    : RewardStatus.Claimable;
}

function activate(player: Player, product: number): void {
  player.data('investment').products[product] = { start: dayOf(player.server.clock.now()), taken: [] };
}

export const hasDividend = (player: Player): boolean =>
  PRODUCTS.some((_, product) => statusOf(player, product) === RewardStatus.Claimable);

export function investment(server: GameServer): void {
  server.keep('investment', () => ({ products: {} }));
  const isPaidRunning = (player: Player): boolean =>
    PRODUCTS.some(({ price }, product) => price > 0 && dayIn(player, product) > 0);

  PRODUCTS.forEach(({ name, price }, product) => {
    if (product === FREE) return;
    server.catalogue.add(FIRST_NUMBER + product, {
      name,
      price,
      refusal: (player) => (isPaidRunning(player) ? refuse('抱歉，您已激活过一款投资产品') : undefined),
      deliver: (player) => activate(player, product),
    });
  });

  server.web.on({
    'invert init'(player): WebPayload<'invert init'> {
      const now = Math.floor(server.clock.now() / 1000);
      const list = PRODUCTS.map(({ price, reward }, product) => ({
        reward: [reward],
        price,
        status: statusOf(player, product),
        days: dayIn(player, product),
        giftid: FIRST_NUMBER + product,
        applecfg: '',
      }));
      return { timeBet: [String(now), String(now + MONTH_SECONDS)], list, add: null };
    },
    'invert sensitize'(player, [product]) {
      if (Number(product) !== FREE || dayIn(player, FREE) > 0) return refuse('抱歉，您已激活过该产品');
      activate(player, FREE);
      return null;
    },
    'invert reward'(player, [text]) {
      const product = Number(text);
      if (!PRODUCTS[product] || statusOf(player, product) !== RewardStatus.Claimable) return refuse('今日奖励已领取');
      const own = player.data('investment').products[product]!;
      own.start = firstDay(own, dayOf(server.clock.now()));
      own.taken.push(dayIn(player, product));
      const { reward } = PRODUCTS[product];
      award(player, [{ id: reward.tid, num: reward.num }]);
      return [reward];
    },
  });
}
