import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { loginRecord } from '../loginRecord.ts';
import { openServer } from '../open.ts';

const MILLION = 1_000_000;

function openLosses() {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  server.run(() => (guest.player.data('profile').created = 0));
  const lose = (lost: number): void =>
    server.run(() => {
      guest.player.data('purse').beans = 1000;
      const hand = { gameType: 10, pattern: 1, wins: false, multiple: 1, change: -lost };
      server.happened.tell('played', guest.player, hand);
    });
  const ask = (lost: number) =>
    guest.call('preference returnSend', 3000, lost) as { id: number; reward: { num: number }[] };
  return { server, guest, lose, ask };
}

test('sells the beans of each lost hand back once', () => {
  const { server, guest, lose, ask } = openLosses();
  lose(50 * MILLION);
  lose(20 * MILLION);
  const { id, reward } = ask(50 * MILLION);
  expect(reward).toEqual([{ num: 102 * MILLION }]);
  expect(ask(49 * MILLION)).toBe('活动已结束');
  expect([id - 1, id].map((pack) => guest.order('payorder', pack).status)).toEqual([0, 1]);
  server.run(() => server.catalogue.get(id)!.deliver(guest.player));
  expect(server.run(() => guest.player.data('purse').beans)).toBe(102 * MILLION + 1000);
  expect(ask(50 * MILLION)).toBe('活动已结束');
  expect(ask(20 * MILLION).reward).toEqual([{ num: 45 * MILLION }]);
});

test.each([20, 60])(
  'returns the right loss if another hand loses %i million before the payment is confirmed',
  (next) => {
    const { server, guest, lose, ask } = openLosses();
    lose(50 * MILLION);
    const { sn } = guest.order('payorder', ask(50 * MILLION).id).data!;
    lose(next * MILLION);
    const later = ask(next * MILLION);
    const beans = (): number => server.run(() => guest.player.data('purse').beans);
    const before = beans();
    expect(guest.order('getorderStatus', sn).status).toBe(2);
    expect(beans() - before).toBe(102 * MILLION);
    expect(guest.order('getorderStatus', guest.order('payorder', later.id).data!.sn).status).toBe(2);
    expect(beans() - before).toBe(102 * MILLION + later.reward[0]!.num);
  },
);

test("one player with a hundred accounts can't buy out the shared daily stock", () => {
  const server = openServer({ isShared: true });
  const buy = (guest: Guest) => guest.order('getorderStatus', guest.order('payorder', 3002).data!.sn);
  const crowd = Array.from({ length: 100 }, (_, number) => new Guest(server, `new ${number}`));
  for (const guest of crowd) buy(guest);
  expect(crowd[0]!.order('payorder', 3002).status).toBe(0);
  const anna = new Guest(server, 'anna');
  server.run(() => (anna.player.data('career').games = 20));
  buy(anna);
  expect(anna.call('vizShop limitSale')).toMatchObject({ surplus: 99, status: 1 });
  const known = Array.from({ length: 5 }, (_, number) => new Guest(server, `known ${number}`));
  for (const guest of known) {
    guest.player.from = '192.168.0.7';
    server.run(() => (guest.player.data('career').games = 20));
    buy(guest);
  }
  expect(anna.call('vizShop limitSale')).toMatchObject({ surplus: 98 });
});

test.each([
  [1, [0, 0]],
  [2, [0, 0]],
  [3, [1, 0]],
  [7, [1, 0]],
  [8, [1, 1]],
])('on day %i of an account the lobby offers [first charge, flash sale] = %j', (day, offered) => {
  const clock = new SteppedClock(Date.UTC(2026, 0, 5));
  const guest = new Guest(openServer({ clock }), 'anna');
  clock.advance((day - 1) * 86_400_000);
  const { firstPayNew, limitSale } = guest.server.run(() => loginRecord(guest.player, '')).serverCfg.act;
  expect([firstPayNew.open, limitSale]).toEqual(offered);
});
