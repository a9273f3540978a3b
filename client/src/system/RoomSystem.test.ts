import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { model } from '#client/room/main/tableinfo/RData.ts';
import { TestRoom } from '#client/room/testing.ts';
import '#client/room/main/main/RoomControl.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { ModData } from '../common/mod/LobbyState.ts';
import { tipsUI } from '../common/mod/TipsDialog.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';
import { mainSocket } from '../net/websocket/TovrakSocketClient.ts';
import { type RoomRequest, RoomSystem } from './RoomSystem.ts';

let room: TestRoom;
let system: RoomSystem;
/** How often the card room was opened. */
let opened = 0;
/** A load that is still pending. */
let loading: Promise<void> | null = null;
/** How many loads will fail. */
let failures = 0;

beforeEach(async () => {
  room = await TestRoom.lobby();
  ModData.matchInfoObj = [];
  system = new RoomSystem();
  system.onStart();
  onTestFinished(() => system.onDestroy());
  opened = 0;
  loading = null;
  failures = 0;
  vi.spyOn(system.retainer, 'load').mockImplementation((async () => {
    await loading;
    return { ok: failures-- <= 0, value: {} };
  }) as never);
  vi.spyOn(system, 'openView').mockImplementation(async () => {
    opened++;
    game.SCENE = Scene.Room;
    return {} as never;
  });
  vi.spyOn(toast, 'show');
});

const ask = (request: Partial<RoomRequest> = {}): void =>
  events.emit('PREPARE_TO_ROOM', { gameType: 10, isFast: false, ...request });
const answers = (): number => room.names.filter((name) => name === 'S2C_ENTER_MATCH').length;

test('opens a table after a tap and ignores a second tap meanwhile', async () => {
  const finishCallback = vi.fn();
  ask({ finishCallback });
  ask({ gameType: 20 });
  await room.net.run(0.2);
  expect([opened, answers(), model.gametype]).toEqual([1, 1, 10]);
  expect(finishCallback).toHaveBeenCalledOnce();
  ask({ gameType: 20 });
  await room.net.run(0.2);
  expect(answers()).toBe(1);
});

test("doesn't add its listeners twice after a second login", () => {
  system.onStart();
  events.emit('NO_MONEY_CREATE_ROOM');
  expect(toast.show).toHaveBeenCalledTimes(1);
});

test('reports a timeout, and accepts the next tap', async () => {
  room.net.frozen = true;
  ask();
  await room.net.run(2);
  ask();
  await room.net.run(2);
  expect(toast.show).toHaveBeenCalledExactlyOnceWith('网络异常，请重新发起匹配');
  room.net.frozen = false;
  await room.net.run(6);
  ask();
  await room.net.run(0.3);
  expect(opened).toBe(1);
});

test('requests no match if the player returns to the login while the room loads', async () => {
  let arrive = (): void => {};
  loading = new Promise((resolve) => (arrive = resolve));
  ask();
  await room.net.run(1);
  game.SCENE = Scene.Login;
  arrive();
  await room.net.run(1);
  expect([answers(), room.table]).toEqual([0, undefined]);
});

test('sends the right request for each kind of room', async () => {
  const { sendSync } = mainSocket;
  const sent: string[] = [];
  vi.spyOn(mainSocket, 'sendSync').mockImplementation((request, ...rest) => {
    sent.push([request[1], JSON.stringify(rest[0])].join(' '));
    return (sendSync as Function).call(mainSocket, request, ...rest);
  });
  for (const request of [
    { gameType: 5, isFast: true },
    { gameType: 1 },
    { gameType: 12, isPower: true },
    { gameType: 23 },
  ]) {
    game.SCENE = Scene.Lobby;
    ask(request);
    await room.net.run(5);
  }
  expect(sent.filter((line) => !line.includes('HeartBeat') && !line.includes('Login'))).toEqual([
    'C2S_QUICK_START {"type":5,"changeRoom":0}',
    'C2S_RANK_MATCH null',
    'C2S_EY_MATCH_REQUEST {"gameType":12}',
    'C2S_MATCH {"type":23,"isAuto":0}',
  ]);
});

test.each([
  [1, '当前处于休赛期!\n去其他模式开始下一局吧!'],
  [2, '您的游戏豆不足'],
  [8, '当前处于停服状态，无法继续游戏'],
  [12, '进入失败，今日输赢已上限'],
])('shows why a match was refused and keeps the lobby open: error %i', async (errCode, text) => {
  const { server } = room.net;
  server.run(() => server.player(room.uid).push('common', 'S2C_ENTER_MATCH', { errCode, gameType: 10 }));
  await room.net.run(0.5);
  expect(toast.show).toHaveBeenCalledWith(text);
  expect([opened, model.Seat]).toEqual([0, []]);
});

test('offers the right level to a player with too many beans', async () => {
  apc.ModData.matchInfoObj = [];
  const show = vi.spyOn(tipsUI, 'show').mockImplementation(() => {});
  const refusal = { errCode: 7, gameType: 13, isEyMode: 0 } as Message<'common', 'S2C_ENTER_MATCH'>;
  events.emit('S2C_ENTER_MATCH', refusal, 13);
  expect(show.mock.lastCall![0].txt).toBe('您的游戏豆已超过当前场次上限');
  void show.mock.lastCall![0].sureCb!();
  await room.net.run(0.2);
  expect(model.gametype).toBe(13);
});

test('frees the seat of a player who quits before the hand starts', async () => {
  ask();
  await room.net.run(0.2);
  expect(room.table).toBeDefined();
  const left = model.quitRoomFormQuitType(1);
  expect(model.blcokEventQuitRoom).toBe(true);
  await room.net.wait(left);
  expect([room.table, model.blcokEventQuitRoom, model.isNextGame]).toEqual([undefined, false, 0]);
});

test("doesn't let the player leave during a hand", async () => {
  ask();
  await room.until('S2C_START_GAME');
  expect(await room.net.wait(model.quitRoomFormQuitType(0))).toBe(false);
  expect(toast.show).toHaveBeenCalledWith('正在游戏中，无法退出房间');
  expect(room.table).toBeDefined();
});

test.each([
  [0, 0, 1, undefined],
  [1, 0, 0, '房间不存在'],
  [0, 1, 0, undefined],
])('handles the answer %i for a friend room in scene %i', async (errCode, scene, rooms, text) => {
  game.SCENE = scene;
  game.VERIFYCODE = '100001';
  events.emit('S2C_ENTER_ROOMCARD', errCode);
  await room.net.run(0.2);
  expect([opened, game.VERIFYCODE]).toEqual([rooms, scene === 1 ? '100001' : null]);
  if (text) expect(toast.show).toHaveBeenCalledWith(text);
});

test.each([
  ['follows an invitation if the series has not begun', false, [['100001']], 0],
  ['keeps the seat if the series has begun', true, [], 1],
])('with a seat in a friend room: %s', async (_, isStart, asked, rooms) => {
  const enter = vi.spyOn(socketSend, 'friendEnterRoom').mockResolvedValue(null);
  Object.assign(game, { SCENE: Scene.Login, VERIFYCODE: '100001' });
  loginData.roomIdInfo = { rid: 100_002, state: 1 };
  model.isStart = isStart;
  events.emit('S2C_ENTER_ROOMCARD', 0);
  await room.net.run(0.2);
  expect([enter.mock.calls.map(([number]) => [String(number)]), opened]).toEqual([asked, rooms]);
});

test('returns to the seat in the old friend room if the new one is full, and to the lobby if the old one has closed', async () => {
  const enter = vi.spyOn(socketSend, 'friendEnterRoom').mockResolvedValue(null);
  const open = vi.spyOn(ui, 'waitsOpen').mockResolvedValue(null);
  Object.assign(game, { SCENE: Scene.Login, VERIFYCODE: '100001' });
  loginData.roomIdInfo = { rid: 100_002, state: 1 };
  model.isStart = false;
  for (const errCode of [0, 2]) events.emit('S2C_ENTER_ROOMCARD', errCode);
  expect(enter.mock.calls).toEqual([[100_001], [100_002]]);
  expect(open).not.toHaveBeenCalled();
  events.emit('S2C_ENTER_ROOMCARD', 1);
  expect([enter.mock.calls.length, open.mock.calls.length]).toEqual([2, 1]);
});

test('retries until the card pictures are loaded before it returns to a running hand', async () => {
  failures = 2;
  await room.net.wait(system.directToRoom({ pattern: 1, txt: '登录进入牌局' }));
  expect(opened).toBe(1);
  expect(toast.show).toHaveBeenCalledTimes(2);
});

test('leaves a friend room that closes while it is loading', async () => {
  let arrive = (): void => {};
  loading = new Promise((resolve) => (arrive = resolve));
  events.emit('S2C_ENTER_ROOMCARD', 0);
  events.emit('S2C_QUITROOM');
  const leave = vi.fn();
  events.on('S2C_QUITROOM', leave, room);
  onTestFinished(() => events.offThisArg(room));
  arrive();
  await room.net.run(1);
  expect([opened, leave.mock.calls.length]).toEqual([1, 1]);
});

test('stays at the login screen if the session ends while a friend room loads', async () => {
  let arrive = (): void => {};
  loading = new Promise((resolve) => (arrive = resolve));
  events.emit('S2C_ENTER_ROOMCARD', 0);
  loginData.isBackToLogin = true;
  onTestFinished(() => void (loginData.isBackToLogin = false));
  arrive();
  await room.net.run(1);
  expect(opened).toBe(0);
});

test('closes the friend room after a majority vote', () => {
  model.voteData.retcode = 0;
  events.emit('S2C_VOTE_CLOSE_ROOM_RESULT');
  expect(model.ErrCode).toBe(0);
  expect(toast.show).toHaveBeenCalledWith('超过半数人员同意解散房间');
});
