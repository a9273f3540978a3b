// Back to the login screen, out of the game, and what to do when money runs out.
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { audio } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { resetForReLogin, reLogin } from '../../../boot/Boot.ts';
import { application } from '../../../framework/sdk/app/app-entry.ts';
import { ChannelType } from '../../../framework/sdk/base/enums/type.ts';
import { device } from '../../../framework/sdk/device/device-entry.ts';
import { SdkUtil } from '../../../framework/sdk/SdkUtil.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { LoginUi } from '../../../gameUi/login/LoginUi.ts';
import { exists } from '../../exists.ts';
import { RoomSystem } from '../../../system/RoomSystem.ts';
import { mathSurplusFlower } from './flowers.ts';
import { isKSong, isThisPfid, playClickAudio } from './screens.ts';

const ROOM = 1;

/** Takes the game down and shows the login screen. `callback` runs before the player can log in again. */
export function backToLoginScene(callback?: () => void): void {
  console.log('切回登录场景');
  events.emit('SHOW_STAGE_BG');
  resetForReLogin();
  popQueueIns.clear();
  apc.mainSocket.disconnect();
  void apc.LineService?.disconnect();
  if (apc.game.SCENE === ROOM) RoomSystem.getIns().closeView({ finishCallback: clearTables });
  void apc.manor?.exit?.(false);
  apc.newHttp.heart(true);
  apc.sys.freeLoginKey = '';
  apc.storage.set('fastKey', '');
  apc.storage.sync();
  apc.loginData.isBackToLogin = true;
  const screens = ui.getAs(LoginUi);
  if (screens[0]) {
    ui.closeAll(screens);
    reLogin();
    callback?.();
    void screens[0].loginPHPFail();
  } else void openLogin(callback);
}

function clearTables(): void {
  apc.rData.clearAll();
  apc.rpData.clearAll();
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
  if (status !== 0 || apc.user.needStop === 1) return;
  toast.show('登录信息失效，请重新登录');
  apc.game.STARTSCENE_ENTER = true;
  backToLoginScene(() => {
    SdkUtil.offAllGameViewMethod();
    audio.stopAll();
  });
}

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
  } else apc.tipsUI.ask('您确定退出游戏吗？', () => application.ins.exit());
}

const DIAMOND_PAGE = 1;

export function noDiamondToBuyTips(callback?: () => void): void {
  apc.tipsUI.ask('钻石不足，是否前往购买?', async () => {
    const shop = apc.NewShopView && ui.get(apc.NewShopView);
    if (shop) shop.exchangeInit(DIAMOND_PAGE);
    else await apc.moduleDispatcher.showShop(DIAMOND_PAGE);
    callback?.();
  });
}

/** Too few beans: an offer, where offers may show. */
export async function specialRechargeShow(gameType: number): Promise<void> {
  const { varsionShield, iosShield } = SwitchControl;
  if (varsionShield === 1 || (iosShield === 1 && device.ins.isIOS())) toast.show('豆子不足');
  else if (exists(apc.game.SCENE === ROOM ? apc.NoBeanTwoDialog : apc.FunPackDialog))
    await showNoBeansTwoDialog(gameType);
  else toast.show('豆子不足');
}

export async function showNoBeansTwoDialog(needGameType: number): Promise<void> {
  if (apc.game.SCENE === ROOM) await ui.waitsOpen(apc.NoBeanTwoDialog, { needGameType, closeCb() {} });
  else await ui.waitsOpen(apc.FunPackDialog);
}
