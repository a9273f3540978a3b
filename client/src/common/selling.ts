import { device } from '../framework/sdk/device/device-entry.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';

/**
 * Whether the game may ask the player to pay. Forbidden everywhere during a review, and with `iosShield` on Apple devices.
 */
export const maySell = (isApple = device.ins.isIOS()): boolean =>
  !SwitchControl.isReviewed && !(isApple && SwitchControl.iosShield === 1);

/** On Apple devices the shop is hidden while payments are forbidden; elsewhere it stays visible for reviewers. */
export const hasShop = (): boolean => maySell() || !device.ins.isIOS();
