import type { MenuButton } from '#client/core/data/SystemData.ts';
import { compareSDKVersion } from '../../../base/utils/sdk-utils.ts';
import {
  type AppBaseInfo,
  createAppBaseInfo,
  createDeviceInfo,
  createSystemInfo,
  createWindowInfo,
  type DeviceInfo,
  PALSystemInfo,
  type SystemInfo,
  type WindowInfo,
} from '../../sysInfo-base.ts';

type Split = 'getWindowInfo' | 'getAppBaseInfo' | 'getDeviceInfo';

/** Newer hosts have separate calls for window, app and device. */
export class PALSystemInfo_WechatGame extends PALSystemInfo {
  readonly _newVersion = '2.25.3';
  canUseNew = false;
  getSystemInfoSucess = false;

  constructor() {
    super();
    this.checkUseNew();
  }

  checkUseNew(): void {
    this.canUseNew = compareSDKVersion(this.sysInfo.SDKVersion, this._newVersion);
  }

  /** The host's record; undefined if it has none. */
  protected askHost(): Record<string, unknown> | undefined {
    return wx.getSystemInfoSync();
  }

  /** Asks again until the host has replied once. */
  override get sysInfo(): SystemInfo {
    return this._sysInfo && this.getSystemInfoSucess ? this._sysInfo : this.getSystemInfo();
  }
  override get windowInfo(): WindowInfo {
    return this._windowInfo ?? this.getWindowInfo();
  }
  override get appbaseInfo(): AppBaseInfo {
    return this._appbaseInfo ?? this.getAppBaseInfo();
  }
  override get deviceInfo(): DeviceInfo {
    return this._deviceInfo ?? this.getDeviceInfo();
  }

  override getSystemInfo(): SystemInfo {
    const answer = this.askHost();
    if (answer) {
      this._sysInfo = answer as SystemInfo;
      this.getSystemInfoSucess = true;
    }
    return (this._sysInfo ??= createSystemInfo());
  }
  override getWindowInfo(): WindowInfo {
    return (this._windowInfo = this.dealWithInfo(createWindowInfo(), 'getWindowInfo'));
  }
  override getAppBaseInfo(): AppBaseInfo {
    return (this._appbaseInfo = this.dealWithInfo(createAppBaseInfo(), 'getAppBaseInfo'));
  }
  override getDeviceInfo(): DeviceInfo {
    return (this._deviceInfo = this.dealWithInfo(createDeviceInfo(), 'getDeviceInfo'));
  }

  override getMenuButton(): MenuButton | null {
    return wx.getMenuButtonBoundingClientRect?.() ?? null;
  }

  private dealWithInfo<T extends object>(record: T, call: Split): T {
    if (this.canUseNew) return wx[call]() as T;
    const whole = this.sysInfo as Record<string, unknown>;
    const known = Object.keys(record).filter((key) => Object.hasOwn(whole, key));
    return Object.assign(record, Object.fromEntries(known.map((key) => [key, whole[key]])));
  }
}

export class PALSystemInfo_QQGame extends PALSystemInfo_WechatGame {
  override checkUseNew(): void {}
}
