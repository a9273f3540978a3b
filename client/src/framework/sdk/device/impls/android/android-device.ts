import { apc } from '#client/framework/apc.ts';
import { android } from '../../../../app/shell.ts';
import { OS } from '../../../base/enums/type.ts';
import type { NetworkInfo } from '../../device-base.ts';
import { PALDevice_WebDeveloper } from '../web-developer/web-developer-device.ts';

declare global {
  interface ApcMembers {
    PALDevice_Android: typeof PALDevice_Android;
  }
}

/** Information from the Android shell. The app uses little of it; the rest is for builders of shells. @outside */
export class PALDevice_Android extends PALDevice_WebDeveloper {
  override get os(): OS {
    return OS.Android;
  }
  override async updateBatteryInfo(): Promise<{ level: number; isCharging: boolean }> {
    const { level } = await super.updateBatteryInfo();
    this.batteryInfo = { level, isCharging: android.number('getChargeStatus') === 1 };
    return this.batteryInfo;
  }
  override async getNetWorkType(): Promise<NetworkInfo> {
    return { networkType: android.text('isConnectIsNomarl') };
  }
}

apc.defineVar('PALDevice_Android', PALDevice_Android);
