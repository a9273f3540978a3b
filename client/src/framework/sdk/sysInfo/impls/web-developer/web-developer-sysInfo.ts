import { device } from '../../../device/device-entry.ts';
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

/** The page is the whole screen for the program. */
function screen() {
  const page: Partial<typeof globalThis> = globalThis;
  const { innerWidth: width = 0, innerHeight: height = 0, devicePixelRatio: pixelRatio = 1 } = page;
  const safeArea = { left: 0, top: 0, right: width, bottom: height, width, height };
  return { pixelRatio, screenWidth: width, screenHeight: height, windowWidth: width, windowHeight: height, safeArea };
}
function deviceFacts() {
  const { brand, model, os, memorySize } = device.ins;
  return { brand, model, system: os, platform: os, memorySize };
}
const app = () => ({ language: globalThis.navigator?.language ?? 'zh' });

/** Information about window and device from the browser. */
export class PALSystemInfo_WebDeveloper extends PALSystemInfo {
  override get sysInfo(): SystemInfo {
    return this.getSystemInfo();
  }
  override get windowInfo(): WindowInfo {
    return this.getWindowInfo();
  }
  override get appbaseInfo(): AppBaseInfo {
    return this.getAppBaseInfo();
  }
  override get deviceInfo(): DeviceInfo {
    return this.getDeviceInfo();
  }

  override getSystemInfo(): SystemInfo {
    return (this._sysInfo ??= { ...createSystemInfo(), ...screen(), ...app(), ...deviceFacts() });
  }
  override getWindowInfo(): WindowInfo {
    return (this._windowInfo ??= { ...createWindowInfo(), ...screen() });
  }
  override getAppBaseInfo(): AppBaseInfo {
    return (this._appbaseInfo ??= { ...createAppBaseInfo(), ...app() });
  }
  override getDeviceInfo(): DeviceInfo {
    return (this._deviceInfo ??= { ...createDeviceInfo(), ...deviceFacts() });
  }
}
