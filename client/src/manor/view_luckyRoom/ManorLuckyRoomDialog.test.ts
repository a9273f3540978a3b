import { expect, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { countOf } from '#server/goods.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { TestFarm } from '../testing.ts';
import { ManorLuckyRoomDialog } from './ManorLuckyRoomDialog.ts';
import { percentagesOf } from './ManorLuckyRoomRules.ts';

async function openHouse(clovers: number) {
  const farm = await TestFarm.open({ exp: 5000, bag: { [WarehouseID.Clover]: clovers } });
  farm.server.run(() => farm.player.data('land').buildings.push({ id: BuildingID.LuckyHouse, m: 90, n: 70 }));
  void skipManager.skip(SkipID.ManorLuckyRoomDialog);
  await farm.run(1);
  return { farm, wheel: ui.get(ManorLuckyRoomDialog)! };
}

test.each([
  ['runs to its end', 7],
  ['is cut short by the close button', 0.5],
])('a double tap draws once, and the pointer stops at the prize if the spin %s', async (_, seconds) => {
  const { farm, wheel } = await openHouse(4);
  const { lucky, warehouse } = apc.manorPlayer!;
  farm.stage.tap(wheel.btn_draw);
  farm.stage.tap(wheel.btn_draw);
  await farm.run(0.5);
  expect(lucky.nowReward).toHaveLength(1);
  const [{ index, reward }] = lucky.nowReward as [(typeof lucky.nowReward)[0]];
  const place = lucky.getIndexOfLuckyRewardData(index)!;
  if (seconds < 1) farm.stage.tap(wheel.btn_close);
  await farm.run(seconds);
  const sector = Math.round(-wheel.pointer.angle / 30) % 12;
  expect([wheel.curIndex, sector, wheel.cells[place]!.getChildByName('over')!.active]).toEqual([place, place, true]);
  expect(ui.get(ManorRewardDialog)!.rewardInfo.propInfo).toEqual(reward);
  // Four from the bag and six for the first visit, minus two for the draw.
  expect(warehouse.get(WarehouseID.Clover).count).toBe(8);
});

test('refills the wheel when all prizes are won at once', async () => {
  const { farm, wheel } = await openHouse(30);
  const { lucky } = apc.manorPlayer!;
  const before = lucky.luckyRewardData;
  farm.stage.tap(wheel.btn_keyDraw);
  await farm.run(0.1);
  farm.stage.tap(wheel.btn_keyDraw);
  await farm.run(0.4);
  expect(wheel.com_numDraw.node.active).toBe(true);
  expect(wheel.com_numDraw.nowCount).toBe(12);
  farm.stage.tap(wheel.com_numDraw.btn_draw);
  await farm.run(2);
  expect([wheel.isRotating, ui.get(ManorRewardDialog)]).toEqual([true, null]);
  farm.stage.tap(wheel.nd_wheel);
  await farm.run(3);
  expect([lucky.getDrawNum(), wheel.isRotating]).toEqual([12, false]);
  expect(lucky.luckyRewardData).not.toEqual(before);
  const ids = before.map(({ reward }) => Number(reward[0]!.id));
  expect(ids.every((id) => farm.server.run(() => countOf(farm.player, id)) > 0)).toBe(true);
});

test.each([
  [
    [1, 1, 1],
    [33.4, 33.3, 33.3],
  ],
  [
    [100, 80, 20],
    [50, 40, 10],
  ],
  [
    [999, 1, 999],
    [50, 0, 50],
  ],
  [[], []],
])('weights %j give chances of %j percent', (weights, percentages) =>
  expect(percentagesOf(weights)).toEqual(percentages),
);
