import { expect, test } from 'vitest';
import { HandReward } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { SteppedClock } from '../clock.ts';
import { AccountsDatabase } from '../database.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { give } from '../purse.ts';
import { TestTable } from '../tables/testing.ts';
import { inherit, needImprint, TOP } from '../tables/titles.ts';
import { seasonAt } from './season.ts';

const DAY = 24 * 60 * 60 * 1000;

const open = (time = Date.UTC(2026, 10, 1)) => {
  const clock = new SteppedClock(time);
  const server = openServer({ clock });
  return { clock, server, guest: new Guest(server) };
};

test('ends a season at midnight in China, once, and grants its rewards when the player sees them', () => {
  const { clock, server, guest } = open(Date.UTC(2026, 11, 31, 15, 59));
  server.run(() => Object.assign(guest.player.data('title'), { level: 25, imprint: 4 }));
  server.run(() => Object.assign(guest.player.data('season'), { peak: 27, ranked: true }));
  const settle = () => {
    guest.forget();
    guest.send('common', 'C2S_SEASON_END_TITLEINFO', {});
    return guest.last('common', 'S2C_SEASON_END_TITLEINFO')!;
  };
  expect(settle().errCode).not.toBe(0);

  guest.forget();
  clock.advance(60_000);
  expect(guest.last('common', 'S2C_SEASON_END')).toBeDefined();
  guest.enter();
  expect(guest.last('common', 'S2C_DEFER_INFO')).toMatchObject({ titleSeasonIndex: 5, titleGrade: 17, seasonEnd: 1 });

  const before = server.run(() => guest.player.data('purse').beans);
  const { errCode, nowTitle, bestTitle, settleTitle, rewards } = settle();
  expect([errCode, nowTitle, bestTitle, settleTitle]).toEqual([0, [25, 4], 27, [17, 2]]);
  // 27 title levels with 500,000 beans each, and 250,000 for the bronze grade.
  expect(rewards).toContainEqual({ type: 4, id: 50, cnt: 13_750_000 });
  expect(server.run(() => guest.player.data('purse').beans)).toBe(before + 13_750_000);
  expect(settle().errCode).not.toBe(0);
  guest.enter();
  expect(guest.last('common', 'S2C_DEFER_INFO')).toMatchObject({ seasonEnd: 0 });
});

test.each([
  ['within seconds shows the end of the season again, without another reward', 5, 1],
  ['later does not', 20, 0],
])('a page reloaded %s', (_, seconds, seasonEnd) => {
  const { clock, server, guest } = open(Date.UTC(2026, 11, 31, 15, 59));
  server.run(() => Object.assign(guest.player.data('season'), { peak: 27 }));
  clock.advance(60_000);
  const settle = (page: Guest) => {
    page.send('common', 'C2S_SEASON_END_TITLEINFO', {});
    return page.last('common', 'S2C_SEASON_END_TITLEINFO')!;
  };
  const told = settle(guest);
  const beans = () => server.run(() => guest.player.data('purse').beans);
  const before = beans();
  clock.advance(seconds * 1000);
  const page = new Guest(server);
  expect([page.uid, page.last('common', 'S2C_DEFER_INFO')!.seasonEnd]).toEqual([guest.uid, seasonEnd]);
  expect(settle(page).rewards).toEqual(seasonEnd ? told.rewards : []);
  expect([beans() - before, told.rewards.length > 0]).toEqual([0, true]);
});

test('returns a title lost in the last minute of a season as a title of the next one', () => {
  const { clock, server, guest } = open(Date.UTC(2026, 11, 31, 15, 59));
  const title = { level: 38, imprint: 4, score: 50 };
  server.run(() => Object.assign(guest.player.data('title'), { ...title, score: 0 }));
  server.run(() => Object.assign(guest.player.data('offer'), { title }));
  clock.advance(60_000);
  guest.send('common', 'C2S_ADD_REWARD', { type: HandReward.LostTitle, gameType: 10, isVideo: 1 });
  expect(guest.last('common', 'S2C_ADD_REWARD')!.code).toBe(0);
  expect(server.run(() => guest.player.data('title').level)).toBe(24);
});

test.each([
  ['nobody opens the leaderboards', false],
  ['others open the leaderboards', true],
])('keeps the reward over several seasons while %s', (_, looks) => {
  const { clock, server, guest } = open();
  server.run(() => Object.assign(guest.player.data('title'), { level: 38, imprint: 4 }));
  server.run(() => Object.assign(guest.player.data('season'), { peak: 38, ranked: true }));
  for (let season = 0; season < 3; season++) {
    clock.advance(92 * DAY);
    if (!looks) continue;
    const { rows } = board(new Guest(server, 'ben'), 3);
    expect(rows.find(({ userinfo }) => userinfo.uid === guest.uid)).toMatchObject({ titlelevel: 24 });
  }
  guest.enter();
  guest.send('common', 'C2S_SEASON_END_TITLEINFO', {});
  const { nowTitle, settleTitle, rewards } = guest.last('common', 'S2C_SEASON_END_TITLEINFO')!;
  expect([nowTitle, settleTitle[0]]).toEqual([[38, 4], 24]);
  expect(rewards.find(({ id }) => id === 50)!.cnt).toBe(95_250_000);
});

test('grants rewards that are claimed in the last seconds of the next season once', () => {
  const { clock, server, guest } = open(Date.UTC(2026, 8, 30, 15, 59));
  const play = () => server.run(() => Object.assign(guest.player.data('season'), { peak: 38, idle: false }));
  const settle = () => {
    play();
    guest.send('common', 'C2S_SEASON_END_TITLEINFO', {});
    return guest.last('common', 'S2C_SEASON_END_TITLEINFO')!.rewards.find(({ id }) => id === 50)?.cnt;
  };
  play();
  clock.advance(60_000);
  clock.advance(92 * DAY - 5000);
  guest.enter();
  const first = settle();
  clock.advance(10_000);
  expect([first, settle()]).toEqual([95_000_000, 95_000_000]);
});

test('a start with a wrong date ends no season', () => {
  const database = new AccountsDatabase();
  const title = () => guest.server.run(() => [guest.player.data('title').level, guest.player.data('season').number]);
  const start = (time: number) => new Guest(openServer({ clock: new SteppedClock(time), database }));
  let guest = start(Date.UTC(2026, 11, 15));
  guest.server.run(() => Object.assign(guest.player.data('title'), { level: 38 }));
  const before = title();
  for (const time of [Date.UTC(2009, 0, 1), Date.UTC(2026, 11, 15)]) {
    guest = start(time);
    guest.call('VizWx.init');
    expect(title()).toEqual(before);
  }
});

test('counts a win after the last midnight of a season for the new one', () => {
  const table = new TestTable();
  const { clock, guest, server } = table;
  server.run(() => Object.assign(guest.player.data('title'), { level: 38, best: 38 }));
  table.until('common S2C_FIRST_OUTCARDS');
  const { end } = seasonAt(clock.now());
  server.clock.startFrom(end);
  table.playOut();
  const standing = () => server.run(() => ({ ...guest.player.data('title') }));
  const afterHand = standing();
  expect(afterHand.level).toBeLessThan(30);
  guest.call('VizWx.init');
  expect(standing()).toEqual(afterHand);
});

test('settles nothing for players who have not played', () => {
  const { clock, guest } = open();
  clock.advance(100 * DAY);
  guest.enter();
  expect(guest.last('common', 'S2C_DEFER_INFO')).toMatchObject({ titleSeasonIndex: 5, titleGrade: 1, seasonEnd: 0 });
});

test('no title improves with a new season, and the order of titles is kept', () => {
  const titles = Array.from({ length: TOP }, (_, index) => index + 1);
  const next = titles.map((level) => inherit({ level, imprint: 0 }).level);
  expect(next.every((level, index) => level <= titles[index]! && level >= (next[index - 1] ?? 1))).toBe(true);
  expect(titles.every((level) => inherit({ level, imprint: needImprint(level) }).imprint <= needImprint(level))).toBe(
    true,
  );
});

type Page = WebPayload<'VizWx.wordRank'>;

function board(guest: Guest, kind: number): { myRank: Page['myRank']; rows: Page['list'] } {
  const pages = Array.from({ length: 10 }, (_, page) => guest.call('VizWx.wordRank', kind, page + 1, 20, 0) as Page);
  return { myRank: pages[0]!.myRank, rows: pages.flatMap(({ list }) => list) };
}

test("shows the player's own place as in the list, and moves the others only a little each day", () => {
  const { clock, server, guest } = open();
  expect(board(guest, 1).myRank).toMatchObject({ rank: 0, rankInfo: { chip: 50_000 } });
  server.run(() => give(guest.player, { beans: 30_000_000 }));
  const { myRank, rows } = board(guest, 1);
  expect(rows.map(({ userinfo }) => userinfo.rank)).toEqual(rows.map((_, index) => index + 1));
  expect(rows.find(({ userinfo }) => userinfo.uid === guest.uid)).toMatchObject({
    userinfo: { rank: myRank.rank },
    chip: 30_050_000,
  });

  const places = new Map(rows.map(({ userinfo }) => [userinfo.uid, userinfo.rank]));
  clock.advance(DAY);
  const moves = board(guest, 1).rows.map(({ userinfo: { uid, rank } }) => Math.abs(rank - (places.get(uid) ?? rank)));
  expect(Math.max(...moves)).toBeLessThan(6);
  expect(moves.filter((move) => move > 0).length).toBeGreaterThan(20);
});
