import { expect, test, vi } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { countOf } from '#server/goods.ts';
import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { TestFarm } from '../../testing.ts';
import { BuildDressDialog } from '../../view_dress/BuildDressDialog.ts';
import { FashionDialog } from '../../view_fashionDialog/FashionDialog.ts';
import { InsufficientCashDialog } from '../../view_warehouse/InsufficientCashDialog.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

const [BEACH_HOUSE, ARMOUR, TIGER] = [31031, 21132, 21133];

test('buys a house skin for gold bars and shows it on the map', async () => {
  const farm = await TestFarm.open({ bag: { [WarehouseID.Gold]: 70 } });
  void skipManager.skip(SkipID.BuildDressDialog, { selectId: BEACH_HOUSE });
  await farm.run(1);
  const dialog = ui.get(BuildDressDialog)!;
  expect(farm.stage.texts()).toContain('购买');
  farm.stage.tap(dialog.btn_dress);
  farm.stage.tap(dialog.btn_dress);
  await farm.run(0.5);
  expect(farm.server.run(() => countOf(farm.player, WarehouseID.Gold))).toBe(10);
  farm.stage.tap(dialog.btn_dress);
  await farm.run(0.5);
  const worn = apc.manorPlayer!.skin.getUsingDress(4)!;
  expect([worn.id, dialog.btn_dress.active]).toEqual([BEACH_HOUSE, false]);
  expect(farm.item(BuildingID.Compound).viewRoot!.building).toMatchObject({ picture: BEACH_HOUSE });
});

test('buys clothes in their own currency and shows them on the farmer', async () => {
  const farm = await TestFarm.open({ bag: { [WarehouseID.Gold]: 180 } });
  const short = vi.spyOn(InsufficientCashDialog, 'showUI').mockReturnValue();
  void skipManager.skip(SkipID.FashionDialog, { selectId: TIGER });
  await farm.run(1);
  let { page } = ui.get(FashionDialog)!;
  farm.stage.tap(page.btn_gold);
  await farm.run(0.2);
  expect(short.mock.calls.map(([currency]) => currency)).toEqual([WarehouseID.Diamond]);
  ui.closeAllDialog();
  await farm.run(0.2);
  void skipManager.skip(SkipID.FashionDialog, { selectId: ARMOUR });
  await farm.run(1);
  ({ page } = ui.get(FashionDialog)!);
  farm.stage.tap(page.btn_gold);
  await farm.run(0.5);
  farm.stage.tap(page.btn_wear);
  await farm.run(0.5);
  expect(page.btn_wearing.active).toBe(true);
  expect(apc.manorPlayer!.skin.getUsingRole()!.id).toBe(ARMOUR);
});

test('after a reconnect, a skin bought during the disconnect is no longer for sale', async () => {
  const farm = await TestFarm.open({ bag: { [WarehouseID.Gold]: 300 } });
  void skipManager.skip(SkipID.BuildDressDialog, { selectId: BEACH_HOUSE });
  await farm.run(1);
  await farm.loseAnswer(ui.get(BuildDressDialog)!.btn_dress);
  expect(farm.stage.texts()).not.toContain('购买');
  ui.closeAllDialog();
  void skipManager.skip(SkipID.FashionDialog, { selectId: ARMOUR });
  await farm.run(2);
  const { page } = ui.get(FashionDialog)!;
  await farm.loseAnswer(page.btn_gold);
  expect([page.btn_gold.active, page.btn_wear.active]).toEqual([false, true]);
});
