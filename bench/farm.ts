// Measures moving the view over a farm that is full to the last cell, at the smallest scale: houses, trees, flowers, and
// fields with people at work.

import { director, engine, loadFonts, Node, openPage, Scene } from '#engine';
import { listBundles } from '#client/bundles.ts';
import { today } from '#client/core/data/serverTime.ts';
import '#client/framework/index.ts';
import { initUI, ui } from '#client/framework/ui/ui-root.ts';
import { initView } from '#client/framework/view/View.ts';
import '#protocol/ManorProtoType.ts';
import '#protocol/ProtoType.ts';
import '#client/src/boot/Setup.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';
import { loadConfigTables } from '#client/src/config/bootTables.ts';
import { initChannel } from '#client/src/framework/sdk/base/utils/guard.ts';
import { BuildingID } from '#client/src/generated/BuildingConfigTable/BuildingID.ts';
import { Manor } from '#client/src/manor/core/Manor.ts';
import { devicePerformance, DevicePerformanceLevel } from '#client/src/manor/core/map/common/DevicePerformance.ts';
import { ManorPlayer } from '#client/src/manor/core/player/ManorPlayer.ts';
import fonts from '#generated/fonts.json';
import { usual } from './frames.ts';

import.meta.glob(
  [
    '../client/src/{common,config,gameJson,net,system,manor}/**/*.ts',
    '../client/hall/**/*.ts',
    '!../client/**/*.test.ts',
    '!../client/**/testing.ts',
    '!../client/**/fuzz.ts',
  ],
  { eager: true },
);

const FRAME = 1 / 60;
const FRAMES = 120;
const { Farmland, HouseOne, HouseTwo, HouseThree, LushTreeOne, Cedar, AppleTree, CherryTree, SunFlower, Rose } =
  BuildingID;
/** As many fields as a farm can have are visible. */
const KINDS = [Farmland, HouseOne, LushTreeOne, Rose, Cedar, HouseTwo, CherryTree, AppleTree, SunFlower, HouseThree];

function village() {
  const cells = Array.from({ length: 70 * 70 }, (_, i) => ({ posX: 45 + Math.floor(i / 70), posY: 30 + (i % 70) }));
  const now = Math.floor(Date.now() / 1000);
  const none = { direction: 0, state: 0, notPlaced: false, startTime: 0, endTime: 0, speedEndTime: 0 };
  const buildings = cells.map((cell, i) => ({ ...cell, ...none, buildId: KINDS[(i * 7) % KINDS.length]! }));
  const crops = buildings
    .filter(({ buildId }) => buildId === Farmland)
    .map(({ posX, posY }) => ({ posX, posY, plantId: 1, startTime: now, endTime: now + 3600, speedEndTime: 0 }));
  return { buildings, crops };
}

async function openFarm(): Promise<void> {
  const canvas = new Node('Canvas');
  const scene = new Scene();
  scene.addChild(canvas);
  director.run(scene);
  initView();
  initUI();
  await loadConfigTables();
  // Marks today's visit as done, as there is no server to tell.
  cloudMgr.setting.dayGoGame.data = today();
  const manor = new Manor();
  manor.player = new ManorPlayer(true);
  await manor.player.reLoadMap();
  await ui.open(apc.ManorMapUI);
  const { buildings, crops } = village();
  apc.manorMap!.refreshFromLoginData({ homeInfo: { plInfo: { pInfo: crops } } } as never, buildings as never);
  manor.mapBuildDataFinish = true;
}

async function run(): Promise<void> {
  listBundles();
  await Promise.all([loadFonts(fonts.first, fonts.later), openPage()]);
  initChannel(apc.game.PFID);
  // Shows all animations, however slow the browser is.
  devicePerformance.setPerformanceLevel(DevicePerformanceLevel.High);
  await openFarm();
  devicePerformance.stopMonitoring();
  const view = apc.manorMap!.view!;
  const camera = view.camera!;
  camera.controller.scaleByScreen(0.5, undefined, 0);
  // From here on this page decides when a frame is drawn.
  const paint = requestAnimationFrame.bind(window);
  window.requestAnimationFrame = () => 0;
  // Waits until the clouds have parted.
  for (let frame = 0; frame < 180 || !view.renderer!.isSettled; frame++) {
    engine.frame(FRAME);
    await new Promise((done) => setTimeout(done));
  }
  const times: number[] = [];
  const start = performance.now();
  for (let frame = 0; frame < FRAMES; frame++) {
    await new Promise(paint);
    const began = performance.now();
    const way = frame < FRAMES / 2 ? 1 : -1;
    camera.changePosition({ x: -way * 8, y: way * 3 });
    engine.frame(FRAME);
    times.push(performance.now() - began);
  }
  performance.measure('panning a full farm, longest frame, ms', { start });
  const shown = [...view.renderer!.items].filter(({ node }) => node.active).length;
  if (shown < 300) throw new Error(`only ${shown} things`);
  const figures = {
    'panning a full farm, ms a frame': usual(times),
    'things on the farm that have a view': shown,
  };
  (window as unknown as { figures: typeof figures }).figures = figures;
}

void run();
