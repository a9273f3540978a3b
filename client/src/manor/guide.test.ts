import { expect, test } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { HallPage, lobby } from '#client/core/data/lobby.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { SettingDialog } from '#client/hall/settingDialog/SettingDialog.ts';
import { GamePattern } from '#protocol/cards.ts';
import { WarehouseID } from '#protocol/items.ts';
import { Scene } from '#protocol/numbers.ts';
import { BuildingID } from '../generated/BuildingConfigTable/BuildingID.ts';
import { ManorBuildMoveView } from './core/map/mods/builder/view/ManorBuildMoveView.ts';
import { ManorBuildTypeSelectView } from './core/map/mods/builder/view/ManorBuildTypeSelectView.ts';
import { ManorRewardDialog } from './core/reward/ManorRewardDialog.ts';
import { ManorTaskTarget } from './core/task/ManorTask.ts';
import { jumpTo } from './core/task/taskJump.ts';
import { TestFarm } from './testing.ts';
import { FactoryView } from './view_factory/FactoryView.ts';
import { NoviceGuideDialog } from './view_guide/NoviceGuideDialog.ts';
import { PlantView } from './view_plant/PlantView.ts';
import { ConversationsDialog } from './view_task/ConversationsDialog.ts';

const OF_A_TASK = 2;
const FIELDS = 1;
const SOWING = 2;
const BUILD_MARKET = 13;
const FEED = 21;
const LAND = 25;
/** Task id of the first conversation, and the id of the first account. */
const WELCOME = 1;
const FIRST_UID = 100_001;

async function open(options = { isNew: true }) {
  const farm = await TestFarm.open(options);
  storage.set('manorGuideNum', [0]);
  const guide = () => ui.get(NoviceGuideDialog);
  const tap = async (): Promise<string | undefined> => {
    farm.stage.tap(guide()!.nd_target);
    await farm.run(1.5);
    return guide()?.lbl_guide.string;
  };
  const ask = async (code: number): Promise<string | undefined> => {
    events.emit('MANORNOVICE_CHECK_GUIDE', OF_A_TASK, code);
    await farm.run(1.5);
    return guide()?.lbl_guide.string;
  };
  return { farm, guide, tap, ask };
}

test("following the guide builds a field, and the guide doesn't open again", async () => {
  const { farm, guide, tap, ask } = await open();
  const steps = [await ask(FIELDS), await tap(), await tap(), await tap()];
  expect(steps).toEqual(['点击建造按钮', '选择建造类型-耕种', '选择农田', '点击确定按钮完成建造']);
  await tap();
  expect(guide()).toBeNull();
  const buildings = () => farm.player.data('land').buildings;
  expect(farm.server.run(() => buildings().filter(({ id }) => id === BuildingID.Farmland))).toHaveLength(1);
  await apc.manorPlayer!.exitAllMode();
  expect(await ask(FIELDS)).toBeUndefined();
});

test('a new farmer starts without the conversations that an earlier account has stored', async () => {
  storage.set(`manorGuideNpcNum${FIRST_UID}`, [2, 3]);
  await open();
  expect([user.uid, storage.get(user.manorGuideNpckey)]).toEqual([FIRST_UID, [WELCOME]]);
});

test('opens a guide once, even if it is requested again while it loads', async () => {
  const { farm, guide } = await open();
  for (let i = 0; i < 2; i++) events.emit('MANORNOVICE_CHECK_GUIDE', OF_A_TASK, FIELDS);
  await farm.run(1.5);
  farm.stage.tap(guide()!.btn_skip);
  await farm.run(1.5);
  expect(guide()).toBeNull();
});

test('restarts a guide once when its screen is closed, and then ends it', async () => {
  const { farm, guide, tap, ask } = await open();
  await ask(FIELDS);
  for (const expected of ['点击建造按钮', '点击建造按钮']) {
    expect(await tap()).toBe('选择建造类型-耕种');
    ui.closeAs(ManorBuildTypeSelectView);
    await farm.run(4);
    expect(guide()!.lbl_guide.string).toBe(expected);
  }
  await tap();
  ui.closeAs(ManorBuildTypeSelectView);
  await farm.run(4);
  expect(guide()).toBeNull();
});

test('a jump to another place ends the guide', async () => {
  const { farm, guide, tap, ask } = await open({ isNew: false });
  farm.server.run(() => farm.player.data('land').buildings.push({ id: BuildingID.FeedFactory, m: 84, n: 61 }));
  await farm.reload();
  storage.set('manorGuideNum', [0]);
  expect([await ask(FEED), await tap()]).toEqual(['点击饲料厂', '将饲料添加至对应的盒子']);
  const leaving = jumpTo({ skipType: ManorTaskTarget.Planting, skip: -1 });
  ui.closeAs(FactoryView);
  await leaving;
  await farm.run(5);
  expect([guide(), ui.get(PlantView)?.node.active]).toEqual([null, true]);
});

test('ends the guide when the player takes back the building that it explains', async () => {
  const { farm, guide, tap, ask } = await open();
  expect([await ask(FIELDS), await tap(), await tap(), await tap()].at(-1)).toBe('点击确定按钮完成建造');
  farm.stage.tap(ui.get(ManorBuildMoveView)!.btn_cancel);
  await farm.run(0.5);
  expect(guide()).toBeNull();
});

test('the land guide points at gold bars if materials are short, and does not open without them', async () => {
  const { farm, guide, tap, ask } = await open({ isNew: false });
  const land = () => farm.player.data('land');
  expect([await ask(LAND), await tap()]).toEqual(['点击扩建告示牌', '点击扩建按钮']);
  await tap();
  expect([guide(), farm.server.run(() => land().opening.length)]).toEqual([null, 1]);
  // One plot is already paid for, so no guide is needed.
  storage.set('manorGuideNum', [0]);
  expect(await ask(LAND)).toBeUndefined();
  farm.server.run(() => land().plots.push(land().opening.pop()!.id));
  await farm.reload();
  storage.set('manorGuideNum', [0]);
  expect([await ask(LAND), await tap()]).toEqual(['点击扩建告示牌', undefined]);
});

test('the guide waits for open dialogs, and the sowing guide needs a field', async () => {
  const { farm, guide, ask } = await open();
  expect(await ask(SOWING)).toBeUndefined();
  await ask(FIELDS);
  void ui.waitsOpen(SettingDialog);
  await farm.run(1);
  expect(guide()!.nd_target.active).toBe(false);
  ui.closeAs(SettingDialog);
  await farm.run(0.5);
  expect(guide()!.nd_target.active).toBe(true);
  farm.stage.tap(guide()!.btn_skip);
  await farm.run(0.5);
  expect([guide(), apc.manorPlayer!.tasks!.guideOPen]).toEqual([null, false]);
});

test('a guide that waits behind a dialog does not follow the player to the lobby, and opens on the return', async () => {
  const { farm, guide, ask } = await open();
  void ui.waitsOpen(SettingDialog);
  await farm.run(1);
  await ask(FIELDS);
  Object.assign(game, { SCENE: Scene.Lobby });
  ui.closeAs(SettingDialog);
  await farm.run(1.5);
  expect(guide()).toBeNull();
  Object.assign(game, { SCENE: Scene.Farm });
  expect(await ask(FIELDS)).toBe('点击建造按钮');
});

test("plays a task's conversation once, even if it is requested several times behind a dialog", async () => {
  const { farm } = await open();
  const talk = () => ui.get(ConversationsDialog);
  void ui.waitsOpen(SettingDialog);
  await farm.run(1);
  for (let i = 0; i < 3; i++) void ConversationsDialog.showUI({ taskId: BUILD_MARKET });
  await farm.run(1);
  expect(talk()).toBeNull();
  const isBarShown = () => farm.stage.texts().includes('仓库');
  expect(isBarShown()).toBe(true);
  ui.closeAs(SettingDialog);
  await farm.run(1);
  // The task has opened the build menu, which the farm's bars would cover.
  void apc.manorMap!.view!.emm!.enterItemSelectMode();
  await farm.run(1);
  ui.closeAs(ConversationsDialog);
  await farm.run(1);
  expect(talk() === null && !isBarShown()).toBe(true);
});

test('a conversation waits for a reward that is still opening', async () => {
  const { farm } = await open();
  const shown = () => [ui.get(ManorRewardDialog) !== null, ui.get(ConversationsDialog) !== null];
  void ConversationsDialog.showUI({ taskId: BUILD_MARKET });
  ManorRewardDialog.showUI({ propInfo: [{ id: WarehouseID.Bean, num: 5 }] });
  await farm.run(1);
  expect(shown()).toEqual([true, false]);
  ui.closeAs(ManorRewardDialog);
  await farm.run(1);
  expect(shown()).toEqual([false, true]);
});

test('plays a conversation only if the player is still on the farm', async () => {
  const { farm } = await open();
  const hearsIn = async (scene: number): Promise<boolean> => {
    Object.assign(game, { SCENE: Scene.Farm });
    void ConversationsDialog.showUI({ taskId: BUILD_MARKET });
    Object.assign(game, { SCENE: scene });
    await farm.run(1);
    return ui.get(ConversationsDialog) !== null;
  };
  expect([await hearsIn(Scene.Lobby), await hearsIn(Scene.Farm)]).toEqual([false, true]);
});

test.each([
  ['chooses a room', { secondhallType: GamePattern.CLASSIC }],
  ['sees the result of the season', { isSettling: true }],
])('a guide of the lobby waits while the player %s', async (_, state) => {
  const { farm, guide, ask } = await open();
  Object.assign(game, { SCENE: Scene.Lobby });
  Object.assign(lobby, state);
  expect(await ask(FIELDS)).toBeUndefined();
  Object.assign(lobby, { secondhallType: HallPage.First, isSettling: false });
  lobby.supplementGuide!();
  await farm.run(1.5);
  expect(guide()).not.toBeNull();
});
