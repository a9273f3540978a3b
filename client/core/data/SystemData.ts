import { apc } from '#client/framework/apc.ts';
import { isWechatDevicePal } from '#client/src/framework/sdk/base/utils/instances.ts';
import { device } from '#client/src/framework/sdk/device/device-entry.ts';
import { systemInfo } from '#client/src/framework/sdk/sysInfo/sysInfo-entry.ts';

declare global {
  interface ApcMembers {
    sys: SystemData;
  }
}

/** Device, window, session keys, and where the game server is. */
export class SystemData {
  /** Session key of the web API. The first one goes with the calls before the login. */
  session = 'Lq7Vm2Rt9XwZp4Kd8Hs3Nc6Yb1Fg5Wa0';
  loginkey = 'Tn4Wc8Qx2Lr6Gz0Pv5Hy9Bk3Md7Sf1Ju';
  /** The host's own session key. */
  session_key = '';
  freeLoginKey = '';
  Host = '';
  Port = 0;
  /** The game server stands behind the proxy that reads the subprotocol. */
  NeedProxy = true;
  encryptedData = '';
  iv = '';
  Model = '';
  SDKVersion = '';
  wechatVersion = '';
  appPlatform = '';
  Width = 0;
  Height = 0;
  safeArea = { bottom: 0, height: 0, left: 0, right: 0, top: 0, width: 0 };
  sceenType = 1;
  benchmarkLevel = 1;
  devLevel = 1;
  nowFrameRate = 60;
  memorySize = '0';
  /** The program is in the background. */
  isOffShow = false;

  async initSystemInfo(): Promise<void> {
    const { deviceInfo, windowInfo, sysInfo } = systemInfo.ins;
    this.benchmarkLevel = deviceInfo.benchmarkLevel;
    this.memorySize = deviceInfo.memorySize;
    this.appPlatform = deviceInfo.platform;
    this.Height = windowInfo.screenHeight;
    this.Width = windowInfo.screenWidth;
    this.safeArea = windowInfo.safeArea;
    this.SDKVersion = sysInfo.SDKVersion;
    this.wechatVersion = sysInfo.version;
    console.log('初始化系统信息');
    const host = device.ins;
    if (isWechatDevicePal(host)) await host.updateDeviceLevel(() => host.dynamicSetFrameRate());
  }
}

export let sys = new SystemData();

apc.define('sys', { get: () => sys, set: (value) => (sys = value) });
