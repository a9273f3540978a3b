// Props for diamonds, in the shop and at the table.

import type { MessageFields } from '#protocol/messages.ts';
import { award, spend } from '../goods.ts';
import { DIAMONDS, STREAK_CARD } from '../items.ts';
import { say } from '../messages.ts';
import type { Module } from '../server.ts';

const LARGEST_ORDER = 100;

type Row = readonly [item: number, count: number, diamonds: number, name: string];
/** The packs of each prop. The shop shows all groups; the table asks for the prop that is missing. */
const GROUPS: Readonly<Record<number, readonly Row[]>> = {
  51: [
    [51, 5, 10, '记牌器'],
    [93, 1, 20, '记牌器(1天)'],
    [78, 1, 88, '记牌器(7天)'],
  ],
  52: [
    [52, 5, 15, '超级加倍'],
    [97, 1, 30, '超级加倍(1天)'],
    [96, 1, 128, '超级加倍(7天)'],
  ],
  53: [
    [53, 5, 15, '看底牌'],
    [95, 1, 30, '看底牌(1天)'],
    [94, 1, 128, '看底牌(7天)'],
  ],
  6: [
    [100, 1, 30, '头衔分30%加成卡(1天)'],
    [101, 1, 128, '头衔分30%加成卡(7天)'],
  ],
  104: [[STREAK_CARD, 1, 20, '连胜令']],
  75: [
    [75, 1, 30, '头衔降段保护卡'],
    [76, 3, 20, '头衔分保护卡'],
    [77, 3, 20, '双倍头衔分卡'],
  ],
  105: friendCards(105, '记牌器'),
  109: friendCards(109, '超级加倍'),
  113: friendCards(113, '看底牌'),
};
function friendCards(first: number, name: string): Row[] {
  return [
    [first, 5, 10, `好友房${name}`],
    [first + 1, 1, 20, `好友房${name}(1天)`],
    [first + 2, 1, 88, `好友房${name}(7天)`],
    [first + 3, 1, 268, `好友房${name}(30天)`],
  ];
}

/** A pack of several props, opened at the purchase. */
const BAG = { id: 103, price: 60, name: '加分礼包', holds: [[76, 3] as const, [77, 3] as const, [100, 1] as const] };
const BAG_OFFER = 9001;

type Offer = NonNullable<MessageFields<'exchange', 'S2C_SHOW_EXCHANGE_INFO_NEW'>['rInfo']>[number];

const offerOf = ([shopId, count, needDiamond, describe]: Row, id: number): Offer => ({
  id,
  shopId,
  count,
  needDiamond,
  describe,
});
/** An offer's number is its group times 10 plus its index. */
const offersOf = (group: number): Offer[] =>
  (GROUPS[group] ?? []).map((row, index) => offerOf(row, group * 10 + index));

const rewards = BAG.holds.map(([id, cnt]) => ({ id, cnt }));
const BONUS_BAG: Offer = {
  id: BAG_OFFER,
  shopId: BAG.id,
  count: 1,
  needDiamond: BAG.price,
  describe: BAG.name,
  rewards,
};
const SHOP = [51, 52, 53, 104, 75, 6, 105, 109, 113].flatMap(offersOf);

/** Groups that are not named after a prop: the shop, the result panel, the bonus bag, and former numbers of props. */
const OTHER: Readonly<Record<number, readonly Offer[]>> = {
  [-1]: SHOP,
  0: [...offersOf(104), ...offersOf(53)],
  1: [BONUS_BAG],
  3: offersOf(52),
  4: offersOf(53),
  5: offersOf(51),
  10: offersOf(6),
};

function contents({ shopId, count }: Offer, times: number): { id: number; count: number }[] {
  if (shopId === BAG.id) return rewards.map(({ id, cnt }) => ({ id, count: cnt * times }));
  return [{ id: shopId!, count: count! * times }];
}

const exchange: Module = (server) => {
  server.on('exchange', {
    C2S_SHOW_EXCHANGE_INFO_NEW: (_player, { groupId }) =>
      say('exchange', 'S2C_SHOW_EXCHANGE_INFO_NEW', { rInfo: [...(OTHER[groupId] ?? offersOf(groupId))] }),

    C2S_EXCHANGE_INFO(player, { id, count }) {
      const offer = [...SHOP, BONUS_BAG].find((one) => one.id === id);
      const isWhole = Number.isInteger(count) && count >= 1 && count <= LARGEST_ORDER;
      const isPaid = offer && isWhole && spend(player, [{ id: DIAMONDS, num: offer.needDiamond! * count }]);
      if (!isPaid) return say('exchange', 'S2C_EXCHANGE_INFO', { errCode: 1 });
      const pInfo = contents(offer, count);
      award(
        player,
        pInfo.map((item) => ({ id: item.id, num: item.count })),
      );
      return say('exchange', 'S2C_EXCHANGE_INFO', { pInfo });
    },
  });
};
export default exchange;
