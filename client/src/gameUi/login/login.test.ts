import { beforeEach, expect, test, vi } from 'vitest';
import { game as program, sys } from '#engine';
import { game, GameData } from '#client/core/data/GameData.ts';
import { SystemData } from '#client/core/data/SystemData.ts';
import { WxUserData } from '#client/core/data/WxUserData.ts';
import { storage } from '#client/framework/persist/storage.ts';
import '#client/framework/net/http/tovrak-http.ts';
import { openGame } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { backToLoginScene } from '#client/src/boot/backToLogin.ts';
import '../../boot/Setup.ts';
import type { Stage } from '#engine/testing.ts';
import { phpLoginTask, scriptsTasks, serverLoginTask } from '../../boot/BootTasks.ts';
import Dot from '../../framework/dot/Dot.ts';
import { ErrorReport } from '../../framework/report/ErrorReport.ts';
import { initChannel } from '../../framework/sdk/base/utils/guard.ts';
import { type LoginResult, PALLogin } from '../../framework/sdk/login/login-base.ts';
import { login } from '../../framework/sdk/login/login-entry.ts';
import { loginData } from './data/LoginData.ts';
import { LoginUi } from './LoginUi.ts';

let stage: Stage;
let answers: LoginResult[];
let calls: number;

beforeEach(async () => {
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  stage = await openGame();
  apc.game = new GameData();
  apc.user = new WxUserData();
  apc.sys = new SystemData();
  initChannel(game.PFID);
  vi.spyOn(Dot, 'pickDot').mockResolvedValue();
  vi.spyOn(ErrorReport, 'sendErrorDot').mockResolvedValue({} as never);
  for (const task of [...scriptsTasks, phpLoginTask, serverLoginTask]) task.reset();
  for (const task of scriptsTasks) task.resolve();
  calls = 0;
  vi.spyOn(login, 'ins', 'get').mockReturnValue(
    Object.assign(new PALLogin(), {
      phpLogin: async () => {
        calls++;
        return answers.length > 1 ? answers.shift()! : answers[0]!;
      },
    }),
  );
  loginData.isBackToLogin = false;
});

async function openLogin(...results: LoginResult[]): Promise<LoginUi> {
  answers = results;
  const opening = ui.open(LoginUi);
  await stage.run(0.5);
  return (await opening)!;
}
const failed: LoginResult = { state: 1, errCode: 404 };
const done: LoginResult = { state: 0, errCode: 0 };

test('retries six times at once, then slowly, until the login succeeds', async () => {
  const loggedIn = vi.fn();
  void phpLoginTask.then(loggedIn);
  await openLogin(failed);
  expect(calls).toBe(6);
  expect(stage.texts()).toContain('网络连接失败，正在重试');
  await stage.run(9);
  expect(calls).toBe(12);
  expect(loggedIn).not.toHaveBeenCalled();
  answers = [done];
  await stage.run(2);
  expect(loggedIn).toHaveBeenCalledTimes(1);
  ui.closeAll();
  await stage.run(5);
  expect(calls).toBe(13);
});

test('shows the buttons again after a refused login, with one attempt per tap', async () => {
  const { src_loginBtn } = await openLogin({ state: 2, errCode: 2 });
  await stage.run(1.2);
  expect(stage.texts()).toEqual(expect.arrayContaining(['登录失败，稍后请重试', '登录游戏', '退出游戏']));
  expect(stage.texts()).not.toContain('微信登录');
  stage.tap(src_loginBtn.btn_third);
  await stage.run(0.2);
  expect([calls, src_loginBtn.btn_third.active]).toEqual([2, false]);
});

test('waits for the player after a login on another device', async () => {
  loginData.isBackToLogin = true;
  const { src_loginBtn } = await openLogin(done);
  expect(stage.texts()).toEqual(expect.arrayContaining(['你的账号在其他设备上登录', '登录游戏']));
  expect(stage.texts()).not.toContain('正在初始化');
  expect(calls).toBe(0);
  stage.tap(src_loginBtn.btn_third);
  await stage.run(0.2);
  expect([calls, loginData.isBackToLogin]).toEqual([1, false]);
});

test('shows the progress of the login', async () => {
  const scene = await openLogin(done);
  expect(stage.texts()).toContain('正在登录');
  serverLoginTask.resolve({ type: 'hall' });
  await stage.run(0.1);
  expect(stage.texts()).toEqual(expect.arrayContaining(['正在进入游戏', '100%']));
  expect(scene.nd_repairArea.active).toBe(true);
});

test("shows only the login's progress while a table loads, with working buttons", async () => {
  const scene = await openLogin(done);
  const restart = vi.spyOn(program, 'restart').mockReturnValue();
  serverLoginTask.resolve({ type: 'room', roomType: 0 });
  const loading = waits.in();
  await stage.run(0.5);
  stage.tap(scene.btn_repair);
  expect(restart).toHaveBeenCalled();
  expect(waits.isShown).toBe(false);
  ui.close(scene);
  await stage.run(0.1);
  expect(waits.isShown).toBe(true);
  waits.out(loading);
});

test('logs in again after a return from a game', async () => {
  const { src_loginBtn } = await openLogin(done);
  const started = vi.spyOn(serverLoginTask, 'start').mockReturnValue(serverLoginTask.promise);
  for (const task of scriptsTasks) vi.spyOn(task, 'start').mockImplementation(() => (task.resolve(), task.promise));
  backToLoginScene();
  await stage.run(1.2);
  expect(started).toHaveBeenCalled();
  const loggedIn = vi.fn();
  void phpLoginTask.then(loggedIn);
  stage.tap(src_loginBtn.btn_third);
  await stage.run(0.3);
  expect(loggedIn).toHaveBeenCalled();
  serverLoginTask.resolve({ type: 'hall' });
  await stage.run(0.1);
  expect(stage.texts()).toContain('正在进入游戏');
});

test('shows one login screen when a login ends for two reasons at once', async () => {
  answers = [done];
  backToLoginScene();
  backToLoginScene();
  await stage.run(1);
  expect(ui.getAs(LoginUi)).toHaveLength(1);
});

test('does not touch the stored data of another tab after losing its login', async () => {
  storage.set('paidOrders', []);
  const noted = JSON.stringify([{ uid: 100_001, id: 2002, orderId: '100001-1', use: 30 }]);
  sys.storage.set('vaz-paidOrders', noted);
  answers = [done];
  backToLoginScene();
  await stage.run(1);
  expect(sys.storage.get('vaz-paidOrders')).toBe(noted);
});
