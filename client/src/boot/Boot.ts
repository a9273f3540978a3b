// The start of the program, from the first screen to the lobby, farm or table. Also runs parts of it again for a new login.

import { assets } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { when } from '#client/framework/reactive/react-index.ts';
import { defineGlobalVar } from '#client/framework/shared/utils/global-vars.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { wxReportScene } from '../common/mod/functions/reports.ts';
import { WxSceneReport } from '../common/mod/kinds.ts';
import { pm } from '../common/PerformanceManager.ts';
import { AppSpecialFunc } from '../framework/app/AppSpecialFunc.ts';
import BiReportMgr from '../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../framework/BI_report/BiReportName.ts';
import { initChannel, isAndroid, isIOS, isOwnPage } from '../framework/sdk/base/utils/guard.ts';
import { LoginUi } from '../gameUi/login/LoginUi.ts';
import {
  commonResTask,
  configTableTask,
  enterSceneTask,
  fontTextCacheTask,
  frameworkInitTask,
  onlineServiceTask,
  phpLoginTask,
  queryLaunchTask,
  scriptsTasks,
  serverLoginTask,
} from './BootTasks.ts';
import { makeHeadStart } from './headStart.ts';
import { firstPreloads, secondPreloads } from './PreloadTasks.ts';
import { Stage } from './Stage.ts';

interface AnyTask {
  start(): unknown;
  reset(): unknown;
}

const mainTasks: readonly AnyTask[] = [
  ...scriptsTasks,
  configTableTask,
  serverLoginTask,
  onlineServiceTask,
  queryLaunchTask,
  enterSceneTask,
];
const reLoginTasks: readonly AnyTask[] = [
  ...scriptsTasks,
  queryLaunchTask,
  commonResTask,
  onlineServiceTask,
  serverLoginTask,
  enterSceneTask,
];

const startAll = (tasks: readonly AnyTask[]): void => {
  for (const task of tasks) void task.start();
};

/** Runs after every login, once the player has arrived. */
function preloadTheRest(): void {
  if (game.PRELOAD) pm.recordByFunc('启动次要预加载任务', () => startAll(secondPreloads));
}

/** Runs the whole start. A failed task has logged its error; the player has to restart. */
export async function customBoot(): Promise<void> {
  try {
    await start();
  } catch {
    toast.show('启动失败，请重新进入游戏', false);
  }
}

/** Asks the native app for its version and channel. */
async function askShell(): Promise<void> {
  const { androidGetVersion, androidGetPFID, iosGetVersion, iosGetPFID } = AppSpecialFunc;
  if (isIOS()) {
    iosGetVersion();
    await iosGetPFID();
  } else if (isAndroid()) {
    androidGetVersion();
    androidGetPFID();
  }
}

async function start(): Promise<void> {
  await askShell();
  if (!isOwnPage(game.PFID)) await import('../framework/sdk/otherHosts.ts');
  initChannel(game.PFID);
  await sys.initSystemInfo();
  pm.recordBoot('框架初始化');
  await frameworkInitTask.start();
  pm.recordBoot('加载字体文本缓存');
  await fontTextCacheTask.start();
  // Give the browser time for a frame, since the first screen has just been created.
  await assets.host.pause?.();
  pm.recordByFunc('启动主要任务', () => startAll(mainTasks));
  pm.recordBoot('首场景启动');
  // A failed task has already logged its error.
  if (game.PRELOAD) makeHeadStart().catch(() => {});
  await when(() => Stage.loaded);

  wxReportScene(WxSceneReport.ToMainScene);
  pm.recordBoot('打开登录界面');
  wxReportScene(WxSceneReport.LoadLoginUi);
  await ui.open(LoginUi);
  wxReportScene(WxSceneReport.ToLoginUi);
  BiReportMgr.reportEventDelay(BiReportName.reportName.open_game_event);
  pm.recordBoot('加载核心脚本流程');
  await Promise.all(scriptsTasks);
  pm.recordBoot('登录PHP流程');
  await phpLoginTask;
  if (game.PRELOAD) pm.recordByFunc('启动主要预加载任务', () => startAll(firstPreloads));
  pm.recordBoot('登录服务器流程');
  await serverLoginTask;
  pm.recordBoot('进入场景');
  await enterSceneTask;
  preloadTheRest();
  pm.printFinalBootTime();
}

/** Resets the login tasks when the player returns to the login screen. */
export function resetForReLogin(): void {
  for (const task of [...reLoginTasks, phpLoginTask]) task.reset();
}

/** Logs in again. If the login screen is still open, it takes part. */
export function reLogin(): void {
  startAll(reLoginTasks);
  void enterSceneTask.then(preloadTheRest, () => {});
  const screen = ui.get(LoginUi);
  if (!screen) return;
  void phpLoginTask.start();
  screen.watchServerLogin();
}

defineGlobalVar('customBoot', customBoot);
