import { OS } from '../../../base/enums/type.ts';
import { ask, soon } from '../../../hosts/hosts.ts';
import { type NetworkInfo, PALDevice } from '../../device-base.ts';

/** The quick games of Huawei and OPPO, which only run on Android. */
export class PALDevice_HuaweiRuntime extends PALDevice {
  override get os(): OS {
    return OS.Android;
  }
  override async updateBatteryInfo(): Promise<{ level: number; isCharging: boolean }> {
    const battery = await ask<{ level: number | string; isCharging: boolean }>((ends) => qg.getBatteryInfo(ends));
    if (battery) this.batteryInfo = { level: Number.parseInt(String(battery.level)), isCharging: battery.isCharging };
    return this.batteryInfo;
  }
  override async getNetWorkType(): Promise<NetworkInfo> {
    return (await soon(ask<NetworkInfo>((ends) => qg.getNetworkType(ends)))) ?? { networkType: 'unknown' };
  }
  override onNetworkStatusChange(callback?: (isConnected: boolean, networkType: string) => void): void {
    qg.onNetworkStatusChange(({ isConnected, networkType }) => callback?.(isConnected, networkType));
  }
}
