import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { canPay, forceUpdateMoney, forceUpdateMoneyByType, takeMoney, takeTotals } from '#client/core/data/purse.ts';
import { user } from '#client/core/data/WxUserData.ts';
import '#client/framework/index.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import '#client/room/index.ts';
import '../../boot/Setup.ts';
import { openGame } from '#client/framework/testing.ts';
import { rowsOf } from '#server/configs.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorWarehouse } from '../../manor/core/warehouse/ManorWarehouse.ts';
import { dailyInviteToPHP } from './functions/reports.ts';
import {
  getImgNameById,
  getNameById,
  getPropFinalCount,
  renderForPropId,
  renderPropInfo,
  setRewardCount,
} from './functions/rewards.ts';
import { getGameBaseScore, getGameMinCoin, getPatternAllInfo, getPatternMinCoin } from './functions/rooms.ts';
import { starBlink, stopStarsBlink } from './functions/screens.ts';
import { ModData } from './LobbyState.ts';
import './ModFunction.ts';

test.each([
  ['calcCoinUnit', [0], '0'],
  ['calcCoinUnit', [9999], '9999'],
  ['calcCoinUnit', [10_000], '1万'],
  ['calcCoinUnit', [10_050], '1.01万'],
  ['calcCoinUnit', [11_250], '1.13万'],
  ['calcCoinUnit', ['12345', 1], '1.2万'],
  ['calcCoinUnit', [-15_000], '-1.50万'],
  ['calcCoinUnit', [99_995_000], '9999.50万'],
  ['calcCoinUnit', [123_456_789], '1.23亿'],
  ['calcCoinUnit', [300_000_000], '3亿'],
  ['calcCoinUnitForRoom', [9_995_000], '999.50万'],
  ['calcCoinUnitForRoom', [10_005_000], '1001万'],
  ['calcCoinUnitForRoom', [123_456_789], '1.23亿'],
  ['calcMatchPageUnit', [0], '无限'],
  ['calcMatchPageUnit', [999], '999'],
  ['calcMatchPageUnit', [5000], '5千'],
  ['calcMatchPageUnit', ['999999'], '99.9999万'],
  ['calcMatchPageUnit', [1_500_000], '1.5百万'],
  ['calcMatchPageUnit', [10_000_000], '1千万'],
  ['calcMatchPageUnit', [{ low: 120_000_000, high: 0 }], '1.2亿'],
  ['calcMatchPageUnit', [-5000], '-5000'],
  ['calcCoinDigit', [-123456], '-123,456'],
  ['calcCoinDigit', [1234.5], '1234.5'],
  ['setSafeBoxLabel', [9_999_999_999], 'x9,999,999,999'],
  ['setSafeBoxLabel', [12_345_678_901], 'x123.46亿'],
  ['simpleLongString', ['一二三四五六七', 6, 6], '一二三四五六...'],
  ['simpleLongString', ['一二三四五六七', 6, 6, false], '一二三四五六'],
  ['simpleLongString', ['一二三四五六', 6, 6], '一二三四五六'],
  ['simpleLongString', ['stranger', 6, 6], 'stranger'],
  ['simpleLongString', ['小strangerstranger', 6, 6, false], '小strangerst'],
  ['calculateUnitType', [4, 1, 30], 'VIP加成30%'],
  ['calculateUnitType', [3, 9], '记牌器'],
  ['calculateUnitID', [4], 4],
  ['calculateUnitID', [4, 2], 0],
  ['calculateUnitID', [3, 6], 52],
  ['getMultipleInfoTxt', [1, 4], '双王 底倍*4'],
  ['getPokerType', [25_050_034], '飞机'],
  ['getPokerType', [0], ''],
  ['getBeanName', [31], '血流币'],
  ['getAddRewardToasTips', [5, 300], '已发放300游戏豆'],
  ['getRoomGameName', [12, false], '经典高级场'],
  ['getRoomGameName', [12, true], '体力赛高级场'],
  ['getRoomGameName', [0, true], '排位赛'],
  ['getRoomGameName', [61, false], ''],
  ['selectquickType', [71], 5],
  ['selectquickType', [105], 0],
  ['matchTitleLevelBg', [28], 6],
  ['matchTitleLevelBg', [40], 0],
  ['getScaleByLevel', [23], 0.9],
  ['mathLevelBgIndexNew', [30], 8],
  ['mathLevelBgIndexNew', [31], 0],
] as const)('%s(%j) returns %s', (name, values, result) => {
  expect((apc.modFun[name] as (...values: readonly unknown[]) => unknown)(...values)).toBe(result);
});

test('finds names and icons of goods in the item table', () => {
  warehouseConfigTable.appendConfig(rowsOf('cfg_item'));
  expect([getNameById(3), getImgNameById(3)]).toEqual(['记牌器', '']);
  expect([getPropFinalCount(117, '2'), getPropFinalCount(51, 2)]).toEqual([expect.any(Number), 2]);
  expect(renderPropInfo(3, 20_100, 1)).toEqual({ txt: '记牌器x2.01万', url: 'icon_record' });
  expect(renderPropInfo(4, 2, 3)).toEqual({ txt: '免输x2', url: 'icon_noLose' });
  expect(renderPropInfo(9, 2)).toEqual({ txt: '', url: '' });
  expect(renderForPropId(4, 5, 5)).toMatchObject({ txt: '看底牌', numtxt: '5', dyLoad: true, cfgId: 53 });
  expect(renderForPropId(8, 5)).toMatchObject({ txt: '', numtxt: '5', type: 'prop', cfgId: 1 });
});

test.each([
  [5 * 86_400, '5天', 5],
  [65 * 86_400, '2个月', 2],
  [59 * 60, '59分钟', 59],
  [90 * 60, '1小时', 1],
  [-1, '永久', 0],
  [0, 'x3万', 0],
])('shows a reward for %i seconds as %s', (seconds, text, count) => {
  const node = new Node();
  node.addComponent(Label);
  expect(setRewardCount(node, 30_000, seconds, 1)).toBe(count);
  expect(node.label!.string).toBe(text);
});

test("finds rooms in the server's list", () => {
  const room = (gameType: number, min: number, isOpen = 1) => ({ gameType, min, isOpen, bet: min / 10 });
  ModData.matchInfoObj = [room(1, 7), room(10, 1000), room(11, 5000, 0), room(12, 9000), room(20, 80)] as never;
  expect(getPatternAllInfo(15).map(({ gameType }) => gameType)).toEqual([10, 12]);
  expect([getPatternMinCoin(12), getPatternMinCoin(51)]).toEqual([1000, Infinity]);
  expect([getGameMinCoin(12), getGameMinCoin(13)]).toEqual([9000, 0]);
  expect(getGameBaseScore(1)).toBe(100);
  ModData.matchInfoObj = [];
});

test('shows the current money, except during a series of lottery draws', () => {
  Object.assign(user.updateNewRich, { coin: 900, fuquan: 8, diamond: 7 });
  user.multipleLotteryDrawState = true;
  forceUpdateMoney();
  expect(user.userAssetsUi.coin).toBe(0);
  forceUpdateMoneyByType(2);
  forceUpdateMoneyByType(50, 60);
  expect(user.userAssetsUi).toMatchObject({ coin: 60, fuquan: 8, diamond: 0 });
  user.multipleLotteryDrawState = false;
  forceUpdateMoney();
  expect(user.userAssetsUi).toMatchObject({ coin: 900, fuquan: 8, diamond: 7 });
});

test('keeps money that arrived while coins were landing', () => {
  const { warehouse } = (farm.player = { warehouse: new ManorWarehouse() } as never as NonNullable<typeof farm.player>);
  onTestFinished(() => void (farm.player = undefined));
  takeTotals({ diamond: 10 });
  takeMoney({ uid: user.uid!, type: 3, code: 0, money: 30 } as never);
  forceUpdateMoneyByType(5, 20);
  expect([canPay(30), user.userAssetsUi.diamond, warehouse.diamond]).toEqual([true, 20, 30]);
});

test("updates the money bar with the server's report when the coins have landed before it", () => {
  const shown: number[] = [];
  const hear = (money: number): void => {
    takeMoney({ uid: user.uid!, type: 0, code: 0, money } as never);
    shown.push(user.userAssetsUi.coin);
  };
  takeTotals({ coin: 100 });
  forceUpdateMoneyByType(50, 100);
  hear(600);
  // The coins for this change haven't landed yet.
  hear(900);
  expect(shown).toEqual([600, 600]);
});

afterEach(() => {
  warehouseConfigTable.datas.clear();
  const none = { coin: 0, fuquan: 0, diamond: 0 };
  Object.assign(user.updateNewRich, none);
  Object.assign(user.userAssetsUi, none);
});

test('lights up stars one after another until they are stopped', async () => {
  const stage = await openGame();
  const sky = new Node();
  for (let i = 0; i < 3; i++) sky.addChild(new Node());
  for (const star of sky.children) star.opacity = 0;
  stage.canvas.addChild(sky);
  starBlink(sky, 0.4, { index: 3, angle: -120 });
  await stage.run(0.4);
  expect(sky.children.map(({ opacity }) => opacity > 200)).toEqual([true, false, false]);
  await stage.run(0.4);
  expect(sky.children.map(({ opacity }) => opacity > 200)).toEqual([false, true, false]);
  stopStarsBlink(sky);
  await stage.run(1);
  expect(sky.children.map(({ opacity }) => opacity)).toEqual([0, 0, 0]);
});

test("reports the invitation of a friend, but not the player's own", async () => {
  const send = vi.spyOn(TovrakHttp, 'send').mockResolvedValue({ code: 200, dt: { status: 0, res: null } });
  user.uid = 12;
  await dailyInviteToPHP('12');
  expect(send).not.toHaveBeenCalled();
  await dailyInviteToPHP('13');
  expect(send.mock.calls[0]![2]).toEqual({ param: ['help', 13, expect.stringMatching(/^[0-9a-f]{32}$/)] });
  user.uid = null;
});
