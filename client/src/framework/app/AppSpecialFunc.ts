// Features of native apps only: version and channel of the shell, and the game's web pages.

import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { httpSend } from '../../net/http/HttpSend.ts';
import { ChannelType } from '../sdk/base/enums/type.ts';
import { isAndroid, isIOS } from '../sdk/base/utils/guard.ts';
import { hostSites } from '../sdk/hosts/accounts.ts';
import { android, ios } from './shell.ts';
import { openWebPage } from './webPage.ts';

const log = logger('host');

declare global {
  interface ApcMembers {
    AppSpecialFunc: typeof AppSpecialFunc;
  }
}

const BRIDGE = 'iOSBridge';
/** Used until the server has recognised the device. */
const UNKNOWN_IOS = { PFID: ChannelType.Ios, USID: 2 };

const pageOf = (path: string, more = ''): string => `${hostSites.pages}${path}?projectType=1${more}`;

function keepVersion(version: string): string {
  if (version) game.APP_VERSION = version;
  return version;
}

/** Opens a page within the game. One channel requires the system's browser instead. */
function openPage(path: string): void {
  if (game.PFID === ChannelType.Huawei) android.activity('showWebView', pageOf(path, '&pfids=6711'));
  else AppSpecialFunc.createWebView(pageOf(path));
}

export const AppSpecialFunc = {
  androidGetVersion: (): string => keepVersion(android.text('hotPath')),
  iosGetVersion: (): string => keepVersion(String(ios(BRIDGE, 'getVersion') ?? '')),

  androidGetPFID(): number {
    const channel = android.number('getPFID');
    if (channel) game.PFID = channel;
    return channel;
  },
  async iosGetPFID(): Promise<void> {
    const { code, dt } = await httpSend.getIOSPfid();
    const { ret, code: refused } = (code === SUCCESS && dt.res) || {};
    if (!ret || refused !== 0) Object.assign(game, UNKNOWN_IOS);
    else if (ret.pfid && ret.usid) Object.assign(game, { PFID: Number(ret.pfid), USID: Number(ret.usid) });
  },

  getHuaweiOaid(): string {
    const id = android.text('getOaid');
    log.info('getOaid = ', id);
    return id;
  },
  getDeviceId(): string {
    const id = isIOS() ? String(ios(BRIDGE, 'getPhoneIMEI') ?? '') : isAndroid() ? android.text('getAndroidId') : '';
    log.info('getDeviceId = ', id);
    return id;
  },
  /** @outside */
  getAgeRangeService: (): void => void ios(BRIDGE, 'AgeRangeService'),

  openTermsOfService(): void {
    log.info('点击服务条款');
    openPage('/toPermit.html');
  },
  openPrivacyPolicy(): void {
    log.info('点击隐私政策');
    openPage('/toPolicy');
  },
  /** Opens the page to delete the account. */
  openDeleteAccount(): void {
    if (!game.isDeleteAccount) return;
    log.info('开启账号注销界面');
    AppSpecialFunc.createWebView(pageOf('/AccountOut'));
    game.isDeleteAccount = false;
  },
  openAutoPay(): void {
    log.info('开启自动续费规则界面');
    AppSpecialFunc.createWebView(pageOf('/toRenew'));
  },

  createWebView: (url: string): void => void openWebPage(url),
};

apc.defineVar('AppSpecialFunc', AppSpecialFunc);
