// The shop: beans and diamonds for yuan, the farm's currencies for diamonds, and goods for coupons.

import { ItemID } from '#protocol/items.ts';
import type { DiamondOffer, FarmPackage, ShopPack, WebPayload } from '#protocol/webApi.ts';
import { ofToday } from '../daily/ofToday.ts';
import { award, spend } from '../goods.ts';
import { BEANS, COUPONS, DIAMONDS, GOLD_BARS, PAPER_MONEY } from '../items.ts';
import { bonusOf, Perk, withBonus } from '../noble/index.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { refuse, STATUS_LOGGED_OUT } from '../web.ts';

declare global {
  interface AccountSections {
    /** `bought`: packs of the shop. `today`: exchanges of each offer. `records`: the latest one last. */
    shop: {
      bought: number[];
      day: number;
      today: Record<number, number>;
      /** For real goods: where they are sent, and when they arrive, in seconds. */
      records: {
        rtp: string;
        toolid: number;
        bouns: number;
        time: number;
        isSent: boolean;
        delivery?: Delivery & { arrives: number };
      }[];
    };
  }
}

interface Delivery {
  phone: string;
  name: string;
  address: string;
}

interface Pack {
  use: number;
  /** The regular amount, and the bonus on top. */
  reward: number;
  add: number;
  /** The bonus comes only with the first purchase. */
  first?: true;
  origin?: number;
  discount?: number;
}
const MILLION = 1_000_000;
const BEAN_PACKS: readonly Pack[] = [
  { use: 1, reward: MILLION, add: 0.2 * MILLION, first: true },
  { use: 6, reward: 6 * MILLION, add: 1.2 * MILLION, first: true },
  { use: 12, reward: 12 * MILLION, add: 3 * MILLION },
  { use: 30, reward: 30 * MILLION, add: 9 * MILLION },
  { use: 50, reward: 50 * MILLION, add: 18 * MILLION },
  { use: 98, reward: 98 * MILLION, add: 42 * MILLION },
  { use: 198, reward: 198 * MILLION, add: 92 * MILLION, origin: 220, discount: 9 },
  { use: 328, reward: 328 * MILLION, add: 172 * MILLION, origin: 410, discount: 8 },
];
/** The beans that a pack of this price holds, bonus included. */
export function beansFor(yuan: number): number {
  const { reward, add } = BEAN_PACKS.find(({ use }) => use === yuan)!;
  return reward + add;
}
const DIAMOND_PACKS: readonly Pack[] = [
  { use: 6, reward: 60, add: 0 },
  { use: 12, reward: 120, add: 6 },
  { use: 30, reward: 300, add: 20 },
  { use: 50, reward: 500, add: 40 },
  { use: 98, reward: 980, add: 100 },
  { use: 198, reward: 1980, add: 260 },
  { use: 328, reward: 3280, add: 520 },
  { use: 648, reward: 6480, add: 1200 },
];
const FIRST_BEANS = 1001;
const FIRST_DIAMONDS = 1101;
/** The farm's currencies cost as many yuan as the diamonds that would buy them. */
const FARM_PACKS = {
  goldCoin: { item: GOLD_BARS, name: '金条', first: 1201, packs: DIAMOND_PACKS, perk: Perk.gold },
  paperCoin: {
    item: PAPER_MONEY,
    name: '纸币',
    first: 1301,
    packs: DIAMOND_PACKS.map((pack) => ({ ...pack, reward: 100 * pack.reward, add: 100 * pack.add })),
    perk: Perk.money,
  },
} as const;

/** Packs of one currency, sold for diamonds. */
const currency = (tid: number, rows: readonly (readonly [num: number, diamond: number])[]): DiamondOffer[] =>
  rows.map(([num, diamond], index) => ({ id: index + 1, tid, num, diamond }));
const GOLD_OFFERS = currency(GOLD_BARS, [
  [60, 60],
  [126, 120],
  [330, 300],
  [575, 500],
  [1170, 980],
  [2450, 1980],
]);
const MONEY_OFFERS = currency(PAPER_MONEY, [
  [6_000, 60],
  [12_600, 120],
  [33_000, 300],
  [57_500, 500],
  [117_000, 980],
  [245_000, 1980],
]);

/** Packs of a farm currency and useful items, the best one first. */
const FARM_PACKAGES: readonly (Omit<FarmPackage, 'id' | 'applecfg' | 'priority'> & { item: number })[] = [
  {
    item: GOLD_BARS,
    name: '开拓礼包',
    use: 68,
    reward: 680,
    rewards: [
      [14005, 6],
      [14011, 6],
      [BEANS, 5 * MILLION],
    ],
  },
  {
    item: GOLD_BARS,
    name: '工匠礼包',
    use: 30,
    reward: 300,
    rewards: [
      [14005, 2],
      [14011, 3],
      [BEANS, 2 * MILLION],
    ],
  },
  {
    item: PAPER_MONEY,
    name: '丰收礼包',
    use: 50,
    reward: 50_000,
    rewards: [
      [14011, 4],
      [14001, 5],
      [BEANS, 3 * MILLION],
    ],
  },
  {
    item: BEANS,
    name: '豆王礼包',
    use: 30,
    reward: 36 * MILLION,
    rewards: [
      [51, 10],
      [52, 10],
      [53, 10],
    ],
  },
];
const FIRST_PACKAGE = 1401;
/** Nobles and members get a bonus on these. */
const PERKS: Readonly<Partial<Record<number, Perk>>> = {
  [BEANS]: Perk.beans,
  [GOLD_BARS]: Perk.gold,
  [PAPER_MONEY]: Perk.money,
};
function numberFor(player: Player, id: number, num: number): number {
  const perk = PERKS[id];
  return perk === undefined ? num : withBonus(player, perk, num);
}

interface CouponOffer {
  name: string;
  use: number;
  item: number;
  num: number;
  dayLimit: number;
  /**
   * For real goods: the kind shown in the records, the seconds until they arrive, and whether they go to a phone number or
   * an address.
   */
  delivery?: { kind: string; takes: number; to: 'phone' | 'address' };
}
const COUPON_OFFERS: readonly CouponOffer[] = [
  { name: '记牌器x1', use: 20, item: 51, num: 1, dayLimit: 5 },
  { name: '超级加倍x1', use: 30, item: 52, num: 1, dayLimit: 5 },
  { name: '看底牌x1', use: 30, item: 53, num: 1, dayLimit: 5 },
  { name: '游戏豆5万', use: 50, item: BEANS, num: 50_000, dayLimit: 3 },
  { name: '记牌器(1天)', use: 80, item: 93, num: 1, dayLimit: 1 },
  { name: '头衔分保护卡', use: 120, item: 76, num: 1, dayLimit: 3 },
  { name: '连胜令x1', use: 150, item: 104, num: 1, dayLimit: 1 },
  { name: '游戏豆100万', use: 800, item: BEANS, num: 1_000_000, dayLimit: 0 },
  { name: '改名卡', use: 500, item: 1000, num: 1, dayLimit: 1 },
  { name: '性别变更卡', use: 1000, item: 1001, num: 1, dayLimit: 1 },
  {
    name: '10元话费卡',
    use: 2000,
    item: ItemID.PhoneCard,
    num: 1,
    dayLimit: 1,
    delivery: { kind: '4', takes: 60, to: 'phone' },
  },
  {
    name: '九阳榨汁机',
    use: 20_000,
    item: 121,
    num: 1,
    dayLimit: 1,
    delivery: { kind: '6', takes: 3 * 86_400, to: 'address' },
  },
];
const LONGEST_NAME = 20;
const LONGEST_ADDRESS = 100;

/** What is wrong with the phone number or address. */
function faultOf({ phone, name, address }: Delivery, to: 'phone' | 'address'): string | null {
  if (!/^1\d{10}$/.test(phone)) return '请输入正确的手机号码';
  if (to === 'phone') return null;
  if (!name || name.length > LONGEST_NAME) return '请输入正确的收件人姓名';
  return !address || address.length > LONGEST_ADDRESS ? '请输入正确的收件地址' : null;
}
/** The card table's numbers for props → their items. */
const TABLE_PROPS: Readonly<Record<number, readonly number[]>> = { 1: [51, 93], 5: [53], 6: [52] };
const MAX_RECORDS = 50;
/** The price of beans that are sold for diamonds. */
const DIAMONDS_PER_YUAN = 10;

/** Formats an amount as 20万, 1,800万 or 1.72亿. */
function zh(amount: number): string {
  if (amount >= 100_000_000) return `${amount / 100_000_000}亿`;
  return amount >= 10_000 ? `${(amount / 10_000).toLocaleString('en-US')}万` : amount.toLocaleString('en-US');
}
const isFirst = (player: Player, id: number): boolean => !player.data('shop').bought.includes(id);

/** The bonus of a pack now, without that of members and nobles. */
const addOf = (player: Player, id: number, { first, add }: Pack): number => (first && !isFirst(player, id) ? 0 : add);

const beanPack = (player: Player, pack: Pack, id: number): ShopPack => {
  const add = addOf(player, id, pack);
  const { use, reward, first, origin = 0, discount = 0 } = pack;
  const ispay = first && isFirst(player, id) ? 0 : 1;
  const desc = add > 0 ? `多送${zh(add)}` : '';
  return { id, applecfg: '', use, reward, add, ispay, desc, origin, discount, firstDouble: 0 };
};

/** The first purchase doubles the amount. */
const doublingPack = (player: Player, { use, reward, add }: Pack, id: number): ShopPack => {
  const firstDouble = isFirst(player, id) ? 1 : 0;
  return {
    id,
    applecfg: '',
    use,
    reward,
    add,
    ispay: 1,
    desc: add > 0 ? `多送${zh(add)}` : '',
    discount: 0,
    firstDouble,
  };
};

const useOf = (player: Player): AccountSections['shop'] => ofToday(player, 'shop', { today: {} });

const isOffered = (player: Player, { delivery }: CouponOffer): boolean => !delivery || player.server.sendsGoods;

const couponOffers = (player: Player): WebPayload<'VizWx.exchangeInitNew'> =>
  COUPON_OFFERS.flatMap((offer, index) => {
    if (!isOffered(player, offer)) return [];
    const { name, use, item, dayLimit, delivery } = offer;
    const surplus = dayLimit === 0 ? 1 : Math.max(0, dayLimit - (useOf(player).today[index + 1] ?? 0));
    const needMobile = delivery ? 1 : 0;
    const needAddress = delivery?.to === 'address' ? 1 : 0;
    return { id: index + 1, name, use, dayLimit, surplus, needMobile, needAddress, reward: [{ rtp: item }] };
  });

/**
 * How many diamonds a pack brings this player now. Its card shows one number, bonus included, which the first purchase
 * doubles.
 */
function diamondsIn(player: Player, index: number): number {
  const { reward, add } = DIAMOND_PACKS[index]!;
  return withBonus(player, Perk.diamonds, (reward + add) * (isFirst(player, FIRST_DIAMONDS + index) ? 2 : 1));
}

/** The smallest pack that covers the missing diamonds, otherwise the largest one. */
export function diamondPackFor(player: Player, missing: number): WebPayload<'vizShop recommend'> {
  const fitting = DIAMOND_PACKS.findIndex((_, index) => diamondsIn(player, index) >= missing);
  const index = fitting < 0 ? DIAMOND_PACKS.length - 1 : fitting;
  const { use } = DIAMOND_PACKS[index]!;
  return { id: FIRST_DIAMONDS + index, use, reward: diamondsIn(player, index), applecfg: '' };
}

const shop: Module = (server) => {
  server.keep('shop', () => ({ bought: [], day: 0, today: {}, records: [] }));

  const remember = (player: Player, id: number): void => {
    if (isFirst(player, id)) player.data('shop').bought.push(id);
  };
  BEAN_PACKS.forEach((pack, index) => {
    const id = FIRST_BEANS + index;
    const amount = (player: Player): number => withBonus(player, Perk.beans, pack.reward + addOf(player, id, pack));
    server.catalogue.add(id, {
      name: (player) => `${zh(amount(player))}游戏豆`,
      price: pack.use,
      deliver(player) {
        award(player, [{ id: BEANS, num: amount(player) }]);
        remember(player, id);
      },
    });
  });
  DIAMOND_PACKS.forEach((pack, index) => {
    const id = FIRST_DIAMONDS + index;
    server.catalogue.add(id, {
      name: (player) => `${diamondsIn(player, index)}钻石`,
      price: pack.use,
      deliver(player) {
        award(player, [{ id: DIAMONDS, num: diamondsIn(player, index) }]);
        remember(player, id);
      },
    });
  });

  for (const { item, name, first, packs, perk } of Object.values(FARM_PACKS)) {
    packs.forEach(({ use, reward, add }, index) => {
      const id = first + index;
      const amount = (player: Player): number => withBonus(player, perk, reward * (isFirst(player, id) ? 2 : 1) + add);
      server.catalogue.add(id, {
        name: (player) => `${zh(amount(player))}${name}`,
        price: use,
        deliver(player) {
          award(player, [{ id: item, num: amount(player) }]);
          remember(player, id);
        },
      });
    });
  }
  FARM_PACKAGES.forEach(({ item, name, use, reward, rewards }, index) => {
    server.catalogue.add(FIRST_PACKAGE + index, {
      name,
      price: use,
      deliver(player) {
        const goods = [[item, reward] as const, ...rewards];
        award(
          player,
          goods.map(([id, num]) => ({ id, num: numberFor(player, id, num) })),
        );
      },
    });
  });
  const farmPacks = (player: Player, kind: keyof typeof FARM_PACKS): ShopPack[] => {
    const { first, packs } = FARM_PACKS[kind];
    return packs.map((pack, index) => doublingPack(player, pack, first + index));
  };

  server.web.onPlain({
    diamondExchange({ player, body }) {
      if (!player) return STATUS_LOGGED_OUT;
      const id = Number(Array.isArray(body.param) ? body.param[0] : undefined);
      const pack = BEAN_PACKS[id - FIRST_BEANS];
      if (!pack) return { status: 0, msg: '商品已下架' };
      const price = DIAMONDS_PER_YUAN * pack.use;
      if (!spend(player, [{ id: DIAMONDS, num: price }])) return { status: 0, msg: '钻石不足' };
      server.catalogue.get(id)!.deliver(player);
      return { status: 1, msg: '' };
    },
  });
  server.web.on({
    'vizShop goldCoin': (player) => farmPacks(player, 'goldCoin'),
    'vizShop paperCoin': (player) => farmPacks(player, 'paperCoin'),
    'vizShop farmPackages': (player, [currency]) =>
      FARM_PACKAGES.flatMap(({ item, ...pack }, priority) => {
        if (item !== Number(currency)) return [];
        const reward = numberFor(player, item, pack.reward);
        const rewards = pack.rewards.map(([id, num]): [number, number] => [id, numberFor(player, id, num)]);
        return [{ ...pack, reward, rewards, id: FIRST_PACKAGE + priority, applecfg: '', priority }];
      }),
    'vizShop init': (player) => ({
      coin: BEAN_PACKS.map((pack, index) => beanPack(player, pack, FIRST_BEANS + index)),
      diamond: DIAMOND_PACKS.map((pack, index) => doublingPack(player, pack, FIRST_DIAMONDS + index)),
      coinAdd: bonusOf(player, Perk.beans),
      diamondAdd: bonusOf(player, Perk.diamonds),
      goldExchange: GOLD_OFFERS,
      paperExchange: MONEY_OFFERS,
    }),

    'vizShop recommend': (player, [missing]) => diamondPackFor(player, Number(missing)),

    'vizShop mnExchange'(player, [kind, text]) {
      const offer = (kind === '1' ? GOLD_OFFERS : MONEY_OFFERS).find(({ id }) => id === Number(text));
      if (!offer) return refuse('商品已下架');
      if (!spend(player, [{ id: DIAMONDS, num: offer.diamond }])) return refuse('钻石不足');
      const num = withBonus(player, offer.tid === GOLD_BARS ? Perk.gold : Perk.money, offer.num);
      award(player, [{ id: offer.tid, num }]);
      return { tid: offer.tid, num };
    },

    'VizWx.exchangeInitNew': couponOffers,
    'VizWx.exchangeRoomInit': (_player, [prop]) =>
      COUPON_OFFERS.flatMap(({ name, use, item }, index) =>
        TABLE_PROPS[Number(prop)]?.includes(item)
          ? [{ id: index + 1, name, use, reward: [{ tid: Number(prop) }] }]
          : [],
      ),

    'VizWx.exchangeNew'(player, [, text, phone = '', name = '', address = '']) {
      const id = Number(text);
      const offer = COUPON_OFFERS[id - 1];
      if (!offer || !isOffered(player, offer)) return refuse('商品已下架');
      const own = useOf(player);
      const { item, num, use, dayLimit, delivery } = offer;
      const place = {
        phone: phone.trim(),
        name: name.trim(),
        address: Buffer.from(address, 'base64').toString().trim(),
      };
      const fault = delivery && faultOf(place, delivery.to);
      if (fault) return refuse(fault);
      if (dayLimit > 0 && (own.today[id] ?? 0) >= dayLimit) return refuse('今日兑换次数已用完');
      if (!spend(player, [{ id: COUPONS, num: use }])) return refuse('您的福券不足');
      own.today[id] = (own.today[id] ?? 0) + 1;
      const time = Math.floor(server.clock.now() / 1000);
      const record = { rtp: delivery?.kind ?? String(item), toolid: 0, bouns: num, time, isSent: !delivery };
      const sent = delivery && { delivery: { ...place, arrives: time + delivery.takes } };
      own.records = [...own.records, { ...record, ...sent }].slice(-MAX_RECORDS);
      if (!delivery) award(player, [{ id: item, num }]);
      return [{ rtp: item, num }];
    },

    'VizWx.exchangeLog': (player) =>
      player
        .data('shop')
        .records.map(({ isSent, time, delivery, ...record }) => ({
          ...record,
          time: String(time),
          status: isSent || (delivery && delivery.arrives * 1000 <= server.clock.now()) ? '1' : '0',
        }))
        .reverse(),
  });
};
export default shop;
