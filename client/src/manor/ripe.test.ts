import { expect, test } from 'vitest';
import { hearServerTime } from '#client/core/data/serverTime.ts';
import { BuildingID } from '../generated/BuildingConfigTable/BuildingID.ts';
import { type FarmlandBuilding, FarmlandType } from './core/map/mods/building/src/farmland/FarmlandBuilding.ts';
import { TestFarm } from './testing.ts';

test.each([2, -2])('a crop that looks ripe is ripe, also by a clock that is %i s ahead', async (ahead) => {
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
