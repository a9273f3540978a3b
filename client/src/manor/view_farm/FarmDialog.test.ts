import { expect, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { touches } from '#engine/touch.ts';
import { warehouseLoads } from '../../../../server/goods.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { AnimalState, manorFarm } from '../core/animal/ManorFarm.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { TestFarm } from '../testing.ts';
import { BuyAnimalDialog } from './BuyAnimalDialog.ts';
import { FarmDialog } from './FarmDialog.ts';

const { ChickenFarm } = BuildingID;
const [FEED, GOLD, WHEAT] = [13_001, 10_003, 11_001];

test('dragged fodder feeds all hungry hens in its way, and buying a hen needs a confirmation', async () => {
  const buildings = [{ id: ChickenFarm, m: 84, n: 61 }];
  const farm = await TestFarm.open({ exp: 5000, bag: { [FEED]: 2, [GOLD]: 20 }, buildings });
  farm.server.run(() => (farm.player.data('barns')['84,61'] = [1, 4].map((trough) => ({ trough, end: 0 }))));
  void skipManager.skip(SkipID.FarmDialog, { farmType: ChickenFarm, pos: farm.item(ChickenFarm).isoRect });
  await farm.run(1);
  const dialog = ui.get(FarmDialog)!;
  const animals = () => manorFarm.get({ posX: 84, posY: 61 });
  farm.stage.drag(dialog.nd_fodder.sp_fodder.node, { x: 120, y: 382 });
  await farm.run(2);
  const { EAT, HUNGER } = AnimalState;
  expect(animals().map(({ state }) => state)).toEqual([EAT, HUNGER, HUNGER, EAT]);

  const gold = () => apc.manorPlayer!.warehouse.get(GOLD).count;
  const before = gold();
  farm.stage.tap(dialog.tanks[4]!.btn_act);
  await farm.run(1);
  expect(gold()).toBe(before);
  farm.stage.tap(ui.get(BuyAnimalDialog)!.btn_buy);
  await farm.run(1);
  expect([before - gold(), animals().length]).toEqual([12, 5]);
});

test('collects the eggs that fit into the warehouse and explains why the others stay', async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: ChickenFarm, m: 84, n: 61 }] });
  farm.server.run(() => {
    farm.player.data('barns')['84,61'] = [1, 2].map((trough) => ({ trough, end: 1 }));
    const [used, room] = warehouseLoads(farm.player);
    farm.player.data('bag')[WHEAT] = room - used - 1;
  });
  void skipManager.skip(SkipID.FarmDialog, { farmType: ChickenFarm, pos: farm.item(ChickenFarm).isoRect });
  await farm.run(1);
  farm.stage.tap(ui.get(FarmDialog)!.btn_harvest);
  await farm.run(1);
  expect(manorFarm.get({ posX: 84, posY: 61 })[1]!.state).toBe(AnimalState.PRODUCE_FINISH);
  expect(farm.stage.texts()).toContain('仓库负重上限!');
});

test('a video speeds up only one hen, by five minutes', async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: ChickenFarm, m: 84, n: 61 }] });
  farm.server.run(() => {
    const end = farm.server.clock.now() + 900_000;
    farm.player.data('barns')['84,61'] = [1, 2].map((trough) => ({ trough, end }));
  });
  void skipManager.skip(SkipID.FarmDialog, { farmType: ChickenFarm, pos: farm.item(ChickenFarm).isoRect });
  await farm.run(1);
  const ends = () => manorFarm.get({ posX: 84, posY: 61 }).map(({ endTime }) => endTime);
  const [first = 0, second = 0] = ends();
  const { tanks, farmTips } = ui.get(FarmDialog)!;
  // A double tap must not choose a speed-up, even if a button appears under the finger.
  for (const [button, aside] of [
    [tanks[1]!.btn_act, 0.5],
    [farmTips.btn_buy, 0.9],
  ] as const) {
    const { x, y, width, height } = button.getBoundingBoxToWorld();
    for (let i = 0; i < 2; i++) {
      for (const touch of ['down', 'up'] as const) touches[touch](0, { x: x + width * aside, y: y + height / 2 });
      await farm.run(0.15);
    }
  }
  farm.stage.tap(farmTips.btn_video);
  await farm.run(6);
  expect(ends()).toEqual([first, second - 300, 0]);
});
