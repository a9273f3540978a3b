import { sys } from '#client/core/data/SystemData.ts';
import { logger } from '#engine/log.ts';
import { OS } from '../../../base/enums/type.ts';
import { compareSDKVersion } from '../../../base/utils/sdk-utils.ts';
import { ask, soon } from '../../../hosts/hosts.ts';
import { systemInfo } from '../../../sysInfo/sysInfo-entry.ts';
import { type NetworkInfo, PALDevice } from '../../device-base.ts';

const log = logger('host');

const SYSTEMS: Readonly<Record<string, OS>> = {
  ios: OS.IOS,
  android: OS.Android,
  ohos: OS.HarmonyOS,
  windows: OS.Windows,
  mac: OS.Mac,
};
const WITH_BENCHMARK = '3.4.5';
const FRAMES = 60;

export class PALDevice_WechatGame extends PALDevice {
  override get os(): OS {
    return SYSTEMS[systemInfo.ins.deviceInfo.platform] ?? OS.Unknown;
  }
  override get brand(): string {
    return systemInfo.ins.deviceInfo.brand;
  }
  override get model(): string {
    return systemInfo.ins.deviceInfo.model;
  }
  override get memorySize(): string {
    return systemInfo.ins.deviceInfo.memorySize;
  }

  override async updateBatteryInfo(): Promise<{ level: number; isCharging: boolean }> {
    const battery = await ask<{ level: number | string; isCharging: boolean }>(
      (ends) => wx.getBatteryInfo(ends),
      (error) => log.info('wechat get battery err:', error),
    );
    if (battery) this.batteryInfo = { level: Number(battery.level), isCharging: battery.isCharging };
    return this.batteryInfo;
  }
  override async getNetWorkType(): Promise<NetworkInfo> {
    const network = await soon(
      ask<NetworkInfo>(
        (ends) => wx.getNetworkType(ends),
        () => log.error('wechat get networkType fail'),
      ),
    );
    return network ?? { networkType: 'unknown', signalStrength: 100 };
  }
  override onNetworkStatusChange(callback: (isConnected: boolean, networkType: string) => void): void {
    wx.onNetworkStatusChange(({ isConnected, networkType }) => callback(isConnected, networkType));
  }
  override garbageRecycle(): void {
    wx.triggerGC();
  }

  /** Gets the host's performance level of the device. */
  async updateDeviceLevel(done?: () => void): Promise<void> {
    const mayAsk = compareSDKVersion(systemInfo.ins.sysInfo.SDKVersion, WITH_BENCHMARK);
    if (!mayAsk || (this.os !== OS.IOS && this.os !== OS.Android)) return;
    // The start-up waits for this, so it has a timeout.
    const result = await soon(
      ask<{ benchmarkLevel: number; modelLevel: number }>(
        (ends) => wx.getDeviceBenchmarkInfo(ends),
        (error) => log.info('wechat get device benchmark info fail:', error),
      ),
    );
    if (!result) return;
    Object.assign(sys, { benchmarkLevel: result.benchmarkLevel, devLevel: result.modelLevel });
    done?.();
  }
  dynamicSetFrameRate(): void {
    wx.setPreferredFramesPerSecond(FRAMES);
    log.info('最终设定渲染帧率:', FRAMES);
  }
}
