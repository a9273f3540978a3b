import { expect, test } from 'vitest';
import type { WebPayload } from '#protocol/webApi.ts';
import { SteppedClock } from '../clock.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { BEANS, DIAMONDS, GOLD_BARS } from '../items.ts';
import { openServer } from '../open.ts';

const COUPONS = 2;

test('offers real goods only if somebody delivers them, and charges for them only with a valid phone number or address', () => {
  const clock = new SteppedClock();
  const isReal = (offers: unknown): boolean =>
    (offers as WebPayload<'VizWx.exchangeInitNew'>).some(({ needMobile }) => needMobile === 1);
  expect(isReal(new Guest(openServer({ clock }), 'anna').call('VizWx.exchangeInitNew'))).toBe(false);
  const server = openServer({ clock, sendsGoods: true });
  const guest = new Guest(server, 'anna');
  server.run(() => award(guest.player, [{ id: COUPONS, num: 30_000 }]));
  const coupons = () => server.run(() => countOf(guest.player, COUPONS));
  const before = coupons();
  const offers = guest.call('VizWx.exchangeInitNew') as WebPayload<'VizWx.exchangeInitNew'>;
  const [card, goods] = offers.filter(({ needMobile }) => needMobile === 1);
  const address = Buffer.from('豆豆村1号').toString('base64');
  const phone = '13800000000';
  expect(guest.call('VizWx.exchangeNew', 1, card!.id, '12', '', '')).toBe('请输入正确的手机号码');
  expect(guest.call('VizWx.exchangeNew', 1, goods!.id, phone, '安娜', '')).toBe('请输入正确的收件地址');
  expect(coupons()).toBe(before);
  guest.call('VizWx.exchangeNew', 1, card!.id, phone, '', '');
  guest.call('VizWx.exchangeNew', 1, goods!.id, phone, '安娜', address);
  expect(coupons()).toBe(before - card!.use - goods!.use);
  const states = () =>
    (guest.call('VizWx.exchangeLog') as WebPayload<'VizWx.exchangeLog'>).map(({ rtp, status }) => [rtp, status]);
  expect(states()).toEqual([
    ['6', '0'],
    ['4', '0'],
  ]);
  clock.advance(61_000);
  expect(states()).toEqual([
    ['6', '0'],
    ['4', '1'],
  ]);
});

test('gives nobles more gold bars and beans with a package, and shows the bonus', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  // Noble level 7: 11 % more gold bars, 22 % more beans.
  server.run(() => (guest.player.data('payments').yuan = 9_000));
  const owned = () => server.run(() => [GOLD_BARS, BEANS].map((id) => countOf(guest.player, id)));
  const [offer] = guest.call('vizShop farmPackages', GOLD_BARS) as WebPayload<'vizShop farmPackages'>;
  expect([offer!.reward, offer!.rewards.at(-1)]).toEqual([754, [BEANS, 6_100_000]]);
  const before = owned();
  guest.order('getorderStatus', guest.order('payorder', offer!.id).data!.sn);
  expect(owned().map((count, index) => count - before[index]!)).toEqual([754, 6_100_000]);
});

test('gives members 5 % on top of the noble bonus in the shop', () => {
  const guest = new Guest(openServer(), 'anna');
  const bonus = () => (guest.call('vizShop init') as WebPayload<'vizShop init'>).coinAdd;
  guest.order('getorderStatus', guest.order('payorder', 2001).data!.sn);
  const { rate, level } = bonus()!;
  guest.server.run(() => (guest.player.data('membership').cards = {}));
  expect(rate - bonus()!.rate).toBe(500);
  expect(bonus()!.level).toBe(level);
});

test('doubles the first purchase of a diamond pack, but not the next one', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  const diamonds = () => server.run(() => countOf(guest.player, DIAMONDS));
  const { id, reward, add } = (guest.call('vizShop init') as WebPayload<'vizShop init'>).diamond.at(-1)!;
  const brought = [1, 2].map(() => {
    const before = diamonds();
    guest.order('getorderStatus', guest.order('payorder', id).data!.sn);
    return diamonds() - before;
  });
  expect(brought[0]).toBe(2 * (reward + add));
  // After the first payment the player is a noble and gets a small bonus.
  expect(Math.round(brought[1]! / (reward + add))).toBe(1);
});
