// Purchases whose reply is lost during a long disconnect. The question must not stay open, because another tap would buy
// again.

import { expect, test } from 'vitest';
import type { Node } from '#engine';
import { farm as live } from '#client/core/data/farm.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { SkipID, skipManager } from './core/skip/SkipManager.ts';
import { TestFarm } from './testing.ts';
import { LandExpandDialog } from './view_expand/LandExpandDialog.ts';
import { ManorPassBuyLvDialog } from './view_pass/ManorPassBuyLvDialog.ts';
import { ManorPassView } from './view_pass/ManorPassView.ts';
import { ChangeNameDialog } from './view_role/ChangeNameDialog.ts';
import { ExpAcquisitionDialog } from './view_role/ExpAcquisitionDialog.ts';
import { ManorRoleEarningsSpeedDialog } from './view_role/ManorRoleEarningsSpeedDialog.ts';
import { WarmTipsDialog } from './view_role/WarmTipsDialog.ts';
import { ManorShopEmploymentView } from './view_shop/ManorShopEmploymentView.ts';
import { ExtendDialog } from './view_warehouse/ExtendDialog.ts';
import { ExtendItem } from './view_warehouse/ExtendItem.ts';
import { InsufficientMaterialDialog } from './view_warehouse/InsufficientMaterialDialog.ts';
import { PathWayDialog } from './view_warehouse/PathWayDialog.ts';

const [WHEAT, BOOK, FARMING] = [11_001, 14_001, 1001];
/** Materials for the next level of the warehouse. */
const MATERIALS = [14_006, 14_007, 14_008];

async function openLevels(farm: TestFarm): Promise<void> {
  void skipManager.skip(SkipID.ManorPassView);
  await farm.run(2);
  farm.stage.tap(ui.get(ManorPassView)!.btn_buyLv);
}
async function openIncome(): Promise<void> {
  await live.player!.commandHarvestInfo();
  await ui.waitsOpen(ManorRoleEarningsSpeedDialog);
}
const openLand = () => skipManager.skip(SkipID.LandExpandDialog, { id: [...live.map!.land.isCanExpandLand.keys()][0] });
const openMaterials = () => ui.waitsOpen(InsufficientMaterialDialog, { materials: [{ id: WHEAT, cnt: 2 }] });

test.each<[string, open: (farm: TestFarm) => unknown, button: () => Node]>([
  ['levels of the pass', openLevels, () => ui.get(ManorPassBuyLvDialog)!.btn_buy],
  ['a larger warehouse', () => skipManager.skip(SkipID.ExtendDialog), () => ui.get(ExtendDialog)!.btn_increase],
  [
    'knowledge',
    () => skipManager.skip(SkipID.ExpAcquisitionDialog, { subId: FARMING }),
    () => ui.get(ExpAcquisitionDialog)!.btn_sure,
  ],
  ['a speed-up of the income', openIncome, () => ui.get(ManorRoleEarningsSpeedDialog)!.btn_free],
  ['land', openLand, () => ui.get(LandExpandDialog)!.btn_payIncrease],
  [
    'a merchant',
    () => ui.waitsOpen(ManorShopEmploymentView),
    () => ui.get(ManorShopEmploymentView)!.list.content!.children[0]!.getChildByName('btn_buy')!,
  ],
  ['materials', openMaterials, () => ui.get(InsufficientMaterialDialog)!.btn_buy],
])('does not ask again to buy %s when the reply was lost with the connection', async (_, open, button) => {
  const currencies = [WarehouseID.Gold, WarehouseID.Diamond].map((id) => [id, 5000]);
  const goods = [BOOK, ...MATERIALS].map((id) => [id, 2]);
  const farm = await TestFarm.open({ exp: 20_000, bag: Object.fromEntries([...currencies, ...goods]) });
  void open(farm);
  await farm.run(3);
  const question = ui.getDialogs().at(-1)!;
  await farm.loseAnswer(button());
  expect(question.isValid).toBe(false);
});

test('the warehouse can still be enlarged after a material was bought during a disconnect', async () => {
  const bag = { [WarehouseID.Gold]: 5000, [MATERIALS[1]!]: 2, [MATERIALS[2]!]: 2 };
  const farm = await TestFarm.open({ exp: 20_000, bag });
  void skipManager.skip(SkipID.ExtendDialog);
  await farm.run(3);
  const extend = ui.get(ExtendDialog)!;
  const row = extend.list_item.content!.children[0]!.getComponent(ExtendItem)!;
  farm.stage.tap(row.btn_get);
  await farm.run(3);
  const ways = ui.get(PathWayDialog)!;
  await farm.loseAnswer(ways.list.content!.children[0]!.getChildByName('btn_buy')!);
  expect([ways.isValid, extend.isValid, row.btn_get.active]).toEqual([false, true, false]);
});

test('does not ask for a new name or its payment again when the reply was lost with the connection', async () => {
  const farm = await TestFarm.open({ exp: 20_000, bag: { [WarehouseID.Gold]: 5000 } });
  void ui.waitsOpen(ChangeNameDialog);
  await farm.run(3);
  const naming = ui.get(ChangeNameDialog)!;
  naming.eb_input.string = '竹里馆';
  farm.stage.tap(naming.btn_pay);
  await farm.run(3);
  const question = ui.get(WarmTipsDialog)!;
  await farm.loseAnswer(question.btn_sure);
  const name = farm.server.run(() => farm.player.data('farm').name);
  expect([name, question.isValid, naming.isValid]).toEqual(['竹里馆', false, false]);
});
