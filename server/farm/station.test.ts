import { expect, test } from 'vitest';
import { BuildingID } from '#client/forServer/tables.ts';
import { SteppedClock } from '../clock.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { Deed } from './deeds.ts';
import { ITEMS, LEVELS } from './tables.ts';

const MINUTE = 60_000;
const [MONEY, GOLD, WHEAT, CHEST, BREAD] = [10_000, 10_003, 11_001, 14_011, 15_300];
const { Farmland, Goods, DairyFarm, FeedFactory, Bakery } = BuildingID;

function open(level: number, buildings: readonly number[]) {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server);
  server.run(() => {
    guest.player.data('farm').exp = LEVELS[level - 2]!.totalExp;
    guest.player.data('land').buildings = buildings.map((id, i) => ({ id, m: 5 * i, n: 0 }));
  });
  const board = () => {
    guest.send('station_cmd', 'C2S_STATION_MAIN_INFO', {});
    return guest.last('station_cmd', 'S2C_STATION_MAIN_INFO')!;
  };
  const deeds: Deed[] = [];
  server.happened.on('deed', (_, { deed }) => void deeds.push(deed));
  return {
    deeds,
    board,
    wait(ms: number): void {
      clock.advance(ms);
      guest.enter();
    },
    orders: () => board().stationInfo!.orders,
    give: (goods: readonly { id: unknown; cnt: unknown }[]) =>
      server.run(() =>
        award(
          guest.player,
          goods.map(({ id, cnt }) => ({ id: Number(id), num: Number(cnt) })),
        ),
      ),
    has: (id: number) => server.run(() => countOf(guest.player, id)),
    handle(id: number, handleType: number) {
      guest.send('station_cmd', 'C2S_STATION_ORDER_HANDLE', { id, handleType });
      return guest.last('station_cmd', 'S2C_STATION_ORDER_HANDLE')!;
    },
    hurry(taskId: number, isLookVideo: boolean) {
      guest.send('station_cmd', 'C2S_REFRESH_ADDSPEED', { taskId, isLookVideo });
      return guest.last('station_cmd', 'S2C_REFRESH_ADDSPEED')!;
    },
    claim(id: number) {
      guest.send('station_cmd', 'C2S_GET_DAY_ORDER_REWARD', { id });
      return guest.last('station_cmd', 'S2C_RET_DAY_ORDER_REWARD')!;
    },
  };
}
type Order = ReturnType<ReturnType<typeof open>['orders']>[number];
const asked = (orders: readonly Order[]): number[] =>
  orders.flatMap(({ needItems }) => needItems.map(({ id }) => Number(id)));

test('brings orders only with a station, and only for goods that the farm can make', () => {
  expect(open(9, [Farmland]).board()).toMatchObject({ errCode: -1, stationInfo: null });
  const wheat = open(3, [Farmland, Goods]);
  expect(new Set(asked(wheat.orders()))).toEqual(new Set([WHEAT]));
  const { orders, handle } = open(9, [Farmland, Goods, DairyFarm, FeedFactory]);
  const seen = new Set(
    Array.from({ length: 40 }, () => asked(orders().map((order) => handle(order.id, 4).orderInfo ?? order))).flat(),
  );
  expect([...seen].every((id) => [11_001, 11_002, 11_003, 11_004, 13_005].includes(id))).toBe(true);
});

test('never orders more bread than a bakery makes in two runs', () => {
  const { orders, handle, wait } = open(38, [Farmland, Goods, Bakery]);
  const seen = Array.from({ length: 40 }, () => {
    wait(10 * MINUTE);
    return orders().map(({ id }) => handle(id, 4).orderInfo!);
  }).flat();
  const loaves = seen.flatMap(({ needItems }) => needItems.filter(({ id }) => Number(id) === BREAD));
  expect(Math.max(...loaves.map(({ cnt }) => Number(cnt)))).toBe(6);
});

test("takes an order's goods, pays more than the warehouse, and brings the next order", () => {
  const { orders, give, has, handle, deeds } = open(9, [Farmland, Goods]);
  const [first, second] = orders() as [Order, Order];
  expect(handle(first.id, 3).errCode).toBe(2);
  give(first.needItems);
  const money = has(MONEY);
  const { errCode, orderInfo } = handle(first.id, 3);
  expect([errCode, orderInfo!.status, has(Number(first.needItems[0]!.id))]).toEqual([0, 1, 0]);
  const worth = first.needItems.reduce((sum, { id, cnt }) => sum + ITEMS.get(Number(id))!.sell * Number(cnt), 0);
  expect(has(MONEY) - money).toBeGreaterThan(worth);
  expect(
    orders()
      .map(({ id }) => id)
      .slice(0, 2),
  ).toEqual([orderInfo!.id, second.id]);
  expect([handle(first.id, 3).errCode, handle(second.id, 9).errCode]).toEqual([3, 5]);
  expect(deeds.filter((deed) => deed === Deed.Order)).toHaveLength(1);
});

test('replaces a discarded order in time, for gold bars, or for a few videos a day', () => {
  const { orders, give, has, handle, hurry, wait } = open(9, [Farmland, Goods]);
  const discard = (): number => handle(orders().find(({ status }) => status === 1)!.id, 4).orderInfo!.id;
  const [first] = orders() as [Order];
  const { orderInfo } = handle(first.id, 4);
  expect(orderInfo).toMatchObject({ status: 4, ingTime: 600 });
  expect([handle(orderInfo!.id, 3).errCode, hurry(orderInfo!.id, false).errCode]).toEqual([4, 1]);
  give([{ id: GOLD, cnt: 10 }]);
  wait(4 * MINUTE);
  expect(hurry(orderInfo!.id, false)).toMatchObject({ errCode: 0, orders: { id: orderInfo!.id, status: 1 } });
  expect([has(GOLD), hurry(orderInfo!.id, false).errCode]).toEqual([8, 2]);
  expect(Array.from({ length: 6 }, () => hurry(discard(), true).errCode)).toEqual([0, 0, 0, 0, 0, 4]);
  wait(10 * MINUTE);
  expect(orders().every(({ status }) => status === 1)).toBe(true);
});

test('grants the rewards of the day once, opens their boxes, and starts over on the next day', () => {
  const { board, orders, give, has, handle, claim, wait } = open(9, [Farmland, Goods]);
  expect([claim(1).errCode, claim(99).errCode]).toEqual([3, 1]);
  for (let i = 0; i < 3; i++) {
    const [order] = orders() as [Order];
    give(order.needItems);
    handle(order.id, 3);
  }
  expect(claim(1)).toMatchObject({ errCode: 0, id: 1, reward: [{ id: MONEY, cnt: 100 }] });
  expect(claim(1).errCode).toBe(2);
  const [material] = claim(2).reward;
  expect([has(CHEST), has(Number(material!.id))]).toEqual([0, 10]);
  expect(board().stationInfo).toMatchObject({
    countInfo: [{ vals: [3] }, { id: 3, vals: [0, 5] }],
    staDayReward: [1, 2],
  });
  wait(24 * 60 * MINUTE);
  expect(board().stationInfo).toMatchObject({ countInfo: [{ vals: [0] }, { id: 3 }], staDayReward: [] });
});
