import { device } from '../framework/sdk/device/device-entry.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';

/** Whether the player may be asked to pay. A review forbids it everywhere, `iosShield` on Apple's devices. */
export const maySell = (isApple = device.ins.isIOS()): boolean =>
  !SwitchControl.isReviewed && !(isApple && SwitchControl.iosShield === 1);

/** On Apple's devices the whole shop closes with it; elsewhere a reviewer may look at it. */
export const hasShop = (): boolean => maySell() || !device.ins.isIOS();
