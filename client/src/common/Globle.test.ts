import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import '#client/framework/index.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import '#client/hall/index.ts';
import '#client/room/index.ts';
import { model } from '#client/room/main/tableinfo/RData.ts';
import '../boot/Setup.ts';
import { HallSystem } from '../system/HallSystem.ts';
import { GamePayPushHelper } from './gamePush/GamePayPushHelper.ts';
import { globle } from './Globle.ts';
import { ModData } from './mod/LobbyState.ts';
import { NobleControl, privilegeShowType } from './noble/NobleControl.ts';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => {
  ModData.matchInfoObj = [];
  model.gametype = -1;
  user.updateNewRich.coin = 0;
});

test('builds a long list step by step, and replaces an earlier job with the same key', () => {
  const built: unknown[] = [];
  globle.framingDo(1, 0, 9, 'rows', () => built.push('old'));
  globle.framingDo(2, 0, 3, 'rows', (index, name) => built.push([index, name]), 'new');
  vi.advanceTimersByTime(20);
  expect(built).toEqual([0, 1, 2].map((index) => [index, 'new']));
  globle.framingDo(1, 3, 3, 'rows', () => built.push('none'));
  expect(vi.getTimerCount()).toBe(0);
});

test("skips an offer that can't be shown", () => {
  const helper = new GamePayPushHelper();
  vi.spyOn(popQueueIns, 'tryOpenPopup').mockImplementation(() => {});
  vi.spyOn(HallSystem.getIns().popQueueMgr, 'getDialogInfo').mockReturnValue(null);
  const show = vi.fn(async () => {});
  apc.defineVar('gameShop', { show } as never);
  ModData.matchInfoObj = [{ gameType: 10, min: 1000, isOpen: 1, bet: 1 }] as never;
  model.gametype = 10;
  helper.pushArr = [{ id: 18 }, { id: 30 }, { id: 31 }];
  helper.checkPushInfoMoreThan();
  expect([show.mock.calls, helper.nowIsPay, helper.showIndexMap.get(10)]).toEqual([[[1]], 1, 2]);
  helper.pushArr = [{ id: 30 }];
  helper.showNextPayDialog();
  expect(show).toHaveBeenCalledTimes(2);
  Reflect.deleteProperty(apc, 'gameShop');
});

test('calculates the missing amount and the privileges of noble levels', () => {
  const noble = new NobleControl();
  const privilege = (privilegeType: number, addVal: number) => ({ privilegeId: privilegeType, privilegeType, addVal });
  noble.setNobleConf([
    { nobleLv: 1, nobleExp: 10, privilegeInfo: [privilege(25, 500), privilege(26, 500)], reward: [] },
    {
      nobleLv: 2,
      nobleExp: 50,
      privilegeInfo: [privilege(25, 500), privilege(26, 600), privilege(30, 100), privilege(22, 100)],
      reward: [],
    },
    { nobleLv: 3, nobleExp: 240, privilegeInfo: [], reward: [] },
  ]);
  Object.assign(noble, { nobleLv: 1, nobleExp: 30 });
  expect([1, 2, 3].map((level) => noble.getCurLvNeedCharge(level))).toEqual([2, 2, 26]);
  const { add, normal, up } = privilegeShowType;
  expect(noble.getCurLvPrivallegeData(2)).toEqual([
    { desc: '购买游戏豆加赠5%', type: normal },
    { desc: '购买钻石加赠6%', type: up },
    { desc: '补豆礼包加赠1%', type: add },
  ]);
  expect([noble.isNeedShowRewardRed(2), noble.isNeedShowRewardRed(1)]).toEqual([
    [1, 0],
    [0, 0],
  ]);
});

test('reminds players without a noble rank once a day', () => {
  const noble = new NobleControl();
  const red = () => user.redPointStatus.nobleDailyRed;
  noble.setNobleLv(0);
  expect(red()).toBe(1);
  const { date } = storage.get('nobleDailyRedData');
  storage.set('nobleDailyRedData', { date, show: true });
  noble.setNobleLv(0);
  expect(red()).toBe(0);
  storage.delete('nobleDailyRedData');
});
