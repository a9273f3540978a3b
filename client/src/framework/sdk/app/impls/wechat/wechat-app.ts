import { game } from '#client/core/data/GameData.ts';
import { func } from '../../../func/func-entry.ts';
import type { WechatHost } from '../../../hosts/hosts.ts';
import { PALApplication } from '../../app-base.ts';

type Callback = (options?: object) => void;
interface Target {
  appid: string | number;
  path: string;
  callback?: () => void;
}

export class PALApplication_WechatGame extends PALApplication {
  private manager: ReturnType<WechatHost['getUpdateManager']> | null = null;

  get updateMgr(): ReturnType<WechatHost['getUpdateManager']> {
    return (this.manager ??= wx.getUpdateManager());
  }

  override restart(): void {
    wx.restartMiniProgram({});
  }
  override exit(): void {
    wx.exitMiniProgram({});
  }
  override onShow(callback: Callback): void {
    if (typeof callback === 'function') wx.onShow(callback as never);
  }
  override onHide(callback: Callback): void {
    if (typeof callback === 'function') wx.onHide(callback as never);
  }
  override offShow(callback: Callback): void {
    if (typeof callback === 'function') wx.offShow(callback as never);
  }
  override offHide(callback: Callback): void {
    if (typeof callback === 'function') wx.offHide(callback as never);
  }
  override getLaunchOptionsSync(): object {
    return wx.getLaunchOptionsSync();
  }
  override getEnterOptionsSync(): object {
    return wx.getEnterOptionsSync();
  }
  override setKeepScreenOn(keepScreenOn: boolean): void {
    wx.setKeepScreenOn({ keepScreenOn });
  }
  override vibrate(kind?: string): void {
    if (kind === 'sort') wx.vibrateShort({});
    else wx.vibrateLong({});
  }
  override navigateToMiniProgram(target?: Target): void {
    if (!target) return;
    const { appid, path, callback } = target;
    const envVersion = game.join;
    wx.navigateToMiniProgram({ appId: String(appid), path, envVersion, success: () => callback?.() });
  }

  // Updates

  onCheckForUpdate(listener: (hasUpdate: boolean) => void): void {
    this.updateMgr.onCheckForUpdate(({ hasUpdate }) => listener(hasUpdate));
  }
  onUpdateReady(restart: () => void): void {
    this.updateMgr.onUpdateReady(() => askToRestart('新版本已更新完成，是否重启应用?', restart));
  }
  onUpdateFailed(listener: () => void): void {
    this.updateMgr.onUpdateFailed(listener);
  }
  override customOnUpdateReady(isUpdate: boolean, restart: () => void): void {
    if (isUpdate) askToRestart('新版本已经准备好，请重新打开小程序更新', restart);
  }
  applyUpdate(): void {
    this.updateMgr.applyUpdate();
  }
}

const askToRestart = (content: string, success: () => void): void =>
  func.ins.showModal({ title: '更新提示', content, success });

export class PALApplication_QQGame extends PALApplication_WechatGame {
  override exit(): void {
    qq.exitMiniProgram({});
  }
}
