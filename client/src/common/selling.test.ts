import { afterEach, expect, test, vi } from 'vitest';
import { PALDevice } from '../framework/sdk/device/device-base.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';
import { hasShop, maySell } from './selling.ts';

const { varsionShield, iosShield } = SwitchControl;
afterEach(() => {
  Object.assign(SwitchControl, { varsionShield, iosShield });
  vi.restoreAllMocks();
});

test.each([
  ['another device', false, {}, [true, true]],
  ['an Apple device', true, {}, [true, true]],
  ['another device during a review', false, { varsionShield: 1 }, [false, true]],
  ['an Apple device during a review', true, { varsionShield: 1 }, [false, false]],
  ['another device, while Apple devices are blocked', false, { iosShield: 1 }, [true, true]],
  ['an Apple device, while Apple devices are blocked', true, { iosShield: 1 }, [false, false]],
])('decides whether to offer payments and the shop on %s', (_name, isApple, switches, expected) => {
  vi.spyOn(PALDevice.prototype, 'isIOS').mockReturnValue(isApple);
  Object.assign(SwitchControl, { varsionShield: 0, iosShield: 0 }, switches);
  expect([maySell(), hasShop()]).toEqual(expected);
});
