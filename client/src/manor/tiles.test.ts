import { expect, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { IsoRect, IsoVec } from './core/map/common/IsometricUtils.ts';
import { ManorMapRoadID, ManorMapTerrainID } from './core/map/config/ManorMapTileConfig.ts';
import { ManorEditMode } from './core/map/mods/edit_mode/modes.ts';
import { ManorTerrainSelectView } from './core/map/mods/edit_mode/view/ManorTerrainSelectView.ts';
import { SkipID, skipManager } from './core/skip/SkipManager.ts';
import { TestFarm } from './testing.ts';
import { RoadDeleteDialog } from './view_road/RoadDeleteDialog.ts';

const { CobbledRoad, ConcreteRoad, DirtyRoad, Broken } = ManorMapRoadID;
const { RoadEditMode, TerrainEditMode, ItemEditMode } = ManorEditMode;
/** Cells on free grass. */
const ROW = [70, 71, 72] as const;
const M = 80;

async function open() {
  const farm = await TestFarm.open({ exp: 5000 });
  const map = apc.manorMap!;
  const { emm, ground, camera } = map.view!;
  camera!.controller.moveToByIso(new IsoVec(M, ROW[1]), 0);
  await farm.run(0.5);
  const panel = () => ui.get(ManorTerrainSelectView)!;
  /** Like a finger that moves over these cells. */
  const stroke = (...cells: number[]): void => {
    const editor = emm!.editor(emm!.mode)!;
    for (const n of cells) map.view!.input!.tileController.emitTouchingTile(new IsoVec(M, n));
    editor.endStroke();
  };
  const tiles = (layer: string): number[] => ROW.map((n) => ground!.layer(layer)!.getTile(M, n));
  const kept = (layer: 'roads' | 'ground') =>
    farm.server.run(() => ROW.map((n) => farm.player.data('land')[layer][`${M},${n}`]));
  return { farm, map, emm: emm!, panel, stroke, tiles, kept };
}

test('four road cells that meet have no grass between them', async () => {
  const { map } = await open();
  const ground = map.view!.ground!;
  const [n] = ROW;
  const cells = new IsoRect().fromVec(M, n, M + 1, n + 1);
  const joint = (): number => {
    ground.paintRoads(cells);
    return ground.layer('road_joint')!.getTile(M, n);
  };
  for (const cell of cells.cells()) ground.newRoad.set(cell.m, cell.n, CobbledRoad);
  expect(joint()).toBeGreaterThan(0);
  ground.newRoad.set(M + 1, n + 1, Broken);
  expect(joint()).toBe(0);
});

test('a road with two lanes has a line between them and no crossings', async () => {
  const { map } = await open();
  const ground = map.view!.ground!;
  const [n] = ROW;
  const lanes = new IsoRect().fromVec(M, n, M + 3, n + 1);
  for (const { m, n } of lanes.cells()) ground.newRoad.set(m, n, ConcreteRoad);
  ground.paintRoads(lanes);
  const numbers = (layer: string, n: number): number[] =>
    [0, 1, 2, 3].map((i) => ground.layer(layer)!.getTile(M + i, n) - 1);
  expect(numbers('road_joint', n)).toEqual([105, 105, 105, -1]);
  // None of the tiles 57 to 75, which have painted lines.
  expect([...numbers('road', n), ...numbers('road', n + 1)].filter((tile) => tile < 106)).toEqual([]);
});

test('a road can be painted from the build menu, saved and removed again', async () => {
  const { farm, map, emm, panel, stroke, tiles, kept } = await open();
  void emm.enterItemSelectMode(4, true);
  await farm.run(0.5);
  emm.exitItemSelectMode();
  void emm.enterSelect(RoadEditMode, true);
  await farm.run(0.5);
  farm.stage.tap(panel().tile_list.getItemByListId(0)!);
  await farm.run(0.5);
  // Lifts the finger and continues from the same cell.
  stroke(ROW[0], ROW[1]);
  stroke(ROW[1], ROW[2]);
  // A second tap undoes a painted cell.
  stroke(ROW[0]);
  expect(tiles('road').map(Boolean)).toEqual([false, true, true]);
  stroke(ROW[0]);
  const [first, middle, last] = tiles('road');
  expect([first! - middle!, last! - middle!]).toEqual([11, 12]);
  expect(tiles('road_effect').every((tile) => tile > 0)).toBe(true);
  expect(map.getRoad(M, ROW[0])).toBe(0);

  farm.stage.tap(panel().btn_confim);
  await farm.run(1);
  expect(kept('roads')).toEqual([CobbledRoad, CobbledRoad, CobbledRoad]);
  expect(tiles('road')).toEqual([first, middle, last]);
  expect(tiles('road_effect')).toEqual([0, 0, 0]);

  farm.stage.tap(panel().btn_broken);
  await farm.run(0.5);
  stroke(ROW[0], ROW[1], ROW[0]);
  expect(tiles('road').map(Boolean)).toEqual([false, true, true]);
  farm.stage.tap(panel().btn_confim);
  await farm.run(1);
  expect(kept('roads')).toEqual([undefined, CobbledRoad, CobbledRoad]);

  // The new road joins the existing one.
  farm.stage.tap(panel().tile_list.getItemByListId(0)!);
  await farm.run(0.5);
  stroke(...ROW);
  expect(tiles('road').map(Boolean)).toEqual([true, true, true]);
  farm.stage.tap(panel().btn_cancel);
  await farm.run(0.5);
  expect(map.getRoad(M, ROW[0])).toBe(Broken);

  farm.stage.tap(panel().view_select_btn_close);
  await farm.run(1);
  expect([emm.mode, ui.get(ManorTerrainSelectView)]).toEqual([ItemEditMode, null]);
});

test('leaving without saving restores the ground', async () => {
  const { farm, map, emm, panel, stroke, tiles, kept } = await open();
  const before = tiles('terrain_water');
  void emm.enterTerrainSelectMode();
  await farm.run(0.5);
  void emm.enterTerrainReplaceMode(ManorMapTerrainID.Water);
  await farm.run(0.5);
  stroke(...ROW);
  expect(tiles('terrain_water')).not.toEqual(before);
  farm.stage.tap(panel().btn_cancel);
  await farm.run(0.5);
  expect([emm.mode, tiles('terrain_water')]).toEqual([TerrainEditMode, before]);

  void emm.enterTerrainReplaceMode(ManorMapTerrainID.Water);
  await farm.run(0.5);
  stroke(...ROW);
  void apc.manorPlayer!.exitAllMode();
  await farm.run(1);
  expect([tiles('terrain_water'), tiles('terrain_effect')]).toEqual([before, [0, 0, 0]]);
  expect([map.getTerrain(M, ROW[0]), kept('ground')[0]]).toEqual([ManorMapTerrainID.Grass, undefined]);
});

test('pressing a locked road shows the level that it needs', async () => {
  const { farm, emm, panel } = await open();
  void emm.enterRoadSelectMode();
  await farm.run(0.5);
  const { tile_list, bubble } = panel();
  const last = tile_list.getItemByListId(2)!;
  last.emit('touch-start');
  await farm.run(3);
  expect([bubble.node.active, bubble.lbl_desc.string]).toEqual([true, '需要庄园等级达到30级']);
  last.emit('touch-end');
  await farm.run(2);
  expect([bubble.node.active, emm.editor(RoadEditMode)!.mode]).toEqual([false, 0]);
});

test('removes all roads at once', async () => {
  const { farm, map, emm } = await open();
  expect(farm.server.run(() => Object.values(farm.player.data('land').roads))).toContain(DirtyRoad);
  void emm.enterRoadSelectMode();
  await farm.run(0.5);
  void skipManager.skip(SkipID.RoadDeleteDialog, { mod: RoadEditMode });
  await farm.run(0.5);
  const dialog = ui.getDialogs()[0]!.node.getComponent(RoadDeleteDialog)!;
  farm.stage.tap(dialog.btn_sure);
  farm.stage.tap(dialog.btn_sure);
  await farm.run(1);
  expect(farm.server.run(() => farm.player.data('land').roads)).toEqual({});
  expect(map.getRoad(83, 61)).toBe(Broken);
});
