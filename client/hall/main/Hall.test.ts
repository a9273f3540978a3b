import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { assets, touches } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { hearServerTime } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { standIn } from '#client/framework/testing.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { TipsDialog, tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { TitleBadgeView } from '#client/src/common/visual/TitleBadgeView.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ManorMail } from '#client/src/manor/core/mail/ManorMail.ts';
import { SkipID, skipManager } from '#client/src/manor/core/skip/SkipManager.ts';
import { NO_REPLY } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { showMatchResult } from '#client/src/system/matchResults.ts';
import { dayOf, startOfDay } from '#protocol/calendar.ts';
import { DressUpConfig } from '../dressUp/DressUpConfig.ts';
import { UserInfo } from '../hall_top/UserInfo.ts';
import { SettingDialog } from '../settingDialog/SettingDialog.ts';
import { TestLobby } from '../testing.ts';
import { TileSeasonSucceed } from '../tileSeasonSucceed/TileSeasonSucceed.ts';
import { HallCenterBtnType } from './centerArea/HallCenterAreaCfg.ts';
import { Hall } from './Hall.ts';
import { hallData } from './HallData.ts';
import { PatternSelectArea } from './sceneChange/PatternSelectArea.ts';
import { PatternSelectBottom } from './sceneChange/PatternSelectBottom.ts';
import { PowerSelectHall } from './sceneChange/PowerSelectHall.ts';
import { ScreenItem } from './sceneChange/ScreenItem.ts';

let lobby: TestLobby;
beforeEach(async () => {
  lobby = await TestLobby.prepare();
  vi.spyOn(toast, 'show');
});

const second = (): PatternSelectArea => lobby.hall.nd_seconddHall!.getComponent(PatternSelectArea)!;
const levels = (): ScreenItem[] => second().screenScroll.content.children.map((row) => row.getComponent(ScreenItem)!);
const isFirstHallIn = (): boolean => lobby.hall.center.nd_containerArea.y > 0 && lobby.hall.top.node.active;

const isSecondHallIn = (): boolean => lobby.hall.nd_seconddHall?.active === true;

test('opens rooms from a mode and a table from a room, and goes back', async () => {
  const { center } = await lobby.open();
  expect(isFirstHallIn()).toBe(true);
  lobby.stage.tap(center.getBtnFormType(HallCenterBtnType.classics));
  await lobby.run(2);
  expect(isFirstHallIn()).toBe(false);
  expect(lobby.stage.texts()).toContain('经典场');
  expect(levels().map(({ data }) => data!.gameType)).toEqual([10, 11, 12, 13, 14, 15, 0]);

  const asked = vi.fn();
  events.on('PREPARE_TO_ROOM', asked);
  lobby.stage.tap(levels()[1]!);
  events.off('PREPARE_TO_ROOM', asked);
  expect(asked).toHaveBeenCalledExactlyOnceWith({ gameType: 11, isFast: false });

  lobby.stage.tap(second().btn_quit);
  await lobby.run(1.5);
  expect([isFirstHallIn(), hallData.secondhallType]).toEqual([true, 0]);
});

test('the lobby accepts taps as soon as it is back, but not the second one of a double tap', async () => {
  hallData.secondhallType = 1;
  const { bottom } = await lobby.open(2, 3);
  const { btn_quit } = second();
  const spot = btn_quit.toWorld();
  lobby.stage.tap(btn_quit);
  await lobby.run(0.3);
  touches.down(1, spot);
  touches.up(1, spot);
  await lobby.run(0.1);
  lobby.stage.tap(bottom.btn_more);
  expect(bottom.nd_moreBar.active).toBe(true);
  await lobby.run(1);
  expect(ui.getDialogs()).toEqual([]);
});

test('shows the button to other games together with the modes', async () => {
  const { PFID } = game;
  onTestFinished(() => void (game.PFID = PFID));
  game.PFID = ChannelType.WechatGame;
  SwitchControl.varsionShield = 0;
  const { center } = await lobby.open();
  const isThere = (): boolean => lobby.stage.texts().includes('休闲');
  // At first the host has no other games.
  expect(isThere()).toBe(false);
  onTestFinished(() => void (user.moreGame = []));
  user.moreGame = [{ gameid: 1, appid: '', icon: '', path: '' }];
  center.show();
  expect(isThere()).toBe(true);
  center.hide();
  expect(isThere()).toBe(false);
  center.show();
  expect(isThere()).toBe(true);
});

test.each([
  [3, '血流场', 3],
  [5, '四人场', 5],
  [7, '连炸玩法', 7],
])('after a game, page %i shows %s and highlights the recommended room', async (page, name, pattern) => {
  hallData.secondhallType = page;
  await lobby.open(2, 3);
  expect(lobby.stage.texts()).toContain(name);
  expect(ModData.nowSelectPattern).toBe(pattern);
  const best = user.quickInfo.find(({ gType }) => Math.floor(gType / 10) === pattern)!.gType;
  const money = user.getFinalShowCoin(pattern);
  const shining = levels().filter((level) => level.select_light.active);
  expect(shining.map(({ data }) => data!.gameType)).toEqual(money >= levels()[0]!.data!.min ? [best] : []);
});

test("after a game, the rooms show no title until the player's own has loaded", async () => {
  const { titleLevel } = user;
  onTestFinished(() => void (user.titleLevel = titleLevel));
  user.titleLevel = 13;
  hallData.secondhallType = 1;
  const arrivals: ((picture: null) => void)[] = [];
  vi.spyOn(ModLoadAsset, 'getTitleName').mockReturnValue(new Promise((resolve) => void arrivals.push(resolve)));
  await lobby.open(2, 3);
  expect(second().nd_titleInfo.opacity).toBe(0);
  arrivals[0]!(null);
  await lobby.run(0.5);
  expect(second().nd_titleInfo.opacity).toBe(255);
});

test('closes the shortcuts below the rooms together with their menu', async () => {
  hallData.secondhallType = 1;
  await lobby.open(2, 3);
  const { btn_arrow: arrow, nd_bg: background } = second().node.getComponentInChildren(PatternSelectBottom)!;
  const widths: number[] = [];
  for (let taps = 0; taps < 3; taps++) {
    widths.push(background.width);
    lobby.stage.tap(arrow);
    await lobby.run(0.5);
  }
  const [unfolded, folded, again] = widths;
  expect([folded! < 100, again]).toEqual([true, unfolded]);
});

test('returns to the modes with a message if the rooms do not load', async () => {
  hallData.secondhallType = 1;
  ModData.matchInfoObj = [];
  vi.spyOn(socketSend, 'getSecondHallInfo').mockResolvedValue(null);
  await lobby.open(2, 2);
  expect(toast.show).toHaveBeenCalledWith('获取数据超时，请重试');
  expect([isFirstHallIn(), hallData.secondhallType]).toEqual([true, 0]);
});

test('closes the bar behind "more" when its setting is tapped', async () => {
  const { bottom } = await lobby.open();
  lobby.stage.tap(bottom.btn_more.getChildByName('label')!);
  await lobby.run(0.1);
  lobby.stage.tap(bottom.btn_setting.getChildByName('label')!);
  await lobby.run(0.5);
  expect([bottom.nd_moreBar.active, ui.get(SettingDialog) !== null]).toEqual([false, true]);
});

test('starts a stamina round in its hall, and returns there after the game', async () => {
  hallData.secondhallType = 8;
  await lobby.open(2, 2);
  const hall = ui.get(PowerSelectHall)!;
  expect(lobby.stage.texts()).toContain('选一个场次，开始新的一轮');
  const asked = vi.fn();
  events.on('PREPARE_TO_ROOM', asked);
  lobby.stage.tap(hall.changeScroll.content.children[0]!);
  await lobby.run(3);
  events.off('PREPARE_TO_ROOM', asked);
  expect(asked).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ gameType: 10, isPower: true }));
  expect(ModData.energyInfo).toMatchObject({ energyVal: [4], eyInfo: { leftEy: 3 } });

  void socketSend.getPowerInfo();
  await lobby.run(0.5);
  expect(lobby.stage.texts()).toEqual(expect.arrayContaining(['本轮总分', '120']));
  lobby.stage.tap(hall.btn_quit);
  await lobby.run(1.5);
  expect([ui.get(PowerSelectHall), isSecondHallIn()]).toEqual([null, true]);
});

test('begins the stamina round on the level that the refusal named', async () => {
  hallData.secondhallType = 8;
  const { server } = lobby.room.net;
  server.run(() => {
    const player = server.player(user.uid!);
    player.data('purse').beans = 63_000_000;
    player.data('career').games = 200;
  });
  await lobby.open(2, 2);
  const asked = vi.fn();
  events.on('PREPARE_TO_ROOM', asked);
  events.on('S2C_ENTER_MATCH', showMatchResult);
  onTestFinished(() => {
    events.off('PREPARE_TO_ROOM', asked);
    events.off('S2C_ENTER_MATCH', showMatchResult);
  });
  void socketSend.requestStartChallenge(12);
  await lobby.run(1);
  void socketSend.requestPowerStartMatch(12);
  await lobby.run(1);
  expect(lobby.stage.texts().join()).toContain('您的游戏豆太多了，请去体力赛精英场玩吧');
  lobby.stage.tap(ui.get(TipsDialog)!.btn_common_sure);
  await lobby.run(3);
  expect(asked.mock.lastCall).toEqual([expect.objectContaining({ gameType: 13, isPower: true })]);
});

test('updates the stamina when a hidden page is shown again', async () => {
  hallData.secondhallType = 8;
  await lobby.open(2, 2);
  const { server } = lobby.room.net;
  hearServerTime(server.clock.now() / 1000);
  server.run(() => void (server.player(user.uid!).data('bag')[99] = 0));
  void socketSend.getPowerInfo();
  await lobby.run(0.5);
  expect(ModData.energyInfo!.energyVal).toEqual([0]);
  await lobby.sleep(1);
  expect(ModData.energyInfo!.energyVal).toEqual([5]);
});

test("the stamina hall shows the player's title before the server replies", async () => {
  vi.spyOn(socketSend, 'getPowerInfo').mockResolvedValue(null as never);
  const show = vi.spyOn(TitleBadgeView.prototype, 'show');
  hallData.secondhallType = 8;
  await lobby.open(2, 2);
  const { sp_badge, lbl_titlePrimt } = ui.get(PowerSelectHall)!;
  expect(show.mock.contexts).toContain(sp_badge);
  expect(lbl_titlePrimt.string).toBe(`x ${user.titlePrint}`);
});

test('a round continued from the stamina hall returns there', async () => {
  hallData.secondhallType = 8;
  await lobby.open(2, 2);
  events.emit('S2C_ENTER_MATCH', { errCode: 0 } as never, 10);
  await lobby.run(1);
  // The stamina hall stays open until the table opens and closes all dialogs.
  expect(ui.get(PowerSelectHall)).not.toBeNull();
  ui.closeAllDialog();
  await lobby.run(1);
  expect([ui.get(PowerSelectHall), hallData.secondhallType]).toEqual([null, 8]);
});

test("opens the farm's mail from the lobby, and reports a failure", async () => {
  const { bottom } = await lobby.open();
  farm.manor = { mail: new ManorMail() } as never;
  onTestFinished(() => void (farm.manor = undefined));
  bottom.nd_moreBar.active = true;
  const skip = vi.spyOn(skipManager, 'skip').mockResolvedValue({ ok: true } as never);
  lobby.stage.tap(bottom.btn_mail);
  await lobby.run(1);
  expect(skip).toHaveBeenCalledExactlyOnceWith(SkipID.ManorMailDialog);
  vi.spyOn(httpSend, 'getMailNew').mockResolvedValue({ code: 408, dt: {} } as never);
  lobby.stage.tap(bottom.btn_mail);
  await lobby.run(1);
  expect(skip).toHaveBeenCalledOnce();
  expect(toast.show).toHaveBeenCalledWith(NO_REPLY);
});

test.each([
  ['', false],
  [', also when the player has pressed the way back meanwhile', true],
])('asks whether to retry when the web API does not reply, then opens the lobby%s', async (_, isLeaving) => {
  const { net } = lobby.room;
  net.down = true;
  if (isLeaving) tipsUI.ask('您确定退出游戏吗？', () => {});
  const hall = await lobby.open(1, 13);
  expect(hall).toBeNull();
  const question = ui.get(TipsDialog)!;
  expect(question.txt_node.string).toBe('大厅信息获取失败，是否重试？');
  net.down = false;
  lobby.stage.tap(question.btn_common_sure);
  await lobby.run(2);
  lobby.hall = ui.get(Hall)!;
  expect(isFirstHallIn()).toBe(true);
});

test.each([
  [{ varsionShield: 1, continueBombOpen: 1 }, ['classics', 'wild', 'rank', 'more', 'four', 'continuebomb']],
  [{ varsionShield: 0, continueBombOpen: 1 }, ['classics', 'wild', 'friend', 'rank', 'more', 'continuebomb']],
  [
    { varsionShield: 0, friendsClose: 1, continueBombOpen: 1 },
    ['classics', 'wild', 'rank', 'more', 'four', 'continuebomb'],
  ],
  [{ varsionShield: 1, continueBombOpen: 0 }, ['classics', 'rank', 'more', 'four', 'wildbig']],
])('with %j the modes are %j', async (switches, shown) => {
  const { friendsClose, varsionShield, continueBombOpen } = SwitchControl;
  Object.assign(SwitchControl, { friendsClose: 0 }, switches);
  standIn('OpenRoomDialog', SettingDialog);
  const { center } = await lobby.open();
  const buttons = center.nd_containerArea.children.filter(({ active }) => active);
  expect(buttons.map(({ name }) => name.replace('btn_', ''))).toEqual(shown);
  Object.assign(SwitchControl, { friendsClose, varsionShield, continueBombOpen });
});

test('removes expired clothes when the player comes back', async () => {
  const { net, uid } = lobby.room;
  net.server.run(() => {
    const player = net.server.player(uid);
    player.data('wardrobe').skins.push({ type: 1, id: 124, end: net.clock.now() + 5000 });
    player.data('worn')[1] = 124;
  });
  await lobby.room.reconnect();
  await lobby.open();
  const dress = vi.spyOn(DressUpConfig, 'loadDress');
  expect(user.borderId).toBe(124);
  net.cut();
  net.clock.advance(6000);
  await lobby.room.reconnect();
  expect(dress.mock.lastCall?.[2]).toBe(0);
});

test('delivers a member card after a reload during the payment', async () => {
  const { net, uid } = lobby.room;
  const order = await net.wait(httpSend.getOrderForApp(2002));
  storage.set('paidOrders', [{ uid, id: 2002, orderId: order.dt.res.sn, use: 30 }]);
  const opening = lobby.open();
  events.emit('S2C_LOGIN');
  await opening;
  await lobby.run(1);
  expect([user.uvipp, user.redPointStatus.vipReward]).toEqual([1, 1]);
});

test('replaces the crown of an expired member card by that of the next one', async () => {
  const { net, uid } = lobby.room;
  const now = net.clock.now();
  const cards = { 0: { end: now + 20_000, day: 0 }, 2: { end: now + 10_000, day: 0 } };
  net.server.run(() => Object.assign(net.server.player(uid).data('membership'), { cards }));
  const hall = await lobby.open();
  const [info] = hall.node.getComponentsInChildren(UserInfo);
  const crowns = (): boolean[] => [info!.vip_free, info!.vip_gold, info!.vip_diamond].map(({ active }) => active);
  expect(crowns()).toEqual([false, false, true]);
  await lobby.run(12);
  expect(crowns()).toEqual([true, false, false]);
  await lobby.run(10);
  expect(crowns()).toEqual([false, false, false]);
});

test('updates the crown of an expired member card when a hidden page is shown again', async () => {
  const { net, uid } = lobby.room;
  const now = net.clock.now();
  const cards = { 0: { end: now + 24 * 3_600_000, day: 0 }, 2: { end: now + 10 * 60_000, day: 0 } };
  net.server.run(() => Object.assign(net.server.player(uid).data('membership'), { cards }));
  const hall = await lobby.open();
  const [info] = hall.node.getComponentsInChildren(UserInfo);
  expect(info!.vip_diamond.active).toBe(true);
  await lobby.sleep(1 / 24);
  expect([info!.vip_diamond.active, info!.vip_free.active]).toEqual([false, true]);
});

test('updates free draws and shuffles in the lobby at midnight', async () => {
  for (let turn = 0; turn < 5; turn++) {
    void httpSend.getTurnplateRewardId(1);
    await lobby.run(0.3);
  }
  void httpSend.xipai();
  await lobby.open();
  const offered = (): number[] => [user.redPointStatus.turnplate, ModData.xipaiData.freeCount];
  expect(offered()).toEqual([0, 2]);
  await lobby.sleep(1);
  expect(offered()).toEqual([1, 3]);
});

test('hides the new-year gift after its last day, also in an open lobby', async () => {
  await lobby.open();
  expect(SwitchControl.springWelfare).toBe(1);
  await lobby.sleep(1);
  expect(SwitchControl.springWelfare).toBe(0);
});

/** Ends the season on the server. The player hasn't seen the result yet. */
function endSeason(): void {
  const { server } = lobby.room.net;
  server.run(() => {
    const ended = { from: [20, 5], to: [14, 2], rewards: [] } satisfies AccountSections['season']['ended'];
    Object.assign(server.player(user.uid!).data('season'), { ended });
  });
  user.seasonEnd = 1;
}

test.each([
  ['a player in the lobby', [20, 5], [14, 2]],
  ['somebody who has lost in the new one already', [14, 1], [14, 1]],
])('shows the end of a season on the way to the room levels: %s', async (_, before, after) => {
  const { center } = await lobby.open();
  endSeason();
  [user.titleLevel = 0, user.titlePrint = 0] = before;
  lobby.stage.tap(center.getBtnFormType(HallCenterBtnType.classics));
  await lobby.run(4);
  const dialog = lobby.hall.node.getComponentInChildren(TileSeasonSucceed)!;
  expect([isSecondHallIn(), user.titleLevel, user.titlePrint]).toEqual([false, ...after]);
  lobby.stage.tap(dialog.btn_resSure);
  await lobby.run(6);
  lobby.stage.tap(dialog.btn_sucSure);
  await lobby.run(2);
  expect(isSecondHallIn()).toBe(true);
  expect(levels()).not.toHaveLength(0);
});

test("keeps the one-time report of a season's end during a short disconnect", async () => {
  const { center } = await lobby.open();
  endSeason();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = assets.load.bind(assets);
  let failures = 8;
  vi.spyOn(assets, 'load').mockImplementation((request, options, progress, done) => {
    const isLost = String(request.path).includes('tileSeasonSucceed') && failures-- > 0;
    if (isLost) done(new Error('no line'));
    else load(request, options, progress, done);
  });
  lobby.stage.tap(center.getBtnFormType(HallCenterBtnType.classics));
  await lobby.run(8);
  expect(failures).toBeLessThan(1);
  expect(lobby.hall.node.getComponentInChildren(TileSeasonSucceed)).not.toBe(null);
  expect(isSecondHallIn()).toBe(false);
});

test("changes the day by the server's clock, not the device's", async () => {
  await lobby.open();
  const midnight = startOfDay(dayOf(lobby.room.net.clock.now()) + 1) / 1000;
  const heard = vi.fn();
  events.on('NEW_DAY', heard);
  hearServerTime(midnight - 1);
  const { server } = lobby.room.net;
  for (const serverTime of [midnight - 1, midnight, midnight + 1]) {
    server.run(() => server.player(user.uid!).push('common', 'S2C_DEFER_INFO', { serverTime }));
    await lobby.run(0.1);
    expect(heard).toHaveBeenCalledTimes(serverTime < midnight ? 0 : 1);
  }
  events.off('NEW_DAY', heard);
});
