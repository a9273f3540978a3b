import { expect, test } from 'vitest';
import { hearServerTime } from '#client/core/data/serverTime.ts';
import { BuildingID } from '../generated/BuildingConfigTable/BuildingID.ts';
import {
  type FarmlandBuilding,
  FarmlandType,
  PlantState,
} from './core/map/mods/building/src/farmland/FarmlandBuilding.ts';
import { TestFarm } from './testing.ts';

test.each([2, -2])('a crop that looks ripe can be harvested with a clock difference of %i s', async (ahead) => {
  const farm = await TestFarm.open();
  hearServerTime(0);
  hearServerTime(Math.floor(farm.server.clock.now() / 1000) + ahead);
  const field = farm.item(BuildingID.Farmland) as FarmlandBuilding;
  const sowing = field.commandPlantingRequest(1);
  await farm.run(0.5);
  expect((await sowing).ok).toBe(true);
  field.openClock();
  while (field.nowState !== FarmlandType.Harvested) await farm.run(0.5);
  const harvest = field.commandHarvestRequest();
  await farm.run(0.5);
  expect(await harvest).toMatchObject({ ok: true });
});

test('a crop with a shortened time changes its stage halfway', async () => {
  const farm = await TestFarm.open();
  const field = farm.item(BuildingID.Farmland) as FarmlandBuilding;
  const now = apc.manor!.serverTime;
  field.nowPlant = { seedId: 1, startTime: now, endTime: now + 20 };
  const stages = [20, 11, 9, 0].map((left) => {
    field.residueTime = left;
    return field.getPlantState();
  });
  expect(stages).toEqual([PlantState.INITIAL, PlantState.INITIAL, PlantState.MIDDLE, PlantState.RIPE]);
});
