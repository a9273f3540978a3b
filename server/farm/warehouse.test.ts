import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { award, countOf, type Good } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

const WHEAT = 11_001;
const MONEY = 10_000;
const GOLD = 10_003;
const [SELL, BUY] = [1, 2];

function open() {
  const server = openServer({ clock: new SteppedClock() });
  const guest = new Guest(server);
  return {
    trade(handleType: number, id: number, cnt: number): number {
      guest.send('manage', 'C2S_BUY_ITEM', { handleType, items: [{ id, cnt }] });
      return guest.last('manage', 'S2C_BUY_ITEM')!.errCode;
    },
    extend() {
      guest.send('manage', 'C2S_KNCK_UP_LEVEL', {});
      return guest.last('manage', 'S2C_KNCK_UP_LEVEL')!;
    },
    give: (...goods: Good[]) => server.run(() => award(guest.player, goods)),
    has: (id: number) => server.run(() => countOf(guest.player, id)),
  };
}

test('trades as many goods as there are and as fit in, at the prices of the config table', () => {
  const { trade, give, has } = open();
  give({ id: WHEAT, num: 10 }, { id: GOLD, num: 100 });
  const [money, gold] = [has(MONEY), has(GOLD)];
  const cases = [
    [SELL, WHEAT, 11, 1],
    [SELL, WHEAT, 0, 2],
    [SELL, WHEAT, -5, 2],
    [SELL, GOLD, 1, 1],
    [SELL, WHEAT, 4, 0],
    [BUY, MONEY, 5, 2],
    [BUY, WHEAT, 85, 1],
    [BUY, WHEAT, 14, 0],
  ] as const;
  for (const [kind, id, count, answer] of cases)
    expect([id, count, trade(kind, id, count)]).toEqual([id, count, answer]);
  expect(has(WHEAT)).toBe(20);
  expect(has(MONEY)).toBeGreaterThan(money);
  expect(has(GOLD)).toBe(gold - 14);
});

test('takes the materials for a larger warehouse', () => {
  const { extend, give, has } = open();
  expect(extend()).toMatchObject({ errCode: 3, kinfo: { level: 1 } });
  give({ id: 14_006, num: 1 }, { id: 14_007, num: 1 }, { id: 14_008, num: 2 });
  expect(extend()).toMatchObject({ errCode: 0, kinfo: { level: 2 } });
  expect([14_006, 14_007, 14_008].map(has)).toEqual([0, 0, 1]);
});
