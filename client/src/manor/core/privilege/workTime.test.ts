import { expect, test } from 'vitest';
import { animalBreedingConfigTable } from '../../../generated/AnimalBreedingConfigTable/AnimalBreedingConfigTable.ts';
import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { KnowledgeID } from '../../../generated/KnowledgeConfigTable/KnowledgeID.ts';
import { manorFactoryConfigTable } from '../../../generated/ManorFactoryConfigTable/ManorFactoryConfigTable.ts';
import { plantConfigTable } from '../../../generated/PlantConfigTable/PlantConfigTable.ts';
import { mainSocket } from '../../../net/websocket/TovrakSocketClient.ts';
import { TestFarm } from '../../testing.ts';
import { manorFarm } from '../animal/ManorFarm.ts';
import { manorFeedMill } from '../factory/ManorFeedMill.ts';
import { feedingTime, growingTime, makingTime, workTimeText } from './workTime.ts';

const MILLS = [
  { id: BuildingID.FeedFactory, m: 78, n: 67 },
  { id: BuildingID.SugarFactory, m: 78, n: 64 },
];
const HENS = { id: BuildingID.ChickenFarm, m: 84, n: 61 };
const FIELD = { posX: 80, posY: 65 };
const TITLE = 2;
const ADVANCED = 2;
/** Levels of the first season's pass with privileges that shorten planting and feeding. */
const LEVELS = [14, 21];

test('titles, the pass and knowledge shorten work by the times that screens show', async () => {
  const bag = Object.fromEntries(
    [10_000, 10_003, 13_001, ...Array.from({ length: 30 }, (_, i) => 11_001 + i)].map((id) => [id, 50]),
  );
  const farm = await TestFarm.open({ exp: 50_000, buildings: [...MILLS, HENS], bag });
  const { player, server } = farm;
  const crop = plantConfigTable.getAllSeedInfo()[0]!;
  expect(growingTime(crop)).toBe(crop.productionTime * 60);

  server.run(() => {
    player.data('titles').level = TITLE;
    player.data('pass').taken[ADVANCED] = LEVELS;
    for (const id of [KnowledgeID.FarmKnowledge, KnowledgeID.AnimalKnowledge, KnowledgeID.FabricateKnowledge])
      player.data('knowledge')[id] = 2000;
  });
  void apc.manor!.getHomeInfo();
  await farm.run(1);
  const growing = growingTime(crop);
  expect(growing).toBeLessThan(crop.productionTime * 60 * 0.65);
  const request = ['manage_plant_cmd', 'C2S_PLANT'] as const;
  void mainSocket.sendSync([...request], { plantId: crop.plantType, pos: FIELD }, ['manage_plant_cmd', 'S2C_PLANT']);
  await farm.run(0.5);
  const { start, end } = server.run(() => Object.values(player.data('crops'))[0]!);
  expect((end - start) / 1000).toBe(growing);

  const hens = animalBreedingConfigTable.get(HENS.id)!;
  const feeding = feedingTime(hens);
  expect(feeding).toBeLessThan(hens.feedtime * 60);
  const fed = server.clock.now();
  void manorFarm.commandOperation({ buildId: HENS.id, pos: { posX: HENS.m, posY: HENS.n } }, 1, 1);
  await farm.run(0.5);
  const [hen] = server.run(() => player.data('barns')[`${HENS.m},${HENS.n}`]!);
  expect(Math.abs((hen!.end - fed) / 1000 - feeding)).toBeLessThan(2);

  for (const { id, m: posX, n: posY } of MILLS) {
    const product = manorFactoryConfigTable.getProductFormFactory(id)[0]!;
    const making = makingTime(product);
    expect(making).toBeLessThan(product.productionTime * 60);
    void manorFeedMill.addTask(id, { posX, posY }, product.productType);
    await farm.run(0.5);
    expect(manorFeedMill.get({ posX, posY })!.orders[0]?.seconds).toBe(making);
  }
});

test.each([
  [600, '10分'],
  [402, '6分42秒'],
  [48, '48秒'],
])('formats %i seconds of work as %s', (seconds, text) => expect(workTimeText(seconds)).toBe(text));
