import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { Deed } from '../farm/deeds.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { give, take } from '../purse.ts';
import { begin, STAMINA } from './challenge.ts';
import { TestTable } from './testing.ts';

const MINUTE = 60_000;

/** Plays until the round is over. */
function playRound(table: TestTable): void {
  for (let games = 0; games < 40; games++) {
    table.playOut();
    const { eyInfo, endTitleInfo } = resultOf(table);
    if (endTitleInfo || eyInfo?.leftEy === 0) return;
    table.guest.send('common', 'C2S_NEXT_MATCH', { gameType: 10, isEyMode: 1 });
  }
  throw new Error('an endless round');
}

const resultOf = (table: TestTable) =>
  table.heard.findLast(({ name }) => name === 'energy S2C_EY_ENDGAME_INFO')!.data as {
    isWin: number;
    endScoreInfo: number[];
    eyInfo?: { leftEy: number };
    endTitleInfo?: { imprint: number[]; level: number[] };
  };

test('a round costs stamina, wins raise its score, and enough score brings an imprint', () => {
  const table = new TestTable({ isChallenge: true, seed: 2 });
  const { guest, server } = table;
  server.run(() => (guest.player.data('challenge').round!.score = 119));
  server.run(() => (guest.player.data('title').imprint = 1));
  const titles: number[] = [];
  server.happened.on('deed', (_, { deed, count }) => {
    if (deed === Deed.CardTitle) titles.push(count);
  });
  let before = 119;
  for (;;) {
    table.playOut();
    const { isWin, endScoreInfo, endTitleInfo } = resultOf(table);
    expect(endScoreInfo.slice(1)).toEqual([before + (isWin ? endScoreInfo[0]! : 0), 120]);
    before = endScoreInfo[1]!;
    if (endTitleInfo) break;
    table.guest.send('common', 'C2S_NEXT_MATCH', { gameType: 10, isEyMode: 1 });
  }
  expect(resultOf(table).endTitleInfo).toMatchObject({ level: [1, 2], imprint: [1, 0] });
  expect(titles).toEqual([1]);
  expect(table.heard.findLast(({ name }) => name === 'common S2C_TITLE_REWARD')).toMatchObject({
    data: { level: 2, preLevel: 1 },
  });
  expect(server.run(() => [countOf(guest.player, STAMINA), guest.player.data('challenge').round])).toEqual([4, null]);
  expect(table.heard.filter(({ name }) => name === 'common S2C_ENDGAME_WIN_INFO')).toEqual([]);
});

test('without hearts a round ends and costs an imprint, unless diamonds buy one heart back', () => {
  const table = new TestTable({ isChallenge: true, seed: 5 });
  const { guest, server } = table;
  const round = () => guest.player.data('challenge').round!;
  server.run(() => Object.assign(round(), { hearts: 1, losses: 1, score: -10_000 }));
  playRound(table);
  expect(resultOf(table)).toMatchObject({ isWin: 0, eyInfo: { leftEy: 0 } });
  guest.send('energy', 'C2S_EY_MATCH_REQUEST', { gameType: 10 });
  expect(guest.last('common', 'S2C_ENTER_MATCH')).toMatchObject({ errCode: 10, gameType: 60, isEyMode: 1 });

  guest.send('energy', 'C2S_EY_EASTER_REQUSET', {});
  expect(guest.last('energy', 'S2C_ENERGY_ROOM_INFO')).toMatchObject({ eyInfo: { leftEy: 1, useEaster: [1, 1, 20] } });
  expect(server.run(() => guest.player.data('purse').diamonds)).toBe(80);
  server.run(() => (round().hearts = 0));
  guest.send('energy', 'C2S_EY_EASTER_REQUSET', {});
  expect(guest.last('energy', 'S2C_EY_EASTER_RESULT')).toMatchObject({ errCode: 2 });

  server.run(() => Object.assign(guest.player.data('title'), { level: 20, imprint: 0 }));
  guest.send('energy', 'C2S_CONFIRM_CHALLENGE', {});
  const { endTitleInfo } = guest.last('energy', 'S2C_END_TITLE_INFO')!;
  expect(endTitleInfo).toMatchObject({ level: [20, 19], imprint: [0, 5], needImprint: [7, 6] });
});

test('a player refused for lack of beans starts the new round once there are enough', () => {
  const guest = new Guest(openServer(), 'anna');
  const { server, player } = guest;
  const beans = server.run(() => player.data('purse').beans);
  const ask = () => {
    guest.send('energy', 'C2S_EY_MATCH_REQUEST', { gameType: 10 });
    const { errCode } = guest.last('common', 'S2C_ENTER_MATCH')!;
    return server.run(() => [errCode, countOf(player, STAMINA), player.data('challenge').round?.hearts]);
  };
  server.run(() => take(player, { beans }));
  guest.send('energy', 'C2S_REQUEST_START_CHALLENGE', { gameType: 10 });
  expect(ask()).toEqual([2, 5, undefined]);
  server.run(() => give(player, { beans }));
  expect(ask()).toEqual([0, 4, 3]);
});

test('the card that protects a title also protects it after a lost round', () => {
  const guest = new Guest(openServer(), 'anna');
  const lose = () => {
    guest.server.run(() => (guest.player.data('challenge').round = { hearts: 0, losses: 0, score: 0, revives: 1 }));
    guest.send('energy', 'C2S_CONFIRM_CHALLENGE', {});
    const { level, isProtect } = guest.last('energy', 'S2C_END_TITLE_INFO')!.endTitleInfo;
    return [level, isProtect, guest.server.run(() => countOf(guest.player, 75))];
  };
  guest.server.run(() => {
    award(guest.player, [{ id: 75, num: 1 }]);
    Object.assign(guest.player.data('title'), { level: 20, imprint: 1 });
  });
  expect([lose(), lose(), lose()]).toEqual([
    [[20, 20], 0, 1],
    [[20, 20], 1, 0],
    [[20, 19], 0, 0],
  ]);
});

test('sends the end of a round again on request until the next round starts', () => {
  const clock = new SteppedClock();
  const guest = new Guest(openServer({ clock }), 'anna');
  const { server, player } = guest;
  const end = (): number[] | undefined => {
    guest.forget();
    guest.send('energy', 'C2S_CONFIRM_CHALLENGE', {});
    return guest.last('energy', 'S2C_END_TITLE_INFO')?.endTitleInfo.imprint;
  };
  server.run(() => (player.data('title').imprint = 1));
  guest.send('energy', 'C2S_REQUEST_START_CHALLENGE', { gameType: 10 });
  const told = [end(), end()];
  clock.advance(5_000);
  told.push(end());
  expect(told).toEqual([[1, 0], undefined, [1, 0]]);
  expect(server.run(() => player.data('title').imprint)).toBe(0);
  server.run(() => {
    begin(player);
    player.data('challenge').round = null;
  });
  expect(end()).toBeUndefined();
});

test('offers the lost heart again after a reload, and shows it once it is bought back', () => {
  const table = new TestTable({ isChallenge: true, seed: 5 });
  const { guest, server } = table;
  server.run(() => Object.assign(guest.player.data('challenge').round!, { hearts: 1, losses: 1, score: -10_000 }));
  playRound(table);
  const startAnew = (page: Guest, minutes: number): Guest => {
    for (let i = 0; i < minutes; i++) {
      table.clock.advance(MINUTE);
      page.send('qecom', 'C2S_SysHeartBeat', {});
    }
    return new Guest(server, guest.account);
  };
  const page = startAnew(guest, 10);
  expect(page.last('energy', 'S2C_EY_ENDGAME_INFO')).toMatchObject({ eyInfo: { leftEy: 0, useEaster: [0, 1, 20] } });
  page.send('energy', 'C2S_EY_EASTER_REQUSET', {});
  expect(startAnew(page, 1).last('energy', 'S2C_EY_ENDGAME_INFO')).toMatchObject({
    isConsumeEy: 0,
    eyInfo: { leftEy: 1, useEaster: [1, 1, 20] },
  });
});

test('an open round leaves the title unchanged in other games', () => {
  const table = new TestTable({ seed: 3 });
  table.server.run(() => {
    const challenge = table.guest.player.data('challenge');
    challenge.round = { hearts: 3, losses: 0, score: 0, revives: 0 };
  });
  expect(table.playOut().data).toMatchObject({ isEyChallengeing: 1 });
  // The table doesn't show title score that would not be granted.
  const titles = table.heard.filter(({ name }) => /S2C_ENDGAME_(WIN|FAIL)_INFO|S2C_UPDATE_SCORE/.test(name));
  expect(titles).toEqual([]);
});

test('no round starts or ends during a hand', () => {
  const table = new TestTable();
  const { guest, server } = table;
  const round = () => server.run(() => guest.player.data('challenge').round);
  table.until('common S2C_START_GAME');
  guest.send('energy', 'C2S_REQUEST_START_CHALLENGE', { gameType: 10 });
  expect([guest.last('energy', 'S2C_REQUEST_START_CHALLENGE')!.errCode, round()]).toEqual([2, null]);
  table.playOut();
  guest.send('energy', 'C2S_REQUEST_START_CHALLENGE', { gameType: 10 });
  guest.send('common', 'C2S_NEXT_MATCH', { gameType: 10 });
  table.until('common S2C_START_GAME');
  guest.send('energy', 'C2S_CONFIRM_CHALLENGE', {});
  expect(round()).not.toBeNull();
  table.playOut();
  guest.send('energy', 'C2S_CONFIRM_CHALLENGE', {});
  expect(round()).toBeNull();
});

test('stamina regenerates and is sold for diamonds', () => {
  const clock = new SteppedClock();
  const guest = new Guest(openServer({ clock }), 'anna');
  const ask = () => {
    guest.send('energy', 'C2S_ENERGY_INFO', {});
    const { energyVal, cdTime } = guest.last('energy', 'S2C_ENERGY_INFO')!.eInfo!;
    return [energyVal[0], cdTime];
  };
  expect(ask()).toEqual([5, 0]);
  for (let i = 0; i < 6; i++) {
    guest.send('energy', 'C2S_REQUEST_START_CHALLENGE', { gameType: 10 });
    guest.send('energy', 'C2S_CONFIRM_CHALLENGE', {});
  }
  expect(guest.last('energy', 'S2C_REQUEST_START_CHALLENGE')).toMatchObject({ errCode: 1 });
  expect(ask()).toEqual([0, 1200]);
  clock.advance(45 * MINUTE);
  guest.enter();
  expect(ask()).toEqual([2, 900]);
  guest.send('energy', 'C2S_EYSHOP_BUY', { id: 1, cnt: 1 });
  expect(ask()).toEqual([7, 0]);
  for (let i = 0; i < 2; i++) guest.send('energy', 'C2S_EYSHOP_BUY', { id: 1, cnt: 1 });
  expect(guest.last('energy', 'S2C_EYSHOP_BUY')).toMatchObject({ errCode: 1 });
});
