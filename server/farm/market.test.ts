import { expect, test } from 'vitest';
import offers from '#assets/gameJson-assets/configs/cfg_shop.json' with { type: 'json' };
import { BuildingID } from '#client/forServer/tables.ts';
import { SteppedClock } from '../clock.ts';
import { award, countOf, type Good } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { openedAt } from './tables.ts';

const MINUTE = 60_000;
const [MONEY, GOLD, COUPON, WHEAT] = [10_000, 10_003, 14_002, 11_001];

function open({ isBuilt = true } = {}) {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server);
  const give = (...goods: Good[]) => server.run(() => award(guest.player, goods));
  give({ id: MONEY, num: 100_000 }, { id: GOLD, num: 500 });
  const market = { id: BuildingID.Market, m: 84, n: 61 };
  if (isBuilt) server.run(() => void guest.player.data('land').buildings.push(market));
  return {
    wait(minutes: number): void {
      clock.advance(minutes * MINUTE);
      guest.enter();
    },
    give,
    has: (id: number) => server.run(() => countOf(guest.player, id)),
    look() {
      guest.send('manage_shop_cmd', 'C2S_SHOP_HOME_INFO', {});
      return guest.last('manage_shop_cmd', 'S2C_SHOP_HOME_INFO')!.shopHomeInfo!;
    },
    buy(sid: number, shopType = 1) {
      guest.send('manage_shop_cmd', 'C2S_BUY_SHOP_ITEM', { sid, shopType });
      return guest.last('manage_shop_cmd', 'S2C_BUY_SHOP_ITEM')!;
    },
    /** Updates that the open market screen gets without asking. */
    told: () => guest.last('manage_shop_cmd', 'S2C_PUSH_SHOP_INFO')?.shops,
    restock(isAddSpeed: boolean, watchVideos: boolean) {
      guest.send('manage_shop_cmd', 'C2S_REFRESH_SHOP_ITEM', { isAddSpeed, watchVideos });
      return guest.last('manage_shop_cmd', 'S2C_REFRESH_SHOP_ITEM')!.errCode;
    },
    search(searchType: number, itemId: number) {
      guest.send('manage_shop_cmd', 'C2S_FINSH_SHOP_ITEM', { searchType, itemId });
      return guest.last('manage_shop_cmd', 'S2C_FINSH_SHOP_ITEM')!;
    },
    hire(id: number) {
      guest.send('manage_shop_cmd', 'C2S_SHOP_HIRE', { hireType: 2, id });
      return guest.last('manage_shop_cmd', 'S2C_SHOP_HIRE_RESULT')!;
    },
  };
}

test('offers animal products as soon as the barn can be built', () => {
  const [EGG, MILK, WOOL] = [13_004, 13_005, 13_006];
  const offered = [7, 8, 11, 12].map((level) => [EGG, MILK, WOOL].filter(openedAt(level)));
  expect(offered).toEqual([[], [MILK], [EGG, MILK], [EGG, MILK, WOOL]]);
});

test('refuses purchases before the market is built', () => {
  const { look, buy } = open({ isBuilt: false });
  expect(look().shops.map(({ sid }) => buy(sid).errCode)).toEqual([1, 1, 1, 1, 1, 1]);
});

test('sells each shelf once, and restocks in time, for gold bars or for three videos a day', () => {
  const { wait, has, look, buy, restock } = open();
  const { shops } = look();
  expect(shops).toHaveLength(6);
  const first = offers.find(({ shopId }) => shopId === shops.find(({ sid }) => sid < 412)!.sid)!;
  const [[item = 0, count = 0] = []] = first.commodity;
  const [before, money] = [has(item), has(MONEY)];
  expect(buy(first.shopId).errCode).toBe(0);
  expect([has(item) - before, money - has(MONEY)]).toEqual([count, first.price[0]![1]]);
  expect(buy(first.shopId).errCode).toBe(2);
  expect(buy(9999).errCode).toBe(1);
  expect(restock(false, false)).toBe(1);
  wait(31);
  expect(restock(true, false)).toBe(0);
  expect(has(GOLD)).toBe(494);
  expect([1, 2, 3, 4].map(() => restock(true, true))).toEqual([0, 0, 0, 2]);
  wait(61);
  expect(look().shops.every(({ buyCnt }) => buyCnt === 0)).toBe(true);
});

test('the merchant searches for a coupon or while hired, and rests after a sale', () => {
  const { wait, give, buy, search, hire } = open();
  expect(search(1, WHEAT).errCode).toBe(2);
  expect(search(2, WHEAT).errCode).toBe(3);
  give({ id: COUPON, num: 1 });
  const { items } = search(1, WHEAT);
  expect(new Set(items.map(({ sid }) => sid)).size).toBe(3);
  expect(buy(items[0]!.sid, 2)).toMatchObject({ errCode: 0, reward: [{ id: WHEAT }] });
  expect(hire(2).errCode).toBe(0);
  expect(search(2, WHEAT).errCode).toBe(1);
  wait(31);
  expect(search(2, WHEAT).errCode).toBe(0);
  expect(hire(5)).toMatchObject({ errCode: 0 });
  expect(hire(5)).toMatchObject({ errCode: 1 });
});

test('shows the new goods to a player who tries to buy one that was just replaced', () => {
  const { wait, look, buy, told } = open();
  const [first] = look().shops;
  wait(61);
  expect(buy(first!.sid + 10_000).errCode).toBe(1);
  expect(told()).toEqual(look().shops);
});
