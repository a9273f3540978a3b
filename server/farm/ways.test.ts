import { expect, test } from 'vitest';
import { BuildingID } from '#client/forServer/tables.ts';
import { rowsOf } from '../configs.ts';
import { ITEMS } from './tables.ts';

type Pairs = readonly (readonly number[])[];

/** The items in these rewards, including the contents of boxes. */
const within = (...rewards: readonly Pairs[]): number[] =>
  rewards.flat().flatMap(([id = 0]) => [id, ...(ITEMS.get(id)?.randomItems ?? []).map(([inside = 0]) => inside)]);
const madeIn = (building: number): number[] =>
  within(...rowsOf('cfg_ManorFactory').flatMap(({ productId, harvest }) => (productId === building ? [harvest] : [])));
const bredIn = (building: number): number[] =>
  within(
    ...rowsOf('cfg_animalBreeding').flatMap(({ animalType, harvest }) => (animalType === building ? [harvest] : [])),
  );
const everyday = rowsOf('cfg_task').filter(({ taskType }) => taskType !== 1);

test.each([
  ['field', 1, within(...rowsOf('cfg_plant').map(({ harvest }) => harvest), [[10_001]])],
  ['market', 2, within(...rowsOf('cfg_shop').map(({ commodity }) => commodity))],
  ['feed mill', 4, madeIn(BuildingID.FeedFactory)],
  ['cows', 5, bredIn(BuildingID.DairyFarm)],
  ['hens', 6, bredIn(BuildingID.ChickenFarm)],
  ['sheep', 7, bredIn(BuildingID.SheepFarm)],
  ['achievements', 10, within(...rowsOf('cfg_achievement').map(({ taskReward }) => taskReward))],
  ['tasks of the day', 13, within(...[...everyday, ...rowsOf('cfg_ActvityTaskConf')].map(({ reward }) => reward))],
  [
    'pass',
    15,
    within(...rowsOf('cfg_manorPassReward').flatMap(({ nReward, hReward }) => [nReward, hReward]), [[10_007]]),
  ],
  ['orders of the day', 16, within(...rowsOf('cfg_StationOrderDay').map(({ reward }) => reward))],
  ['sugar mill', 22, madeIn(BuildingID.SugarFactory)],
  ['dairy', 23, madeIn(BuildingID.DairyFactory)],
  ['bakery', 24, madeIn(BuildingID.Bakery)],
  ['textile mill', 28, madeIn(BuildingID.TextileMill)],
  ['clothing factory', 29, madeIn(BuildingID.ClothingFactory)],
] as const)('each item can be obtained where the game sends the player for it: %s', (_, way, gives) => {
  const promised = [...ITEMS.values()].filter(({ pathId }) => (pathId as readonly number[]).includes(way));
  expect(promised.filter(({ itemId }) => !gives.includes(itemId)).map(({ name }) => name)).toEqual([]);
});
