// The steps of the start and their dependencies. Awaiting a step doesn't start it: `Boot` does.

import type { Prefab } from '#engine';
import { hasBundle } from '#client/bundles.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { openOverlays } from '#client/framework/overlays.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { when } from '#client/framework/reactive/react-index.ts';
import { res } from '#client/framework/res/res-root.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { initUI } from '#client/framework/ui/ui-root.ts';
import { logger } from '#engine/log.ts';
import { LineService } from '../common/lineService/OnLineService.ts';
import { loadConfigTables } from '../config/bootTables.ts';
import BiReportMgr from '../framework/BI_report/BiReportMgr.ts';
import { debugPanel } from '../framework/debug/panel/DebugPanel.ts';
import { application } from '../framework/sdk/app/app-entry.ts';
import { isWebDeveloper } from '../framework/sdk/base/utils/guard.ts';
import { AchievementReach } from '../framework/view/achievementReach/AchievementReach.ts';
import { flyCoin2 } from '../framework/view/flycoin/FlyCoinControl2.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import { socketR } from '../net/websocket/socketR.ts';
import { GameSystemManager } from '../system/base/GameSystemManager.ts';
import { HallSystem } from '../system/HallSystem.ts';
import { RoomSystem } from '../system/RoomSystem.ts';
import { BootTask } from './BootTask.ts';
import { enterScene } from './enterScene.ts';
import { initFontTextCache } from './FontTextCache.ts';
import { applyLaunchQuery } from './launchQuery.ts';
import { type SceneDecision, ServerLogin } from './serverLogin.ts';
import { Stage } from './Stage.ts';

const log = logger('boot');

declare global {
  interface HubEvents {
    /** The customer service has replied. */
    SERVER_REPLY_TIPS: [];
    /** Achievements reached during the start can be shown now. */
    ECHO_ACHIEVEIMENT: [];
  }
}

const CORE_SCRIPTS = ['gameProto-src', 'manorCore-src', 'activity-src', 'hall-src', 'room-src', 'shop-src'];

const loadBundle = async (bundleName: string): Promise<void> => {
  if (!hasBundle(bundleName)) return;
  await res.loadBundle({ bundleName });
  log.info(`加载${bundleName}完成：`);
};

export const frameworkInitTask = new BootTask('框架初始化').set(async (mark) => {
  await when(() => Stage.in);
  mark();
  game.onStart();
  initUI();
  popQueueIns._onEvent();
  const { pre_toast, pre_waits, pre_netTips, pre_flyCoin, pre_achievementReach } = Stage.instance!;
  openOverlays({ pre_toast, pre_waits, pre_netTips } as Record<'pre_toast' | 'pre_waits' | 'pre_netTips', Prefab>);
  if (isWebDeveloper() && (await debugPanel.init())) debugPanel.showBtn();
  if (pre_flyCoin) flyCoin2.init(pre_flyCoin);
  if (pre_achievementReach) AchievementReach.create(pre_achievementReach);
  BiReportMgr.initReport(0);
  await loginData.loadStrogeData();
  application.ins.setKeepScreenOn(true);
});

export const fontTextCacheTask = new BootTask('加载字体文本缓存').set(async (mark) => {
  mark();
  await initFontTextCache();
});

export const configTableTask = new BootTask('加载配置表').set(async (mark) => {
  mark();
  const missing = await loadConfigTables();
  if (missing.length > 0) log.error('配置表加载失败：', missing);
});

/** @outside */
export const protoTask = new BootTask('加载协议').set(async (mark) => mark());

export const coreScriptsTask = new BootTask('加载核心脚本').set(async (mark, signal) => {
  mark();
  await Promise.all(CORE_SCRIPTS.map(loadBundle));
  if (signal.aborted) return;
  loginData.createPcc();
  socketR.createPcc();
});

/** Creates the farm's models. Its screens and its map load when the player goes there. */
export const manorScriptsTask = new BootTask('初始化庄园').set(async (mark, signal) => {
  await coreScriptsTask;
  await configTableTask;
  mark();
  if (signal.aborted) return;
  farm.manor?.destroy();
  const manor = new apc.Manor!();
  manor.player = new apc.ManorPlayer!(true);
  manor.loginInit();
  manor.player.init();
});

/** @outside */
export const otherScriptsTask = new BootTask('加载周边脚本').set(async (mark) => {
  await coreScriptsTask;
  await manorScriptsTask;
  mark();
  await loadBundle('shop-src');
});

export const systemScriptsTask = new BootTask('初始化系统管理脚本').set(async (mark) => {
  await frameworkInitTask;
  await coreScriptsTask;
  await manorScriptsTask;
  mark();
  GameSystemManager.registerSystem(RoomSystem.getIns());
  GameSystemManager.registerSystem(HallSystem.getIns());
  GameSystemManager.systemStart();
});

export const scriptsTasks = [coreScriptsTask, manorScriptsTask, systemScriptsTask] as const;

/** Ends when the login screen resolves it. */
export const phpLoginTask: BootTask = new BootTask('PHP登录').set(async (mark) => {
  mark();
  await phpLoginTask;
});

export const onlineServiceTask = new BootTask<{ isHasReplyTips: () => boolean }>('连接在线客服').set(async (mark) => {
  await frameworkInitTask;
  mark();
  if (!user.uid) user.uid = Number(storage.get('UID')) || null;
  if (!user.uid) await phpLoginTask;
  let hasReply = false;
  const note = (): void => void (hasReply = true);
  events.on('SERVER_REPLY_TIPS', note);
  await LineService.connectLineService();
  // Some services accept only players who are logged in.
  if (!LineService.isConnected) void phpLoginTask.then(() => LineService.connectLineService());
  const isHasReplyTips = (): boolean => {
    events.off('SERVER_REPLY_TIPS', note);
    return hasReply;
  };
  return { isHasReplyTips };
});

export const commonResTask = new BootTask('加载 common 资源包').set(async (mark) => {
  mark();
  await res.loadBundle({ bundleName: 'common' });
});

export const queryLaunchTask = new BootTask('验证入参流程').set(async (mark) => {
  await frameworkInitTask;
  await Promise.all(scriptsTasks);
  await phpLoginTask;
  mark();
  applyLaunchQuery();
});

export const serverLoginTask = new BootTask<SceneDecision>('游戏服登录').set(async (mark, signal) => {
  await Promise.all(scriptsTasks);
  await phpLoginTask;
  await queryLaunchTask;
  mark();
  return new ServerLogin(signal).run();
});

export const enterSceneTask = new BootTask('进入场景').set(async (mark) => {
  await frameworkInitTask;
  await Promise.all(scriptsTasks);
  await configTableTask;
  await phpLoginTask;
  await queryLaunchTask;
  const decision = await serverLoginTask;
  mark();
  enterScene(decision);
  events.emit('ECHO_ACHIEVEIMENT');
});
