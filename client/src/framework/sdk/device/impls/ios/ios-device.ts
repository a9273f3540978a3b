import { ios } from '../../../../app/shell.ts';
import { OS } from '../../../base/enums/type.ts';
import { type NetworkInfo, PALDevice } from '../../device-base.ts';

const BRIDGE = 'iOSBridge';
const CHARGING = 2;

export class PALDevice_IOS extends PALDevice {
  override get os(): OS {
    return OS.IOS;
  }
  override async updateBatteryInfo(): Promise<{ level: number; isCharging: boolean }> {
    const level = 100 * Number(ios(BRIDGE, 'getBattery'));
    this.batteryInfo = { level, isCharging: Number(ios(BRIDGE, 'getChargeStatus')) >= CHARGING };
    return this.batteryInfo;
  }
  override async getNetWorkType(): Promise<NetworkInfo> {
    return { networkType: String(ios(BRIDGE, 'getNetwork')) };
  }
}
