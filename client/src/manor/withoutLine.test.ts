// Pages of the farm that are opened in the seconds without a line.

import { expect, test } from 'vitest';
import { mainSocket } from '../net/websocket/TovrakSocketClient.ts';
import { SkipID, skipManager } from './core/skip/SkipManager.ts';
import { TestFarm } from './testing.ts';

test.each<[string, SkipID, page: RegExp]>([
  ['the pass', SkipID.ManorPassView, /^经济通行证$/],
  ['the tasks of the first days', SkipID.SevenDayDialog, /^第1天$/],
  ['the titles', SkipID.ManorPromotionTitleDialog, / 晋升条件$/],
])(
  '%s shows what it is for as soon as the line is back',
  async (_, page, isThere) => {
    const farm = await TestFarm.open({ exp: 5000 });
    const shows = (): boolean => farm.stage.texts().some((text) => isThere.test(text));
    farm.net.down = true;
    farm.net.cut();
    void skipManager.skip(page);
    await farm.run(6);
    expect(shows()).toBe(false);
    farm.net.down = false;
    await farm.run(8);
    expect([mainSocket.isOnline, shows()]).toEqual([true, true]);
  },
  60_000,
);
