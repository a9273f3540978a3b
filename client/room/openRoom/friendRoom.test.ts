// A friend room from its creation to its second series, against the real server.

import { expect, onTestFinished, test, vi } from 'vitest';
import { engine, type Node, SpriteAtlas } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { openGame } from '#client/framework/testing.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass } from '#client/framework/ui/UILayer.ts';
import { Friend_OpenRoomDialog } from '#client/hall/openRoom/Friend_OpenRoomDialog.ts';
import { RoomControl } from '#client/room/main/main/RoomControl.ts';
import '#client/room/index.ts';
import { model } from '#client/room/main/tableinfo/RData.ts';
import { TestRoom } from '#client/room/testing.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { HallSystem } from '#client/src/system/HallSystem.ts';
import { RoomSystem } from '#client/src/system/RoomSystem.ts';
import { RoomState, Scene } from '#protocol/numbers.ts';
import type { FriendTable } from '../../../server/friendRooms/FriendTable.ts';
import { Guest } from '../../../server/guest.ts';
import { roomClassics } from '../newMain/core/RoomClassics.ts';
import { CheerDialog } from './cheer/CheerDialog.ts';
import { DissoluRoomDialog } from './dissolu/DissoluRoomDialog.ts';
import { GameRankDialog } from './records/GameRankDialog.ts';
import { GameRecordDialog } from './records/GameRecordDialog.ts';

const seek = (node: Node, name: string): Node | null =>
  node.name === name || node.label?.string === name
    ? node
    : node.children.reduce<Node | null>((found, child) => found ?? (child.active ? seek(child, name) : null), null);

/** Opens a friend room with these rules. The player is alone in it. */
async function openRoom(...choices: string[]) {
  const stage = await openGame();
  const loading = res.load(R.common.intoRes(SpriteAtlas, 'poker/Poker'));
  await stage.run(0.1);
  model.pokerAtlas = (await loading).value!;
  const room = await TestRoom.lobby();
  const run = async (seconds: number): Promise<void> => {
    for (let left = seconds; left > 0.01; left -= 0.1) {
      await room.net.run(0.1);
      await stage.run(0.1);
    }
  };
  const tap = (name: string): void => stage.tap(seek(ui.getDialogs().at(-1)?.node ?? ui.stage, name)!);
  const open = async (layer: LayerClass, extra?: object): Promise<void> => {
    const opening = ui.open(layer, extra);
    await run(0.5);
    await opening;
    await run(0.5);
  };
  await open(Friend_OpenRoomDialog);
  for (const choice of [...choices, 'openRoom_btn']) tap(choice);
  await run(0.5);
  ui.closeAllDialog();
  game.SCENE = Scene.Room;
  await open(RoomControl);
  return { room, run, tap, open };
}

test('plays a friend room with bots from its creation to its second series', async () => {
  const { room, run, tap, open } = await openRoom('64倍', '不能3带2', '记牌器');
  vi.spyOn(model, 'quitRoom').mockResolvedValue();
  const { number, terms } = room.table as FriendTable;
  expect([number, terms.topMultiple, terms.recordCard]).toEqual([Number(user.verifyCode), 64, 1]);
  expect(seek(ui.stage, 'lbl_bombRules')!.label!.string).toContain('底分2倍  不能3带2');

  for (const series of [1, 2]) {
    model.multipleInfo.bottomMultiple = 4; // left over from the last hand
    if (series === 1) {
      tap('btn_prepare');
      await run(0.2);
      tap('btn_prepare'); // the second tap of a double tap
    } else tap('gameAgain_btn');
    // Dialogs that the player has opened while waiting do not cover the hand.
    if (series === 1) {
      await open(CheerDialog, { zhuweiInfo: { sw: 1, itemList: [{ id: 3, price: 0, buyCount: 10 }] } });
      tap('btn_free');
      await run(0.3);
      await open(Friend_OpenRoomDialog);
    }
    await room.follow('S2C_START_GAME', () => engine.step(0.1));
    await run(1);
    expect(ui.getDialogs()).toEqual([]);
    expect(model.getSelfUserInfo()!.cheer).toBe(3); // although the deal has cut the animation short
    expect(model.gameSession.roomResult).toEqual([]);
    expect(model.multipleInfo.bottomMultiple).toBe(0);
    await room.follow('S2C_END_GAME', () => engine.step(0.1));
    await run(8);
    await room.reconnect(); // as after a look at another tab
    await run(6);
    expect(ui.getDialogs()).toEqual([expect.any(GameRecordDialog)]);
    tap('btn_close');
    await run(1);
    const ranking = ui.getDialogs().at(-1) as GameRankDialog;
    expect(ranking).toBeInstanceOf(GameRankDialog);
    const places = ranking.gameRanks.filter(({ active }) => active);
    const scores = places.map((row) => parseInt(row.getChildByName('cumulative_score_label')!.label!.string));
    expect(scores).toEqual(model.gameSession.endSeat.map(({ score }) => score).toSorted((a, b) => b - a));
  }

  const players = roomClassics.helper.player.view!.comp_playerItem;
  expect(players.map(({ nd_layer_noble }) => nd_layer_noble.active)).toEqual([true, true, true]);

  tap('btn_close');
  await run(1);
  await room.reconnect(); // a ranking that was read does not open again
  await run(6);
  expect(ui.getDialogs()).toEqual([]);
  tap('退出'); // the room would stay open for friends
  await run(1);
  expect(model.quitRoom).toHaveBeenCalledTimes(1);

  // The friends have voted to stop just as a hand has ended.
  events.emit('S2C_END_GAME', true);
  model.ErrCode = 0;
  model.voteData.retcode = 0;
  events.emit('S2C_QUITROOM');
  await run(3);
  expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  expect(model.quitRoom).toHaveBeenCalledTimes(1);
  tap('btn_close');
  await run(1);
  expect(model.quitRoom).toHaveBeenCalledTimes(2);
});

test('deals the next hand to a player whose device slept over the end of the last one', async () => {
  const { room, run, tap } = await openRoom('12局');
  tap('btn_prepare');
  await room.follow('S2C_END_GAME', () => engine.step(0.1));
  room.net.server.run(() => (room.table as FriendTable)['start']()); // the other friends start without this player
  await run(6);
  expect(ui.getDialogs()).toEqual([]);
  expect(model.getSelfSeat()!.handPoker.poker).toHaveLength(17);
});

test('shows a friend who joins right after a hand by name, and nobody as ready', async () => {
  const { room, run, tap } = await openRoom('12局');
  tap('btn_prepare');
  await room.follow('S2C_END_GAME', () => engine.step(0.1));
  const friend = new Guest(room.net.server, 'ben');
  friend.send('nuvoRoom', 'C2S_ENTER_ROOM', { verifyCode: Number(user.verifyCode), gameType: 100 });
  await run(0.5);
  const seats = roomClassics.helper.player.view!.comp_playerItem;
  expect(seats.map(({ lbl_name }) => lbl_name.string)).toContain('ben');
  expect(model.Seat.map(({ userInfo }) => userInfo.prepare)).not.toContain(true);
});

test.each([
  ['the owner closes the room', true],
  ['the others are ready, but the guest is not', false],
])('tells a guest why the room is left, and offers to follow the friends: %s', async (_, isClosed) => {
  const { net } = await TestRoom.lobby();
  const owner = new Guest(net.server, 'ben');
  owner.send('roomCard', 'C2S_CREATE_ROOM', { gameType: 100, pCount: 1, multiple: 1, topMultiple: 0, callDZMode: 0 });
  const { verifyCode } = owner.last('nuvoRoom', 'S2C_CREATE_ROOM_RESULT')!;
  user.verifyCode = verifyCode;
  void socketSend.friendEnterRoom(verifyCode);
  await net.run(1);
  const told = vi.spyOn(toast, 'show');
  const ask = vi.spyOn(tipsUI, 'askLater').mockReturnValue();
  vi.spyOn(model, 'quitRoom').mockResolvedValue();
  events.once('S2C_QUITROOM', () => void model.leaveFriends(), model);
  if (isClosed) owner.send('nuvoRoom', 'C2S_CLOSE_ROOM', {});
  else owner.send('common', 'C2S_VIZ_PREPARE', { type: 1, gameType: 100 });
  for (let seconds = 0; seconds < 90; seconds++) {
    owner.send('qecom', 'C2S_SysHeartBeat', {});
    await net.run(1);
  }
  expect(told.mock.calls).toEqual(isClosed ? [['房主已解散房间']] : []);
  expect(ask).toHaveBeenCalledTimes(isClosed ? 0 : 1);
  if (isClosed) return;
  owner.forget();
  void ask.mock.calls[0]![1]();
  await net.run(1);
  expect(owner.last('roomCard', 'S2C_SOMEONE_ENTERROOM')).toMatchObject({ uid: user.uid });
});

test.each([
  ['the connection drops', 0.2],
  ['the reply takes too long', 2.5],
])('does not ask a player who has left whether to follow the friends: %s', async (_, latency) => {
  const { room, run } = await openRoom('12局');
  const { net } = room;
  const ask = vi.spyOn(tipsUI, 'askLater').mockReturnValue();
  const quit = vi.spyOn(model, 'quitRoom').mockImplementation(async () => void (game.SCENE = Scene.Lobby));
  net.latency = latency * 1000;
  void model.quitRoomFormQuitType(0);
  // The server has received the request, and its reply is on the way.
  await net.run(latency + 0.05);
  if (latency < 1) net.cut();
  await run(10);
  expect([quit.mock.calls.length, ask.mock.calls.length]).toEqual([1, 0]);
});

test("follows a friend's link only when the table that the player leaves has closed", async () => {
  const { run } = await openRoom('12局');
  const rooms = RoomSystem.getIns();
  rooms.viewType = RoomControl;
  vi.spyOn(HallSystem, 'getIns').mockReturnValue({ openView: async () => ({}) } as never);
  const canOpen: boolean[] = [];
  vi.spyOn(socketSend, 'friendEnterRoom').mockImplementation(async () => {
    canOpen.push(!ui.isTaken(RoomControl));
    return null;
  });
  game.VERIFYCODE = '100001';
  onTestFinished(() => void (game.VERIFYCODE = null));
  await model.toHall();
  await run(0.2);
  expect(canOpen).toEqual([true]);
});

test('asks a returning player only once whether to follow the friends, although two events report that they began', async () => {
  const { run } = await openRoom('12局');
  const ask = vi.spyOn(tipsUI, 'askLater').mockReturnValue();
  // The lobby loads slowly.
  vi.spyOn(model, 'quitRoom').mockImplementation(async () => {
    await sleep(5000);
    game.SCENE = Scene.Lobby;
  });
  events.emit('S2C_QUITROOM');
  await run(1);
  game.STATE = 0;
  events.emit('S2C_ROOM_ID', { rid: 0, state: 0 });
  await run(5);
  expect(ask).toHaveBeenCalledTimes(1);
});

test('asks a player whether to follow the friends when they have begun another series meanwhile', async () => {
  const { room, run, tap } = await openRoom('12局');
  tap('btn_prepare');
  await room.follow('S2C_START_GAME', () => engine.step(0.1));
  const ask = vi.spyOn(tipsUI, 'askLater').mockReturnValue();
  vi.spyOn(model, 'quitRoom').mockImplementation(async () => void (game.SCENE = Scene.Lobby));
  game.STATE = RoomState.None;
  events.emit('S2C_ROOM_ID', { rid: Number(user.verifyCode), state: RoomState.None });
  await run(1);
  expect(ask).toHaveBeenCalledOnce();
});

test('ignores a tap meant for a card when the vote to end the room opens during a hand', async () => {
  const stage = await openGame();
  await TestRoom.lobby();
  const vote = vi.spyOn(socketSend, 'voteCloseRoom').mockResolvedValue(null as never);
  Object.assign(model.voteData, { isVote: true });
  const opening = ui.open(DissoluRoomDialog);
  await stage.run(0.2);
  const { btn_sure } = (await opening) as DissoluRoomDialog;
  for (const more of [0, 0.4]) {
    await stage.run(more);
    stage.tap(btn_sure);
  }
  expect(vote).not.toHaveBeenCalled();
  await stage.run(0.6);
  stage.tap(btn_sure);
  expect(vote).toHaveBeenCalledExactlyOnceWith(1);
});
