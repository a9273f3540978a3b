import { sys } from '#client/core/data/SystemData.ts';
import { apc } from '#client/framework/apc.ts';
import { audio, AudioChannel, audioSwitch } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { StorageBox } from '#client/framework/storage/storage-box.ts';
import { XObject } from '#client/framework/x-object.ts';
import { logger } from '#engine/log.ts';
import type { Message } from '#protocol/messages.ts';
import { updateWxClubData } from '../../../common/mod/functions/reports.ts';
import { shared } from '../../../common/mod/functions/shared.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../framework/BI_report/BiReportName.ts';
import Dot from '../../../framework/dot/Dot.ts';
import { application } from '../../../framework/sdk/app/app-entry.ts';
import { isNative } from '../../../framework/sdk/base/utils/guard.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import { mainSocket } from '../../../net/websocket/TovrakSocketClient.ts';
import { webLogin } from './phpLoginDataCrl.ts';

const log = logger('login');

declare global {
  interface ApcMembers {
    loginData: _LoginData;
  }
  interface HubEvents {
    /** The game server has accepted the login with `S2C_Login`. */
    S2C_LOGIN: [];
    ON_GAME_HIDE: [];
    /** The program is visible again. `options`: what the host says about the return. */
    ON_GAME_SHOW: [options?: ShowOptions];
  }
}

/** How a host opened the game or returned to it. */
export interface ShowOptions {
  scene?: number;
  shareTicket?: string;
  query?: { tag?: string; uid?: string; time?: string; roomid?: string; channel?: string };
}

/** After a longer absence the connection may be dead, so it is renewed. */
const SHORT_ABSENCE = 2000;

const stored = {
  agree: 1,
  fastKey: '',
  iosSplashType: 0,
  iosSplashIndex: 0,
  hotUpdateTimes: 0,
  isReportOaid: 0,
  switchSplashShow: 0,
  localUid: '',
};

/** State of the login that is needed after a return to the login screen. */
export class _LoginData extends XObject {
  /** Values stored on the device. A missing `agree` is 0. */
  readonly stored = stored;
  readonly loginStroge = new StorageBox(
    stored,
    (Object.keys(stored) as (keyof typeof stored)[]).map((key) => ({
      key,
      default_val: key === 'agree' ? 0 : stored[key],
    })),
  );
  loginFastKey = '';
  isShowedSplash = false;
  /** The game server's last message about the player's table. */
  roomIdInfo: Message<'nuvocom', 'S2C_ROOM_ID'> | null = null;
  userInfo: Message<'common', 'S2C_USER_INFO'> | null = null;
  /** The program has returned from a game to the login screen. */
  isBackToLogin = false;
  /** The next login has to ask the host again. */
  isReLogin = false;
  readonly phpDataCrl = webLogin;

  private hiddenAt = 0;
  private shownAt = 0;
  private hideListener: (() => void) | null = null;
  private showListener: ((options?: ShowOptions) => void) | null = null;

  async loadStrogeData(): Promise<void> {
    await this.loginStroge.loadAll();
  }

  onGameHide(): void {
    if (this.hideListener) application.ins.offHide(this.hideListener);
    this.hideListener = () => this.hide();
    application.ins.onHide(this.hideListener);
  }

  onGameShow(): void {
    if (this.showListener) application.ins.offShow(this.showListener);
    this.showListener = (options) => this.show(options);
    application.ins.onShow(this.showListener);
  }

  private hide(): void {
    sys.isOffShow = true;
    Dot.sendAll();
    this.hiddenAt = Date.now();
    audio.pauseByChannel(AudioChannel.Music);
    events.emit('ON_GAME_HIDE');
  }

  private show(options?: ShowOptions): void {
    application.ins.setKeepScreenOn(true);
    this.shownAt = Date.now();
    const away = this.shownAt - this.hiddenAt;
    log.info('切后台时间：', away / 1000, ' 秒');
    if (!isNative() && away > SHORT_ABSENCE && !mainSocket.isAbort) void mainSocket.reconnect();
    sys.isOffShow = false;
    if (audioSwitch.getMusicIsOpen) audio.resumeByChannel(AudioChannel.Music);
    if (options?.query?.channel) void httpSend.sendChannelDot(options.query.channel);
    events.emit('ON_GAME_SHOW', options);
    if (!shared.updateClubDataOnShowDirty) return;
    shared.updateClubDataOnShowDirty = false;
    void updateWxClubData();
  }

  /** Registers the handler for the game server's reply to the login. */
  createPcc(): void {
    mainSocket.createPcc('qecom', 'S2C_Login', () => {
      events.emit('S2C_LOGIN');
      BiReportMgr.reportEvent(BiReportName.reportName.success_server);
    });
  }

  clear(): void {}
}

export const loginData = new _LoginData();
apc.defineVar('loginData', loginData);
