import { expect, test } from 'vitest';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

const GOLD = 10_003;
const [PAID, VIDEO] = [1, 2];

test('renames a farm once for a video, then for gold bars, and never to a name that is taken', () => {
  const server = openServer();
  const [farmer, neighbour] = ['farmer', 'neighbour'].map((name) => new Guest(server, name)) as [Guest, Guest];
  const rename = (guest: Guest, type: number, name: string): number => {
    guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type, name });
    return guest.last('manage_hall_cmd', 'S2C_MODIFY_MANAGE_NAME')!.errCode;
  };
  expect(rename(farmer, PAID, '桃花源')).toBe(1);
  server.run(() => (neighbour.player.data('profile').name = '小满'));
  rename(farmer, 3, '桃花源');
  rename(neighbour, 3, '稻香村');
  const gold = server.run(() => countOf(farmer.player, GOLD));
  server.run(() => award(farmer.player, [{ id: GOLD, num: 100 - gold }]));
  const cases = [
    [PAID, '  ', 1],
    [PAID, '<b>', 1],
    [0, '白拿', 1],
    [PAID, '稻香村', 2],
    [PAID, '小满', 2], // a player's name, by which farms are found as well
    [PAID, '官方庄园', 5],
    [PAID, '豆友2', 5],
    [PAID, '庄园l00002', 5],
    [VIDEO, '清风里', 0],
    [PAID, '清风里', 2], // the farm's current name
    [VIDEO, '明月里', 4],
    [PAID, '明月里', 0],
    [PAID, '桃花源', 3],
  ] as const;
  for (const [type, name, code] of cases) expect([name, rename(farmer, type, name)]).toEqual([name, code]);
  expect(server.run(() => [farmer.player.data('farm').name, countOf(farmer.player, GOLD)])).toEqual(['明月里', 40]);
});

test('refuses the name of a new farm if it is taken, forbidden, or looks like another one', () => {
  const server = openServer();
  const names = ['桃花源', '桃花源', '桃花\u200B源', '官方客服', '桃花源2'].map((name, index) => {
    const guest = new Guest(server, `farmer ${index}`);
    guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name });
    return server.run(() => guest.player.data('farm').name);
  });
  expect(names).toEqual(['桃花源', 'farmer1', 'farmer2', 'farmer3', '桃花源2']);
});
