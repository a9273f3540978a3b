// What follows the end of a hand when the player comes back after an interruption: results, offers, the next hand.

import { expect, test, vi } from 'vitest';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { TipsDialog } from '#client/src/common/mod/TipsDialog.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import '#client/room/index.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import { GamePattern } from '#protocol/cards.ts';
import { HandOffer } from '#protocol/numbers.ts';
import { SteppedClock } from '../../../../server/clock.ts';
import type { FriendTable } from '../../../../server/friendRooms/FriendTable.ts';
import { give } from '../../../../server/purse.ts';
import { seasonAt } from '../../../../server/seasons/season.ts';
import { hasMissedEnd } from '../../../../server/tables/missed.ts';
import { LOSES, stack, tableOf } from '../../../../server/tables/testing.ts';
import { BounsAddDialog } from '../../activity/bouns/BounsAddDialog.ts';
import { BounsDialog } from '../../activity/bouns/BounsDialog.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { GameRankDialog } from '../../openRoom/records/GameRankDialog.ts';
import { GameRecordDialog } from '../../openRoom/records/GameRecordDialog.ts';
import { RoomControl } from '../main/RoomControl.ts';
import { closeResult, goNext } from '../result/nextGame.ts';
import { ResultPanelChange } from '../result/ResultPanelChange.ts';
import { ResultTitleScore } from '../result/title/ResultTitleScore.ts';
import { model } from '../tableinfo/RData.ts';
import {
  CHALLENGE,
  FRIENDS,
  INTERRUPTIONS,
  RESTART,
  type Interruption,
  seen,
  buttons,
  Table,
  type Play,
  readResult,
  VOTE,
  lose,
  comeTo,
} from './testing.ts';

/** Drops the connection when the server can't know whether the client received the end of the hand. */
async function disconnectAtTheEnd(): Promise<Table> {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  await table.until('S2C_END_GAME');
  net.down = true;
  net.cut();
  await table.run(4);
  expect(net.server.run(() => hasMissedEnd(net.server.player(uid)))).toBe(true);
  return table;
}

const watchAgain = (): void => {
  model.beginReplay();
  events.emit('S2C_PLAYBACK_INFO');
};

test.each<[string, Interruption, () => void]>([
  ['reads the result', 'a reconnect', () => {}],
  ['reads the result', RESTART, () => {}],
  ['has closed the result', 'a reconnect', closeResult],
  ['has closed the result', RESTART, closeResult],
  ['watches the hand again', 'a reconnect', watchAgain],
  ['watches the hand again', RESTART, watchAgain],
])('does not repeat the end of the hand to a player who %s, after %s', async (_, interruption, act) => {
  const table = await disconnectAtTheEnd();
  act();
  await table.run(0.5);
  const state = () => [
    ui.stage.getComponentsInChildren(ResultPanelChange),
    TabelState.getMainStatus(),
    model.isReplay,
    ['btn_startgame', 'btn_lookcard', 'btn_cancelRoom'].filter((name) => name in buttons()),
  ];
  const before = state();
  table.room.listen();
  table.room.net.down = false;
  await table.comeBack(interruption);
  await table.run(2);
  expect(state()).toEqual(before);
  expect(model.quitRoom).not.toHaveBeenCalled();
  expect(table.room.names).not.toContain('S2C_END_GAME');
});

test('requests the next hand after the reconnect when the player tapped for it offline', async () => {
  const table = await disconnectAtTheEnd();
  goNext();
  table.room.listen();
  table.room.net.down = false;
  await table.comeBack('a reconnect');
  expect([model.getNowCountInSeat(), 'btn_cancelRoom' in buttons()]).toEqual([1, true]);
  await table.until('S2C_START_GAME');
  expect(table.room.names).not.toContain('S2C_END_GAME');
});

test.each<[string, string, () => void]>([
  ['goes on', 'btn_next', () => {}],
  ['has closed the result and goes on', 'btn_startgame', closeResult],
])('shows the result of a missed hand to a player who %s as the connection drops', async (_, button, act) => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  net.server.run(() => give(net.server.player(uid), { beans: 1_000_000 }));
  await readResult(table);
  act();
  await table.run(0.5);
  net.latency = 200;
  table.stage.tap(buttons()[button]!);
  // The server has received the request, and its reply is on the way.
  await net.run(0.3);
  Object.assign(net, { frozen: true, latency: 0 });
  const missed = table.room.table;
  while (missed.state.phase !== 'after') await net.run(1);
  net.frozen = false;
  table.room.listen();
  while (!mainSocket.isOnline) await table.comeBack('a reconnect');
  await table.run(4);
  expect([table.room.names.includes('S2C_END_GAME'), TabelState.getMainStatus()]).toEqual([true, GameState.GameOver]);
  // Matchmaking has ended.
  expect(Object.keys(buttons())).not.toContain('node_matchTips');
});

test('requests one hand after the reconnect, however often the player tapped before', async () => {
  const table = await disconnectAtTheEnd();
  closeResult();
  const sent = vi.spyOn(apc.mainSocket!, 'encodeData');
  for (let i = 0; i < 5; i++) {
    await table.run(1.2);
    table.stage.tap(buttons().btn_startgame!);
  }
  table.room.net.down = false;
  await table.comeBack('a reconnect');
  await table.until('S2C_START_GAME');
  expect(sent.mock.calls.filter(([request]) => String(request).includes('MATCH'))).toHaveLength(1);
});

test.each([...INTERRUPTIONS, RESTART] as const)(
  'shows all friends and the ranking at the end of a series, after %s',
  async (interruption) => {
    const table = await Table.open(FRIENDS, 1);
    await table.until('S2C_END_GAME');
    await table.comeBack(interruption);
    await table.run(8);
    expect(Object.keys(seen()).filter((path) => /pre_playerItem.*lbl_name/.test(path))).toHaveLength(3);
    expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRecordDialog);
    ui.closeAs(GameRecordDialog);
    await table.run(2);
    expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  },
);

test('shows the ranking of a series again after a reconnect, until the player has closed it', async () => {
  const table = await Table.open(FRIENDS, 1);
  await table.until('S2C_END_GAME');
  for (const interruption of [null, 'a reconnect', 'a reconnect'] as const) {
    if (interruption) await table.comeBack(interruption);
    await table.run(6);
    ui.closeAs(GameRecordDialog);
    await table.run(2);
    expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  }
  ui.closeAs(GameRankDialog);
  for (const interruption of [null, 'a reconnect'] as const) {
    if (interruption) await table.comeBack(interruption);
    await table.run(4);
    expect([Object.keys(buttons()).includes('btn_prepare'), ui.getDialogs()]).toEqual([true, []]);
  }
});

/** A vote has ended the series, and the player reads the final ranking. */
async function readStanding(): Promise<Table> {
  const table = await Table.open(FRIENDS);
  await comeTo('between two hands')(table);
  void socketSend.voteCloseRoom(0);
  await table.run(3);
  expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  return table;
}

test('keeps the final ranking after a vote open during a reconnect', async () => {
  const table = await readStanding();
  await table.comeBack('a reconnect');
  await table.run(3);
  expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  expect(model.quitRoom).not.toHaveBeenCalled();
  ui.closeAs(GameRankDialog);
  await table.run(0.5);
  expect(model.quitRoom).toHaveBeenCalledOnce();
});

test('does not lead to the lobby when the session ends while the ranking is open', async () => {
  const table = await readStanding();
  for (const layer of [RoomControl, GameRankDialog]) {
    ui.closeAs(layer);
    await table.run(0.5);
  }
  expect(model.quitRoom).not.toHaveBeenCalled();
});

test('clears a missed hand of friends after a reconnect as a reload does', async () => {
  const table = await Table.open(FRIENDS);
  const { net, table: present } = table.room;
  await table.until('S2C_FIRST_OUTCARDS');
  while (table.room.advice?.kind !== 'play') await table.run(0.1);
  net.down = true;
  net.cut();
  while (present.state.phase === 'hand') await net.run(1);
  net.down = false;
  await table.comeBack('a reconnect');
  const shown = await table.look();
  await table.comeBack('a reload');
  expect(await table.look()).toEqual(shown);
});

test('shows nothing of a missed hand when the friends are already playing the next one', async () => {
  const table = await Table.open(FRIENDS);
  const { net } = table.room;
  const present = table.room.table as FriendTable;
  await table.until('S2C_FIRST_OUTCARDS');
  const [, friend] = roomClassics.helper.player.view!.comp_playerItem;
  model.Seat[1]!.handPoker.total = 2;
  friend!.updateAlertLight();
  expect(friend!.nd_alertLight.active).toBe(true);
  net.down = true;
  net.cut();
  while (present.state.phase === 'hand') await net.run(1);
  net.server.run(() => present['start']()); // the other friends start without this player
  net.down = false;
  await table.comeBack('a reconnect');
  expect(model.curPlayCount).toBe(1);
  expect(model.Seat[1]!.handPoker.total).toBe(17);
  expect(friend!.nd_alertLight.active).toBe(false);
  await table.run(1);
  expect(Object.keys(buttons())).not.toContain('btn_prepare');
});

test.each([
  ['btn_multipleGet', 2],
  ['btn_normalGet', 1],
])('keeps the prizes of a new title after a reload: %s grants them %i times, and no more', async (button, times) => {
  const table = await Table.open(10);
  const beans = () => table.room.net.server.run(() => table.room.net.server.player(table.room.uid).data('purse').beans);
  await comeTo('new title')(table);
  const before = beans();
  await table.comeBack('a reload');
  await table.run(8);
  table.stage.tap(buttons()[button]!);
  await table.run(5);
  expect(beans() - before).toBe((times - 1) * 125_000);
  await table.comeBack('a reload');
  await table.run(8);
  expect(buttons()).not.toHaveProperty(button);
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
});

test.each<[string, Interruption, Play]>([
  ['a repeated result', 'a reload', () => Promise.resolve()],
  [
    'a returned score',
    'a reconnect',
    async () => void ui.stage.getComponentsInChildren(ResultTitleScore)[0]!.getBackScore(),
  ],
])('keeps the title of the new season after %s from the old one', async (_, interruption, act) => {
  const { end } = seasonAt(new SteppedClock().now());
  const table = await Table.open(10, 12, new SteppedClock(end - 4 * 60_000));
  const { net, uid } = table.room;
  const title = () => net.server.run(() => ({ ...net.server.player(uid).data('title') }));
  net.server.run(() => Object.assign(net.server.player(uid).data('title'), { level: 20, imprint: 2, best: 20 }));
  await lose()(table);
  net.clock.advance(end - net.clock.now());
  await table.comeBack(interruption);
  await table.run(8);
  const before = title();
  await act(table);
  await table.run(5);
  const { level, imprint } = title();
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
  expect([user.titleLevel, user.titlePrint, before.level]).toEqual([level, imprint, level]);
  expect(level).toBeLessThan(20);
});

test('does not show a closed result again', async () => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  await readResult(table);
  closeResult();
  await table.run(1);
  expect(net.server.run(() => hasMissedEnd(net.server.player(uid)))).toBe(false);
});

test('offers to return large losses for free once, and again after a reload until the player has answered', async () => {
  const table = await Table.open(10);
  await lose(30_000)(table);
  const questions = () => ui.getDialogs().map(({ node }) => node.name);
  expect(questions()).toEqual(['bounsDialog']);
  await table.comeBack('a reload');
  await table.run(8);
  expect(questions()).toEqual(['bounsDialog']);
  table.stage.tap(buttons().btn_close!);
  await table.run(5);
  await table.comeBack('a reload');
  await table.run(8);
  expect(questions()).toEqual([]);
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
});

test('does not offer a second look at the bottom cards after a reload in the challenge', async () => {
  const table = await Table.open(CHALLENGE);
  await readResult(table);
  const offered = [];
  for (let i = 0; i < 2; i++) {
    offered.push('btn_func' in buttons());
    await table.room.net.wait(socketSend.getProp(HandOffer.BottomCards, model.gametype));
    await table.comeBack('a reload');
    await table.run(8);
  }
  expect(offered).toEqual([true, false]);
});

test('ends all offers of the lost beans when a pack that was paid on an earlier page arrives', async () => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  await lose(30_000)(table);
  await table.comeBack('a reload');
  await table.run(8);
  expect(ui.getDialogs().map(({ node }) => node.name)).toEqual(['bounsDialog']);
  net.server.run(() => {
    const player = net.server.player(uid);
    net.server.catalogue.get(3200)!.deliver(player, undefined, player.data('payOne').losses[0]);
  });
  await table.run(5);
  expect(ui.getDialogs().map(({ node }) => node.name)).toEqual([]);
  expect(model.resultInfo.propType).toBe(HandOffer.Draw);
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
});

test('returns beans earned with a video when the page reloads before the player has decided on sharing', async () => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  stack(net.server, GamePattern.CLASSIC, LOSES);
  const beans = () => net.server.run(() => net.server.player(uid).data('purse').beans);
  await readResult(table);
  const before = beans();
  const lost = net.server.run(() => net.server.player(uid).data('offer').amount);
  void ui.waitsOpen(BounsAddDialog, { orgFun: () => {} });
  await table.run(1);
  await table.comeBack('a reload');
  await table.run(8);
  expect([lost > 0, beans() - before]).toEqual([true, lost]);
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
  await table.comeBack('a reload');
  await table.run(8);
  expect(beans() - before).toBe(lost);
});

test('returns beans earned with a video after a reload when they were claimed without a connection', async () => {
  vi.spyOn(AdExtensions, 'showVideo').mockImplementation((_, { listener } = {}) => listener?.onFinish?.(true, 0));
  const table = await Table.open(10);
  const { net, uid } = table.room;
  const beans = () => net.server.run(() => net.server.player(uid).data('purse').beans);
  await lose()(table);
  const before = beans();
  const lost = net.server.run(() => net.server.player(uid).data('offer').amount);
  table.stage.tap(ui.get(BounsDialog)!.btn_get);
  await table.run(1);
  net.down = true;
  net.cut();
  table.stage.tap(ui.get(BounsAddDialog)!.btn_close);
  await table.run(25);
  expect(beans()).toBe(before);
  net.down = false;
  await table.comeBack('a reload');
  await table.run(8);
  expect([lost > 0, beans() - before]).toEqual([true, lost]);
});

test('returns the lost beans after a video, even if the player starts the next hand before the reply', async () => {
  vi.spyOn(AdExtensions, 'showVideo').mockImplementation((_, { listener } = {}) => listener?.onFinish?.(true, 0));
  const table = await Table.open(10);
  const { net, uid } = table.room;
  const player = () => net.server.player(uid);
  const beans = () => net.server.run(() => player().data('purse').beans);
  net.server.run(() => Object.assign(player().data('title'), { level: 5, imprint: 1, score: 30 }));
  await lose(3_000_000)(table);
  const before = beans();
  const { amount, title } = net.server.run(() => player().data('offer'));
  net.latency = 2000;
  table.stage.tap(buttons().btn_getprop!);
  await net.run(0.3);
  table.stage.tap(buttons().btn_next!);
  await net.run(8);
  expect([title !== null, table.room.table.state.phase, beans() - before]).toEqual([true, 'hand', amount]);
});

test('keeps the next hand uncovered when the player closes the offer and goes on before a slow reply', async () => {
  vi.spyOn(AdExtensions, 'showVideo').mockImplementation((_, { listener } = {}) => listener?.onFinish?.(true, 0));
  const table = await Table.open(10);
  await lose()(table);
  model.bounsReward.reward.mReward = 0;
  const { btn_get, btn_close } = ui.get(BounsDialog)!;
  table.room.net.latency = 1500;
  table.stage.tap(btn_get);
  await table.run(0.3);
  table.stage.tap(btn_close);
  await table.run(0.3);
  table.stage.tap(buttons().btn_next!);
  await table.run(8);
  expect(table.room.names).toContain('S2C_ADD_REWARD');
  expect([table.room.table.state.phase, ui.stage.getComponentsInChildren(ResultPanelChange)]).toEqual(['hand', []]);
});

test.each([2000, 3200])('lets a player leave who cancels matchmaking after %i ms without a reply', async (wait) => {
  const table = await Table.open(10);
  const { net } = table.room;
  vi.mocked(model.quitRoom).mockRestore();
  const leaving = vi.spyOn(model, 'toHall').mockReturnValue(new Promise(() => {})); // the lobby loads
  await readResult(table);
  net.latency = 3300;
  table.stage.tap(buttons().btn_next!);
  await table.run(0.1);
  net.latency = 20;
  await table.run(wait / 2000); // screen and network advance in turns
  table.stage.tap(buttons().btn_cancelRoom!);
  await table.run(4);
  expect([leaving.mock.calls.length, tableOf(net.server, table.room.uid)]).toEqual([1, undefined]);
});

test('continues the round with a bought heart, whatever the player taps before a slow reply', async () => {
  const table = await Table.open(CHALLENGE);
  const { net, uid } = table.room;
  const player = () => net.server.player(uid);
  net.server.run(() => give(player(), { diamonds: 100 }));
  await comeTo('the last heart')(table);
  ui.closeAs(UIDialog);
  await table.run(1);
  for (const button of ['btn_know', 'btn_revive']) {
    if (button in buttons()) table.stage.tap(buttons()[button]!);
    await table.run(1);
  }
  net.latency = 1500;
  const { btn_common_sure, btn_close } = ui.get(TipsDialog)!;
  table.stage.tap(btn_common_sure);
  await table.run(0.3);
  table.stage.tap(btn_close);
  await table.run(0.3);
  table.stage.tap(buttons().btn_nextgame!);
  await table.run(5);
  expect(net.server.run(() => player().data('challenge').round)).toMatchObject({ hearts: 1, revives: 1 });
});

test.each<[string, Play]>([
  ['play', (table) => table.until('S2C_FIRST_OUTCARDS')],
  ['are asked whether to end the series', comeTo('end the series')],
])('asks friends who %s to get ready again after a server restart', async (_, come) => {
  const table = await Table.open(FRIENDS);
  await come(table);
  await table.comeBack(RESTART);
  const seen = await table.look();
  expect(Object.values(seen).join()).toContain('准备 at');
  expect(Object.keys(seen).filter((path) => VOTE.test(path))).toEqual([]);
});
