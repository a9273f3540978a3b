import { expect, test } from 'vitest';
import { apc } from '#client/framework/apc.ts';
import { BuildingID } from '../generated/BuildingConfigTable/BuildingID.ts';
import { IsoRect } from './core/map/common/IsometricUtils.ts';
import { TestFarm } from './testing.ts';

const { ChickenFarm } = BuildingID;

test('a building stays where it is while the server is asked about it', async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: ChickenFarm, m: 84, n: 61 }] });
  const map = apc.manorMap!;
  const hens = farm.item(ChickenFarm);
  void map.view!.emm!.enterItemEditMode(hens);
  await farm.run(1);
  const to = (m: number, n: number): IsoRect => new IsoRect().fromVec(m, n, m + 1, n + 1);
  map.buildEditManager.moveTo(to(78, 64));
  void map.buildEditManager.saveItemEdit();
  map.buildEditManager.moveTo(to(78, 67));
  await farm.run(1.5);
  expect(hens.isoRect).toMatchObject({ mMin: 78, nMin: 64 });
}, 60_000);
