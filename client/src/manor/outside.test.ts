import { expect, test } from 'vitest';
import { BuildingID } from '../generated/BuildingConfigTable/BuildingID.ts';
import { FeedMillBoxState, manorFeedMill } from './core/factory/ManorFeedMill.ts';
import { ManorMapRoadID } from './core/map/config/ManorMapTileConfig.ts';
import type { FarmlandBuilding } from './core/map/mods/building/src/farmland/FarmlandBuilding.ts';
import { TestFarm } from './testing.ts';
import { manorAddSpeedHelper } from './view_addSpeedProduce/ManorAddSpeedHelper.ts';

const { Farmland, FeedFactory } = BuildingID;
const { CobbledRoad } = ManorMapRoadID;
/** Wheat and corn make FEED. OTHER_FEED needs more. */
const [WHEAT, CORN, FEED, OTHER_FEED] = [11_001, 11_002, 13_002, 13_001];

test('other code can paint roads and find items by position', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  const map = apc.manorMap!;
  const { emm, renderer } = map.view!;
  const { roadEditModeManager: roads } = emm!;
  for (const n of [70, 71]) roads.replaceRoad(80, n, CobbledRoad);
  expect([roads.hasEffectId(80, 70), map.getRoad(80, 70)]).toEqual([true, 0]);
  const saving = roads.saveRoad();
  await farm.run(1);
  expect([await saving, roads.hasEffectId(80, 70), map.getRoad(80, 70)]).toEqual([true, false, CobbledRoad]);
  roads.replaceRoad(80, 70, CobbledRoad);
  expect(roads.hasEffectId(80, 70)).toBe(false);

  await farm.look(Farmland);
  const field = farm.item(Farmland);
  expect(renderer!.getItemViewsByISORect(field.isoRect)).toContain(field.viewRoot);
  const { building } = field.viewRoot!;
  const layer = building!.node.parent;
  building!.showPrepareView();
  expect(building!.node.parent).not.toBe(layer);
  building!.hidePrepareView();
  expect(building!.node.parent).toBe(layer);
});

test('other code can choose products to speed up by number', async () => {
  const farm = await TestFarm.open({ exp: 500 });
  for (const field of apc.manorMap!.getItemsByType(Farmland) as FarmlandBuilding[]) {
    void field.commandPlantingRequest(1);
    await farm.run(0.2);
  }
  const helper = manorAddSpeedHelper;
  const [fields] = helper.getTargetDataList(0, { normalSelectId: 1, normalSelectIdCount: 2 });
  const all = fields!.length;
  const choice = { produceId: 1, selectState: true, selectCount: 2, maxLen: all };
  expect(helper.getSelectInfoFormProduceId(0, 1)).toEqual(choice);
  helper.selectAllFormDataType(0, true);
  expect(helper.getSelectInfoFormProduceId(0, 1)).toEqual({ ...choice, selectCount: all });
  helper.changeSelectState(0, 1, false);
  expect([helper.getSelectState(0, 1), helper.needGold]).toEqual([false, 0]);
  expect(helper.getTargetDataMap(1).size).toBe(0);
  expect(helper.getProduceSumCountFormSelect(0, 1)).toBeGreaterThan(0);
});

test('other code can read the slots of the open factory and its missing materials', async () => {
  const farm = await TestFarm.open({
    exp: 5000,
    bag: { [WHEAT]: 9, [CORN]: 9 },
    buildings: [{ id: FeedFactory, m: 84, n: 61 }],
  });
  const { mMin: posX, nMin: posY } = farm.item(FeedFactory).isoRect;
  const pos = { posX, posY };
  void manorFeedMill.getFeedMillInfo(FeedFactory, pos);
  await farm.run(0.5);
  const { posIndex: last } = manorFeedMill.getLastIdleBox()!;
  expect([manorFeedMill.getIdleBox()!.posIndex, manorFeedMill.getFirstUnlockBox()!.posIndex]).toEqual([1, last + 1]);
  const makeable = [FEED, OTHER_FEED].filter((product) => manorFeedMill.isFeedMaterialEnough(product));
  expect(makeable).toEqual([FEED]);
  void manorFeedMill.addTask(FeedFactory, pos, FEED);
  await farm.run(0.5);
  expect(manorFeedMill.boxQueue.get(1)).toMatchObject({ state: FeedMillBoxState.InProcess, productId: FEED });
  expect([manorFeedMill.getIdleBox()!.posIndex, manorFeedMill.isCanProduction()]).toEqual([2, true]);
  manorFeedMill.clearCurFeedFactoryKey();
  expect(manorFeedMill.getIdleBox()).toBeUndefined();
});

test('a member card gives its rewards once a day', async () => {
  const farm = await TestFarm.open();
  const { monthCard } = apc.manorPlayer!;
  farm.server.run(() => {
    farm.player.data('membership').cards[1] = { end: farm.server.clock.now() + 86_400_000, day: 0 };
  });
  const ask = async <T>(asking: Promise<T>): Promise<T> => {
    await farm.run(0.5);
    return asking;
  };
  const { cards } = (await ask(monthCard!.monthCardInfoRequest()))!;
  expect(cards.map(({ status }) => status)).toEqual([0, 1, 0]);
  const taken = (await ask(monthCard!.getMonthCardRewardRequest()))!;
  expect([taken.errCode, taken.reward.length > 0]).toEqual([0, true]);
  expect(await ask(monthCard!.getMonthCardRewardRequest())).toMatchObject({ errCode: 1, reward: [] });
});
