import { storage } from '#client/framework/persist/storage.ts';
import { OS } from '../base/enums/type.ts';
import { createLogger } from '../base/utils/sdk-log.ts';
import { randomUuid } from '../base/utils/sdk-utils.ts';

const logger = createLogger('device');

export interface NetworkInfo {
  networkType: string;
  signalStrength?: number;
  hasSystemProxy?: boolean;
  weakNet?: boolean;
}

/** Information about the device, as far as the host has it. */
export class PALDevice {
  static readonly ID_KEY = 'viz-device-id';
  /** `level` in percent. */
  batteryInfo = { level: 100, isCharging: false };

  /** Stays the same as long as the game is installed. */
  get id(): string {
    const stored = storage.get(PALDevice.ID_KEY);
    if (stored) return stored;
    const id = randomUuid();
    storage.set(PALDevice.ID_KEY, id);
    return id;
  }
  get os(): OS {
    logger.unsupportGetter('os');
    return OS.Unknown;
  }
  get brand(): string {
    logger.unsupportGetter('brand');
    return 'unknown';
  }
  get model(): string {
    logger.unsupportGetter('model');
    return 'unknown';
  }
  get memorySize(): string {
    logger.unsupportGetter('memorySize');
    return '0';
  }
  get cpu(): string {
    logger.unsupportGetter('cpu');
    return 'unknown';
  }

  async updateBatteryInfo(): Promise<{ level: number; isCharging: boolean }> {
    logger.unsupport('updateBatteryInfo');
    return this.batteryInfo;
  }
  async getNetWorkType(): Promise<NetworkInfo> {
    logger.unsupport('getNetWorkType');
    return { networkType: 'unknown', signalStrength: 100, hasSystemProxy: false, weakNet: false };
  }
  onNetworkStatusChange(_callback: (isConnected: boolean, networkType: string) => void): void {
    logger.unsupport('onNetworkStatusChange');
  }
  /** Browsers do this by themselves. */
  garbageRecycle(): void {
    logger.unsupport('garbageRecycle');
  }

  isAndroid(): boolean {
    const { os } = this;
    return os === OS.Android || os === OS.HarmonyOS || os === OS.OpenHarmony;
  }
  isIOS(): boolean {
    return this.os === OS.IOS;
  }
  isWindows(): boolean {
    return this.os === OS.Windows;
  }
  isMac(): boolean {
    return this.os === OS.Mac;
  }
}
