// Pages that are opened in the seconds without a line.

import { afterEach, beforeEach, expect, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass, UILayer } from '#client/framework/ui/UILayer.ts';
import { NewRankView } from '#client/hall/gameRank/main/NewRankView.ts';
import { PackDialog } from '#client/hall/packDialog/PackDialog.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import { rowsOf } from '../../server/configs.ts';
import { award } from '../../server/goods.ts';
import { DailyGiveAwayDialog } from './dailyGiveAway/DailyGiveAwayDialog.ts';
import { FlashSaleDialog } from './flashSaleDialog/FlashSaleDialog.ts';
import { SignInDialog } from './signinDialog/SignInDialog.ts';
import { TestActivity } from './testing.ts';

const COUNTERS = 51;

let game: TestActivity;
beforeEach(async () => {
  warehouseConfigTable.appendConfig(rowsOf('cfg_item'));
  game = await TestActivity.prepare();
});
afterEach(() => warehouseConfigTable.datas.clear());

test.each<[string, LayerClass<UILayer>, page: (text: string) => boolean]>([
  ['the bag', PackDialog, (text) => text === '记牌器'],
  ['the sign-in', SignInDialog, (text) => text === '签到'],
  ['the leaderboards', NewRankView, (text) => text === ' x 0'],
  ['the flash sale', FlashSaleDialog, (text) => text.endsWith('元')],
  ['the presents of the day', DailyGiveAwayDialog, (text) => text === '5'],
])('%s shows what it is for as soon as the line is back', async (_, type, isThere) => {
  const { net } = game.lobby.room;
  game.server((player) => award(player, [{ id: COUNTERS, num: 5 }]));
  net.down = true;
  net.cut();
  void ui.open(type);
  await game.run(6);
  expect(game.lobby.stage.texts().some(isThere)).toBe(false);
  net.down = false;
  await game.run(8);
  expect([mainSocket.isOnline, game.lobby.stage.texts().some(isThere)]).toEqual([true, true]);
});
