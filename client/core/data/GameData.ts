import { PlathfromGametype, ServerType } from '#client/core/data/ServerType.ts';
import { apc } from '#client/framework/apc.ts';
import {
  isHuaweiRuntime,
  isNative,
  isOppoRuntime,
  isQQGame,
  isWebDeveloper,
  isWebKsong,
  isWebQQGame,
  isWechatGame,
  isXiaomiRuntime,
} from '#client/src/framework/sdk/base/utils/guard.ts';
import { SingletonBase, SingletonLifeTag } from '#client/src/framework/singleton/singleton-base.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { Scene } from '#protocol/numbers.ts';

declare global {
  interface ApcMembers {
    game: GameData;
  }
}

const HOST_TYPES: readonly (readonly [() => boolean, string])[] = [
  [isWechatGame, PlathfromGametype.WEIXIN],
  [isQQGame, PlathfromGametype.QQ],
  [isOppoRuntime, PlathfromGametype.OPPO],
  [isHuaweiRuntime, PlathfromGametype.HUAWEI_MINI],
  [isXiaomiRuntime, PlathfromGametype.XIAOMI_MINI],
  [isWebQQGame, PlathfromGametype.WEB_MOBILE],
  [isWebKsong, PlathfromGametype.KSONG],
];

/** Whether the WeChat build may compute the card rules in a worker. @outside */
export const USE_CUSTOM_WORKER = false;

/** Version, channel, host and current scene of the program. */
export class GameData extends SingletonBase {
  override lifeTag = SingletonLifeTag.FOREVER;
  SERVERTYPE: ServerType = ServerType.WX_TEST;
  VERSION = '10.7.0';
  /** Version of the native shell. */
  APP_VERSION = '7.2.5';
  GAMEID = 4;
  /** Channel and sub-channel. */
  PFID = 734;
  USID = 1;
  GAMETYPE = '';
  /** Result codes of the version check. */
  DONTUPDATE = '100';
  HOTUPDATE = '101';
  ISFORCE = '102';
  /** 1 in the native apps. */
  ISAPP = 0;
  /** The current scene, a value of `Scene`. */
  SCENE: number = Scene.Login;
  /** Sent by the game server. 0 and 3: no game to resume. */
  STATE = -1;
  /** Number of the friend room to enter after the login. */
  VERIFYCODE: string | null = null;
  PRELOAD = true;
  STARTSCENE_ENTER = true;
  APP_fromUid = '';
  APP_shareAddress?: string;
  deviceID = '';
  OAID = '';
  isDeleteAccount = false;
  isUseServerUrlError = false;
  join = 'release';
  webGameUrl = '';
  SOCKET_LOG_OPEN = true;
  /** Set in the developer's login box: whether a new account goes straight to the lobby (1) or not (0). */
  forceTohall = 1;
  noLogin = false;
  /** The developer's test account. */
  TEST_QQ = '豆豆';
  TestLiveId = '';

  override onStart(): void {
    const live = this.SERVERTYPE === ServerType.WX_ONLINE && !isWebDeveloper();
    this.SOCKET_LOG_OPEN = !live;
    if (live) this.forceTohall = 0;
    if (isNative()) this.ISAPP = 1;
    else this.GAMETYPE = HOST_TYPES.find(([holds]) => holds())?.[1] ?? this.GAMETYPE;
  }

  /** Random number from 0 to 1000, for a new test account. */
  randomNum(): string {
    return String(Math.floor(Math.random() * 1001));
  }

  /** @outside */
  setHaveFlower(flag: number): void {
    SwitchControl.isHaveFlower = flag === 1;
  }
}

export let game = GameData.getIns();

apc.define('game', { get: () => game, set: (value) => (game = value) });
