import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { wornBy } from './worn.ts';

const DIAMONDS = 5;
const MONTH_CARD = 2002;

test('charges for a skin once, and then lets the player wear it', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  const diamonds = (): number => server.run(() => countOf(guest.player, DIAMONDS));
  expect(guest.call('vizShop buySkin', 1, 113)).toBe('钻石不足');
  server.run(() => award(guest.player, [{ id: DIAMONDS, num: 1000 }]));
  const before = diamonds();
  expect([guest.call('vizShop buySkin', 1, 113), diamonds()]).toEqual([null, before - 680]);
  expect([guest.call('vizShop buySkin', 1, 113), diamonds()]).toEqual(['您已拥有该装扮', before - 680]);
  guest.send('common', 'C2S_CHANGE_SKIN', { type: 1, skinId: 113 });
  expect(server.run(() => wornBy(guest.player))).toContainEqual({ type: 1, skinId: 113 });
});

test('sells no temporary version of a frame that the player has permanently', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  server.run(() => award(guest.player, [{ id: DIAMONDS, num: 1000 }]));
  const buy = (id: number) => guest.call('vizShop buySkin', 1, id);
  expect([buy(123), buy(124)]).toEqual([null, '您已拥有该装扮']);
  expect(guest.call('vizShop skin', 1)).toContainEqual(expect.objectContaining({ id: 124, status: 1 }));
});

test('takes off a temporary frame when it expires while the player is online', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'anna');
  server.run(() => {
    guest.player.data('wardrobe').skins.push({ type: 1, id: 124, end: clock.now() + 5000 });
    guest.player.data('worn')[1] = 124;
  });
  guest.leave();
  guest.enter();
  clock.advance(4000);
  expect(guest.last('common', 'S2C_CHANGE_SKIN')).toBeUndefined();
  clock.advance(2000);
  expect(guest.last('common', 'S2C_CHANGE_SKIN')).toMatchObject({ errCode: 0, type: 1, skinId: 0 });
});

test('takes off a lent skin that was put on during the visit when it expires', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'anna');
  server.run(() => guest.player.data('wardrobe').skins.push({ type: 1, id: 124, end: clock.now() + 5000 }));
  guest.send('common', 'C2S_CHANGE_SKIN', { type: 1, skinId: 124 });
  expect(guest.last('common', 'S2C_CHANGE_SKIN')).toMatchObject({ errCode: 0, skinId: 124 });
  clock.advance(6000);
  expect(guest.last('common', 'S2C_CHANGE_SKIN')).toMatchObject({ errCode: 0, type: 1, skinId: 0 });
});

test('replaces an expired skin by its permanent version if the player has bought that', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'anna');
  server.run(() => {
    award(guest.player, [{ id: DIAMONDS, num: 1000 }]);
    guest.player.data('wardrobe').skins.push({ type: 1, id: 124, end: clock.now() + 5000 });
  });
  guest.send('common', 'C2S_CHANGE_SKIN', { type: 1, skinId: 124 });
  guest.call('vizShop buySkin', 1, 123);
  expect(server.run(() => wornBy(guest.player))).toContainEqual({ type: 1, skinId: 124 });
  clock.advance(6000);
  expect(guest.last('common', 'S2C_CHANGE_SKIN')).toMatchObject({ errCode: 0, type: 1, skinId: 123 });
});

test('puts an expired skin on again when the player pays for more time', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  const worn = () => guest.last('common', 'S2C_CHANGE_SKIN');
  server.run(() => {
    award(guest.player, [{ id: DIAMONDS, num: 1000 }]);
    Object.assign(guest.player.data('worn'), { 1: 124, 2: 200 });
  });
  guest.call('vizShop buySkin', 1, 124);
  expect(worn()).toMatchObject({ errCode: 0, type: 1, skinId: 124 });
  server.run(() => {
    server.catalogue.get(MONTH_CARD)!.deliver(guest.player);
    server.happened.tell('paid', guest.player, { yuan: 30, day: 0 });
  });
  expect(worn()).toMatchObject({ errCode: 0, type: 2, skinId: 200 });
});

test.each([
  [1, 100],
  [2, 113],
  [9, 1],
  ['', ''],
])('refuses to sell kind %s, number %s', (kind, id) => {
  const guest = new Guest(openServer(), 'anna');
  expect(guest.call('vizShop buySkin', kind, id)).toBe('商品已下架');
});
