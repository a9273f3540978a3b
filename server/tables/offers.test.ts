import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { AccountsDatabase } from '../database.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { dayOffers, endLoss, endOffers, makeOffer, offerOnResult, offerStar, tellOffers } from './offers.ts';
import { givePrizes } from './prizes.ts';
import { TestTable } from './testing.ts';

interface Hand {
  wins: boolean;
  gameType?: number;
  streak?: number;
  /** The beans before the hand: by default so few that it costs a good part of them, but enough for the room. */
  beans?: number;
}

/** Plays a hand that the player wins or loses, with this streak and these beans before it. */
function handWith({ wins, gameType = 10, streak = 0, beans }: Hand) {
  for (let seed = 1; ; seed++) {
    const table = new TestTable({ gameType, seed });
    const { guest, server } = table;
    const look = () =>
      server.run(() => {
        const { grade, subGrade, star } = guest.player.data('career');
        const title = { ...guest.player.data('title') };
        return { title, grade: { grade, subGrade, star }, beans: guest.player.data('purse').beans };
      });
    server.run(() => Object.assign(guest.player.data('profile'), { created: 0 }));
    server.run(() => Object.assign(guest.player.data('title'), { score: 30, streak }));
    server.run(() => Object.assign(guest.player.data('career'), { star: 1 }));
    if (beans) server.run(() => Object.assign(guest.player.data('purse'), { beans }));
    const before = look();
    const { propType, changeCoin } = table.playOut().data as { propType: number; changeCoin: number };
    const share = beans ? Math.abs(changeCoin) / beans : 0.5;
    if (changeCoin > 0 === wins && share >= 0.3 && share < 0.8)
      return { table, guest, look, before, propType, change: changeCoin };
  }
}

test('grants the prizes of both titles after a rise by two, and a second time for a video, even after the next deal', () => {
  const { guest, server } = new TestTable();
  const prizes = server.run(() => {
    guest.player.data('offer').prize = 3;
    guest.player.data('offer').best = 1;
    return givePrizes(guest.player, 1, 3);
  });
  expect(prizes).toEqual([
    { type: 1, count: 125_000 },
    { type: 3, count: 1 },
    { type: 2, count: 1 },
  ]);
  server.run(() => endOffers(guest.player));
  const double = () => {
    guest.send('common', 'C2S_ADD_REWARD', { type: 6, gameType: 10, isVideo: 1 });
    return guest.last('common', 'S2C_ADD_REWARD')!;
  };
  expect(double().reward[0]).toMatchObject({ type: 1, reward: 125_000 });
  expect(double().code).toBe(1);
});

test('doubles a win once', () => {
  const { guest, look, propType, change } = handWith({ wins: true });
  const { beans } = look();
  expect(propType).toBe(4);
  for (let i = 0; i < 3; i++) guest.send('common', 'C2S_GET_PROP', { type: 4, gameType: 10 });
  guest.send('common', 'C2S_GET_PROP', { type: 2, gameType: 10 });
  expect(look().beans).toBe(beans + change);
  const given = guest.heard.filter(({ name }) => name === 'common S2C_GET_PROP');
  expect(given.map(({ data }) => (data as { count: number }).count > 0)).toEqual([true, false, false, false]);
});

const resultOn = (page: Guest) => page.last('happy', 'S2C_END_HAPPY_GAME');

test('shows the result after a reload, with the offers that are left, until it is closed', () => {
  const { guest } = handWith({ wins: true });
  const startAnew = () => new Guest(guest.server, guest.account);
  let page = startAnew();
  expect(resultOn(page)?.propType).toBe(4);
  page.send('common', 'C2S_GET_PROP', { type: 4, gameType: 10 });
  page = startAnew();
  expect(resultOn(page)?.propType).toBe(3);
  page.send('common', 'C2S_VIZ_PREPARE', { type: 0, gameType: 10 });
  expect(resultOn(startAnew())).toBeUndefined();
});

test('offers the cheering figures from the result, also after a reload', () => {
  const { guest } = handWith({ wins: true });
  const page = new Guest(guest.server, guest.account);
  const isOffered = () => {
    page.send('common', 'C2S_QUERY_ROOM_ACTIVITY_INFO', {});
    return page.last('common', 'S2C_QUERY_ROOM_ACTIVITY_INFO')?.zhuweiInfo?.sw === 1;
  };
  expect(isOffered()).toBe(true);
  page.send('common', 'C2S_BUY_ZHUWEI', { id: 3, buyNum: 1 });
  expect(page.last('common', 'S2C_BUY_ZHUWEI')).toMatchObject({ errCode: 0, changeDiamod: 2 });
  page.send('common', 'C2S_VIZ_PREPARE', { type: 0, gameType: 10 });
  expect(isOffered()).toBe(false);
});

test('shows after a reload what the player has already saved of a lost hand', () => {
  const { guest, look, before } = handWith({ wins: false, streak: 3 });
  guest.send('common', 'C2S_ADD_REWARD', { type: 7, gameType: 10, isVideo: 1 });
  guest.send('common', 'C2S_GET_PROP', { type: 2, gameType: 10 });
  guest.send('common', 'C2S_KEEP_WIN', {});
  const page = new Guest(guest.server, guest.account);
  expect(resultOn(page)).toMatchObject({ propType: 3, isKeepWin: 1, connWin: 3 });
  expect(page.last('common', 'S2C_KEEP_WIN_INFO')).toMatchObject({ count: 0 });
  const { score } = before.title;
  expect(page.last('common', 'S2C_ENDGAME_FAIL_INFO')).toMatchObject({ score, changeImprint: 0, isTrigOffset: 0 });
  expect(look().title.score).toBe(score);
});

test('offers what the losers could not pay if it is more than doubling the win', () => {
  const { guest, look } = handWith({ wins: true });
  const { beans } = look();
  const outcome = { gameType: 10, change: 100, streak: 0 };
  const offers = [90, 700].map((missing) =>
    guest.server.run(() => {
      makeOffer(guest.player, { ...outcome, missing });
      return offerOnResult(guest.player).propType;
    }),
  );
  expect(offers).toEqual([4, 5]);
  for (let i = 0; i < 2; i++) guest.send('common', 'C2S_GET_PROP', { type: 5, gameType: 10 });
  expect(look().beans).toBe(beans + 700);
});

test('returns a loss once, with title score and streak, and not during the next hand', () => {
  const { table, guest, look, before, propType, change } = handWith({ wins: false, streak: 3 });
  const lost = look();
  expect([propType, lost.title.streak, lost.title.score < 30]).toEqual([2, 0, true]);
  const answers = [1, 2].map(() => {
    guest.send('common', 'C2S_ADD_REWARD', { type: 7, gameType: 10, isVideo: 1 });
    guest.send('common', 'C2S_GET_PROP', { type: 2, gameType: 10 });
    guest.send('common', 'C2S_KEEP_WIN', {});
    return [guest.last('common', 'S2C_ADD_REWARD')!.code, guest.last('common', 'S2C_KEEP_WIN')!.errCode];
  });
  expect(answers).toEqual([
    [0, 0],
    [1, 2],
  ]);
  expect(look()).toMatchObject({ title: before.title, beans: lost.beans - change });

  guest.send('common', 'C2S_GET_PROP', { type: 3, gameType: 10 });
  guest.send('common', 'C2S_NEXT_MATCH', { gameType: 10 });
  table.until('common S2C_START_GAME');
  expect(table.heard.map(({ name }) => name)).toContain('common S2C_PROP_USE_INFO');
  const { beans } = look();
  guest.send('common', 'C2S_GET_PROP', { type: 2, gameType: 10 });
  expect(look().beans).toBe(beans);
});

test('counts returned title score and beans of one loss as one offer of the day', () => {
  const { guest, server } = handWith({ wins: false }).table;
  const left = () => server.run(() => dayOffers(guest.player).money);
  const before = left();
  guest.send('common', 'C2S_ADD_REWARD', { type: 7, gameType: 10, isVideo: 1 });
  const withoutBeans = left();
  guest.send('common', 'C2S_GET_PROP', { type: 2, gameType: 10 });
  expect([withoutBeans, left()]).toEqual([before - 1, before - 1]);
});

test('the reward after a lost ranked game returns the star', () => {
  const { guest, look, before, propType } = handWith({ wins: false, gameType: 1 });
  expect(look().grade).not.toEqual(before.grade);
  guest.send('common', 'C2S_GET_PROP', { type: propType, gameType: 1 });
  expect(look().grade).toEqual(before.grade);
});

test('offers a heavy loss back at once, twice as much for a share, with the title score', () => {
  const { table, guest, look, before, change } = handWith({ wins: false, beans: 5000 });
  const lost = look();
  const offer = table.heard.findLast(({ name }) => name === 'common S2C_END_GAME_REWARD');
  expect(offer!.data).toMatchObject({ type: 2, mReward: 2, rewardInfo: [{ maxReward: -change }] });
  for (const type of [8, 0]) {
    guest.send('common', 'C2S_ADD_REWARD', { type: 4, gameType: 10, isVideo: 2 });
    expect(guest.last('common', 'S2C_ADD_REWARD')).toMatchObject(type ? { code: 0, type } : { code: 1 });
  }
  expect(look()).toMatchObject({ title: before.title, beans: lost.beans - 2 * change });
});

test('returns more than a small loss for a share once a day, so that losing does not pay', () => {
  const { guest, look } = handWith({ wins: false });
  const gainOf = (lost: number): number => {
    const outcome = { gameType: 10, change: -lost, missing: 0, streak: 0 };
    guest.server.run(() => void (guest.player.data('purse').beans = lost));
    guest.server.run(() => void (guest.player.data('dayOffers').money = 1));
    guest.server.run(() => makeOffer(guest.player, outcome));
    const { beans } = look();
    guest.send('common', 'C2S_GET_PROP', { type: 7, gameType: 10 });
    return look().beans - beans - lost;
  };
  expect([1_000_000, 20_000, 20_000].map(gainOf)).toEqual([0, 20_000, 0]);
});

test('offers a lost star back before the result, and keeps the streak', () => {
  const { guest, table, look, before } = handWith({ wins: false, gameType: 1, streak: 4 });
  const offer = table.heard.findLast(({ name }) => name === 'common S2C_END_GAME_REWARD');
  expect(offer!.data).toMatchObject({ starCount: 1 });
  for (const code of [0, 1]) {
    guest.send('common', 'C2S_ADD_REWARD', { type: 2, gameType: 1, isVideo: 1 });
    expect(guest.last('common', 'S2C_ADD_REWARD')).toMatchObject({ code });
  }
  expect(look()).toMatchObject({ grade: before.grade, title: { streak: 4 } });
  const page = new Guest(guest.server, guest.account);
  expect(page.last('ranking', 'S2C_END_RANKING_GAME')).toMatchObject({
    ...before.grade,
    changeStar: 0,
    propType: 3,
  });
});

test('refuses a lost star that is no longer offered today', () => {
  const { guest, server } = new TestTable();
  const ask = (stars: number): number => {
    server.run(() => {
      dayOffers(guest.player).stars = stars;
      offerStar(guest.player, { grade: 2, subGrade: 1, star: 1 });
      tellOffers(guest.player);
    });
    guest.send('common', 'C2S_ADD_REWARD', { type: 2, gameType: 1, isVideo: 1 });
    return guest.last('common', 'S2C_ADD_REWARD')!.code;
  };
  expect([ask(1), ask(0)]).toEqual([0, 1]);
});

test('a player too poor for the room gets the lost beans back or buys more, but not both', () => {
  const { guest, table, look, before, change } = handWith({ wins: false, beans: 300 });
  const lost = look();
  const offer = table.heard.findLast(({ name }) => name === 'common S2C_END_GAME_REWARD');
  expect(offer!.data).toMatchObject({ type: 0, triRech: 1, rewardInfo: [{ maxReward: -change }] });
  expect(table.heard.map(({ name }) => name)).not.toContain('common S2C_RECHARGE_PUSH');
  guest.server.run(() => endLoss(guest.player, -change));
  expect(look().title).toEqual(before.title);
  guest.send('common', 'C2S_ADD_REWARD', { type: 4, gameType: 10, isVideo: 1 });
  expect(look().beans).toBe(lost.beans);
});

test('asks again about lost beans after a reload, until the player has answered', () => {
  const { guest, table } = handWith({ wins: false, beans: 300 });
  const isAsked = (page: Guest): boolean => page.last('common', 'S2C_END_GAME_REWARD')?.triRech === 1;
  let page = guest;
  const readResult = (): void => {
    for (let i = 0; i < 4; i++) {
      table.clock.advance(5000);
      page.send('qecom', 'C2S_SysHeartBeat', {});
    }
    page.forget();
  };
  const startAnew = (): boolean => {
    readResult();
    page = new Guest(guest.server, guest.account);
    return isAsked(page);
  };
  expect([startAnew(), startAnew()]).toEqual([true, true]);
  page.send('common', 'C2S_ADD_REWARD', { type: 4, gameType: 10, isVideo: 1 });
  expect(startAnew()).toBe(false);
});

test('offers another score card once if one expires during a hand', () => {
  const table = new TestTable();
  const { guest, server } = table;
  const play = () => (table.playOut().data as { invalidPropType: number | null }).invalidPropType;
  table.until('common S2C_START_GAME');
  const end = table.clock.now() + 1000;
  server.run(() => Object.assign(guest.player.data('effects'), { thirdMore: { item: 100, end } }));
  expect(play()).toBeNull();
  server.run(() => Object.assign(guest.player.data('effects').thirdMore!, { end: table.clock.now() + 20_000 }));
  guest.send('common', 'C2S_NEXT_MATCH', { gameType: 10 });
  expect(play()).toBe(10);
  guest.send('common', 'C2S_NEXT_MATCH', { gameType: 10 });
  expect(play()).toBeNull();
});

test("keeps bought streak cards overnight, in addition to the new day's free ones", () => {
  const { guest, table } = handWith({ wins: false, streak: 3 });
  const cards = () => table.server.run(() => (dayOffers(guest.player), countOf(guest.player, 104)));
  table.server.run(() => award(guest.player, [{ id: 104, num: 2 }]));
  guest.send('common', 'C2S_KEEP_WIN', {});
  const before = cards();
  table.clock.advance(86_400_000);
  expect([before, cards()]).toEqual([4, 5]);
});

test("a new player's bought streak cards come in addition to the day's free ones", () => {
  const guest = new Guest(openServer());
  guest.send('exchange', 'C2S_EXCHANGE_INFO', { id: 1040, count: 2 });
  guest.send('nuvoRank', 'C2S_MATCH', { type: 10 });
  expect(guest.player.server.run(() => countOf(guest.player, 104))).toBe(5);
});

test('an older account has only the free streak cards on its next day', () => {
  const database = new AccountsDatabase();
  const clock = new SteppedClock();
  const cards = (change?: (offers: AccountSections['dayOffers']) => void): number => {
    const guest = new Guest(openServer({ clock, database }), 'anna');
    return guest.server.run(() => {
      change?.(dayOffers(guest.player));
      dayOffers(guest.player);
      return countOf(guest.player, 104);
    });
  };
  const before = cards((offers) => delete offers.cards);
  clock.advance(86_400_000);
  expect([before, cards()]).toEqual([3, 3]);
});
