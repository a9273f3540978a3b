// The offers to players without money.

import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { PromotedHall } from '#client/room/main/premoteHall/PromotedHall.ts';
import { model } from '#client/room/main/tableinfo/RData.ts';
import { GamePayPushHelper } from '#client/src/common/gamePush/GamePayPushHelper.ts';
import '#client/shop/index.ts';
import { globle } from '#client/src/common/Globle.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { TipsDialog, tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { nobleControl } from '#client/src/common/noble/NobleControl.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { Scene } from '#protocol/numbers.ts';
import { dayOf } from '../../server/clock.ts';
import type { Player } from '../../server/player.ts';
import { give, take } from '../../server/purse.ts';
import { numbered } from '../../server/rooms.ts';
import { begin } from '../../server/tables/challenge.ts';
import { matchmakers } from '../../server/tables/matchmakers.ts';
import { tableOf } from '../../server/tables/testing.ts';
import { BankUpDialog } from './bankUpDialog/BankUpDialog.ts';
import { BloodPackDialog } from './bloodPack/BloodPackDialog.ts';
import { BloodPackItem } from './bloodPack/BloodPackItem.ts';
import { BloodRevivalPackItem } from './bloodRevivalPack/BloodRevivalPackItem.ts';
import { BloodRevivalPacksDialog } from './bloodRevivalPack/BloodRevivalPacksDialog.ts';
import { ExchangePropDialog } from './exchangeProp/ExchangePropDialog.ts';
import { NoBeanDialog } from './noBeanDialog/NoBeanDialog.ts';
import { NoBeanTwoDialog } from './noBeanTwoDialog/NoBeanTwoDialog.ts';
import { NobleUpgradeDialog } from './nobleDialog/NobleUpgradeDialog.ts';
import { NoviceGiftItem } from './noviceGift/NoviceGiftItem.ts';
import { NoviceGiftPackagesDialog } from './noviceGift/NoviceGiftPackagesDialog.ts';
import { PowerNotEnoughDialog } from './powerAboutDialog/PowerNotEnoughDialog.ts';
import { SafeBoxDialog } from './safeBoxDialog/SafeBoxDialog.ts';
import { TestActivity } from './testing.ts';

const [DIAMONDS, BEANS, COUNTERS, BLOOD_COINS] = [5, 50, 51, 119];
const BLOOD_ROOM = 30;
const CHALLENGE = 60;

let game: TestActivity;
beforeEach(async () => {
  game = await TestActivity.prepare();
});

const owns = (...items: number[]): number[] => items.map((item) => game.owns(item));
const isOpen = (dialog: UILayer): boolean => dialog.isValid;

test('sells the pack of missing beans once and closes', async () => {
  const closed = vi.fn<(isPaid: boolean) => void>();
  const dialog = await game.open(NoBeanTwoDialog, { closeCb: closed });
  const [before] = owns(BEANS);
  await game.tap(dialog.btn_buy);
  await game.tap(ui.get(TipsDialog)!.btn_common_sure, 3);
  expect([owns(BEANS)[0]! - before!, closed.mock.calls, isOpen(dialog)]).toEqual([2_000_000, [[true]], false]);
});

test.each([
  ['a bankrupt player without help left', { code: 1, isBreak: 1, breakInfo: { breakCount: 0 } }, '看视频领豆'],
  ['a player whose beans are all in the safe box', { code: 2, isBreak: 0, breakInfo: { breakCount: 5 } }, '存取豆'],
])('%s who buys nothing is offered all other ways, each time', async (_, info, way) => {
  const elsewhere = vi.spyOn(socketSend, 'fastStartMatch');
  game.server((player) => take(player, { beans: player.data('purse').beans - 300 }));
  void socketSend.getSecondHallInfo();
  await game.run(1);
  model.gametype = 10;
  Object.assign(model.reward.rewardShowInfo, info);
  model.safeBoxHaveMoneyNoStart = info.code === 2;
  const helper = new GamePayPushHelper();
  helper.onEvent();
  helper.pushArr = [{ id: 31 }];
  apc.game.SCENE = Scene.Room;
  model.isClickCloseResult = true;
  for (let time = 0; time < 3; time++) {
    helper.checkPushInfoMoreThan();
    await game.run(1);
    await game.tap(ui.get(NoBeanTwoDialog)!.btn_close, 2);
    const { btn_func: button, node } = ui.get(NoBeanDialog)!.autoItem_one;
    expect([node.activeInHierarchy, button.active, button.children.map(({ label }) => label?.string)]).toEqual([
      true,
      true,
      [way],
    ]);
    await game.tap(ui.get(NoBeanDialog)!.btn_close, 2);
  }
  expect(elsewhere).not.toHaveBeenCalled();
});

test('closes offers of beans when the login ends', async () => {
  void socketSend.getSecondHallInfo();
  await game.run(1);
  model.gametype = 10;
  Object.assign(model.reward.rewardShowInfo, { code: 1, isBreak: 1, breakInfo: { breakCount: 5 } });
  const helper = new GamePayPushHelper();
  helper.onEvent();
  helper.pushArr = [{ id: 31 }];
  helper.checkPushInfoMoreThan();
  await game.run(1);
  expect(ui.get(NoBeanTwoDialog)).not.toBeNull();
  apc.game.SCENE = Scene.Login;
  ui.closeAll();
  await game.run(1);
  expect(ui.get(BankUpDialog)).toBeNull();
});

test.each([
  ['the gifts for new players', askFromGifts],
  ['the end of a round of the challenge', askFromRound],
])('offers the free aid to a player without beans who starts a match from %s and buys nothing', async (_, ask) => {
  game.server((player) => empty(player, 0, 5, 0));
  void socketSend.getSecondHallInfo();
  await game.run(1);
  model.gametype = 10;
  const helper = new GamePayPushHelper();
  helper.onEvent();
  await ask(async () => {
    // On a good connection the reply arrives before the next frame.
    await Promise.resolve();
    Object.assign(model.reward.rewardShowInfo, { code: 1, isBreak: 1, breakInfo: { breakCount: 5 } });
    helper.pushArr = [{ id: 31 }];
    helper.checkPushInfoMoreThan();
  });
  await game.tap(ui.get(NoBeanTwoDialog)!.btn_close, 2);
  expect(ui.get(BankUpDialog)).not.toBeNull();
});

async function askFromGifts(answer: () => void): Promise<void> {
  events.on('PREPARE_TO_ROOM', answer);
  onTestFinished(() => events.off('PREPARE_TO_ROOM', answer));
  const gifts = await game.open(NoviceGiftPackagesDialog);
  const rows = gifts.nd_task.getComponentsInChildren(NoviceGiftItem);
  await game.tap(rows.find(({ btn_go }) => btn_go.active)!.btn_go);
}

async function askFromRound(answer: () => void): Promise<void> {
  vi.spyOn(socketSend, 'nextMatch').mockImplementation(async () => (answer(), null));
  apc.game.SCENE = Scene.Room;
  model.energyTitleInfo = { level: [4, 4], imprint: [1, 0], needImprint: [5, 5], isProtect: 0 };
  const round = await game.open(PromotedHall);
  await game.run(4);
  await game.tap(round.btn_next);
}

function empty(player: Player, savings: number, helps: number, videos: number): void {
  const day = dayOf(player.server.clock.now());
  const { beans, bloodCoins } = player.data('purse');
  take(player, { beans, bloodCoins });
  player.data('safeBox').beans = savings;
  Object.assign(player.data('aid'), { day, used: 5 - helps });
  Object.assign(player.data('beanVideos'), { day, watched: 3 - videos });
}

async function takeSavings({ autoItem_one }: NoBeanDialog, digits: string): Promise<void> {
  await game.tap(autoItem_one.btn_func, 1);
  const box = ui.get(SafeBoxDialog)!;
  box['type'](digits);
  await game.tap(box.btn_takeout, 1);
  await game.tap(box.btn_close, 1);
}

/** What the dialog offers to a player without money. */
function wayOut(dialog: UILayer | undefined): string {
  if (dialog instanceof BankUpDialog) return '破产补助';
  if (dialog instanceof BloodPackDialog) return '血流币';
  if (!(dialog instanceof NoBeanDialog)) return '';
  const { btn_func: button } = dialog.autoItem_one;
  return button.active ? button.children[0]!.label!.string : '明天再来';
}

const { Lobby, Room } = Scene;
test.each<[number, number, number, number, number, string]>([
  [1, Lobby, 9_000_000, 5, 3, '存取豆'],
  [1, Lobby, 0, 5, 3, '破产补助'],
  [1, Room, 9_000_000, 0, 0, '存取豆'],
  [1, Room, 0, 5, 0, '破产补助'],
  [10, Lobby, 0, 0, 3, '看视频领豆'],
  [10, Room, 9_000_000, 5, 3, '存取豆'],
  [12, Room, 0, 0, 0, '明天再来'],
  [20, Lobby, 9_000_000, 5, 3, '存取豆'],
  [20, Room, 0, 2, 0, '破产补助'],
  [40, Lobby, 0, 0, 0, '明天再来'],
  [40, Room, 9_000_000, 0, 3, '存取豆'],
  [50, Lobby, 0, 1, 0, '破产补助'],
  [50, Room, 0, 0, 3, '看视频领豆'],
  [70, Lobby, 9_000_000, 0, 0, '存取豆'],
  [70, Room, 0, 0, 0, '明天再来'],
  [CHALLENGE, Lobby, 9_000_000, 0, 3, '存取豆'],
  [CHALLENGE, Room, 0, 1, 0, '破产补助'],
  [BLOOD_ROOM, Room, 0, 0, 0, '血流币'],
  [BLOOD_ROOM, Lobby, 9_000_000, 5, 3, '血流币'],
])(
  'out of money for game %i in scene %i, with savings %i, helps %i, videos %i: %s',
  async (gameType, scene, savings, helps, videos, way) => {
    game.server((player) => {
      empty(player, savings, helps, videos);
      if (gameType === CHALLENGE) begin(player);
    });
    const helper = (globle.gamePushHelper = new GamePayPushHelper());
    helper.onEvent();
    void socketSend.getSecondHallInfo();
    await game.run(1);
    apc.game.SCENE = scene;
    model.isClickCloseResult = scene === Room;
    // The quick-start button starts a blood game, which doesn't use beans.
    user.curFastBtnType = BLOOD_ROOM;
    const sent = vi.spyOn(apc.mainSocket!, 'encodeData');
    const requests = () => sent.mock.calls.filter(([request]) => /MATCH|QUICK/.test(String(request))).length;
    for (let tap = 1; tap <= 4; tap++) {
      if (gameType === CHALLENGE) void socketSend.requestPowerStartMatch(10);
      else if (gameType === 1) void socketSend.rankMatch();
      else void socketSend.beginMatch(gameType);
      while (ui.getDialogs().length === 0) await game.run(0.5);
      let last = '';
      for (let top; (top = ui.getDialogs().at(-1)); await game.run(1)) {
        last = wayOut(top);
        if (top instanceof BankUpDialog) break;
        ui.close(top);
      }
      expect([last, requests()]).toEqual([way, tap]);
      if (way === '破产补助') break;
    }
    if (way !== '破产补助') return;
    await game.tap(ui.get(BankUpDialog)!.btn_get);
    await game.rewards();
    const { net, told } = game.lobby.room;
    const asked = told.findLast(([event]) => event === 'PREPARE_TO_ROOM')?.[1];
    const goal = scene === Room ? numbered(tableOf(net.server, user.uid!)!.room) : asked;
    expect(goal).toMatchObject({ gameType });
  },
);

/** Starts a blood game without enough blood coins, and returns the dialog that sells them. */
async function findPacks(): Promise<BloodPackDialog> {
  globle.gamePushHelper = new GamePayPushHelper();
  void socketSend.getSecondHallInfo();
  await game.run(1);
  apc.game.SCENE = Scene.Room;
  TabelState.resetMainStatus();
  void socketSend.beginMatch(BLOOD_ROOM);
  while (!ui.get(BloodPackDialog)?.nd_prop.children.length) await game.run(0.5);
  return ui.get(BloodPackDialog)!;
}

test.each<[number, number, number, string]>([
  [9_000_000, 5, 3, '存取豆'],
  [9_000_000, 0, 0, '存取豆'],
  [0, 5, 3, '破产补助'],
  [0, 0, 3, '看视频领豆'],
  [0, 0, 0, '明天再来'],
])('without beans for blood coins, with savings %i, helps %i, videos %i: %s', async (savings, helps, videos, way) => {
  game.server((player) => empty(player, savings, helps, videos));
  const packs = await findPacks();
  const buy = () => game.tap(packs.nd_prop.getComponentsInChildren(BloodPackItem)[0]!.btn_buy);
  await buy();
  const help = ui.getDialogs().at(-1)!;
  expect(wayOut(help)).toBe(way);
  if (help instanceof BankUpDialog) {
    await game.tap(help.btn_get);
    await game.rewards();
  } else if (way === '存取豆') await takeSavings(help as NoBeanDialog, '5000');
  else return;
  expect(ui.getDialogs().at(-1)).toBe(packs);
  await buy();
  expect(owns(BLOOD_COINS)).toEqual([2000]);
});

test('returns to the blood coin packs after a purchase of beans, without starting a hand', async () => {
  game.server((player) => empty(player, 0, 0, 0));
  const packs = await findPacks();
  game.server((player) => give(player, { bloodCoins: 1500 }));
  await game.tap(packs.nd_prop.getComponentsInChildren(BloodPackItem)[2]!.btn_buy);
  await game.tap(ui.get(NoBeanDialog)!.superOddsItems[0]!.btn_func);
  await game.tap(ui.get(TipsDialog)!.btn_common_sure, 3);
  expect(owns(BEANS)[0]).toBeGreaterThan(0);
  expect(ui.get(NoBeanDialog)).toBeNull();
  expect(tableOf(game.lobby.room.net.server, user.uid!)).toBeUndefined();
  expect(isOpen(packs)).toBe(true);
});

test.each([1, 10, CHALLENGE])(
  'continues the refused game %i after a withdrawal from the safe box',
  async (gameType) => {
    game.server((player) => {
      empty(player, 9_000_000, 0, 0);
      if (gameType === CHALLENGE) begin(player);
    });
    void socketSend.getSecondHallInfo();
    await game.run(1);
    apc.game.SCENE = Scene.Room;
    TabelState.resetMainStatus();
    if (gameType === CHALLENGE) void socketSend.requestPowerStartMatch(10);
    else if (gameType === 1) void socketSend.rankMatch();
    else void socketSend.beginMatch(gameType);
    await game.run(1);
    ui.closeAs(NoBeanTwoDialog);
    await game.run(1);
    await takeSavings(ui.get(NoBeanDialog) ?? (await game.open(NoBeanDialog)), '5000');
    await game.run(2);
    expect(ui.get(NoBeanDialog)).toBeNull();
    expect(numbered(tableOf(game.lobby.room.net.server, user.uid!)!.room)).toMatchObject({ gameType });
  },
);

test.each([1, 10, CHALLENGE])('continues the refused game %i after a purchase of beans', async (gameType) => {
  game.server((player) => {
    take(player, { beans: player.data('purse').beans });
    if (gameType === CHALLENGE) begin(player);
  });
  apc.game.SCENE = Scene.Room;
  TabelState.resetMainStatus();
  nobleControl.nobleLv = 0;
  if (gameType === CHALLENGE) void socketSend.requestPowerStartMatch(10);
  else if (gameType === 1) void socketSend.rankMatch();
  else void socketSend.beginMatch(gameType);
  await game.run(1);
  const dialog = await game.open(NoBeanTwoDialog);
  await game.tap(dialog.btn_buy);
  await game.tap(ui.get(TipsDialog)!.btn_common_sure, 3);
  expect(numbered(tableOf(game.lobby.room.net.server, user.uid!)!.room)).toMatchObject({ gameType });
  // The payment also raises the noble level, but that dialog has to close when the player may have to bid.
  const isCovered = () => ui.get(NobleUpgradeDialog) !== null;
  expect(isCovered()).toBe(true);
  while (!game.lobby.room.names.includes('S2C_WHO_FIRST')) await game.run(0.5);
  expect(isCovered()).toBe(false);
});

test.each([
  ['goes on', 1, 1],
  ['may still buy back the last heart of his round', 0, 0],
])('a player who buys beans on a result of the challenge %s', async (_, leftEy, hands) => {
  apc.game.SCENE = Scene.Room;
  TabelState.setMainStatus(GameState.GameOver);
  model.isEndGame = true;
  model.energyResultInfo = { isWin: 0, endScoreInfo: [0, 30, 120], eyInfo: { leftEy } } as never;
  const { told } = game.lobby.room;
  const dialog = await game.open(NoBeanTwoDialog);
  await game.tap(dialog.btn_buy);
  await game.tap(ui.get(TipsDialog)!.btn_common_sure, 3);
  expect(told.filter(([event]) => event === 'GO_NEXT')).toHaveLength(hands);
});

test('offers no video once the daily limit is reached', async () => {
  model.gametype = 10;
  for (const [watched, isOffered] of [
    [2, true],
    [3, false],
  ] as const) {
    game.server((player) =>
      Object.assign(player.data('beanVideos'), { day: dayOf(player.server.clock.now()), watched }),
    );
    void socketSend.getShowReawrd(10);
    await game.run(1);
    const dialog = await game.open(NoBeanDialog);
    expect(dialog.autoItem_one.btn_func.active).toBe(isOffered);
    await game.tap(dialog.btn_close, 1);
  }
});

test('does not offer bankruptcy aid again after the last one of the day', async () => {
  game.server((player) => empty(player, 0, 1, 0));
  const packs = await findPacks();
  const buy = (pack: number) => game.tap(packs.nd_prop.getComponentsInChildren(BloodPackItem)[pack]!.btn_buy);
  await buy(0);
  await game.tap(ui.get(BankUpDialog)!.btn_get);
  await game.rewards();
  await buy(1);
  await game.rewards();
  expect(owns(BEANS, BLOOD_COINS)).toEqual([0, 11_000]);
  await buy(0);
  expect(wayOut(ui.getDialogs().at(-1))).toBe('明天再来');
});

test.each([
  [0, 3, '看视频领豆'],
  [0, 0, '明天再来'],
  [5_000, 3, '存取豆'],
])(
  'offers what is available now when beans for a pack are missing: savings %i, videos %i',
  async (savings, videos, way) => {
    game.server((player) => empty(player, savings, 0, videos));
    model.reward.rewardShowInfo = { ...model.reward.rewardShowInfo, code: savings > 0 ? 0 : 2, count: 0 };
    expect(wayOut(await game.open(NoBeanDialog, { price: 2000 }))).toBe(way);
  },
);

test('a double tap uses one video of the day', async () => {
  model.gametype = 10;
  void socketSend.getShowReawrd(10);
  await game.run(1);
  const { btn_func: button } = (await game.open(NoBeanDialog)).autoItem_one;
  for (const pause of [0.2, 1, 1]) await game.tap(button, pause);
  expect(game.server((player) => player.data('beanVideos').watched)).toBe(2);
});

test('sells blood coins for beans up to the daily limit', async () => {
  model.gametype = BLOOD_ROOM;
  game.server((player) => give(player, { beans: 100_000 }));
  void socketSend.getSecondHallInfo();
  await game.run(1);
  const dialog = await game.open(BloodPackDialog);
  const packs = () => dialog.nd_prop.getComponentsInChildren(BloodPackItem);
  const before = owns(BLOOD_COINS)[0]!;
  for (let left = 2; left >= 0; left--) {
    expect(packs()[2]!.text_times.string).toBe(`剩余兑换次数: ${left}/2`);
    await game.tap(packs()[2]!.btn_buy);
    if (left > 0) await game.rewards();
  }
  expect([owns(BLOOD_COINS)[0]! - before, isOpen(dialog)]).toEqual([120_000, true]);
});

test('a bankrupt player of the blood game continues after a purchase, and gives up without one', async () => {
  const giveUp = vi.spyOn(socketSend, 'giveUp').mockResolvedValue(undefined as never);
  game.server(({ server }) => vi.spyOn(matchmakers.get(server)!, 'isBroke').mockReturnValue(true));
  const { game: state } = apc;
  vi.spyOn(TabelState, 'getMainStatus').mockReturnValue(5);
  [model.gametype, model.gamePattern, state.SCENE] = [BLOOD_ROOM, 3, Scene.Room];
  const buying = await game.open(BloodRevivalPacksDialog);
  await game.run(1);
  const before = owns(DIAMONDS, BLOOD_COINS);
  await game.tap(buying.nd_prop.getComponentsInChildren(BloodRevivalPackItem)[0]!.btn_buy, 0);
  await game.tap(buying.btn_close); // before the reply
  await game.rewards();
  const gains = owns(DIAMONDS, BLOOD_COINS).map((count, index) => count - before[index]!);
  expect([gains, isOpen(buying), giveUp.mock.calls.length]).toEqual([[-1, 130_000], false, 0]);
  void ui.open(BloodRevivalPacksDialog);
  while (!ui.get(BloodRevivalPacksDialog)?.nd_prop.children.length) await game.run(0.1);
  const leaving = ui.get(BloodRevivalPacksDialog)!;
  const [pack] = leaving.nd_prop.getComponentsInChildren(BloodRevivalPackItem);
  for (const more of [0.2, 0.4]) {
    await game.run(more);
    for (const button of [leaving.btn_close, pack!.btn_buy]) await game.tap(button, 0); // taps meant for a card
  }
  await game.run(1);
  expect([owns(DIAMONDS)[0]! - before[0]!, giveUp.mock.calls.length]).toEqual([-1, 0]);
  await game.tap(leaving.btn_close);
  expect(giveUp).toHaveBeenCalledOnce();
});

test('shows a bankrupt player the countdown while the packs load', async () => {
  const lost = { code: 404 as const, dt: { status: -1, res: null } };
  vi.spyOn(httpSend, 'xlBankruptGiftInit').mockImplementationOnce(() => sleep(4000).then(() => lost));
  model.gametype = BLOOD_ROOM;
  void ui.open(BloodRevivalPacksDialog);
  const packs = () => ui.get(BloodRevivalPacksDialog)?.nd_prop.children.length;
  await game.run(3);
  expect(packs()).toBe(0);
  await game.run(3);
  expect(packs()).toBe(3);
});

test('sells card counters for coupons', async () => {
  const dialog = await game.open(ExchangePropDialog);
  const buy = (): Promise<void> => game.tap(dialog.exchangeItemArr[0]!.find('btn_get')!);
  const before = owns(COUNTERS)[0]!;
  await buy();
  expect([isOpen(dialog), owns(COUNTERS)[0]]).toEqual([true, before]); // too few coupons
  game.server((player) => give(player, { coupons: 100_000 }));
  await buy();
  expect([isOpen(dialog), owns(COUNTERS)[0]! > before]).toEqual([false, true]);
});

test('sells stamina at the table after a reload', async () => {
  ModData.energyInfo = null;
  const { btn_buy, label_power } = await game.open(PowerNotEnoughDialog);
  expect([btn_buy.active, label_power.string]).toEqual([true, 'x5']);
});

test('warns that stamina does not add hearts to the running round', async () => {
  const question = async (): Promise<string> => {
    ModData.energyInfo = null;
    const dialog = await game.open(PowerNotEnoughDialog);
    await game.tap(dialog.btn_buy);
    const tips = ui.get(TipsDialog)!;
    const text = tips.txt_node.string;
    for (const layer of [tips, dialog]) ui.close(layer);
    await game.run(1);
    return text;
  };
  expect(await question()).toBe('是否确认购买?');
  game.server(begin);
  expect(await question()).toContain('不会补充本轮的爱心');
});

test('a payment question pays once, however often it is tapped, and closes', async () => {
  let finish = (): void => {};
  const pay = vi.fn(() => new Promise<void>((done) => (finish = done)));
  tipsUI.ask('是否确认购买?', pay);
  await game.run(0.2);
  const question = ui.get(TipsDialog)!;
  await game.tap(question.btn_common_sure); // the second tap of the double tap that opened the question
  expect(pay).not.toHaveBeenCalled();
  for (let i = 0; i < 3; i++) await game.tap(question.btn_common_sure, 1.5);
  expect(pay).toHaveBeenCalledOnce();
  finish();
  await game.run(0.5);
  expect(isOpen(question)).toBe(false);
});

test('the question about stamina stays open until the reply, so that nobody pays twice', async () => {
  void socketSend.getPowerInfo();
  await game.run(1);
  const dialog = await game.open(PowerNotEnoughDialog);
  const [before] = owns(DIAMONDS);
  await game.tap(dialog.btn_buy);
  const question = ui.get(TipsDialog)!;
  game.lobby.room.net.latency = 1000;
  await game.tap(question.btn_common_sure);
  expect(isOpen(question)).toBe(true);
  await game.run(2);
  expect([isOpen(question), before! - owns(DIAMONDS)[0]!]).toEqual([false, 40]);
});
