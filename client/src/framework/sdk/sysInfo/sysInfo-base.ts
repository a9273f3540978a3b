import type { MenuButton } from '#client/core/data/SystemData.ts';
import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('systemInfo');

const safeArea = () => ({ bottom: 0, height: 0, left: 0, right: 0, top: 0, width: 0 });
const screen = () => ({
  pixelRatio: 1,
  screenWidth: 0,
  screenHeight: 0,
  windowWidth: 0,
  windowHeight: 0,
  statusBarHeight: 0,
  safeArea: safeArea(),
});
const app = () => ({
  enableDebug: false,
  language: 'zh',
  version: '',
  theme: 'light',
  fontSizeScaleFactor: 1,
  fontSizeSetting: 0,
});
const deviceFacts = () => ({
  abi: 'None',
  deviceAbi: 'None',
  /** -1 if the host has none. */
  benchmarkLevel: -1,
  brand: 'unknow',
  model: 'unknow',
  system: 'unknow',
  platform: 'unknow',
  cpuTpye: 'unknow',
  memorySize: '0',
});

export const createSystemInfo = () => ({ SDKVersion: 'None', ...screen(), ...app(), ...deviceFacts() });
export const createWindowInfo = () => ({ ...screen(), screenTop: 0 });
export const createAppBaseInfo = () => ({ SDKVersion: '', ...app() });
export const createDeviceInfo = deviceFacts;

export type SystemInfo = ReturnType<typeof createSystemInfo>;
export type WindowInfo = ReturnType<typeof createWindowInfo>;
export type AppBaseInfo = ReturnType<typeof createAppBaseInfo>;
export type DeviceInfo = ReturnType<typeof createDeviceInfo>;

/** Information about the host and the device. Each record is read once and cached. */
export class PALSystemInfo {
  protected _sysInfo: SystemInfo | null = null;
  protected _windowInfo: WindowInfo | null = null;
  protected _appbaseInfo: AppBaseInfo | null = null;
  protected _deviceInfo: DeviceInfo | null = null;

  get sysInfo(): SystemInfo {
    logger.unsupportGetter('sysinfo');
    return this._sysInfo ?? this.getSystemInfo();
  }
  get windowInfo(): WindowInfo {
    logger.unsupportGetter('windowInfo');
    return this._windowInfo ?? this.getWindowInfo();
  }
  get appbaseInfo(): AppBaseInfo {
    logger.unsupportGetter('appbaseInfo');
    return this._appbaseInfo ?? this.getAppBaseInfo();
  }
  get deviceInfo(): DeviceInfo {
    logger.unsupportGetter('deviceInfo');
    return this._deviceInfo ?? this.getDeviceInfo();
  }

  /** The button that the host draws over the game's upper right corner. Most hosts have none. */
  getMenuButton(): MenuButton | null {
    return null;
  }

  getSystemInfo(): SystemInfo {
    logger.unsupport('getSystemInfo');
    return (this._sysInfo ??= createSystemInfo());
  }
  getWindowInfo(): WindowInfo {
    logger.unsupport('getWindowInfo');
    return (this._windowInfo ??= createWindowInfo());
  }
  getAppBaseInfo(): AppBaseInfo {
    logger.unsupport('getAppBaseInfo');
    return (this._appbaseInfo ??= createAppBaseInfo());
  }
  getDeviceInfo(): DeviceInfo {
    logger.unsupport('getDeviceInfo');
    return (this._deviceInfo ??= createDeviceInfo());
  }
}
