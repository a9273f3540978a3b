import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { game, GameData } from '#client/core/data/GameData.ts';
import { user, WxUserData } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { patternOf } from '#protocol/cards.ts';
import { RoomState } from '#protocol/numbers.ts';
import '#client/room/index.ts';
import { say } from '../../../server/messages.ts';
import Dot from '../framework/dot/Dot.ts';
import { ErrorReport } from '../framework/report/ErrorReport.ts';
import { login } from '../framework/sdk/login/login-entry.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import { TestNet } from '../net/testing.ts';
import { socketR } from '../net/websocket/socketR.ts';
import { mainSocket } from '../net/websocket/TovrakSocketClient.ts';
import './backToLogin.ts';
import { BootTask } from './BootTask.ts';
import { applyLaunchQuery } from './launchQuery.ts';
import { type SceneDecision, ServerLogin } from './serverLogin.ts';

const quiet = (): void => {
  for (const level of ['log', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
};

test('runs a task once, and again after a reset, which drops the earlier run', async () => {
  quiet();
  const finish: ((result: number) => void)[] = [];
  const signals: AbortSignal[] = [];
  const task = new BootTask<number>('task').set((mark, signal) => {
    mark();
    signals.push(signal);
    return new Promise((resolve) => finish.push(resolve));
  });
  expect(task.start()).toBe(task.start());
  const settled = vi.fn();
  void task.then(settled);
  task.reset();
  const second = task.start();
  finish[0]!(1);
  finish[1]!(2);
  expect([await second, await task, task.data]).toEqual([2, 2, 2]);
  expect(settled).not.toHaveBeenCalled();
  expect(signals.map(({ aborted }) => aborted)).toEqual([true, false]);
});

test('passes an error to all waiting tasks and logs it once', async () => {
  quiet();
  const broken = new BootTask('broken').set(async () => {
    throw new Error('no table');
  });
  const next = new BootTask('next').set(async () => {
    await broken;
  });
  void broken.start();
  await expect(next.start()).rejects.toThrow('no table');
  expect(console.error).toHaveBeenCalledTimes(1);
});

test.each([
  [12, 1],
  [105, 10],
  [300, 30],
  [1201, 100],
])('maps game type %i to pattern %i', (gameType, pattern) => expect(patternOf(gameType)).toBe(pattern));

describe('login to the game server', () => {
  let net: TestNet;
  let abort: AbortController;
  let decided: SceneDecision[];
  /** State of the player's table as the server reports it; null: no report. */
  let state: number | null;

  beforeEach(async () => {
    net = new TestNet();
    vi.spyOn(Dot, 'pickDot').mockResolvedValue();
    loginData.createPcc();
    socketR.createPcc();
    mainSocket.createPcc('nuvocom', 'S2C_ROOM_ID', ({ data }) => {
      if (state !== null) events.emit('S2C_ROOM_ID', { ...data, state });
    });
    state = 0;
    decided = [];
    abort = new AbortController();
    await net.wait(login.ins.phpLogin({ connect: 0 }));
  });
  afterEach(() => abort.abort());

  const run = (): void => void new ServerLogin(abort.signal).run().then((decision) => decided.push(decision));
  const enterMatch = (gameType: number): void => events.emit('S2C_ENTER_MATCH', {} as never, gameType);

  test('leads to the lobby, or to a friend room if the player followed a link', async () => {
    run();
    await net.run(1);
    expect(decided).toEqual([{ type: 'hall' }]);
    expect([user.grade.grade, loginData.userInfo?.coin]).toEqual([1, 50_000]);
    game.VERIFYCODE = '123456';
    run();
    await net.run(1);
    expect(decided[1]).toEqual({ type: 'friend' });
  });

  test('completes even if all messages arrive before the reply to the login', async () => {
    const connect = mainSocket.connect.bind(mainSocket);
    vi.spyOn(mainSocket, 'connect').mockImplementation(async () => {
      const result = await connect();
      await new Promise((heard) => setTimeout(heard, 500));
      return result;
    });
    run();
    await net.run(1);
    expect(decided).toEqual([{ type: 'hall' }]);
  });

  test('returns to a running hand once the server has sent its game type', async () => {
    state = 1;
    game.VERIFYCODE = '123456';
    run();
    await net.run(7);
    expect(decided).toEqual([]);
    enterMatch(12);
    await net.run(0.1);
    expect(decided).toEqual([{ type: 'room', roomType: 12 }]);
  });

  test('ends when a friend room opens by itself, and ignores later matches', async () => {
    state = RoomState.Running;
    run();
    await net.run(1);
    events.emit('LOGIN_LEFT');
    enterMatch(12);
    await net.run(0.1);
    expect(decided).toEqual([{ type: 'blocked' }]);
  });

  test("skips the result of the last hand when the player follows a friend's link", async () => {
    state = RoomState.Ended;
    game.VERIFYCODE = '123456';
    run();
    await net.run(1);
    expect([decided, game.STATE]).toEqual([[{ type: 'friend' }], RoomState.Nowhere]);
  });

  test("reconnects when the player's data doesn't arrive, and reports what was missing", async () => {
    state = null;
    const failures = vi.spyOn(ErrorReport, 'sendErrorDot').mockResolvedValue({} as never);
    run();
    await net.run(5);
    state = 0;
    await net.run(3);
    expect(failures.mock.calls).toEqual([[{ portType: 3, moduleType: 3, errCode: 2006, otherData: 'roomId TimeOut' }]]);
    expect(decided).toEqual([{ type: 'hall' }]);
  });

  test('ends when the player logs in elsewhere, without reconnecting', async () => {
    vi.spyOn(ui, 'waitsOpen').mockResolvedValue(null);
    run();
    await net.run(1);
    const line = net.server.connectionOf(user.uid!)!;
    line.send(say('qecom', 'S2C_ForceQuit', { errCode: 7 }));
    await net.run(0.1);
    line.close();
    await net.run(30);
    expect([mainSocket.isOnline, mainSocket.socketID]).toEqual([false, 1]);
  });

  test('retries until it is aborted, and tells the player about it', async () => {
    net.down = true;
    const told = vi.spyOn(toast, 'show');
    const failures = vi.spyOn(ErrorReport, 'sendErrorDot').mockResolvedValue({} as never);
    run();
    await net.run(20);
    expect(told).toHaveBeenCalledWith('游戏服务器连接失败，正在重试', false);
    expect(failures.mock.calls.filter(([{ errCode }]) => errCode === 2003)).toHaveLength(1);
    abort.abort();
    const attempts = mainSocket.socketID;
    mainSocket.disconnect();
    await net.run(20);
    expect(mainSocket.socketID).toBeLessThanOrEqual(attempts + 1);
    net.down = false;
    await net.run(5);
    expect(decided).toEqual([]);
  });
});

test.each([
  [{}, {}],
  [{ query: { channel: 'tag', tag: 'constructor' } }, { channel: 'tag' }],
  [{ query: { tag: 'friendplay', roomid: '123456' } }, { verifyCode: '123456' }],
])('reads the launch parameters %o', (launch, user) => {
  apc.game = new GameData();
  apc.user = new WxUserData();
  loginData.phpDataCrl.appOpenInfo = launch;
  applyLaunchQuery();
  expect(apc.user).toMatchObject(user);
  loginData.phpDataCrl.appOpenInfo = null;
});
