import { host, type SystemData } from '#client/core/data/SystemData.ts';
import { logger } from '#engine/log.ts';
import { isWechatDevicePal } from '../base/utils/instances.ts';
import { device } from '../device/device-entry.ts';
import { systemInfo } from './sysInfo-entry.ts';

const log = logger('host');

host.describe = async (record: SystemData): Promise<void> => {
  const { deviceInfo, windowInfo, sysInfo } = systemInfo.ins;
  record.benchmarkLevel = deviceInfo.benchmarkLevel;
  record.memorySize = deviceInfo.memorySize;
  record.appPlatform = deviceInfo.platform;
  record.Height = windowInfo.screenHeight;
  record.Width = windowInfo.screenWidth;
  // Newer hosts omit it on some devices.
  record.safeArea = windowInfo.safeArea ?? record.safeArea;
  record.menuButton = systemInfo.ins.getMenuButton();
  record.SDKVersion = sysInfo.SDKVersion;
  record.wechatVersion = sysInfo.version;
  log.info('初始化系统信息');
  const own = device.ins;
  if (isWechatDevicePal(own)) await own.updateDeviceLevel(() => own.dynamicSetFrameRate());
};
