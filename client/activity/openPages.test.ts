// Pages that were open during a bad connection end up showing the same as when they are opened again.

import { beforeEach, expect, test } from 'vitest';
import type { Node } from '#engine';
import { hearServerTime } from '#client/core/data/serverTime.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass, UILayer } from '#client/framework/ui/UILayer.ts';
import { PackDialog } from '#client/hall/packDialog/PackDialog.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { rowsOf } from '../../server/configs.ts';
import { award } from '../../server/goods.ts';
import { seeded } from '../../server/random.ts';
import './index.ts';
import '#client/shop/ShopControl.ts';
import { DailyGiveAwayDialog } from './dailyGiveAway/DailyGiveAwayDialog.ts';
import { FlashSaleDialog } from './flashSaleDialog/FlashSaleDialog.ts';
import { NobleDialog } from './nobleDialog/NobleDialog.ts';
import { PrivilegeCenterDialog } from './privilegeCenterDialog/PrivilegeCenterDialog.ts';
import { SafeBoxDialog } from './safeBoxDialog/SafeBoxDialog.ts';
import { SignInDialog } from './signinDialog/SignInDialog.ts';
import { TestActivity } from './testing.ts';

const TAPS = 16;
const BUTTON = /^(btn|but)_(?!close|go|charge|calendar|skipPage)/;

const shownIn = (root: Node): Node[] => (root.active ? [root, ...root.children.flatMap(shownIn)] : []);
const buttonsOf = ({ node }: UILayer): Node[] => shownIn(node).filter(({ name }) => BUTTON.test(name));

/** The buttons and texts of a page, without countdowns. */
const looks = ({ node }: UILayer): string[] =>
  shownIn(node)
    .filter(({ name, label }) => label?.string || BUTTON.test(name))
    .map(
      ({ name, label }) => `${name} ${String(label?.string ?? '').replace(/\d+(天|小时|时|分钟|分|秒|:\d+)+/g, '')}`,
    );

beforeEach(() => warehouseConfigTable.appendConfig(rowsOf('cfg_item')));

test.each<[string, LayerClass<UILayer>]>([
  ['sign-in calendar', SignInDialog],
  ['money bags', DailyGiveAwayDialog],
  ['noble ranks', NobleDialog],
  ['safe box', SafeBoxDialog],
  ['flash sale', FlashSaleDialog],
  ['member cards', PrivilegeCenterDialog],
  ['backpack', PackDialog],
])('an open page is up to date after a bad connection: %s', async (_, type) => {
  const game = await TestActivity.prepare();
  const { lobby } = game;
  const { net } = lobby.room;
  hearServerTime(net.clock.now() / 1000);
  game.server((player) => {
    award(
      player,
      [5, 70, 72].map((id) => ({ id, num: 500 })),
    );
    player.data('safeBox').beans = 50_000;
    player.data('purses').steps = { 2: 10, 3: 10 };
  });
  const random = seeded(1);
  const pick = <T>(list: readonly T[]): T | undefined => list[Math.floor(random() * list.length)];
  let page = await game.open(type);
  for (let i = 1; i <= TAPS; i++) {
    if (!page.isValid) page = await game.open(type);
    net.latency = pick([0, 300, 1000])!;
    const top = ui.getDialogs().at(-1)!;
    const button = pick(buttonsOf(top));
    if (button) lobby.stage.tap(button);
    else if (top !== page) ui.close(top);
    await game.run(pick([0.1, 0.5, 2])!);
    if (i % 4 === 0) await lobby.strike(random);
  }
  await lobby.clearUp();
  for (const other of ui.getDialogs()) if (other !== page) ui.close(other);
  await game.run(1);
  if (!page.isValid) page = await game.open(type);
  const seen = looks(page);
  ui.close(page);
  await game.run(1);
  expect(seen).toEqual(looks(await game.open(type)));
});
