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
  ['any device', false, {}, [true, true]],
  ['an Apple device', true, {}, [true, true]],
  ['any device under review', false, { varsionShield: 1 }, [false, true]],
  ['an Apple device under review', true, { varsionShield: 1 }, [false, false]],
  ['any device, with nothing for Apple', false, { iosShield: 1 }, [true, true]],
  ['an Apple device, with nothing for Apple', true, { iosShield: 1 }, [false, false]],
])('whether payments are allowed and the shop is visible on %s', (_name, isApple, switches, expected) => {
  vi.spyOn(PALDevice.prototype, 'isIOS').mockReturnValue(isApple);
  Object.assign(SwitchControl, { varsionShield: 0, iosShield: 0 }, switches);
  expect([maySell(), hasShop()]).toEqual(expected);
});
