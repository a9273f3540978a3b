import { today } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { isArray, isObject } from '#client/framework/shared/utils/type-tests.ts';
import type { CloudSettings } from '#protocol/webApi.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { ModData } from '../mod/LobbyState.ts';

declare global {
  interface ApcMembers {
    cloudMgr: CloudSettingMgr;
  }
}

const TRIES = 3;
/** The default mode on a new day, by the switch `dayFastCrl`. */
const DAY_GAMES: Readonly<Record<number, number>> = { 1: 40, 2: 10 };

const defaults = () => ({
  lastGameType: { gt: 10, date: '' },
  /** "1": the last game was a stamina challenge. "0": it wasn't. "-1": reset. */
  isEyMode: '0',
  chatTips: 0,
  /** Last position of the farm's map. */
  camera: {} as Partial<NonNullable<CloudSettings['camera']>>,
  /** Kinds of clothes whose tab still has a red dot. */
  dress: { 4: true, 5: true, 6: true, 7: true } as Record<string, boolean>,
  firstGoManor: 0,
  dayGoManor: { isNewPlayer: false, data: '' },
  dayGoGame: { data: '' },
  gameCircle: { date: '', isClick: false },
  gameTypeGuide: { gametype: 0, updateTag: 0 },
});
export type Settings = ReturnType<typeof defaults>;

const kindOf = (value: unknown): string => (isArray(value) ? 'list' : isObject(value) ? 'record' : typeof value);

/** Small settings of the player that are stored on the server. */
class CloudSettingMgr {
  setting = defaults();
  /** The default mode of the day has replaced the last one. The next match must report it. */
  isNeedReportGt = false;
  private uid: number | null = null;

  /** Applies the settings sent with the login. The player and the switches must be set before. */
  syncSetting(stored: CloudSettings | null | undefined): void {
    if (this.uid !== user.uid) this.setting = defaults();
    this.uid = user.uid;
    this.merge(stored ?? {});
    const { lastGameType, gameTypeGuide } = this.setting;
    const [gametype, updateTag] = SwitchControl.gameTypeGuide;
    if (gametype && (gameTypeGuide.gametype !== gametype || gameTypeGuide.updateTag !== updateTag)) {
      this.setting.isEyMode = '-1';
      this.setting.lastGameType = { gt: gametype, date: today() };
      this.setting.gameTypeGuide = { gametype, updateTag };
      void this.updateCloud(this.setting);
    } else if (lastGameType.date !== today()) {
      void this.updateCloud({ lastGameType: { gt: lastGameType.gt, date: today() } });
      this.startDay();
    }
    ModData.updatePattern(this.setting.lastGameType.gt, this.setting.isEyMode);
  }

  private merge(stored: object): void {
    const setting = this.setting as Record<string, unknown>;
    for (const [key, value] of Object.entries(stored)) {
      if (!Object.hasOwn(setting, key) || kindOf(value) !== kindOf(setting[key])) continue;
      setting[key] = structuredClone(value);
    }
  }

  private startDay(): void {
    const game = DAY_GAMES[SwitchControl.dayFastCrl];
    if (game === undefined) return;
    this.setting.lastGameType.gt = game;
    this.setting.isEyMode = '-1';
    this.isNeedReportGt = true;
  }

  /** Stores one setting or several. Callers needn't wait for the reply. */
  updateCloud<K extends keyof Settings>(key: K, value: Settings[K]): Promise<HttpReply>;
  updateCloud(changed: Partial<Settings>): Promise<HttpReply>;
  updateCloud(changed: string | object, value?: unknown): Promise<HttpReply> {
    const text = JSON.stringify(typeof changed === 'string' ? { [changed]: value } : changed);
    const body = { param: [text.replaceAll('"', '\\"')] };
    return TovrakHttp.send('request', { request: 'VizWx.setting' }, body, { retry: TRIES });
  }
}

export const cloudMgr = new CloudSettingMgr();
apc.defineVar('cloudMgr', cloudMgr);
