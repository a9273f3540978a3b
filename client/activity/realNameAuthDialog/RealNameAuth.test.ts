import { beforeEach, expect, test, vi } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { openGame } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { phpLoginTask, scriptsTasks } from '#client/src/boot/BootTasks.ts';
import '#client/src/boot/Setup.ts';
import { initChannel } from '#client/src/framework/sdk/base/utils/guard.ts';
import { PALLogin } from '#client/src/framework/sdk/login/login-base.ts';
import { login } from '#client/src/framework/sdk/login/login-entry.ts';
import { LoginUi } from '#client/src/gameUi/login/LoginUi.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { Stage } from '#engine/testing.ts';
import { cleanName } from './names.ts';
import { RealNameAuth } from './RealNameAuth.ts';

let stage: Stage;

beforeEach(async () => {
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  stage = await openGame();
  initChannel(game.PFID);
  for (const task of [...scriptsTasks, phpLoginTask]) task.reset();
  for (const task of scriptsTasks) task.resolve();
});

const answer = (res: object) => Promise.resolve({ code: 200, dt: { res } }) as never;

test('asks for the real name at each login until the player has given it', async () => {
  user.certification = 0;
  const phpLogin = async () =>
    user.certification === 1 ? { state: 0 as const, errCode: 0 } : { state: 2 as const, errCode: -1 };
  vi.spyOn(login, 'ins', 'get').mockReturnValue(Object.assign(new PALLogin(), { phpLogin }));
  vi.spyOn(httpSend, 'realNameAuthInit').mockReturnValue(answer({ code: 200, data: { reward: [{ num: 100_000 }] } }));
  const sent = vi.spyOn(httpSend, 'realNameAuthReward');
  const loggedIn = vi.fn();
  void phpLoginTask.then(loggedIn);
  void ui.open(LoginUi);
  await stage.run(2);
  expect(stage.texts()).toEqual(expect.arrayContaining(['认证领50万豆', '10万游戏豆']));
  const first = ui.get(RealNameAuth)!;
  stage.tap(first.closeBtn);
  await stage.run(2);
  const dialog = ui.get(RealNameAuth)!;
  expect([first.isValid, dialog.isValid, loggedIn.mock.calls.length]).toEqual([false, true, 0]);

  stage.tap(dialog.comit);
  await stage.run(0.5);
  expect(stage.texts()).toContain('输入不正确,请重新输入!');
  Object.assign(dialog.youname, { string: '张 三！' });
  Object.assign(dialog.younum, { string: '110101199003070000' });
  sent.mockReturnValueOnce(answer({ code: 400, message: '身份证号码有误' }));
  stage.tap(dialog.comit);
  await stage.run(0.5);
  expect(stage.texts()).toContain('身份证号码有误');
  sent.mockReturnValueOnce(answer({ code: 200, data: null }));
  stage.tap(dialog.comit);
  await stage.run(1);
  expect(sent).toHaveBeenLastCalledWith('张三', '110101199003070000');
  expect([dialog.isValid, loggedIn.mock.calls.length]).toEqual([false, 1]);
});

test.each([
  ['买买提·江', '买买提·江'],
  ['张 三！', '张三'],
  ['张三·', '张三'],
  ['张··三', ''],
  ['A. B', ''],
])('the name %s is sent as «%s»', (typed, sent) => expect(cleanName(typed)).toBe(sent));
