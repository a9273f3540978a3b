// Returns to the login screen: after a logout, an expired session or a login on another device.

import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { audio, AudioChannel } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { netTips } from '#client/framework/nettips/net-tips.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { logger } from '#engine/log.ts';
import { Scene } from '#protocol/numbers.ts';
import { LineService } from '../common/lineService/OnLineService.ts';
import { shared } from '../common/mod/functions/shared.ts';
import { SdkUtil } from '../framework/sdk/SdkUtil.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import { LoginUi } from '../gameUi/login/LoginUi.ts';
import { mainSocket } from '../net/websocket/TovrakSocketClient.ts';
import { RoomSystem } from '../system/RoomSystem.ts';
import { resetForReLogin, reLogin } from './Boot.ts';

const log = logger('boot');

/** The login screen is opening. */
let isOpening = false;

/** Leaves the game and opens the login screen. `callback` runs before the player can log in again. */
export function backToLoginScene(callback?: () => void): void {
  if (isOpening) return;
  log.info('切回登录场景');
  events.emit('SHOW_STAGE_BG');
  resetForReLogin();
  popQueueIns.clear();
  ui.dropOpenings();
  mainSocket.disconnect();
  netTips.hide();
  void LineService.disconnect();
  if (game.SCENE === Scene.Room) RoomSystem.getIns().closeView({ finishCallback: () => events.emit('FORGET_TABLE') });
  void farm.manor?.exit?.(false);
  TovrakHttp.heart(true);
  sys.freeLoginKey = '';
  storage.set('fastKey', '');
  loginData.isBackToLogin = true;
  const screens = ui.getAs(LoginUi);
  if (screens[0]) {
    leaveTo(screens[0]);
    callback?.();
    void screens[0].loginPHPFail();
  } else void openLogin(callback);
}

async function openLogin(callback?: () => void): Promise<void> {
  isOpening = true;
  const screen = await ui.waitsOpen(R.RLogin.prefab.loginUi);
  isOpening = false;
  if (!screen) return;
  leaveTo(screen);
  callback?.();
}

/** Closes everything except the login screen and drops pending requests. The login screen has no music. */
function leaveTo(screen: UILayer): void {
  ui.closeAll([screen]);
  audio.stopByChannel(AudioChannel.Music);
  mainSocket.forgetRequests();
  reLogin();
}

/** Called with the result of every heartbeat of the web API. Returns to the login when the session has expired. */
export function appLoginTimeOut(status: number): void {
  if (status !== 0 || user.needStop === 1) return;
  toast.show('登录信息失效，请重新登录');
  game.STARTSCENE_ENTER = true;
  backToLoginScene(() => {
    SdkUtil.offAllGameViewMethod();
    audio.stopAll();
  });
}

events.on('SESSION_ENDED', backToLoginScene);
events.on('SESSION_CHECKED', appLoginTimeOut);

Object.assign(shared, { backToLoginScene, appLoginTimeOut });
