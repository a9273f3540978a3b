import { expect, test } from 'vitest';
import { dayOf, SteppedClock } from '../clock.ts';
import { award, countOf, type Good, warehouseLoads } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { Privilege, privilegeOf } from '../privileges.ts';
import { Deed, done } from './deeds.ts';

const DAY = 86_400_000;
const [DIAMONDS, GOLD] = [5, 10_003];
const [NORMAL, ADVANCED] = [1, 2];
/** Tasks of the first season: log in, and win in the classic game. */
const [LOGIN, WIN_1, WIN_5] = [1, 6, 7];

/** Starts on 5 January, in the first season. */
function open() {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server);
  const act = <T>(work: () => T): T => server.run(work);
  const look = () => {
    guest.send('manage_activity_cmd', 'C2S_GET_PASS_HOME_INFO', {});
    return guest.last('manage_activity_cmd', 'S2C_RET_PASS_HOME_INFO')!.homeInfo!;
  };
  return {
    look,
    act,
    player: guest.player,
    lit: () => guest.last('manage_hall_cmd', 'S2C_REDDOT_INFO')!.tipsIds,
    wait(days: number): void {
      clock.advance(days * DAY);
      guest.enter();
    },
    give: (...goods: Good[]) => act(() => award(guest.player, goods)),
    has: (id: number) => act(() => countOf(guest.player, id)),
    did: (deed: Deed, times: number) => act(() => done(guest.player, deed, 0, times)),
    /** `ago`: how many days ago it was ordered. */
    buyPass(ago = 0): void {
      const sale = server.catalogue.get(look().priceInfo[1]!.buyId)!;
      act(() => sale.deliver(guest.player, dayOf(clock.now()) - ago));
    },
    letters: () =>
      act(() =>
        guest.player.data('mail').letters.flatMap(({ title, goods }) => (title === '通行证奖励' ? [goods] : [])),
      ),
    claim(passLv: number, passType: number) {
      guest.send('manage_activity_cmd', 'C2S_GET_PASS_LV_REWARD', { passLv, passType });
      return guest.last('manage_activity_cmd', 'S2C_RET_PASS_LV_REWARD')!;
    },
    finish(...tids: number[]) {
      guest.send('manage_activity_cmd', 'C2S_FINSH_PASS_TASK', { tids });
      return guest.last('manage_activity_cmd', 'S2C_FINSH_PASS_TASK')!;
    },
    buy(buyNum: number) {
      guest.send('manage_activity_cmd', 'C2S_BUY_PASS_EXP', { buyNum });
      return guest.last('manage_activity_cmd', 'S2C_BUY_PASS_EXP')!;
    },
  };
}

test('grants points for daily tasks once, and more with the advanced pass', () => {
  const { look, wait, did, lit, buyPass, finish } = open();
  expect(look()).toMatchObject({ index: 1, passLv: 0, passExp: 0, passType: 1 });
  did(Deed.WinClassic, 5);
  expect(lit()).toEqual([9]);
  expect(finish(LOGIN, WIN_1, 8).errCode).toBe(4);
  expect(look().passExp).toBe(0);
  expect(finish(LOGIN, WIN_1, WIN_5)).toMatchObject({ errCode: 0, newPassActLv: 0, newPassExp: 25 });
  expect([finish(LOGIN).errCode, finish().errCode, finish(99).errCode]).toEqual([3, 1, 2]);
  wait(1);
  buyPass();
  expect(finish(LOGIN, WIN_1).errCode).toBe(4);
  expect(finish(LOGIN)).toMatchObject({ errCode: 0, newPassExp: 40 });
});

test('credits completed daily tasks at the end of the day, even if the season ends with it', () => {
  const { look, wait, did, buyPass, letters } = open();
  buyPass();
  did(Deed.WinClassic, 5);
  wait(1);
  // Points for the login, one win and five wins, plus the bonus of the advanced pass.
  expect(look()).toMatchObject({ passLv: 0, passExp: 37 });
  did(Deed.WinClassic, 20);
  wait(27);
  expect(letters()[0]).toContainEqual({ id: DIAMONDS, num: 20 });
  expect(look()).toMatchObject({ passLv: 0, passExp: 0 });
});

test("grants each level's rewards once, those of the second track only with the advanced pass", () => {
  const { claim, buyPass, has } = open();
  const gold = has(GOLD);
  expect(claim(0, NORMAL)).toMatchObject({ errCode: 0, reward: [{ id: GOLD, cnt: 10 }] });
  expect(has(GOLD) - gold).toBe(10);
  expect([claim(0, NORMAL).errCode, claim(1, NORMAL).errCode, claim(0, ADVANCED).errCode]).toEqual([3, 1, 1]);
  expect([claim(31, NORMAL).errCode, claim(0, 7).errCode]).toEqual([2, 2]);
  buyPass();
  expect(claim(0, ADVANCED)).toMatchObject({ errCode: 0, reward: [{ id: 32_002, cnt: 1 }] });
});

test('replaces a skin that the player already has by its price', () => {
  const { claim, buyPass, has, wait, give, buy } = open();
  give({ id: DIAMONDS, num: 10_000 });
  const claimSkin = () => {
    buyPass();
    buy(10);
    return claim(10, ADVANCED);
  };
  expect(claimSkin()).toMatchObject({ errCode: 0, reward: [{ id: 33_002, cnt: 1 }] });
  wait(90);
  expect(claimSkin()).toMatchObject({ errCode: 0, reward: [{ id: GOLD, cnt: 60 }] });
  expect(has(33_002)).toBe(1);
});

test('sells levels for diamonds in whole units, up to the last one', () => {
  const { look, give, has, buy, finish } = open();
  finish(LOGIN);
  give({ id: DIAMONDS, num: 10_000 });
  const before = has(DIAMONDS);
  expect([buy(0).errCode, buy(31).errCode]).toEqual([-2, -2]);
  expect(buy(4)).toMatchObject({ errCode: 0, newPassActLv: 4, newPassExp: 0 });
  expect(before - has(DIAMONDS)).toBe(8 + 9 + 9 + 14);
  expect(buy(26)).toMatchObject({ errCode: 0, newPassActLv: 30 });
  expect(buy(1).errCode).toBe(1);
  expect(look()).toMatchObject({ passLv: 30, passExp: 0 });
});

test("ends the pass's privileges with its season, and starts the next season from zero", () => {
  const { look, act, player, wait, give, buy, buyPass, claim } = open();
  const income = () => act(() => privilegeOf(player, Privilege.Income));
  const room = () => act(() => warehouseLoads(player));
  give({ id: DIAMONDS, num: 1000 });
  buyPass();
  buy(7);
  expect(income()).toBe(0);
  expect(claim(2, ADVANCED)).toMatchObject({ errCode: 0, pid: 3 });
  expect(income()).toBe(20_000);
  claim(7, ADVANCED);
  const [, capacity, plain] = room();
  expect(capacity).toBe(Math.floor(plain * 1.3));
  expect(look().pids).toEqual([3, 4]);
  wait(26);
  expect(look()).toMatchObject({ index: 1 });
  wait(1);
  expect(look()).toMatchObject({ index: 2, passLv: 0, passType: 1, pids: [], rewardLv: [{ ids: [] }, { ids: [] }] });
  expect(income()).toBe(0);
  expect(room()[1]).toBe(plain);
});

test('sends unclaimed rewards by mail with the next season, those of the second track only with the advanced pass', () => {
  const { wait, give, buy, buyPass, claim, letters } = open();
  give({ id: DIAMONDS, num: 1000 });
  buy(1);
  claim(0, NORMAL);
  wait(30);
  expect(letters()).toEqual([[{ id: 50, num: 500_000 }]]);
  buyPass();
  buy(1);
  wait(30);
  expect(letters()[0]).toEqual([
    { id: GOLD, num: 10 },
    { id: 50, num: 500_000 },
    { id: DIAMONDS, num: 20 },
  ]);
  wait(29);
  expect(letters()).toHaveLength(1);
});

test('applies a pass that is paid after the end of a season to the season in which it was ordered', () => {
  const { wait, give, buy, buyPass, letters, look } = open();
  give({ id: DIAMONDS, num: 1000 });
  buy(1);
  wait(27);
  buyPass(1);
  expect(letters()[0]).toEqual([
    { id: 32_002, num: 1 },
    { id: DIAMONDS, num: 20 },
  ]);
  expect(look().passType).toBe(NORMAL);
  // Nothing was reached in the old season, so the late payment buys the new pass.
  wait(28);
  buyPass(1);
  expect(look().passType).toBe(ADVANCED);
});
