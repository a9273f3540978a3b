import { expect, test, vi } from 'vitest';
import type { Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { res } from '#client/framework/res/res-root.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { award } from '../../../../server/goods.ts';
import { Guest } from '../../../../server/guest.ts';
import { CoinType } from '../../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../../framework/view/flycoin/FlyCoinControl2.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { goHome, openFriends, visitFarm } from '../core/friend/friendWays.ts';
import type { FriendNewsRecord, FriendRecord } from '../core/friend/ManorFriend.ts';
import { ManorCloudEffect } from '../core/map/map_ui/ManorCloudEffect.ts';
import { FlagView } from '../core/map/mods/land/view/flag/FlagView.ts';
import { ManorPlayer } from '../core/player/ManorPlayer.ts';
import { TestFarm } from '../testing.ts';
import { PlantView } from '../view_plant/PlantView.ts';
import type { AddFriendPanel } from './AddFriendPanel.ts';
import { FriendHelpDialog } from './FriendHelpDialog.ts';
import { byLastLogin, byLevel } from './friendOrder.ts';
import { FriendsDialog } from './FriendsDialog.ts';

const [APPLY, ACCEPT, END] = [1, 2, 4];
const [WHEAT, COUPON] = [11_001, 14_004];
const { Compound, CherryTree, HouseOne, PandaStatue } = BuildingID;
/** A plot next to the open land. */
const PLOT = 721;

const friends = () => apc.manorPlayer!.friend;
const dialog = () => ui.get(FriendsDialog)!;

/** Visible nodes of this name in the dialog. */
function shown(name: string, node: Node = dialog().node): Node[] {
  if (!node.active) return [];
  return [...(node.name === name ? [node] : []), ...node.children.flatMap((child) => shown(name, child))];
}

/** The player's farm, a friend, and the friend's farm with a panda statue. */
async function neighbourhood(bag: Record<number, number> = {}) {
  const farm = await TestFarm.open({ bag });
  const ben = new Guest(farm.server, 'ben');
  ben.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: 'ben' });
  farm.server.run(() => {
    // A name that older versions of the server accepted.
    ben.player.data('farm').name = '流水<b>';
    const { buildings, opening } = ben.player.data('land');
    const work = { start: farm.server.clock.now(), end: farm.server.clock.now() + 3_600_000 };
    buildings.push({ id: PandaStatue, m: 88, n: 66 }, { id: HouseOne, m: 89, n: 62, work });
    opening.push({ id: PLOT, ...work });
  });
  const operate = (operationType: number): void =>
    ben.send('manage_friend_cmd', 'C2S_FRIEND_OPERATION', { uid: user.uid!, operationType });
  operate(APPLY);
  await farm.run(0.2);
  void friends().commandAgree(ben.uid);
  await farm.run(0.2);
  return { farm, ben, operate };
}

test("a visit shows the friend's farm read-only and leads back home", async () => {
  const { farm, ben } = await neighbourhood();
  const house = farm.item(Compound);
  void visitFarm(ben.uid);
  void visitFarm(1_900_000_000);
  await farm.run(3);
  const { map } = apc.manor!.accessPlayer!;
  expect(apc.manor!.accessPlayer!.uid).toBe(ben.uid);
  const panda = map!.getItemsByType(PandaStatue)[0]!;
  expect(panda.viewRoot).toBeTruthy();
  expect(house.viewRoot).toBeNull();
  // The map has nothing to tap.
  expect(panda.viewRoot!.mapView!.node.getComponentsInChildren(FlagView)).toEqual([]);
  expect(farm.stage.texts().join()).not.toContain('秒');
  farm.stage.tap(map!.getItemsByType(BuildingID.Warehouse)[0]!.viewRoot!.node);
  await farm.run(1);
  expect(ui.getDialogs()).toEqual([]);
  expect(farm.stage.texts()).toContain('流水<b>');

  void goHome();
  await farm.run(3);
  expect(apc.manor!.accessPlayer).toBeUndefined();
  expect(farm.item(Compound)).toBe(house);
  expect(house.viewRoot).toBeTruthy();
  expect(panda.viewRoot).toBeNull();
  expect(farm.item(CherryTree).viewRoot).toBeTruthy();
});

test('travelling on before a farm has loaded keeps the clouds until the last farm is ready', async () => {
  const { farm, ben } = await neighbourhood();
  const { node, ground, renderer } = apc.manorMap!.view!;
  const clouds = node.parent!.getComponentInChildren(ManorCloudEffect)!;
  const pictures = vi.spyOn(renderer!, 'isPictured', 'get').mockReturnValue(false);
  void visitFarm(ben.uid);
  await farm.run(1);
  const standing: boolean[] = [];
  vi.spyOn(clouds, 'go').mockImplementation(() => void standing.push(ground!.layer('road')!.node.active));
  pictures.mockReturnValue(true);
  void goHome();
  await farm.run(2);
  expect(standing).toEqual([true]);
});

test('the clouds of a journey hide flying rewards', async () => {
  const { farm, ben } = await neighbourhood();
  flyCoin2.init((await res.load(R.common.overlay.flyCoin)).value!);
  const key = flyCoin2.initInfoMap(CoinType.Coin, farm.view(Compound));
  const [copy] = flyCoin2.ui!.coinInfoMap.get(key)!.get(CoinType.Coin)!;
  flyCoin2.showFly(CoinType.Coin);
  await farm.run(2);
  expect(copy!.node.active).toBe(true);
  void visitFarm(ben.uid);
  await farm.run(0.5);
  expect(copy!.node.active).toBe(false);
});

test("the player's own farm can be updated during a visit, and a visit can end in the lobby", async () => {
  const { farm, ben } = await neighbourhood();
  void visitFarm(ben.uid);
  await farm.run(2);
  void apc.manor!.getHomeInfo();
  await farm.run(1);
  void goHome();
  await farm.run(2);
  expect(farm.item(Compound).viewRoot).toBeTruthy();
  expect(apc.manorMap!.getItemsByType(PandaStatue)).toEqual([]);
  void visitFarm(ben.uid);
  await farm.run(2);
  const { map } = apc.manor!.accessPlayer!;
  void apc.manor!.exit();
  await farm.run(2);
  expect(game.SCENE).toBe(0);
  expect([apc.manor!.accessPlayer, map!.getItems().size]).toEqual([undefined, 0]);
});

test('receives gifts and requests for help, and removes them when the friendship ends', async () => {
  const { farm, ben, operate } = await neighbourhood();
  ben.send('manage_friend_cmd', 'C2S_FRIEND_GIVE_GIFT', { uid: user.uid! });
  void openFriends();
  await farm.run(1.5);
  const [button] = shown('btn_get');
  farm.stage.tap(button!);
  farm.stage.tap(button!);
  await farm.run(0.5);
  expect(friends().friendInfos.get(ben.uid)!.giftState).toBe(2);
  expect(friends().friendRed).toBe(0);
  ben.send('manage_friend_cmd', 'C2S_HELP_FRIEND_OPERATION', { id: ben.uid, itemId: WHEAT, operationType: 1 });
  await farm.run(0.2);
  expect(friends().helpInfoMap.size).toBe(1);
  operate(END);
  await farm.run(0.2);
  expect(farm.stage.texts()).toContain('暂无好友');
  dialog().switchTab(2);
  await farm.run(0.2);
  expect(farm.stage.texts()).toContain('暂无好友求助');
  expect(friends().friendMessageMap.get(ben.uid)).toMatchObject({ type: 2 });
});

test('a double tap answers one application, and the end of a friendship clears its red points', async () => {
  const { farm, ben, operate } = await neighbourhood();
  ben.send('manage_friend_cmd', 'C2S_FRIEND_GIVE_GIFT', { uid: user.uid });
  for (const name of ['carl', 'dora', 'emil']) {
    const guest = new Guest(farm.server, name);
    guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name });
    guest.send('manage_friend_cmd', 'C2S_FRIEND_OPERATION', { uid: user.uid, operationType: APPLY });
  }
  void openFriends();
  await farm.run(1.5);
  expect(friends().friendRed).toBe(1);
  operate(END);
  await farm.run(0.2);
  expect(friends().friendRed).toBe(0);
  dialog().switchTab(1);
  await farm.run(0.5);
  const waiting = friends().requestInfos.size;
  farm.stage.tap((dialog().panels[1] as AddFriendPanel).tabs[1]!);
  await farm.run(0.2);
  for (let i = 0; i < 2; i++) {
    farm.stage.tap(shown('btn_ignore')[0]!);
    await farm.run(0.1);
  }
  expect(friends().requestInfos.size).toBe(waiting - 1);
});

test('accepting one of two mutual applications removes both', async () => {
  const { farm } = await neighbourhood();
  const carl = new Guest(farm.server, 'carl');
  carl.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: 'carl' });
  const operate = (operationType: number): void =>
    carl.send('manage_friend_cmd', 'C2S_FRIEND_OPERATION', { uid: user.uid!, operationType });
  void openFriends();
  await farm.run(1.5);
  operate(APPLY);
  void friends().commandSend(carl.uid);
  await farm.run(0.5);
  expect(friends().requestInfos.has(carl.uid)).toBe(true);
  operate(ACCEPT);
  await farm.run(0.5);
  expect([friends().checkISFriend(carl.uid), friends().requestInfos.has(carl.uid)]).toEqual([true, false]);
});

test('accepting all skips an applicant whose own list is full', async () => {
  const { farm } = await neighbourhood();
  const applicant = async (name: string): Promise<Guest> => {
    const guest = new Guest(farm.server, name);
    guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name });
    guest.send('manage_friend_cmd', 'C2S_FRIEND_OPERATION', { uid: user.uid, operationType: APPLY });
    await farm.run(0.2);
    return guest;
  };
  const carl = await applicant('carl');
  // The latest application comes first.
  const dora = await applicant('dora');
  farm.server.run(() => {
    for (let uid = 1; uid <= 100; uid++) dora.player.data('friends').bonds[uid] = { taken: 0, given: 0 };
  });
  void openFriends();
  await farm.run(1.5);
  dialog().switchTab(1);
  await farm.run(0.5);
  const { tabs, btn_allAgree } = dialog().panels[1] as AddFriendPanel;
  farm.stage.tap(tabs[1]!);
  await farm.run(0.2);
  farm.stage.tap(btn_allAgree);
  await farm.run(2);
  expect([...friends().requestInfos.keys()]).toEqual([dora.uid]);
  expect(friends().checkISFriend(carl.uid)).toBe(true);
});

test('disables the button "apply to all" after the last application was sent', async () => {
  const { farm } = await neighbourhood();
  const carl = new Guest(farm.server, 'carl');
  carl.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: 'carl' });
  void openFriends();
  await farm.run(1.5);
  dialog().switchTab(1);
  await farm.run(0.5);
  const { btn_allApply, btn_search, edit_name } = dialog().panels[1] as AddFriendPanel;
  const { disable } = btn_allApply.getComponent(Button)!;
  edit_name.string = 'carl';
  farm.stage.tap(btn_search);
  await farm.run(0.5);
  farm.stage.tap(shown('btn_send')[0]!);
  await farm.run(0.5);
  expect([disable, btn_allApply.getComponent(Button)!.disable]).toEqual([false, true]);
});

test('a gift whose reply was lost counts as given after the next tap', async () => {
  const { farm, ben } = await neighbourhood();
  void openFriends();
  await farm.run(1.5);
  farm.net.latency = 300;
  farm.stage.tap(shown('btn_give')[0]!);
  await farm.run(0.4);
  farm.net.frozen = true;
  await farm.run(21);
  farm.net.latency = 0;
  farm.net.frozen = false;
  await farm.reconnect();
  farm.stage.tap(shown('btn_give')[0]!);
  await farm.run(0.5);
  expect(friends().friendInfos.get(ben.uid)!.giveState).toBe(2);
  expect(friends().giveInfo[0]).toBe(friends().giveInfo[1]! - 1);
});

test('shows gifts and help that arrived while the player was disconnected', async () => {
  const { farm, ben } = await neighbourhood();
  farm.server.run(() => award(ben.player, [{ id: WHEAT, num: 100 }]));
  void openFriends();
  await farm.run(1.5);
  dialog().switchTab(2);
  void friends().commandAskForHelp(0, WHEAT);
  await farm.run(0.5);
  farm.server.connectionOf(user.uid!)!.close();
  const [id] = friends().helpInfoMap.keys();
  ben.send('manage_friend_cmd', 'C2S_HELP_FRIEND_OPERATION', { id, itemId: WHEAT, operationType: 2 });
  ben.send('manage_friend_cmd', 'C2S_FRIEND_GIVE_GIFT', { uid: user.uid });
  await farm.reconnect();
  await farm.run(2);
  expect(friends().friendInfos.get(ben.uid)!.giftState).toBe(1);
  const before = apc.manorPlayer!.warehouse.get(WHEAT).count;
  farm.stage.tap(shown('btn_get').at(-1)!);
  await farm.run(1);
  expect(apc.manorPlayer!.warehouse.get(WHEAT).count).toBeGreaterThan(before);
});

test('a visit offers a new application after the friend has ended the friendship', async () => {
  const { farm, ben, operate } = await neighbourhood();
  void openFriends();
  await farm.run(1.5);
  ui.close(dialog());
  await farm.run(0.5);
  operate(END);
  await farm.run(0.2);
  void visitFarm(ben.uid);
  await farm.run(3);
  const { accessFriendUI: bar } = ui.get(apc.ManorMapUI!)!;
  expect([bar.btn_addFriend.active, bar.btn_delFriend.active]).toEqual([true, false]);
});

/** Ben asks for wheat, and the player opens the request. */
async function openWish(bag: Record<number, number>) {
  const { farm, ben } = await neighbourhood(bag);
  ben.send('manage_friend_cmd', 'C2S_HELP_FRIEND_OPERATION', { id: ben.uid, itemId: WHEAT, operationType: 1 });
  void openFriends();
  await farm.run(1.5);
  dialog().switchTab(2);
  await farm.run(0.5);
  farm.stage.tap(shown('btn_help')[0]!);
  await farm.run(1);
  return { farm, ben, giving: ui.get(FriendHelpDialog)! };
}

test('a request for help that the player has seen has no red point', async () => {
  const { farm, ben } = await neighbourhood();
  void openFriends();
  await farm.run(1.5);
  dialog().switchTab(2);
  ben.send('manage_friend_cmd', 'C2S_HELP_FRIEND_OPERATION', { id: ben.uid, itemId: WHEAT, operationType: 1 });
  await farm.run(0.5);
  expect(friends().newHelpInfoRed).toBe(1);
  dialog().switchTab(0);
  await farm.run(0.5);
  expect(friends().newHelpInfoRed).toBe(0);
});

test('a jump to the fields for a missing item closes all dialogs', async () => {
  const { farm, giving } = await openWish({});
  farm.stage.tap(giving.btn_help);
  await farm.run(1);
  farm.stage.tap(shown('btn_go', ui.getDialogs().at(-1)!.node)[0]!);
  await farm.run(2);
  expect([ui.getDialogs(), ui.get(PlantView) !== null]).toEqual([[], true]);
});

test('a double tap gives the requested item or coupon only once', async () => {
  const { farm, ben, giving } = await openWish({ [COUPON]: 1 });
  farm.stage.tap(giving.btn_help);
  await farm.run(1);
  // The player has no wheat.
  expect(farm.stage.texts()).toContain('获取途径');
  ui.close(ui.getDialogs().at(-1)!);
  await farm.run(0.5);
  farm.stage.tap(giving.choices[1]!);
  farm.stage.tap(giving.btn_help);
  farm.stage.tap(giving.btn_help);
  await farm.run(1);
  expect(friends().helpCnt).toBe(1);
  expect(apc.manorPlayer!.warehouse.get(COUPON).count).toBe(0);
  expect(friends().helpInfoMap.size).toBe(0);
  expect(ben.last('manage_friend_cmd', 'S2C_HELP_PUSH_MESSAGE')).toMatchObject({ messageType: 2 });
});

test('removes a request that another friend has answered meanwhile', async () => {
  const { farm, ben, giving } = await openWish({ [WHEAT]: 50 });
  farm.server.run(() => (ben.player.data('help').wishes[0]!.by = 1));
  farm.stage.tap(giving.btn_help);
  await farm.run(1);
  expect(farm.stage.texts()).toContain('其他已经帮助了');
  expect(farm.stage.texts()).toContain('暂无好友求助');
  expect(ui.get(FriendHelpDialog)).toBeFalsy();
  expect(apc.manorPlayer!.warehouse.get(WHEAT).count).toBe(50);
});

test.each([
  [59, '刚刚'],
  [60, '1分钟前'],
  [3600, '1小时前'],
  [86_399, '23小时前'],
  [86_400, '1天前'],
])('formats an age of %i seconds as %s', (seconds, text) => {
  expect(new ManorPlayer().friend.secondTimestampTimeDHM(seconds)).toBe(text);
});

test('keeps only the latest news', () => {
  const model = new ManorPlayer().friend;
  const news = (uid: number, recordTime: number, manorLevel: number): FriendNewsRecord =>
    ({ uInfo: { uid, manorLevel }, type: 1, recordTime }) as FriendNewsRecord;
  model.refreshDynamicInfo([news(1, 10, 5), news(2, 30, 5), news(3, 20, 5), news(4, 20, 9)]);
  expect(model.limitDynamicData(2).map(({ uInfo }) => uInfo!.uid)).toEqual([2, 4]);
});

test('sorts friends by level or last login', () => {
  const friend = (uid: number, manorLevel: number, offTime: number) =>
    ({ uInfo: { uid, manorLevel, offTime } }) as FriendRecord;
  const all = [friend(1, 10, 0), friend(2, 10, 50), friend(3, 10, 90), friend(4, 12, 20), friend(5, 3, 0)];
  const uids = (order: typeof byLevel): number[] => all.toSorted(order).map(({ uInfo }) => uInfo!.uid);
  expect(uids(byLevel)).toEqual([4, 3, 2, 1, 5]);
  expect(uids(byLastLogin(({ uInfo }) => uInfo!.uid === 5))).toEqual([1, 5, 3, 2, 4]);
});

test('a visit shows the button to add or delete the friend as the friendship changes', async () => {
  const { farm, ben, operate } = await neighbourhood();
  void visitFarm(ben.uid);
  await farm.run(3);
  const { accessFriendUI: bar } = ui.get(apc.ManorMapUI!)!;
  const buttons = () => [bar.btn_addFriend.active, bar.btn_delFriend.active];
  expect(buttons()).toEqual([false, true]);
  operate(END);
  await farm.run(0.2);
  expect(buttons()).toEqual([true, false]);
  farm.stage.tap(bar.btn_addFriend);
  await farm.run(0.5);
  ben.send('manage_friend_cmd', 'C2S_FRIEND_OPERATION', { uid: user.uid!, operationType: ACCEPT });
  await farm.run(0.2);
  expect(buttons()).toEqual([false, true]);
});
