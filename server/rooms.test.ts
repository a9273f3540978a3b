import { expect, test } from 'vitest';
import { Guest } from './guest.ts';
import { openServer } from './open.ts';
import { give } from './purse.ts';

const MILLION = 1_000_000;

const arrive = () => {
  const guest = new Guest(openServer(), 'anna');
  const { server, player } = guest;
  return {
    guest,
    server,
    get: (beans: number) => server.run(() => give(player, { beans })),
    play: (games: number) => server.run(() => void (player.data('career').games = games)),
    /** The base score of the room that the quick start button offers. */
    quick: () => guest.last('common', 'S2C_QUICK_ALL_INFO')!.qAllInfo.find(({ gType }) => gType < 20)!.baseScore,
    /** The result code of the matchmaking for a room; 0 if the player got a seat. */
    enter(type: number) {
      guest.send('nuvoRank', 'C2S_MATCH', { type });
      guest.send('nuvocom', 'C2S_QUIT_ROOM', {});
      return guest.last('common', 'S2C_ENTER_MATCH')!.errCode;
    },
  };
};

test("the quick start button follows the player's money, and is only updated when the room changes", () => {
  const { guest, get, quick } = arrive();
  const before = guest.last('common', 'S2C_QUICK_ALL_INFO');
  get(1);
  expect(guest.last('common', 'S2C_QUICK_ALL_INFO')).toBe(before);
  const base = quick();
  get(10 * MILLION);
  expect(quick()).toBeGreaterThan(base);
});

test('gifts neither lead new players to expensive rooms nor close cheap ones to them', () => {
  const { guest, get, play, quick, enter } = arrive();
  play(1);
  get(300 * MILLION);
  expect([quick(), enter(10), enter(15)]).toEqual([300, 0, 0]);
  play(200);
  get(1);
  expect([enter(10), enter(13), enter(14), enter(15)]).toEqual([7, 7, 0, 0]);
  guest.send('common', 'C2S_HALL_INFO', {});
  expect(quick()).toBe(250_000);
});

test('promises extra title score only in rooms for classic games', () => {
  const { guest } = arrive();
  guest.send('common', 'C2S_HALL_INFO', {});
  const rooms = Object.values(guest.last('common', 'S2C_HALL_INFO')!.hallInfo);
  const promising = rooms.filter(({ percent }) => percent > 0);
  expect(new Set(promising.map(({ gameType }) => Math.floor(gameType / 10)))).toEqual(new Set([1]));
});

test('stops players who have won and lost a trillion beans in a day', () => {
  const { guest, server, enter } = arrive();
  const game = { gameType: 10, pattern: 1, wins: true, multiple: 1, change: 500_000_000_000 };
  const play = () => server.run(() => server.happened.tell('played', guest.player, game));
  play();
  expect(enter(10)).toBe(0);
  play();
  expect(enter(10)).toBe(12);
});
