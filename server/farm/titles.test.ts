import { expect, test } from 'vitest';
import type { Mail } from '#protocol/webApi.ts';
import { SteppedClock } from '../clock.ts';
import { countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { Privilege, privilegeOf } from '../privileges.ts';

const [DAILY, VIDEO, PROMOTION] = [1, 2, 3];
const REPUTATION = 10_006;
const BEANS = 50;
const DAY = 86_400_000;

test("grants a title's promotion rewards once, and its daily rewards every day", () => {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'farmer');
  const { player } = guest;
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花源' });
  const rise = (): number => {
    guest.send('manage_hall_cmd', 'C2S_UP_TITLE_LEVEL', {});
    return guest.last('manage_hall_cmd', 'S2C_UP_TITLE_LEVEL')!.errCode;
  };
  const claim = (cType: number, tlv = 1): number => {
    guest.send('manage_hall_cmd', 'C2S_TITLE_LEVEL_REWRD', { cType, tlv });
    return guest.last('manage_hall_cmd', 'S2C_TITLE_LEVEL_REWRD')!.errCode;
  };
  expect([rise(), claim(DAILY), claim(DAILY, 0)]).toEqual([3, 1, 1]);
  server.run(() => (player.data('farm').exp = 2000));
  expect(rise()).toBe(5);
  server.run(() => (player.data('bag')[REPUTATION] = 10));
  expect([rise(), rise()]).toEqual([0, 3]);
  expect(server.run(() => privilegeOf(player, Privilege.Income))).toBe(2000);

  const before = server.run(() => countOf(player, BEANS));
  expect([VIDEO, DAILY, DAILY, VIDEO, VIDEO, PROMOTION, PROMOTION, 4].map((kind) => claim(kind))).toEqual([
    1, 0, 2, 0, 2, 0, 2, 1,
  ]);
  expect(server.run(() => countOf(player, BEANS)) - before).toBe(200_000 + 200_000 + 500_000);
  clock.advance(DAY);
  guest.enter();
  guest.send('manage_hall_cmd', 'C2S_GET_ROLE_TITLE_INFO', {});
  expect(guest.last('manage_hall_cmd', 'S2C_RET_ROLE_TITLE_INFO')).toMatchObject({
    tlv: 1,
    dayRwd: true,
    getLvRwd: [1],
  });
  // The daily reward of the day before is sent by mail at midnight if the player is online.
  const letters = () => (guest.call('VizWx.getMail') as Mail[]).filter(({ title }) => title === '身份奖励');
  clock.advance(DAY / 2 - 1000);
  guest.enter();
  expect(letters()).toEqual([]);
  clock.advance(2000);
  expect(letters()).toHaveLength(1);
  // A claim that arrives right at midnight, before the server has sent missed rewards.
  expect(claim(DAILY)).toBe(0);
  const codes: number[] = [];
  clock.advance(DAY - 2000);
  clock.after(1000, () => codes.push(claim(DAILY)));
  guest.enter();
  clock.advance(2000);
  expect([codes, letters().length]).toEqual([[0], 1]);
});

test('does not mail a daily reward that was claimed', () => {
  const clock = new SteppedClock();
  const guest = new Guest(openServer({ clock }), 'farmer');
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花源' });
  guest.server.run(() => (guest.player.data('titles').level = 1));
  guest.send('manage_hall_cmd', 'C2S_TITLE_LEVEL_REWRD', { cType: DAILY, tlv: 1 });
  expect(guest.last('manage_hall_cmd', 'S2C_TITLE_LEVEL_REWRD')!.errCode).toBe(0);
  clock.advance(DAY / 2 - 1000);
  guest.enter();
  clock.advance(2000);
  expect((guest.call('VizWx.getMail') as Mail[]).filter(({ title }) => title === '身份奖励')).toEqual([]);
});

test('keeps the promotion rewards of earlier titles claimable', () => {
  const server = openServer();
  const guest = new Guest(server, 'farmer');
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花源' });
  server.run(() => Object.assign(guest.player.data('titles'), { level: 2 }));
  const claim = (cType: number, tlv: number): number => {
    guest.send('manage_hall_cmd', 'C2S_TITLE_LEVEL_REWRD', { cType, tlv });
    return guest.last('manage_hall_cmd', 'S2C_TITLE_LEVEL_REWRD')!.errCode;
  };
  expect([claim(PROMOTION, 1), claim(PROMOTION, 1), claim(PROMOTION, 3), claim(DAILY, 1)]).toEqual([0, 2, 1, 1]);
});

test("counts trees for the farm's beauty while they stand", () => {
  const server = openServer();
  const guest = new Guest(server, 'farmer');
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花源' });
  const beauty = (): number => server.run(() => countOf(guest.player, 10_005));
  const first = beauty();
  const { id, m, n } = server.run(() => guest.player.data('land').buildings.find((one) => one.id === 24_007)!);
  const pos = { posX: m, posY: n };
  const operate = (kind: number) =>
    guest.send('manage_build', 'C2S_BUILD_OPERATE', { buildId: id, pos, direction: 0, operate: kind });
  operate(6);
  expect(beauty()).toBe(first - 15);
  operate(7);
  expect(beauty()).toBe(first);
});
