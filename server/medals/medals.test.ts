import { expect, test } from 'vitest';
import type { Mail } from '#protocol/webApi.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { TestTable } from '../tables/testing.ts';

test('sends a gift once for five medals', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  const presents = (): number =>
    (guest.call('VizWx.getMail') as Mail[]).filter(({ title }) => title === '勋章奖励').length;
  const win = (): void =>
    server.run(() => {
      const game = { gameType: 10, pattern: 1, wins: true, multiple: 1, change: 1000 };
      server.happened.tell('played', guest.player, game);
    });
  server.run(() => Object.assign(guest.player.data('feats'), { bombs: 100, landlord: 10 }));
  server.run(() => Object.assign(guest.player.data('career'), { games: 19 }));
  win();
  expect(presents()).toBe(0);
  server.run(() => Object.assign(guest.player.data('career'), { games: 200 }));
  for (let i = 0; i < 3; i++) win();
  expect(presents()).toBe(1);
  guest.send('common', 'C2S_MEDAL_INFO', { uid: guest.uid });
  expect(guest.last('common', 'S2C_MEDAL_INFO')!.hInfo[2]!.showInfo.map(({ state }) => state)).toEqual([1, 1, 0, 0]);
});

test('counts a limited number of videos per day', () => {
  const guest = new Guest(openServer(), 'anna');
  for (let i = 0; i < 800; i++) guest.call('vizTaskWx doTask', 2, 1, 0, '');
  guest.send('common', 'C2S_MEDAL_INFO', { uid: guest.uid });
  const [, , , , , videos] = guest.last('common', 'S2C_MEDAL_INFO')!.hInfo;
  expect(videos!.showInfo.map(({ state }) => state)).toEqual([1, 1, 0, 0]);
});

test('gives bots medals of their own', () => {
  const table = new TestTable({ seed: 2 });
  table.until('common S2C_START_GAME');
  const { uid, persona } = table.table.state.sitters.find((sitter) => sitter!.persona)!;
  table.guest.send('common', 'C2S_MEDAL_INFO', { uid });
  const [, games] = table.guest.last('common', 'S2C_MEDAL_INFO')!.hInfo;
  expect(games!.showInfo.map(({ state }) => state)).toEqual(
    games!.showInfo.map(({ count }) => (persona!.games >= count ? 1 : 0)),
  );
  expect(games!.showInfo[0]!.state).toBe(1);
});
