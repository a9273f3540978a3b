import { expect, test, vi } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import { login } from '#client/src/framework/sdk/login/login-entry.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { TestActivity } from '../testing.ts';
import { AuthRewardDialog } from './AuthRewardDialog.ts';

test('rewards a player who shares the host profile, and takes over the name', async () => {
  const game = await TestActivity.prepare();
  let grant: (isGranted: boolean, profile: object) => void = () => {};
  const host = {
    createAuthButton: (_button: unknown, answer: typeof grant) => (grant = answer),
    destroyAuthButton() {},
  };
  vi.spyOn(login, 'ins', 'get').mockReturnValue(host as never);
  const answer = (res: object) => Promise.resolve({ code: 200, dt: { res } }) as never;
  const offer = { rtp: 1, num: 12_345 };
  vi.spyOn(httpSend, 'authRewardInit').mockReturnValue(answer({ code: 200, data: { reward: [offer] } }));
  vi.spyOn(httpSend, 'authRewardGet').mockReturnValue(answer({ code: 200, data: [offer] }));
  const profile = vi.spyOn(httpSend, 'phpGetUserInfo').mockReturnValue(answer({ uname: '阿桃', uface: 'face' }));
  const onTaken = vi.fn();
  const dialog = await game.open(AuthRewardDialog, onTaken);
  expect(dialog.item_rewardlabel[0]!.string).toBe('游戏豆x1.23万');
  grant(false, {});
  await game.run(0.5);
  expect(profile).not.toHaveBeenCalled();
  grant(true, { userInfo: { nickName: '阿桃', avatarUrl: 'face' } });
  await game.run(1);
  expect([user.uname, SwitchControl.authorize, onTaken.mock.calls.length, dialog.isValid]).toEqual([
    '阿桃',
    1,
    1,
    false,
  ]);
  expect(await game.rewards()).toEqual([{ id: 1, num: 12_345 }]);
});
