import { expect, test, vi } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { cellKey, cellsOf, rectOf } from './land.ts';
import { farmOf, neighbours } from './neighbours.ts';
import { PLOTS } from './tables.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const [APPLY, ACCEPT, IGNORE, END] = [1, 2, 3, 4];
const [ASK, GIVE, COLLECT] = [1, 2, 3];
const [WHEAT, CAKE, COUPON, CLOVER, BEANS] = [11_001, 15_303, 14_004, 14_003, 50];

class Farmer extends Guest {
  constructor(server: Guest['server'], name: string) {
    super(server, name);
    this.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name });
  }
  operate(operationType: number, { uid }: { uid: number }) {
    this.send('manage_friend_cmd', 'C2S_FRIEND_OPERATION', { uid, operationType });
    return this.last('manage_friend_cmd', 'S2C_FRIEND_OPERATION')!.errCode;
  }
  get home() {
    this.send('manage_friend_cmd', 'C2S_GET_FRIEND_HOME_INFO', {});
    return this.last('manage_friend_cmd', 'S2C_RET_FRIEND_HOME_INFO')!.friendHomeInfo!;
  }
  get wishes() {
    this.send('manage_friend_cmd', 'C2S_GET_FRIEND_SEEK_INFO', { page: 1 });
    return this.last('manage_friend_cmd', 'S2C_RET_FRIEND_SEEK_INFO')!.helpInfoList;
  }
  help(operationType: number, id: number, itemId: number) {
    this.send('manage_friend_cmd', 'C2S_HELP_FRIEND_OPERATION', { id, itemId, operationType });
    return this.last('manage_friend_cmd', 'S2C_HELP_FRIEND_OPERATION')!;
  }
  give({ uid }: { uid: number }) {
    this.send('manage_friend_cmd', 'C2S_FRIEND_GIVE_GIFT', { uid });
    return this.last('manage_friend_cmd', 'S2C_FRIEND_GIVE_GIFT')!.errCode;
  }
  take({ uid }: { uid: number }) {
    this.send('manage_friend_cmd', 'C2S_GET_FRIEND_GIFT', { uid });
    return this.last('manage_friend_cmd', 'S2C_GETGIFT_INFO')!.errCode;
  }
  has(id: number): number {
    return this.server.run(() => countOf(this.player, id));
  }
  get pushed(): number[] {
    return this.heard
      .filter(({ name }) => name === 'manage_friend_cmd S2C_FRIEND_PUSH_MESSAGE')
      .map(({ data }) => (data as { messageType: number }).messageType);
  }
}

function village() {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const [anna, ben] = [new Farmer(server, '桃花'), new Farmer(server, '流水')];
  return { clock, server, anna, ben };
}

function friends() {
  const all = village();
  all.anna.operate(APPLY, all.ben);
  all.ben.operate(ACCEPT, all.anna);
  for (const one of [all.anna, all.ben]) one.forget();
  return all;
}

test("keeps a friend's application in spite of a flood of applications from new accounts", () => {
  const { server, anna, ben } = village();
  server.run(() => (anna.player.data('farm').exp = 1));
  anna.operate(APPLY, ben);
  const stranger = new Guest(server, 'stranger');
  stranger.send('manage_friend_cmd', 'C2S_FRIEND_OPERATION', { uid: ben.uid, operationType: APPLY });
  expect(stranger.last('manage_friend_cmd', 'S2C_FRIEND_OPERATION')!.errCode).toBe(7);
  const crowd = Array.from({ length: 101 }, (_, number) => new Farmer(server, `crowd ${number}`));
  for (let times = 0; times < 3; times++) for (const one of crowd) one.operate(APPLY, ben);
  expect(ben.operate(ACCEPT, anna)).toBe(0);
  // Repeated applications don't light the red point each time.
  expect(ben.pushed.length).toBeLessThanOrEqual(100);
});

test('makes and accepts an application once, and lets either friend end the friendship', () => {
  const { anna, ben } = village();
  expect([anna.operate(APPLY, anna), anna.operate(APPLY, { uid: 5 }), anna.operate(END, ben)]).toEqual([7, 7, 4]);
  expect([anna.operate(APPLY, ben), anna.operate(APPLY, ben)]).toEqual([0, 2]);
  expect(ben.pushed).toContain(2);
  expect(anna.operate(ACCEPT, ben)).toBe(4);
  expect([ben.operate(ACCEPT, anna), ben.operate(ACCEPT, anna), ben.operate(APPLY, anna)]).toEqual([0, 4, 1]);
  expect(anna.home.userInfos).toMatchObject([{ uInfo: { uid: ben.uid, manorName: '流水', offTime: 0 }, giveState: 1 }]);
  anna.forget();
  expect(ben.operate(END, anna)).toBe(0);
  expect(anna.pushed).toEqual([3, 5]);
  expect([anna.home.userInfos, ben.home.userInfos]).toEqual([[], []]);
  anna.operate(APPLY, ben);
  ben.operate(IGNORE, anna);
  expect([ben.operate(ACCEPT, anna), anna.operate(APPLY, ben)]).toEqual([4, 0]);
});

test('drops further applications of a farmer who was ignored twice', () => {
  const { clock, anna, ben } = village();
  const answers = Array.from({ length: 10 }, () => {
    const answer = anna.operate(APPLY, ben);
    ben.operate(IGNORE, anna);
    return answer;
  });
  expect(answers).toEqual([0, 0, ...Array.from({ length: 8 }, () => 2)]);
  expect(ben.operate(APPLY, anna)).toBe(0);
  clock.advance(12 * HOUR);
  anna.enter();
  expect(anna.operate(APPLY, ben)).toBe(0);
});

test('delivers one gift a day for each friend, even if the friendship ends', () => {
  const { anna, ben, clock } = friends();
  expect([anna.give({ uid: 5 }), anna.take(ben)]).toEqual([1, 2]);
  const beans = anna.has(BEANS);
  expect([anna.give(ben), anna.give(ben)]).toEqual([0, 2]);
  expect(anna.has(BEANS)).toBe(beans + 10_000);
  expect([ben.take(anna), ben.take(anna)]).toEqual([0, 1]);
  expect(ben.has(CLOVER)).toBe(1);
  clock.advance(24 * HOUR);
  for (const one of [anna, ben]) one.enter();
  expect(anna.give(ben)).toBe(0);
  anna.operate(END, ben);
  // The gift was sent by mail.
  expect(ben.take(anna)).toBe(3);
  ben.call('VizWx.allMailReward');
  expect(ben.has(CLOVER)).toBe(2);
  anna.operate(APPLY, ben);
  ben.operate(ACCEPT, anna);
  expect(anna.give(ben)).toBe(2);
});

test('keeps the gifts of several days', () => {
  const { clock, anna, ben } = friends();
  const clovers = (): number => ben.has(CLOVER);
  const before = clovers();
  for (let day = 0; day < 3; day++) {
    expect(anna.give(ben)).toBe(0);
    clock.advance(24 * HOUR);
    anna.enter();
  }
  ben.enter();
  expect([ben.take(anna), ben.take(anna), clovers() - before]).toEqual([0, 1, 3]);
});

test('limits the daily gifts, so that accounts befriended for a moment bring no profit', () => {
  const { server, anna } = village();
  for (let number = 0; number < 25; number++) {
    const one = new Farmer(server, `crowd ${number}`);
    one.operate(APPLY, anna);
    anna.operate(ACCEPT, one);
    one.give(anna);
    anna.take(one);
    anna.operate(END, one);
  }
  expect(anna.has(CLOVER)).toBe(20);
});

test('lets a friend grant a wish once, and the farmer collect it once', () => {
  const { anna, ben, server } = friends();
  const carl = new Farmer(server, '青山');
  expect(anna.help(ASK, anna.uid, BEANS).errCode).toBe(12);
  expect(anna.help(ASK, anna.uid, WHEAT)).toMatchObject({ errCode: 0, seekHelpInfo: { cnt: 24 } });
  expect(anna.help(ASK, anna.uid, WHEAT).errCode).toBe(13);
  const { id } = ben.wishes[0]!;
  const give = (farmer: Farmer, item = WHEAT) => farmer.help(GIVE, id, item).errCode;
  expect([give(anna), give(carl), give(ben), give(ben, CLOVER)]).toEqual([2, 1, 6, 12]);
  expect([anna.help(COLLECT, id, WHEAT).errCode, ben.help(COLLECT, id, WHEAT).errCode]).toEqual([9, 8]);
  server.run(() => award(ben.player, [{ id: COUPON, num: 1 }]));
  expect([give(ben, COUPON), give(ben)]).toEqual([0, 4]);
  expect([ben.has(COUPON), ben.has(CLOVER), ben.home.helpCnt]).toEqual([0, 2, [1, 6]]);
  const before = anna.has(WHEAT);
  expect([anna.help(COLLECT, id, WHEAT).errCode, anna.help(COLLECT, id, WHEAT).errCode]).toEqual([0, 1]);
  expect(anna.has(WHEAT)).toBe(before + 24);
});

test('shows granted wishes on the first page, however many new ones follow', () => {
  const { clock, anna, ben } = friends();
  ben.server.run(() => award(ben.player, [{ id: WHEAT, num: 24 }]));
  anna.help(ASK, anna.uid, WHEAT);
  const { id } = ben.wishes[0]!;
  expect(ben.help(GIVE, id, WHEAT).errCode).toBe(0);
  for (let hour = 0; hour < 22; hour++) {
    clock.advance(HOUR);
    ben.enter();
    ben.help(ASK, ben.uid, WHEAT);
  }
  anna.enter();
  expect(anna.wishes.map((wish) => wish.id).indexOf(id)).toBe(0);
  expect(anna.wishes).toHaveLength(20);
});

test('suggests other farmers once the player has applied to all nearby ones', () => {
  const { server, anna } = village();
  const others = Array.from({ length: 50 }, (_, number) => new Farmer(server, `farmer ${number}`));
  server.run(() => [anna, ...others].forEach(({ player }, i) => (player.data('farm').exp = 1 + i)));
  for (const one of others.slice(0, 20)) anna.operate(APPLY, one);
  anna.send('manage_friend_cmd', 'C2S_CHANGE_A_BATCH_INFO', {});
  const batch = anna.last('manage_friend_cmd', 'S2C_CHANGE_A_BATCH_INFO')!.userInfo.map(({ uInfo }) => uInfo!.uid);
  expect(others.slice(20).filter(({ uid }) => batch.includes(uid))).toHaveLength(4);
});

test('neighbours apply to a new farmer, accept applications, and grant wishes that nobody else has granted', () => {
  const { anna, clock } = village();
  anna.send('manage_friend_cmd', 'C2S_GET_FRIEND_ADD_APPLY', { page: 1 });
  const { requestInfos } = anna.last('manage_friend_cmd', 'S2C_RET_FRIEND_ADD_APPLY')!;
  expect(requestInfos).toHaveLength(2);
  anna.operate(ACCEPT, requestInfos[0]!.uInfo!);
  anna.send('manage_friend_cmd', 'C2S_CHANGE_A_BATCH_INFO', {});
  const batch = anna.last('manage_friend_cmd', 'S2C_CHANGE_A_BATCH_INFO')!.userInfo;
  const known = [anna.uid, ...requestInfos.map(({ uInfo }) => uInfo!.uid)];
  expect(batch.filter(({ uInfo }) => known.includes(uInfo!.uid))).toEqual([]);
  const stranger = batch.at(-1)!.uInfo!;
  expect([anna.operate(APPLY, stranger), anna.operate(APPLY, stranger)]).toEqual([0, 2]);
  clock.advance(MINUTE);
  expect(anna.pushed).toContain(1);
  // A neighbour who has just applied or accepted must not appear as offline for hours.
  const lastSeen = anna.home.userInfos.map(({ uInfo }) => Number(uInfo!.offTime) || clock.now() / 1000);
  expect(lastSeen).toHaveLength(2);
  expect(Math.min(...lastSeen)).toBeGreaterThan(clock.now() / 1000 - 70);
  const isGiven = (item: number): boolean => {
    anna.help(ASK, anna.uid, item);
    clock.advance(HOUR);
    anna.enter();
    return anna.wishes.some(({ itemId, beHelpedTime }) => itemId === item && Number(beHelpedTime) > 0);
  };
  expect([isGiven(WHEAT), isGiven(CAKE)]).toEqual([true, false]);
});

test('shows a visitor the current farm, and counts one like', () => {
  const { server, anna, ben } = village();
  const cleo = new Farmer(server, '小溪');
  const visit = (uid: number) => {
    anna.send('manage_hall_cmd', 'C2S_GET_PLAYER_MANAGE_INFO', { uid });
    return anna.last('manage_hall_cmd', 'S2C_RET_PLAYER_MANAGE_INFO')!;
  };
  const like = (uid: number) => {
    anna.send('manage_hall_cmd', 'C2S_PLAYER_LIKE_OPERATION', { uid, operation: 0 });
    return anna.last('manage_hall_cmd', 'S2C_PLAYER_LIKE_RESULT')!.errCode;
  };
  expect([visit(anna.uid).errCode, visit(5).errCode]).toEqual([1, 2]);
  const { bInfo } = ben.last('manage_hall_cmd', 'S2C_MANAGE_BUILD_INFO')!;
  expect(visit(ben.uid).manageInfo).toMatchObject({ buildingInfo: bInfo, plInfo: { manorName: '流水', LikeState: 0 } });
  expect([like(anna.uid), like(5), like(ben.uid), like(ben.uid)]).toEqual([1, 3, 0, 2]);
  expect(visit(ben.uid).manageInfo!.plInfo).toMatchObject({ LikeNum: 1, LikeState: 1 });
  // A visitor who opened the farm at the same time sees both likes.
  cleo.send('manage_hall_cmd', 'C2S_PLAYER_LIKE_OPERATION', { uid: ben.uid, operation: 0 });
  expect(cleo.last('manage_hall_cmd', 'S2C_PLAYER_LIKE_RESULT')!.likeNum).toBe(2);
});

test("places no building of a neighbour's farm on another one or on locked land", () => {
  const wrong = neighbours('site').filter((neighbour) => {
    const { buildings, roads, plots } = farmOf(neighbour, Date.UTC(2026, 5, 1));
    const cells = buildings.flatMap((one) => [...cellsOf(rectOf(one))].map(([m, n]) => cellKey(m, n)));
    const open = [...PLOTS.values()]
      .filter(({ id, openingMode }) => openingMode === 1 || plots.includes(id))
      .flatMap(({ expansion: [m = 0, n = 0, width = 0, height = 0] }) => [...cellsOf({ m, n, width, height })])
      .map(([m, n]) => cellKey(m, n));
    const all = [...cells, ...Object.keys(roads)];
    return new Set(all).size < all.length || all.some((cell) => !open.includes(cell));
  });
  expect(wrong).toEqual([]);
});

test("finds a farmer by the farm's name, the player's name, or the first characters of a long one", () => {
  const { server, anna, ben } = village();
  const carl = new Farmer(server, '豆豆村的小张三丰');
  server.run(() => (ben.player.data('profile').name = '大本'));
  const found = (manageName: string): number | undefined => {
    anna.send('manage_friend_cmd', 'C2S_FIND_USER_INFO', { manageName });
    return anna.last('manage_friend_cmd', 'S2C_FIND_USER_INFO')!.userInfo?.uInfo?.uid;
  };
  expect(['流水', '大本', '豆豆村的小张', '豆豆村'].map(found)).toEqual([ben.uid, ben.uid, carl.uid, undefined]);
  // Phone keyboards begin with a capital letter, and the search ignores it.
  const dora = new Farmer(server, 'dora');
  expect(found('Dora')).toBe(dora.uid);

  // A friend who only plays cards is not reported as missing.
  server.run(() => (ben.player.data('farm').name = ''));
  const refusal = (manageName: string, uid = 0): number | undefined => {
    anna.send('manage_friend_cmd', 'C2S_FIND_USER_INFO', { manageName, uid });
    return anna.last('manage_friend_cmd', 'S2C_FIND_USER_INFO')!.errCode;
  };
  expect([refusal('大本'), refusal(`${ben.uid}`, ben.uid)]).toEqual([3, 3]);
  expect([refusal('豆豆村'), refusal('999999', 999_999)]).toEqual([2, 1]);

  // Comparing a text of thousands of accents takes most of a second, so such a name is rejected first.
  const normalize = vi.spyOn(String.prototype, 'normalize');
  expect(refusal(`a${'\u0315'.repeat(15_000)}${'\u0300'.repeat(15_000)}`)).toBe(2);
  const longest = Math.max(...normalize.mock.contexts.map((text) => (text as string).length));
  normalize.mockRestore();
  expect(longest).toBeLessThan(100);
});
