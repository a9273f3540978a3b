// The login of a native app, with a stand-in for its shell.

import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { game, sys } from '#engine';
import { GameData } from '#client/core/data/GameData.ts';
import { SystemData } from '#client/core/data/SystemData.ts';
import { WxUserData } from '#client/core/data/WxUserData.ts';
import '#client/framework/net/http/tovrak-http.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { openGame } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { Stage } from '#engine/testing.ts';
import '../../boot/Setup.ts';
import { TipsDialog } from '../../common/mod/TipsDialog.ts';
import { UpdateEvent, type UpdateNews, type Updater } from '../../framework/app/updater.ts';
import Dot from '../../framework/dot/Dot.ts';
import { initChannel } from '../../framework/sdk/base/utils/guard.ts';
import { PALLogin } from '../../framework/sdk/login/login-base.ts';
import { login } from '../../framework/sdk/login/login-entry.ts';
import { SdkUtil } from '../../framework/sdk/SdkUtil.ts';
import { httpSend } from '../../net/http/HttpSend.ts';
import { loginData } from './data/LoginData.ts';
import { compareVersions } from './HotUpdate.ts';
import { LoginUi } from './LoginUi.ts';

let stage: Stage;
let answer: { status: number; stage?: { url: string }[] };

beforeEach(async () => {
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  stage = await openGame();
  vi.spyOn(sys, 'isNative', 'get').mockReturnValue(true);
  vi.spyOn(sys, 'isBrowser', 'get').mockReturnValue(false);
  vi.spyOn(sys, 'os', 'get').mockReturnValue('Android');
  vi.stubGlobal('nativeShell', { callStaticMethod: () => '' });
  onTestFinished(() => void vi.unstubAllGlobals());
  apc.game = Object.assign(new GameData(), { ISAPP: 1, PFID: 537 });
  apc.user = new WxUserData();
  apc.sys = new SystemData();
  initChannel(537);
  vi.spyOn(Dot, 'pickDot').mockResolvedValue();
  vi.spyOn(login, 'ins', 'get').mockReturnValue(new PALLogin());
  answer = { status: 100 };
  vi.spyOn(httpSend, 'getForceState').mockImplementation(async () => ({ code: 200, dt: answer }) as never);
  Object.assign(loginData, { isBackToLogin: false, isShowedSplash: false });
  storage.set('fastKey', '');
});

/** The shell reports that there is no splash ad. */
async function openLogin(): Promise<LoginUi> {
  const opening = ui.open(LoginUi);
  await stage.run(0.5);
  SdkUtil.splashClose();
  await stage.run(0.5);
  return (await opening)!;
}

test('shows the channel’s login buttons after the consent, or logs in with the last key', async () => {
  storage.set('agree', 1);
  const first = await openLogin();
  expect(stage.texts()).toEqual(expect.arrayContaining(['微信登录', 'QQ登录', '隐私政策']));
  expect(first.src_loginNative.checkIsRead()).toBe(true);
  ui.closeAll();
  await stage.run(0.5);
  storage.set('fastKey', 'key');
  const goOn = vi.spyOn(LoginUi.prototype, 'otherLoginSuccess').mockImplementation(() => {});
  await openLogin();
  expect([goOn.mock.calls.length, apc.sys.freeLoginKey]).toEqual([1, 'key']);
  expect(stage.texts()).not.toContain('微信登录');
});

test.each([
  ['10.7.0', '10.7.1', -1],
  ['10.7.1', '10.7.0', -1],
  ['10.7', '10.7.0', 0],
  ['10.3b', '10.3', 0],
  ['', '10.7', -1],
])('compares version %s with %s: %i', (local, server, difference) => {
  expect(compareVersions(local, server)).toBe(difference);
});

test('offers a failed update four more times, and restarts after a successful one', async () => {
  const files = new Map<string, string>();
  let tell: ((news: UpdateNews) => void) | null = null;
  const say = (event: UpdateEvent): void => tell?.({ event, message: '', assetId: '' } as UpdateNews);
  const updater: Updater = {
    isLoaded: true,
    searchPaths: ['new/'],
    loadLocalManifest() {},
    listen: (listener) => void (tell = listener),
    checkUpdate: () => say(UpdateEvent.NewVersion),
    update: () => say(UpdateEvent.Failed),
    downloadFailedAssets: () => say(UpdateEvent.Failed),
  };
  vi.stubGlobal('nativeFiles', {
    writablePath: '/app/',
    exists: (path: string) => files.has(path),
    read: (path: string) => files.get(path)!,
    write: (path: string, text: string) => Boolean(files.set(path, text)),
    createFolder() {},
    searchPaths: ['old/'],
    createUpdater: () => updater,
  });
  storage.set('agree', 1);
  answer = { status: 101, stage: [{ url: 'https://files.example/' }] };
  const retry = (await openLogin()).src_loginNative.src_hotUpdate.repair_node;
  for (let i = 0; i < 4; i++) {
    expect([i, retry.active]).toEqual([i, true]);
    stage.tap(retry);
    await stage.run(0.1);
  }
  expect(stage.texts()).toContain('微信登录');
  ui.closeAll();
  await stage.run(0.5);

  const restart = vi.spyOn(game, 'restart').mockImplementation(() => {});
  updater.update = () => say(UpdateEvent.Finished);
  await openLogin();
  await stage.run(1.1);
  expect(restart).toHaveBeenCalledTimes(1);
  expect(JSON.parse(files.get('/app/vizHotUpdate/project.manifest')!)).toMatchObject({
    packageUrl: 'https://files.example/',
  });
  expect(globalThis.nativeFiles.searchPaths).toEqual(['new/', 'old/']);
  ui.closeAll();
  await stage.run(0.5);

  updater.update = () => {
    globalThis.nativeFiles.write = () => false;
    say(UpdateEvent.Finished);
  };
  await openLogin();
  await stage.run(1.1);
  expect(restart).toHaveBeenCalledTimes(2);
});

test('a player who may not play any longer can only leave', async () => {
  storage.set('agree', 1);
  vi.spyOn(login.ins, 'phpLogin').mockResolvedValue({ state: 2, errCode: 1003 });
  const leave = vi.spyOn(game, 'end').mockImplementation(() => {});
  const screen = await openLogin();
  apc.user.noticeMsg = '未成年人';
  void screen._phpLogin();
  await stage.run(1);
  const dialog = ui.get(TipsDialog)!;
  dialog.onClickMask();
  await stage.run(1);
  expect(stage.texts()).toContain('未成年人');
  stage.tap(dialog.btn_common_sure);
  await stage.run(0.1);
  expect(leave).toHaveBeenCalledOnce();
});
