// Preloads the assets of later scenes with low priority while the player is in an earlier one.

import { assets } from '#engine';
import { hasBundle } from '#client/bundles.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { BootTask } from './BootTask.ts';
import { coreScriptsTask, scriptsTasks, serverLoginTask } from './BootTasks.ts';

const SECONDARY = { preset: 'secondary' };

type Load = () => Promise<void>;

const bundle =
  (bundleName: string, options?: object): Load =>
  async () => {
    if (hasBundle(bundleName)) await res.loadBundle({ bundleName }, options);
  };

/** Preloads an asset or a folder. Skips it if it doesn't exist. */
const content =
  (bundleName: string, path: string, options?: object): Load =>
  async () => {
    await bundle(bundleName, options)();
    const loaded = assets.bundles.get(bundleName);
    if (loaded?.getInfo(path)) await res.preload({ bundle: bundleName, path }, options);
    else if (loaded?.getDir(path).length) await res.preloadDir({ bundle: bundleName, dir: path }, options);
  };
const contents = (bundleName: string, paths: readonly string[], options?: object): Load[] =>
  paths.map((path) => content(bundleName, path, options));

/** Loads one after another. Some bundles contain scripts, which would delay other downloads once they have started. */
async function inOrder(...loads: Load[]): Promise<void> {
  for (const load of loads) {
    await assets.host.free?.();
    await load();
  }
}

/** Duration of the lobby's entrance animation, which must stay smooth. */
const ENTRANCE_MS = 500;

/** Resolves once the first scene is shown, so that preloading doesn't delay it on a slow connection. */
const arrived = new Promise<void>((done) => events.once('LOGIN_LEFT', () => void sleep(ENTRANCE_MS).then(done)));

export const hallPhasePreloadTask = new BootTask('大厅阶段预加载').set(async (mark) => {
  await coreScriptsTask;
  mark();
  const hall = apc.newHall?.PrefabRoute;
  await Promise.all([
    ...['gameSound', 'activity-assets', 'hall-coreAssets'].map((name) => bundle(name)()),
    hall && res.preload(hall),
    content('common', 'dressup/texture/border/border_0')(),
  ]);
});

/** Sounds of a hand must be there in time. The room's music may come later: the lobby's plays on until then. */
const ROOM_SOUNDS = ['poker_effect', 'snatch_stage', 'outPoker', 'settle', 'interactive'].map(
  (part) => `sound/${part}`,
);
/** Sounds used everywhere: closing dialogs, landing coins, rewards. */
const SHARED_SOUNDS = ['public/btn_close', 'test/coin_fail', 'synthesis/getReward'].map((name) => `sound/${name}`);
/** All farm sounds except the music, which starts when it is loaded. */
const FARM_SOUNDS =
  'btn_click interfaceOpen plant plantOver getReward buildSuccess prohibit bus cow chicken sheep factory'
    .split(' ')
    .map((name) => `sound/${name}`);

export const roomPhasePreloadTask = new BootTask('房间阶段预加载').set(async (mark) => {
  await Promise.all([...scriptsTasks, hallPhasePreloadTask, arrived]);
  mark();
  await inOrder(
    // The scripts first: a player who sits down at once then waits only for pictures.
    bundle('room-coreAssets'),
    // Also loads the atlas page that all dialogs use.
    content('common', 'ui/dialog'),
    ...contents('gameSound', SHARED_SOUNDS),
    content('manor-otherPre', 'view_common/view/reward_dialog/ManorRewardDialog2'),
    ...contents('room-coreAssets', ['prefab/newRoom', 'prefab/Animation'], SECONDARY),
    content('common', 'poker/Poker', SECONDARY),
    bundle('room-resultAssets', SECONDARY),
    ...contents('gameSound', ROOM_SOUNDS, SECONDARY),
  );
});

export const manorPhasePreloadTask = new BootTask('庄园阶段预加载').set(async (mark) => {
  await Promise.all([...scriptsTasks, hallPhasePreloadTask, roomPhasePreloadTask]);
  mark();
  await inOrder(
    content('manor-otherPre', 'view_task/view/noviceGuide_dialog/NoviceGuideDialog', SECONDARY),
    ...contents(
      'manor-corePre',
      ['build_balloon_tooltips/view/BuildBalloonTooltipsView', 'map_ui/view/Manor', 'map/mods'],
      SECONDARY,
    ),
    content('manor-otherPre', 'view_plant/view/plantView/PlantView', SECONDARY),
    ...contents('manor-res', FARM_SOUNDS, SECONDARY),
  );
});

export const guidePreloadTask = new BootTask('[新手]资源预加载').set(async (mark) => {
  await Promise.all([...scriptsTasks, hallPhasePreloadTask, serverLoginTask]);
  mark();
  if (!user.isNewPlayer) return;
  await arrived;
  await content('manor-otherPre', 'view_task/view/conversations_dialog/ConversationsDialog', SECONDARY)();
});

export const otherResPreloadTask = new BootTask('公共资源预加载').set(async (mark) => {
  await Promise.all([...scriptsTasks, hallPhasePreloadTask, roomPhasePreloadTask, manorPhasePreloadTask]);
  await guidePreloadTask;
  mark();
  await inOrder(
    ...contents('common', ['public/texture/titleStage', 'public/items', 'public/texture/prop']),
    content('room-resultAssets', 'texture/winskill'),
  );
});

export const usuallyResPreloadTask = new BootTask('核心场景二级资源预加载').set(async (mark) => {
  await Promise.all([...scriptsTasks, hallPhasePreloadTask, roomPhasePreloadTask, otherResPreloadTask]);
  mark();
  await inOrder(
    content('hall-assets', 'secondHall/prefab/new/pre_scendHall', SECONDARY),
    content('room-resultAssets', 'prefab/ResultPanel', SECONDARY),
    content('activity-assets', 'tipsDialog/prefab/tipsDialog', SECONDARY),
  );
});

/** `firstPreloads` start during the login, `secondPreloads` after it. */
export const firstPreloads = [hallPhasePreloadTask, roomPhasePreloadTask];
export const secondPreloads = [manorPhasePreloadTask, guidePreloadTask, usuallyResPreloadTask, otherResPreloadTask];
