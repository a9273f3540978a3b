import { sys } from '#engine';
import { OS } from '../../../base/enums/type.ts';
import { type NetworkInfo, PALDevice } from '../../device-base.ts';

/** Properties that only some browsers have. */
interface Facts {
  /** GB, rounded. */
  deviceMemory?: number;
  connection?: EventTarget & { type?: string; effectiveType?: string };
  getBattery?(): Promise<{ level: number; charging: boolean }>;
}
const page = (): Partial<Navigator> & Facts => globalThis.navigator ?? {};

const SYSTEMS: Readonly<Record<string, OS>> = {
  iOS: OS.IOS,
  Android: OS.Android,
  Windows: OS.Windows,
  macOS: OS.Mac,
  Linux: OS.Linux,
};
const APPLE = /iPhone|iPad|iPod|Macintosh/;
const ANDROID = /Android[^;)]*; ([^;)]+)/;

/** Information from the browser. */
export class PALDevice_WebDeveloper extends PALDevice {
  override get os(): OS {
    return SYSTEMS[sys.os] ?? OS.Unknown;
  }
  override get brand(): string {
    return APPLE.test(page().userAgent ?? '') ? 'Apple' : 'unknown';
  }
  override get model(): string {
    const { userAgent = '' } = page();
    return APPLE.exec(userAgent)?.[0] ?? ANDROID.exec(userAgent)?.[1] ?? 'unknown';
  }
  /** In MB, like the phones' hosts. */
  override get memorySize(): string {
    return String((page().deviceMemory ?? 0) * 1024);
  }
  override get cpu(): string {
    const { hardwareConcurrency: cores } = page();
    return cores ? `${cores} cores` : 'unknown';
  }

  override async updateBatteryInfo(): Promise<{ level: number; isCharging: boolean }> {
    const battery = await page()
      .getBattery?.()
      .catch(() => null);
    if (battery) this.batteryInfo = { level: Math.round(battery.level * 100), isCharging: battery.charging };
    return this.batteryInfo;
  }
  override async getNetWorkType(): Promise<NetworkInfo> {
    return { networkType: networkType() };
  }
  override onNetworkStatusChange(callback: (isConnected: boolean, networkType: string) => void): void {
    const tell = (): void => callback(page().onLine !== false, networkType());
    for (const event of ['online', 'offline']) globalThis.addEventListener?.(event, tell);
    page().connection?.addEventListener('change', tell);
  }
  override garbageRecycle(): void {}
}

function networkType(): string {
  const { onLine, connection } = page();
  if (onLine === false) return 'none';
  return connection?.type ?? connection?.effectiveType ?? 'unknown';
}
