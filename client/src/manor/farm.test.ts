import { expect, onTestFinished, test, vi } from 'vitest';
import { Node, Skeleton, SpriteFrame, Texture } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm as live } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { ResErrorCode, ResLoadError } from '#client/framework/res/res-error.ts';
import { res } from '#client/framework/res/res-root.ts';
import { err, ok } from '#client/framework/shared/task/result.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { NewRankView } from '#client/hall/gameRank/main/NewRankView.ts';
import { touches } from '#engine/touch.ts';
import { WarehouseID } from '#protocol/items.ts';
import { Scene } from '#protocol/numbers.ts';
import { gainExperience, levelOf } from '#server/farm/experience.ts';
import { countOf, spend } from '#server/goods.ts';
import { give } from '#server/purse.ts';
import { AssetsMoney } from '../common/AssetsMoney.ts';
import { ModLoadAsset } from '../common/mod/ModLoadAsset.ts';
import { moduleDispatcher } from '../framework/res/ModuleDispatcher.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';
import { CoinType } from '../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../framework/view/flycoin/FlyCoinControl2.ts';
import { BuildingID } from '../generated/BuildingConfigTable/BuildingID.ts';
import { plantConfigTable } from '../generated/PlantConfigTable/PlantConfigTable.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';
import { mainSocket } from '../net/websocket/TovrakSocketClient.ts';
import { manorFeedMill } from './core/factory/ManorFeedMill.ts';
import { BuildBalloonTooltipsView } from './core/map/build_balloon_tooltips/BuildBalloonTooltips.ts';
import { IsoRect, IsoVec } from './core/map/common/IsometricUtils.ts';
import { ManorCloudEffect } from './core/map/map_ui/ManorCloudEffect.ts';
import { ManorBriefView } from './core/map/mods/brief/view/ManorBriefView.ts';
import { ManorBuildMoveView } from './core/map/mods/builder/view/ManorBuildMoveView.ts';
import type { FarmlandBuilding } from './core/map/mods/building/src/farmland/FarmlandBuilding.ts';
import { AnimalFarmBuildingView } from './core/map/mods/building/view/animal/AnimalFarmBuildingView.ts';
import { CompoundBuildingView } from './core/map/mods/building/view/compound/CompoundBuildingView.ts';
import type { FarmlandBuildingView } from './core/map/mods/building/view/farmland/FarmlandBuildingView.ts';
import { FlagView } from './core/map/mods/land/view/flag/FlagView.ts';
import { ManorMapItemViewType, ManorMapRenderable } from './core/map/view/render/ManorMapRenderable.ts';
import { SkipID, skipManager } from './core/skip/SkipManager.ts';
import { GoodsHint } from './hint/Hint.ts';
import { TestFarm } from './testing.ts';
import { LandExpandDialog } from './view_expand/LandExpandDialog.ts';
import { FactoryView } from './view_factory/FactoryView.ts';
import { PlantView } from './view_plant/PlantView.ts';
import { ManorUpgradeDialog } from './view_role/ManorUpgradeDialog.ts';
import { InsufficientCashDialog } from './view_warehouse/InsufficientCashDialog.ts';

const { Compound, Farmland, HouseOne, CherryTree, FeedFactory, ChickenFarm } = BuildingID;
const WHEAT = 11001;
const MINUTE = 60;

test('a new player sows wheat, harvests it and returns to the lobby', async () => {
  const farm = await TestFarm.open();
  const field = farm.item(Farmland) as FarmlandBuilding;
  farm.stage.tap(farm.view(Farmland));
  await farm.run(1);
  const seeds = ui.get(PlantView)!;
  const [, wheat] = seeds.nd_seeds.children;
  const from = wheat!.toWorld();
  const to = farm.view(Farmland).toWorld();
  farm.stage.drag(wheat!, { x: to.x - from.x, y: to.y - from.y - 50 });
  await farm.run(1);
  expect(field.nowPlant).toMatchObject({ seedId: 1 });
  expect(ui.get(PlantView)).toBeNull();
  farm.stage.tap(farm.view(Farmland));
  await farm.run(0.5);
  expect(farm.stage.texts()).toContain('小麦');

  await farm.run(2 * MINUTE);
  farm.stage.tap(farm.view(Farmland));
  await farm.run(1);
  farm.stage.tap(farm.view(Farmland));
  await farm.run(1);
  expect(field.nowPlant).toBeNull();
  expect(apc.manorPlayer!.warehouse.get(WHEAT).count).toBe(1);
  const { mMin, nMin } = field.isoRect;
  expect(Object.keys(farm.server.run(() => farm.player.data('crops')))).not.toContain(`${mMin},${nMin}`);

  const leaving = apc.manor!.exit();
  // The farm stays visible until the lobby is open.
  expect(field.viewRoot?.isValid).toBe(true);
  await farm.run(2);
  await leaving;
  expect(game.SCENE).toBe(0);
  expect(apc.manorMap).toBeUndefined();
});

test('returning while the lobby opens leads back to the farm', async () => {
  const farm = await TestFarm.open();
  const leaving = apc.manor!.exit();
  const back = moduleDispatcher.toManor();
  await farm.run(6);
  expect(await Promise.all([leaving, back])).toEqual([undefined, true]);
  expect([game.SCENE, ui.getLayers().length]).toEqual([Scene.Farm, 1]);
});

test('shows a new crop even if its field was off the screen when the reply arrived', async () => {
  const farm = await TestFarm.open();
  const [field, other] = apc.manorMap!.getItemsByType(Farmland) as FarmlandBuilding[];
  const view = () => field!.viewRoot!.building as FarmlandBuildingView;
  await farm.look(Farmland);
  const before = view();
  live.player!.plantInfo.isPlantMode.value = true;
  farm.net.latency = 1000;
  void before.changeUI(1);
  // The pool gives the last returned view to the next item, so the two fields swap views.
  const { renderer } = apc.manorMap!.view!;
  for (const { viewRoot } of [field!, other!]) renderer!.removeItem(viewRoot!);
  renderer!.dirty = true;
  await farm.run(0.5);
  expect([view() === before, field!.nowPlant]).toEqual([false, null]);
  await farm.run(3);
  expect([field!.nowPlant?.seedId, view().sp_plant.spriteFrame]).toEqual([1, expect.anything()]);
});

test('sows only the field on which a seed is dropped', async () => {
  const farm = await TestFarm.open({ buildings: [{ id: Farmland, m: 84, n: 61 }] });
  farm.stage.tap(farm.view(Farmland));
  await farm.run(1);
  const [, wheat] = ui.get(PlantView)!.nd_seeds.children;
  const fields = apc.manorMap!.getItemsByType(Farmland) as FarmlandBuilding[];
  const far = fields.at(-1)!;
  const places = () => [wheat!.toWorld(), far.viewRoot!.node.toWorld()] as const;
  const sown = () => fields.map(({ nowPlant }) => nowPlant !== null);
  // A finger that stays on the seeds must not sow the field behind them.
  const [seed, field] = places();
  const { camera } = apc.manorMap!.view!;
  camera!.changePosition({ x: seed.x - field.x, y: seed.y - field.y });
  await farm.run(0.2);
  farm.stage.tap(wheat!);
  await farm.run(1);
  expect(sown()).toEqual([false, false, false, false, false]);
  camera!.changePosition({ x: field.x - seed.x, y: field.y - seed.y });
  await farm.run(0.2);
  const [from, to] = places();
  farm.stage.drag(wheat!, { x: to.x - from.x, y: to.y - from.y });
  await farm.run(1);
  expect(sown()).toEqual([false, false, false, false, true]);
});

test('opens the shop when the player can no longer pay for the next field', async () => {
  const farm = await TestFarm.open({ exp: 500 });
  SwitchControl.varsionShield = 0;
  farm.stage.tap(farm.view(Farmland));
  await farm.run(1);
  const { seedInfo } = apc.manorPlayer!.plantInfo;
  const dear = seedInfo.findIndex(({ plantId }) => plantConfigTable.get(plantId)!.buy.length > 0);
  const [id, price] = plantConfigTable.get(seedInfo[dear]!.plantId)!.buy[0]!;
  farm.server.run(() => spend(farm.player, [{ id, num: countOf(farm.player, id) - price }]));
  await farm.run(0.5);
  const fields = apc.manorMap!.getItemsByType(Farmland) as FarmlandBuilding[];
  touches.down(0, ui.get(PlantView)!.nd_seeds.children[dear + 1]!.toWorld());
  for (const { viewRoot } of fields) touches.move(0, viewRoot!.node.toWorld());
  await farm.run(1);
  touches.up(0, fields.at(-1)!.viewRoot!.node.toWorld());
  expect(fields.filter(({ nowPlant }) => nowPlant)).toHaveLength(1);
  expect(ui.get(InsufficientCashDialog)).not.toBeNull();
});

test('a house is placed, built and unwrapped, and adds its people', async () => {
  const farm = await TestFarm.open({ exp: 5000, bag: { [WarehouseID.Money]: 1000 } });
  const { emm } = apc.manorMap!.view!;
  void emm!.enterItemPrepareMode(HouseOne);
  await farm.run(1.5);
  farm.stage.tap(ui.get(ManorBuildMoveView)!.btn_confirm);
  await farm.run(1);
  farm.stage.tap(ui.get(ManorBuildMoveView)!.btn_cancel);
  await farm.run(2);
  expect(
    farm.player.server.run(() => farm.player.data('land').buildings.filter(({ id }) => id === HouseOne)),
  ).toHaveLength(2);
  const people = apc.manorPlayer!.staff.nowStaffCount;
  await farm.run(2 * MINUTE);
  const house = farm.item(HouseOne, 1).viewRoot!;
  // Like on a slow device, where animations are paused.
  house.isShowAnimal = false;
  farm.stage.tap(house.node);
  await farm.run(2);
  expect(apc.manorPlayer!.staff.nowStaffCount).toBe(people + 5);
  // The wrapping is gone.
  expect(house.node.getComponentInChildren(Skeleton)).toBeNull();
});

test('shows the remaining time of a building even if the device clock is behind', async () => {
  const farm = await TestFarm.open();
  const start = farm.server.clock.now() + 30_000;
  const work = { start, end: start + 10 * MINUTE * 1000 };
  farm.server.run(() => void farm.player.data('land').buildings.push({ id: HouseOne, m: 84, n: 61, work }));
  await farm.reload();
  expect(farm.stage.texts()).toContainEqual(expect.stringMatching(/^10分\d\d秒$/));
});

test('a double tap on a finished mill unwraps it without opening it', async () => {
  const farm = await TestFarm.open();
  const now = farm.server.clock.now();
  const work = { start: now - 60_000, end: now };
  farm.server.run(() => void farm.player.data('land').buildings.push({ id: FeedFactory, m: 84, n: 61, work }));
  await farm.reload();
  await farm.look(FeedFactory);
  for (const pause of [0.2, 1]) {
    farm.stage.tap(farm.view(FeedFactory));
    await farm.run(pause);
  }
  expect([farm.item(FeedFactory).state, ui.getDialogs()]).toEqual([0, []]);
  farm.stage.tap(farm.view(FeedFactory));
  await farm.run(1);
  expect(ui.getDialogs()).toHaveLength(1);
});

test('a tree can be moved to a free place or into the store', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  const map = apc.manorMap!;
  const tree = farm.item(CherryTree);
  const edit = async (m: number, n: number): Promise<void> => {
    void map.view!.emm!.enterItemEditMode(tree);
    await farm.run(1);
    map.buildEditManager.moveTo(new IsoRect().fromVec(m, n, m, n));
  };
  const save = async (): Promise<void> => {
    farm.stage.tap(ui.get(ManorBuildMoveView)!.btn_confirm);
    await farm.run(1.5);
  };
  const { mMin, nMin } = tree.isoRect;
  const field = farm.item(Farmland).isoRect;
  await edit(field.mMin, field.nMin);
  expect(map.buildEditManager.isIntersect).toBe(true);
  await save();
  // The tree can still be moved until it has a free place.
  expect(map.buildEditManager.nowEditItem === tree).toBe(true);
  map.buildEditManager.moveTo(new IsoRect().fromVec(mMin, nMin + 1, mMin, nMin + 1));
  await save();
  expect(farm.server.run(() => farm.player.data('land').buildings)).toContainEqual({
    id: CherryTree,
    m: mMin,
    n: nMin + 1,
  });
  await edit(mMin, nMin + 1);
  farm.stage.tap(ui.get(ManorBuildMoveView)!.btn_accept);
  await farm.run(1.5);
  expect([map.getItemsByType(CherryTree).length, map.getItemsByType(CherryTree, true).length]).toEqual([1, 1]);
});

test('a double tap places one field, not two', async () => {
  const farm = await TestFarm.open({ exp: 5000, bag: { 10_000: 10_000 } });
  const fields = () =>
    farm.server.run(() => farm.player.data('land').buildings.filter(({ id }) => id === Farmland)).length;
  const before = fields();
  void apc.manorMap!.view!.emm!.enterItemPrepareMode(Farmland);
  await farm.run(1);
  const { btn_confirm } = ui.get(ManorBuildMoveView)!;
  const added = [];
  for (const pause of [0.2, 1, 0.2]) {
    farm.stage.tap(btn_confirm);
    await farm.run(pause);
    added.push(fields() - before);
  }
  expect(added).toEqual([1, 1, 2]);
});

test('a picture that loads late does not replace a newer one', async () => {
  const farm = await TestFarm.open();
  const tree = farm.item(CherryTree).viewRoot!.building!;
  const pictures = new Map<unknown, (frame: SpriteFrame) => void>();
  const loading = vi
    .spyOn(ModLoadAsset, 'loadBuildingsImg')
    .mockImplementation(
      (_, name) => new Promise((resolve) => pictures.set(name, (frame) => resolve(ok(frame)))) as never,
    );
  onTestFinished(() => loading.mockRestore());
  const [grown, young] = [1, 2].map(() => new SpriteFrame(new Texture(null, 10, 10)));
  tree.setBuildingImage('grown');
  tree.setBuildingImage('young', [1.5, 1.5]);
  expect(tree.buildingImage.scaleY).toBe(1);
  pictures.get('young')!(young!);
  pictures.get('grown')!(grown!);
  await farm.run(0.1);
  expect(tree.buildingImage.sprite!.spriteFrame === young).toBe(true);
  expect(tree.buildingImage.scaleY).toBe(1.5);
});

test('retries a building picture after a connection error', async () => {
  const farm = await TestFarm.open();
  const tree = farm.item(CherryTree).viewRoot!.building!;
  const grown = new SpriteFrame(new Texture(null, 10, 10));
  const lost = new ResLoadError(ResErrorCode.PipelineError, { bundleName: 'manor-res' });
  const loading = vi
    .spyOn(ModLoadAsset, 'loadBuildingsImg')
    .mockResolvedValue(ok(grown))
    .mockResolvedValueOnce(err(lost));
  onTestFinished(() => loading.mockRestore());
  tree.setBuildingImage('grown');
  await farm.run(1);
  expect(tree.buildingImage.sprite!.spriteFrame === grown).toBe(false);
  await farm.run(3);
  expect(tree.buildingImage.sprite!.spriteFrame === grown).toBe(true);
});

test('loads a prefab again if it arrived after the player left the farm', async () => {
  const type = 7;
  ManorMapRenderable.registerItem(type, R['manor-corePre'].map.mods.arrow.view.ManorArrowView);
  let arrive: (result: unknown) => void = () => {};
  const load = vi
    .spyOn(ManorMapRenderable.templates, 'load')
    .mockImplementation(() => new Promise((done) => (arrive = done)) as never);
  const ask = () => ManorMapRenderable.getItem(type, null as never, () => {});
  ask();
  ManorMapRenderable.clear();
  arrive(ok({}));
  await new Promise((done) => setTimeout(done, 0));
  expect(ask()).toBe(null);
  expect(load).toHaveBeenCalledTimes(2);
});

test('hens move with their farm', async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: ChickenFarm, m: 84, n: 61 }] });
  const map = apc.manorMap!;
  await farm.look(ChickenFarm);
  void map.view!.emm!.enterItemEditMode(farm.item(ChickenFarm));
  await farm.run(1);
  const inYard = () =>
    farm
      .view(ChickenFarm)
      .getComponent(AnimalFarmBuildingView)!
      .animals.map(({ node }) => node.active);
  expect(inYard()).toEqual([false, false, false]);
  map.buildEditManager.moveTo(new IsoRect().fromVec(87, 61, 88, 62));
  farm.stage.tap(ui.get(ManorBuildMoveView)!.btn_confirm);
  await farm.run(1.5);
  expect(inYard()).toEqual([true, true, true]);
});

test('shows the income above the house again after the house was off the screen', async () => {
  const farm = await TestFarm.open();
  await farm.run(30 * MINUTE);
  const house = () => apc.manorMap!.getItemsByType(Compound)[0]!.viewRoot;
  const income = () => house()!.node.getComponent(CompoundBuildingView)!.nd_schedule.active;
  await farm.look(Compound);
  expect(income()).toBe(true);
  const { renderer } = apc.manorMap!.view!;
  renderer!.removeItem(house()!);
  renderer!.onItemAdd(farm.item(Compound));
  await farm.look(Compound);
  expect(income()).toBe(true);
});

test('a mill makes feed, a hen eats it, and both show their products', async () => {
  const farm = await TestFarm.open({ exp: 5000, bag: { 11001: 2, 11003: 1, 10003: 100 } });
  farm.server.run(() => {
    farm.player.data('land').buildings.push({ id: FeedFactory, m: 78, n: 67 }, { id: ChickenFarm, m: 78, n: 64 });
  });
  void apc.manor!.getHomeInfo();
  await farm.run(2);
  await farm.look(FeedFactory);
  farm.stage.tap(farm.view(FeedFactory));
  await farm.run(1);
  const view = ui.getDialogs()[0]!.node.getComponentInChildren(FactoryView)!;
  const feed = view.list.getItemByListId(1)!;
  const mill = () => manorFeedMill.get({ posX: 78, posY: 67 })!;
  farm.stage.tap(feed);
  await farm.run(1);
  expect([view.tip.node.active, mill().orders]).toEqual([true, []]);
  farm.stage.drag(feed, { x: -230, y: -240 });
  await farm.run(15 * MINUTE + 1);
  ui.closeAllDialog();
  expect(mill().store).toHaveLength(1);
  const balloons = (type: number) => farm.view(type).getComponentInChildren(BuildBalloonTooltipsView);
  expect([balloons(FeedFactory), balloons(ChickenFarm)]).toEqual([expect.anything(), null]);
});

test('collected goods fly into the store, and their experience to the farmer', async () => {
  const farm = await TestFarm.open({ exp: 11, buildings: [{ id: FeedFactory, m: 84, n: 61 }] });
  farm.server.run(() => {
    farm.player.data('mills')['84,61'] = { slots: 3, room: 5, orders: [], store: [{ place: 2, product: 13_001 }] };
  });
  void skipManager.skip(SkipID.FeedMillDialog, { pos: farm.item(FeedFactory).isoRect });
  await farm.run(1);
  const flight = vi.spyOn(flyCoin2, 'showFly');
  farm.stage.tap(ui.get(FactoryView)!.goods[1]!);
  await farm.run(1);
  expect(ui.get(GoodsHint)).not.toBeNull();
  expect(flight).toHaveBeenCalledWith(WarehouseID.ManorExp, true, expect.anything(), 3);
  expect(apc.manorPlayer!.warehouse.get(13_001).count).toBe(3);
});

test('the money bar counts beans when they land, not while they fly', async () => {
  const farm = await TestFarm.open();
  flyCoin2.init((await res.load(R.common.overlay.flyCoin)).value!);
  const beans = (node: Node): string => node.getChildByName('label')!.label!.string;
  const slot = live.scene!.node.getComponentInChildren(AssetsMoney)!.nd_coinInfo!;
  const key = flyCoin2.initInfoMap(CoinType.Coin, slot);
  const [copy] = flyCoin2.ui!.coinInfoMap.get(key)!.get(CoinType.Coin)!;
  const before = beans(slot);
  user.updateNewRich.coin += 40_000;
  // Updates the bar with everything else that has landed.
  forceUpdateMoney();
  flyCoin2.showFly(CoinType.Coin);
  await farm.run(0.6);
  expect([beans(slot), beans(copy!.node)]).toEqual([before, before]);
  await farm.run(2);
  expect(beans(slot)).not.toBe(before);
  expect(beans(copy!.node)).toBe(beans(slot));
});

test('counts diamonds that arrive while others still fly', async () => {
  const farm = await TestFarm.open();
  flyCoin2.init((await res.load(R.common.overlay.flyCoin)).value!);
  flyCoin2.initInfoMap(CoinType.Diamond, live.scene!.node.getComponentInChildren(AssetsMoney)!.node);
  const { diamond } = user.updateNewRich;
  const receive = (diamonds: number): void => farm.server.run(() => give(farm.player, { diamonds }));
  receive(50);
  await farm.run(0.2);
  flyCoin2.showFly(CoinType.Diamond);
  await farm.run(0.5);
  receive(100);
  await farm.run(3);
  const { updateNewRich, userAssetsUi } = user;
  expect([updateNewRich.diamond, userAssetsUi.diamond]).toEqual([diamond + 150, diamond + 150]);
});

test('keeps the main task first while the leaderboards are open above the farm', async () => {
  const farm = await TestFarm.open();
  farm.server.run(() => (farm.player.data('tasks').main = 4));
  await farm.reload();
  const first = () => live.player!.tasks!.screeningTaskForCondition()[0]!.desc;
  const before = first();
  const boards = ui.open(NewRankView);
  await farm.run(1);
  await boards;
  expect([game.SCENE, first()]).toEqual([Scene.Rankings, before]);
});

test('shows paid goods in the money bar after a reconnect, without an animation', async () => {
  const farm = await TestFarm.open();
  farm.server.run(() => give(farm.player, { beans: 40_000, diamonds: 60 }));
  void socketSend.getMyMoney();
  await farm.run(0.5);
  const { beans, diamonds } = farm.server.run(() => farm.player.data('purse'));
  const { beanNum, diamondNum } = live.player!.warehouse;
  expect([beanNum, diamondNum]).toEqual([beans, diamonds]);
});

test('a speed-up moves products into the warehouse and leaves only those without room in the mill', async () => {
  const farm = await TestFarm.open({ exp: 11, bag: { 10003: 10 }, buildings: [{ id: FeedFactory, m: 84, n: 61 }] });
  farm.server.run(() => {
    const end = Math.floor(farm.server.clock.now() / 1000) + 300;
    const orders = [end, 0].map((end) => ({ product: 13_001, seconds: 300, end }));
    farm.player.data('mills')['84,61'] = { slots: 3, room: 5, orders, store: [] };
  });
  void skipManager.skip(SkipID.FeedMillDialog, { pos: farm.item(FeedFactory).isoRect });
  await farm.run(1);
  const { btn_speedUp } = ui.get(FactoryView)!;
  const feed = () => [
    apc.manorPlayer!.warehouse.get(13_001).count,
    manorFeedMill.get({ posX: 84, posY: 61 })!.store.length,
  ];
  farm.stage.tap(btn_speedUp);
  await farm.run(1);
  expect([feed(), ui.get(GoodsHint) !== null]).toEqual([[3, 0], true]);
  farm.server.run(() => (farm.player.data('bag')[WHEAT] = apc.manorPlayer!.warehouse.maxCapacity - 3));
  farm.stage.tap(btn_speedUp);
  await farm.run(1);
  expect(feed()).toEqual([3, 1]);
});

test('a tap on a flag opens its plot, even among trees', async () => {
  const farm = await TestFarm.open();
  const { land, view } = apc.manorMap!;
  const opened: number[] = [];
  const wanted = [...land.landFlag.keys()];
  for (const [, rect] of land.landFlag) {
    view!.camera!.controller.moveToByIso(rect.center, 0);
    await farm.run(0.5);
    const flag = view!.renderer!.getItemsByType(FlagView.Type).find(({ defRect }) => defRect === rect)!;
    farm.stage.tap(flag.node.children[0]!);
    await farm.run(0.5);
    opened.push((ui.getDialogs()[0]?.extra as { id: number } | undefined)?.id ?? 0);
    ui.closeAllDialog();
    await farm.run(0.5);
  }
  expect(opened).toEqual(wanted);
});

test.each([
  ['ears of ripe wheat', 1, 70],
  ['bolls of ripe cotton', 5, 60],
])('a tap on %s harvests the field, not the land for sale behind it', async (_, id, y) => {
  const farm = await TestFarm.open({ buildings: [{ id: Farmland, m: 78, n: 65 }] });
  const now = farm.server.clock.now();
  farm.server.run(() => (farm.player.data('crops')['78,65'] = { id, start: now - 120_000, end: now }));
  await farm.reload();
  const field = apc.manorMap!.getItemByIsoPoint(new IsoVec(78, 65)) as FarmlandBuilding;
  apc.manorMap!.view!.camera!.controller.moveToByIso(field.isoRect.center, 0);
  await farm.run(0.5);
  const ears = new Node('ears');
  field.viewRoot!.node.addChild(ears);
  ears.y = y;
  for (let i = 0; i < 2; i++) {
    farm.stage.tap(ears);
    await farm.run(1);
  }
  expect(field.nowPlant).toBeNull();
});

test('a tap next to the crown of a tree reaches the field behind it', async () => {
  const buildings = [
    { id: Farmland, m: 78, n: 65 },
    { id: CherryTree, m: 79, n: 66 },
  ];
  const farm = await TestFarm.open({ buildings });
  const field = apc.manorMap!.getItemByIsoPoint(new IsoVec(78, 65)) as FarmlandBuilding;
  apc.manorMap!.view!.camera!.controller.moveToByIso(field.isoRect.center, 0);
  await farm.run(0.5);
  const soil = new Node('soil');
  field.viewRoot!.node.addChild(soil);
  soil.x = -55;
  farm.stage.tap(soil);
  await farm.run(0.5);
  expect(apc.manorMap!.view!.input!.selectedObj?.linkedItem?.type).toBe(Farmland);
});

test('land is bought for gold bars, opens after a while, and can then be built on', async () => {
  const farm = await TestFarm.open({ exp: 5000, bag: { 10003: 100 } });
  const { land } = apc.manorMap!;
  const gold = () => apc.manorPlayer!.warehouse.get(WarehouseID.Gold).count;
  const before = gold();
  const [[id, rect]] = [...land.landFlag] as [[number, IsoRect]];
  void skipManager.skip(SkipID.LandExpandDialog, { id });
  await farm.run(1);
  const dialog = ui.getDialogs()[0]!.node.getComponent(LandExpandDialog)!;
  farm.stage.tap(dialog.btn_payIncrease);
  await farm.run(1);
  expect(land.expandingLand.has(id)).toBe(true);
  expect(gold()).toBe(before - 30);
  await farm.run(5 * MINUTE + 2);
  await farm.look(BuildingID.ExpandLand);
  farm.stage.tap(farm.view(BuildingID.ExpandLand));
  await farm.run(1);
  expect(land.checkPointIsOfBeenExpandLand(rect.center)).toBe(true);
  expect(farm.server.run(() => farm.player.data('land').plots)).toEqual([id]);
});

test('land that is being opened can be finished at once for gold bars', async () => {
  const farm = await TestFarm.open({ exp: 5000, bag: { 10003: 100 } });
  const { land, view } = apc.manorMap!;
  const [[id, rect]] = [...land.landFlag] as [[number, IsoRect]];
  void skipManager.skip(SkipID.LandExpandDialog, { id });
  await farm.run(1);
  farm.stage.tap(ui.getDialogs()[0]!.node.getComponent(LandExpandDialog)!.btn_payIncrease);
  await farm.run(1);
  await farm.look(BuildingID.ExpandLand);
  farm.stage.tap(farm.view(BuildingID.ExpandLand));
  await farm.run(1);
  const [panel] = view!.renderer!.getItemsByType(ManorMapItemViewType.Brief);
  // The device clock is slightly behind.
  const { serverTimestamp } = apc.manor!;
  vi.spyOn(apc.manor!, 'serverTimestamp', 'get').mockReturnValue(serverTimestamp - 1500);
  farm.stage.tap(panel!.node.getComponent(ManorBriefView)!.btn_speed);
  await farm.run(0.5);
  expect(land.checkPointIsOfBeenExpandLand(rect.center)).toBe(true);
});

test('clouds block taps until they begin to part', async () => {
  const farm = await TestFarm.open();
  const clouds = live.scene!.node.getComponentInChildren(ManorCloudEffect)!;
  const tap = async (): Promise<boolean> => {
    farm.stage.tap(farm.view(Farmland));
    await farm.run(0.5);
    return ui.get(PlantView) !== null;
  };
  clouds.cover();
  expect(await tap()).toBe(false);
  clouds.go();
  await farm.run(0.9);
  expect([await tap(), clouds.node.active]).toEqual([true, true]);
});

test('shows new levels one after the other, also without flying experience', async () => {
  const farm = await TestFarm.open();
  for (const level of [2, 3]) {
    const news = { level, preLevel: level - 1, exper: 100 * level };
    farm.server.run(() => farm.player.push('manage_hall_cmd', 'S2C_MANOR_UPLV', news));
    await farm.run(0.1);
  }
  for (const level of ['2', '3']) {
    await farm.run(3);
    const dialog = ui.get(ManorUpgradeDialog);
    expect(dialog?.lbl_level.string).toBe(level);
    ui.close(dialog);
    await farm.run(3);
  }
});

test('shows a level reached while the player was disconnected', async () => {
  const farm = await TestFarm.open({ exp: 100 });
  farm.net.cut();
  farm.server.run(() => gainExperience(farm.player, 400));
  void mainSocket.reconnect();
  await farm.run(9);
  const level = farm.server.run(() => levelOf(farm.player));
  expect(ui.get(ManorUpgradeDialog)?.lbl_level.string).toBe(String(level));
  expect(farm.stage.texts()).toContain(`恭喜您成功将庄园升至${level}级`);
});

test('updates the farm after a reconnect, with the open dialog left in place', async () => {
  const farm = await TestFarm.open({ bag: { [WarehouseID.Gold]: 5, [WHEAT]: 3, [WarehouseID.Clover]: 2 } });
  const [sown, empty] = [0, 1].map((i) => farm.item(Farmland, i) as FarmlandBuilding);
  void skipManager.skip(SkipID.WarehouseDialog);
  await farm.run(1);
  farm.net.cut();
  farm.server.run(() => {
    const now = farm.server.clock.now();
    const { mMin, nMin } = sown!.isoRect;
    farm.player.data('crops')[`${mMin},${nMin}`] = { id: 1, start: now, end: now + 120_000 };
    farm.player.data('bag')[WarehouseID.Gold] = 65;
    for (const spent of [WHEAT, WarehouseID.Clover]) delete farm.player.data('bag')[spent];
    farm.player.data('land').buildings.push({ id: HouseOne, m: 84, n: 61 });
  });
  const entries = vi.fn();
  farm.server.happened.on('deed', entries);
  void mainSocket.reconnect();
  await farm.run(3);
  expect([sown!.nowPlant?.seedId, empty!.nowPlant]).toEqual([1, null]);
  expect(farm.item(Farmland)).toBe(sown);
  expect(farm.item(HouseOne).viewRoot).not.toBeNull();
  const { warehouse } = apc.manorPlayer!;
  expect([warehouse.goldNum, warehouse.get(WHEAT).count, warehouse.get(WarehouseID.Clover).count]).toEqual([65, 0, 0]);
  expect([ui.getDialogs().length, entries.mock.calls.length]).toEqual([1, 0]);
});

test.each([
  ['entering the farm', false],
  ['naming a new farm', true],
])('%s succeeds even if the first reply is lost', async (_, isNew) => {
  const farm = await TestFarm.open({ isNew });
  if (isNew) farm.server.run(() => (farm.player.data('farm').name = ''));
  farm.net.latency = 300;
  const ask = async () =>
    (isNew ? await live.manor!.changePlayerInfo(3, '桃花源', 0) : await live.manor!.getHomeInfo()).ok;
  const asked = ask();
  await farm.run(0.4);
  farm.net.frozen = true;
  await farm.run(0.5);
  farm.net.frozen = false;
  expect(await farm.net.wait(asked, 5)).toBe(true);
});

test('zooms by the turns of a mouse wheel, and less for the small steps of a trackpad', async () => {
  const farm = await TestFarm.open();
  const { camera } = apc.manorMap!.view!;
  const zoom = (...turns: number[]): number => {
    const before = camera!.scale;
    for (const turn of turns) touches.wheel(turn, { x: 640, y: 400 });
    return Math.round((camera!.scale - before) * 1000);
  };
  expect([zoom(120), zoom(-120), zoom(...Array<number>(20).fill(2))]).toEqual([30, -30, 12]);
  await farm.run(0.1);
});
