// Cheap packs: the first purchase, the daily flash sale, packs for a room, table props, and the beans of a lost hand.

import { gameOf, LOBBY_GAMES } from '#protocol/games.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { Item } from '#protocol/webApi.ts';
import { DAY_MS, dayOf } from '../clock.ts';
import { rowsOf } from '../configs.ts';
import { ofToday } from '../daily/ofToday.ts';
import { award, type Good, unpacked } from '../goods.ts';
import { BEANS } from '../items.ts';
import { bonusOf, Perk, withBonus } from '../noble/index.ts';
import { Pace } from '../pace.ts';
import type { Player } from '../player.ts';
import { findRoom, isPlayed } from '../rooms.ts';
import type { GameServer } from '../server.ts';
import { askBeforeResult, endLoss, offerPack } from '../tables/offers.ts';
import { refuse } from '../web.ts';

declare global {
  interface AccountSections {
    /** `bought`: the day of the first purchase, -1 before it. `taken`: the claimed days, from 1. */
    firstCharge: { bought: number; taken: number[] };
    /** The day of the last purchase. `isNew`: it did not count for the stock that all players share. */
    flashSale: { day: number; isNew?: boolean };
    /**
     * `losses`: heavy losses that can be bought back. `lost`: the one that the player is looking at. `times`: offers on
     * `day`.
     */
    payOne: { losses: number[]; lost: number; day: number; times: number };
  }
}

const MILLION = 1_000_000;

const today = (player: Player): number => dayOf(player.server.clock.now());
/**
 * From which day of an account the packs are offered. Before that the game gives away more than they hold, and other offers
 * for new players fill the screen.
 */
const OFFERED_FROM = { lostBeans: 3, firstCharge: 3, flashSale: 8 } as const;
const isOffered = (player: Player, pack: keyof typeof OFFERED_FROM): boolean =>
  today(player) - dayOf(player.data('profile').created) + 1 >= OFFERED_FROM[pack];
/** Grants the goods, with the bonus of members and nobles on beans. */
const awardWith = (player: Player, perk: Perk, goods: readonly Good[]): void =>
  award(
    player,
    goods.map((good) => (good.id === BEANS ? { ...good, num: withBonus(player, perk, good.num) } : good)),
  );

// The first purchase

const FIRST_CHARGE = 3001;
const FIRST_PRICE = 6;
const DAYS = rowsOf('cfg_firstCharge');
enum Day {
  notBought,
  ahead,
  claimable,
  claimed,
}

const rewardOf = (player: Player, day: number): { id: number; type: number; cnt: number }[] => {
  const { maleReward, femaleReward } = DAYS[day - 1]!;
  const isMale = player.data('profile').sex === 1;
  return (isMale ? maleReward : femaleReward).map(([id, cnt]) => ({ id, type: GoodKind.Item, cnt }));
};

function stateOf(player: Player, day: number): Day {
  const { bought, taken } = player.data('firstCharge');
  if (bought < 0) return Day.notBought;
  if (taken.includes(day)) return Day.claimed;
  return today(player) - bought + 1 >= day ? Day.claimable : Day.ahead;
}

export function isFirstChargeOpen(player: Player): boolean {
  const { bought, taken } = player.data('firstCharge');
  return taken.length < DAYS.length && (bought >= 0 || isOffered(player, 'firstCharge'));
}
export const hasFirstChargeReward = (player: Player): boolean =>
  DAYS.some(({ day }) => stateOf(player, day) === Day.claimable);

function firstCharge(server: GameServer): void {
  server.keep('firstCharge', () => ({ bought: -1, taken: [] }));
  server.catalogue.add(FIRST_CHARGE, {
    name: '首充礼包',
    price: FIRST_PRICE,
    refusal: (player) => (player.data('firstCharge').bought < 0 ? undefined : refuse('首充礼包只能购买一次')),
    deliver: (player) => void (player.data('firstCharge').bought = today(player)),
  });
  server.web.on({
    'vizShop vizMnFirst'(player) {
      const { bought } = player.data('firstCharge');
      return {
        currentDate: bought < 0 ? 0 : today(player) - bought + 1,
        status: 1,
        reward: DAYS.map(({ day }) => ({ status: stateOf(player, day), reward: rewardOf(player, day) })),
        tool: { price: FIRST_PRICE, id: FIRST_CHARGE, applecfg: '' },
      };
    },
    'vizShop vizMnFirstReward'(player, [text]) {
      const day = Number(text);
      if (!DAYS[day - 1] || stateOf(player, day) !== Day.claimable) return refuse('暂时不能领取');
      player.data('firstCharge').taken.push(day);
      const goods = unpacked(
        player,
        rewardOf(player, day).map(({ id, cnt: num }) => ({ id, num })),
      );
      award(player, goods);
      return goods;
    },
  });
}

// One cheap pack a day

const FLASH_SALE = 3002;
const STOCK = 100;
const FLASH_PACK = { originPrice: 10, price: 1 };
const FLASH_GOODS: readonly (Item & { expire: number })[] = [
  { id: BEANS, num: 5 * MILLION, expire: 0 },
  { id: 51, num: 2, expire: 0 },
  { id: 52, num: 2, expire: 0 },
  { id: 53, num: 1, expire: 0 },
];

export const isFlashSaleOpen = (player: Player): boolean => isOffered(player, 'flashSale');

function flashSale(server: GameServer): void {
  server.keep('flashSale', () => ({ day: -1 }));
  server.accounts.index('flashSale', { day: ({ day, isNew }) => (isNew ? undefined : day) });
  const isBought = (player: Player, day = today(player)): boolean => player.data('flashSale').day >= day;
  const addresses = new Pace<string>(server.clock, DAY_MS, 0);
  /**
   * All players share the daily stock. Anti-cheat: purchases by new accounts, and by a second account at the same IP
   * address, don't reduce it.
   */
  const left = (day = dayOf(server.clock.now())): number =>
    STOCK - server.accounts.find('flashSale', 'day', day).length;

  server.catalogue.add(FLASH_SALE, {
    name: '限时抢购礼包',
    price: FLASH_PACK.price,
    refusal(player, day) {
      if (isBought(player, day)) return refuse('明日再来!');
      return left(day) > 0 ? undefined : refuse('今日已售完!');
    },
    deliver(player, day = today(player)) {
      const home = server.isShared ? player.from : undefined;
      const isNew = !isPlayed(player) || (home !== undefined && !addresses.mayGoOn(home));
      if (home && !isNew) addresses.count(home);
      Object.assign(player.data('flashSale'), { day, isNew });
      awardWith(
        player,
        Perk.flashSale,
        FLASH_GOODS.map(({ id, num }) => ({ id, num })),
      );
    },
  });
  server.web.on({
    'vizShop limitSale': (player) => ({
      surplus: left(),
      status: isBought(player) ? 1 : 0,
      info: { ...FLASH_PACK, toolId: FLASH_SALE, applecfg: '', reward: [...FLASH_GOODS] },
      add: bonusOf(player, Perk.flashSale),
    }),
  });
}

// Packs for the room

const FUN_PACKS = 3100;
const FUN: readonly { use: number; beans: number; props: readonly [item: number, num: number][] }[] = [
  { use: 6, beans: 8 * MILLION, props: [[51, 3]] },
  { use: 12, beans: 17 * MILLION, props: [[51, 5], [52, 3]] }, // prettier-ignore
  { use: 30, beans: 45 * MILLION, props: [[51, 8], [52, 5], [53, 3]] }, // prettier-ignore
  { use: 68, beans: 110 * MILLION, props: [[51, 12], [52, 8], [53, 6]] }, // prettier-ignore
  { use: 128, beans: 220 * MILLION, props: [[51, 20], [52, 15], [53, 10]] }, // prettier-ignore
];
const SHOWN = 3;
/** From each of these base scores on, the list starts with a more expensive pack. */
const EXPENSIVE_FROM = [2_000, 30_000];

function funPacks(server: GameServer): void {
  const goodsOf = ({ beans, props }: (typeof FUN)[number]) => [
    { tid: BEANS, num: beans },
    ...props.map(([tid, num]) => ({ tid, num })),
  ];
  FUN.forEach((pack, index) =>
    server.catalogue.add(FUN_PACKS + index, {
      name: '畅玩礼包',
      price: pack.use,
      deliver: (player) =>
        awardWith(
          player,
          Perk.funPack,
          goodsOf(pack).map(({ tid: id, num }) => ({ id, num })),
        ),
    }),
  );
  server.web.on({
    'vizShop playGift'(player, [, score]) {
      const first = EXPENSIVE_FROM.filter((least) => Number(score) >= least).length;
      const packs = FUN.slice(first, first + SHOWN).map((pack, index) => ({
        id: FUN_PACKS + first + index,
        applecfg: '',
        tips: index + 1,
        use: pack.use,
        reward: goodsOf(pack),
      }));
      return { data: packs, add: bonusOf(player, Perk.funPack) };
    },
  });
}

// Props for the table

const TOOL_GIFT = 3190;
const TOOLS = { use: 8, origin: 16, discount: 5, goods: [{ id: 51, num: 20 }, { id: 52, num: 15 }, { id: 53, num: 15 }] }; // prettier-ignore

function toolGift(server: GameServer): void {
  const { goods, ...prices } = TOOLS;
  server.catalogue.add(TOOL_GIFT, {
    name: '超值礼包',
    price: prices.use,
    deliver: (player) => award(player, goods),
  });
  server.web.on({ 'vizShop toolGift': () => [{ id: TOOL_GIFT, applecfg: '', ...prices, reward: [...goods] }] });
}

// The beans of a lost hand

const PAY_ONE = 3200;
const TIERS = [1, 6, 12, 30, 68, 128];
/** The player gets back the loss plus this share, and at least this many beans per yuan. */
const EXTRA_SHARE = 0.2;
const MIN_BEANS_PER_YUAN = 1.5 * MILLION;
const TIMES_A_DAY = 3;
const wantedFor = (lost: number): number => lost * (1 + EXTRA_SHARE);
function tierFor(lost: number): number {
  const fitting = TIERS.findIndex((yuan) => yuan * MIN_BEANS_PER_YUAN >= wantedFor(lost));
  return fitting < 0 ? TIERS.length - 1 : fitting;
}
/** Games for beans in the lobby. */
const FOR_BEANS: readonly number[] = LOBBY_GAMES.filter((pattern) => gameOf(pattern).money === 'beans');

const beansBack = (lost: number): number =>
  Math.floor(Math.max(wantedFor(lost), TIERS[tierFor(lost)]! * MIN_BEANS_PER_YUAN));

/** Offers to buy back the beans of a loss that is larger than what the player has left. */
function offerLostBeans(player: Player, gameType: number, lost: number): void {
  const offer = ofToday(player, 'payOne', { times: 0 });
  const { beans } = player.data('purse');
  if (lost <= beans || offer.times >= TIMES_A_DAY || !isOffered(player, 'lostBeans')) return;
  offer.times++;
  offer.losses = [...offer.losses, lost].slice(-TIMES_A_DAY);
  const isTooPoor = beans < (findRoom(gameType)?.min ?? 0);
  if (!isTooPoor || !askBeforeResult(player)) offerPack(player, lost);
}

function payOne(server: GameServer): void {
  server.keep('payOne', () => ({ losses: [], lost: 0, day: 0, times: 0 }));
  server.happened.on('played', (player, { gameType, pattern, change }) => {
    if (change < 0 && FOR_BEANS.includes(pattern)) offerLostBeans(player, gameType, -change);
  });
  const subject = (player: Player): number => player.data('payOne').lost;
  TIERS.forEach((price, tier) =>
    server.catalogue.add(PAY_ONE + tier, {
      name: '免输礼包',
      price,
      subject,
      refusal: (player, _day, lost = subject(player)) =>
        player.data('payOne').losses.includes(lost) && tierFor(lost) === tier ? undefined : refuse('活动已结束'),
      deliver(player, _day, lost = subject(player)) {
        const offer = player.data('payOne');
        award(player, [{ id: BEANS, num: beansBack(lost) }]);
        endLoss(player, lost);
        offer.losses = offer.losses.filter((other) => other !== lost);
      },
    }),
  );
  server.web.on({
    'preference returnSend'(player, [, text]) {
      const offer = player.data('payOne');
      const lost = Number(text);
      if (!offer.losses.includes(lost)) return refuse('活动已结束');
      offer.lost = lost;
      const tier = tierFor(lost);
      return { id: PAY_ONE + tier, price: TIERS[tier]!, applecfg: '', reward: [{ num: beansBack(lost) }] };
    },
  });
}

export function packs(server: GameServer): void {
  for (const join of [firstCharge, flashSale, funPacks, toolGift, payOne]) join(server);
}
