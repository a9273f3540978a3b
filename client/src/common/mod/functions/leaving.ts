// Back to the login screen, out of the game, and what to do when money runs out.
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { audio } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { resetForReLogin, reLogin } from '../../../boot/Boot.ts';
import { moduleDispatcher } from '../../../framework/res/ModuleDispatcher.ts';
import { application } from '../../../framework/sdk/app/app-entry.ts';
import { ChannelType } from '../../../framework/sdk/base/enums/type.ts';
import { device } from '../../../framework/sdk/device/device-entry.ts';
import { SdkUtil } from '../../../framework/sdk/SdkUtil.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { loginData } from '../../../gameUi/login/data/LoginData.ts';
import { LoginUi } from '../../../gameUi/login/LoginUi.ts';
import { mainSocket } from '../../../net/websocket/TovrakSocketClient.ts';
import { RoomSystem } from '../../../system/RoomSystem.ts';
import { LineService } from '../../lineService/OnLineService.ts';
import { tipsUI } from '../TipsDialog.ts';
import { mathSurplusFlower } from './flowers.ts';
import { isKSong, isThisPfid, playClickAudio } from './screens.ts';

const ROOM = 1;

/** Takes the game down and shows the login screen. `callback` runs before the player can log in again. */
export function backToLoginScene(callback?: () => void): void {
  console.log('切回登录场景');
  events.emit('SHOW_STAGE_BG');
  resetForReLogin();
  popQueueIns.clear();
  mainSocket.disconnect();
  void LineService.disconnect();
  if (game.SCENE === ROOM) RoomSystem.getIns().closeView({ finishCallback: () => events.emit('FORGET_TABLE') });
  void farm.manor?.exit?.(false);
  TovrakHttp.heart(true);
  sys.freeLoginKey = '';
  storage.set('fastKey', '');
  storage.sync();
  loginData.isBackToLogin = true;
  const screens = ui.getAs(LoginUi);
  if (screens[0]) {
    ui.closeAll(screens);
    reLogin();
    callback?.();
    void screens[0].loginPHPFail();
  } else void openLogin(callback);
}

async function openLogin(callback?: () => void): Promise<void> {
  const screen = await ui.waitsOpen(R.RLogin.prefab.loginUi);
  if (!screen) return;
  reLogin();
  ui.closeAll([screen]);
  callback?.();
}

/** The native app hears with every heartbeat of the web API whether its login still holds. */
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

/** Stores and advertisers that want no question. */
const QUIT_AT_ONCE = [
  ChannelType.Xiaomi,
  ChannelType.OppoShop,
  ChannelType.OppoAd,
  ChannelType.VivoShop,
  ChannelType.VivoAd,
];

export async function onClickQuitGame(): Promise<void> {
  playClickAudio();
  if (isThisPfid(QUIT_AT_ONCE)) application.ins.exit();
  else if (isKSong()) {
    const flowers = SwitchControl.isHaveFlower ? await mathSurplusFlower() : 0;
    void (flowers > 0 ? ui.waitsOpen(apc.KsongQuitDialog2) : ui.waitsOpen(apc.KsongQuitDialog));
  } else tipsUI.ask('您确定退出游戏吗？', () => application.ins.exit());
}

const DIAMOND_PAGE = 1;

export function noDiamondToBuyTips(callback?: () => void): void {
  tipsUI.ask('钻石不足，是否前往购买?', async () => {
    const shop = apc.NewShopView && ui.get(apc.NewShopView);
    if (shop) shop.exchangeInit(DIAMOND_PAGE);
    else await moduleDispatcher.showShop(DIAMOND_PAGE);
    callback?.();
  });
}

/** Too few beans: an offer, where offers may show. */
export async function specialRechargeShow(gameType: number): Promise<void> {
  const { varsionShield, iosShield } = SwitchControl;
  if (varsionShield === 1 || (iosShield === 1 && device.ins.isIOS())) toast.show('豆子不足');
  else await showNoBeansTwoDialog(gameType);
}

export async function showNoBeansTwoDialog(needGameType: number): Promise<void> {
  if (game.SCENE === ROOM) await ui.waitsOpen(apc.NoBeanTwoDialog, { needGameType, closeCb() {} });
  else await ui.waitsOpen(apc.FunPackDialog);
}
