// Reports the player's actions to the analytics, the web API and the host.

import { game } from '#client/core/data/GameData.ts';
import { today } from '#client/core/data/serverTime.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { taskDataCrl } from '#client/src/common/redPoint/TaskDataControl.ts';
import { answerOf } from '#client/src/net/ask.ts';
import { logger } from '#engine/log.ts';
import { HandReward } from '#protocol/numbers.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../framework/BI_report/BiReportName.ts';
import Dot from '../../../framework/dot/Dot.ts';
import DotData, { type DotEntry, type DotName } from '../../../framework/dot/DotData.ts';
import { bannerAd } from '../../../framework/sdk/ad/banner/banner-entry.ts';
import { isWechatGame } from '../../../framework/sdk/base/utils/guard.ts';
import { compareSDKVersion } from '../../../framework/sdk/base/utils/sdk-utils.ts';
import { func } from '../../../framework/sdk/func/func-entry.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import { ACCOUNT_MARKER, INVITE_MARKER, TASK_MARKER } from '../../../net/http/signatures.ts';
import { redDotCfg } from '../../redPoint/RedDotCfg.ts';
import type { WxSceneReport } from '../kinds.ts';
import { ModData } from '../LobbyState.ts';
import { shared } from './shared.ts';

const log = logger('reports');

declare global {
  interface HubEvents {
    /** The open red-packet dialog should reload. */
    SKYREDPACKET_FLASH: [];
    /** Whether an ad banner is shown below the result. */
    CONTROL_RESULT_ADPATE_FOR_BANNER: [shown: boolean];
  }
}

// Analytics of rewards, separately for videos and shares

type Reward = 'winDouble' | 'noLose' | 'maxWin' | 'lookPoker';
const VIDEO = 2;

const dot = (name: string): DotEntry => DotData.dotName[name as DotName];
const report = (name: string): void => void Dot.pickDot(dot(name));

const POPUP_REWARDS: Readonly<Record<number, Reward>> = {
  [HandReward.WinDoubled]: 'winDouble',
  [HandReward.LostBeans]: 'noLose',
  [HandReward.FullWin]: 'maxWin',
};
const RESULT_REWARDS: Readonly<Record<number, Reward>> = { 2: 'noLose', 3: 'lookPoker', 4: 'winDouble', 5: 'maxWin' };

/** Reports a reward dialog of the card room as finished. */
export function roomRewardGetTypeDot(type: number): void {
  const reward = POPUP_REWARDS[type];
  if (reward) report(`${reward}_eject_finish_${user.rewardGetType === 1 ? 'tv' : 'share'}`);
}

/** Analytics events for a button of the result, one for sharing and one for videos. */
export function roomResultClickTypeDot(prop: number): { _sharedot: DotEntry | null; _tvdot: DotEntry | null } {
  const reward = RESULT_REWARDS[prop];
  if (!reward) return { _sharedot: null, _tvdot: null };
  return { _sharedot: dot(`${reward}_result_click_share`), _tvdot: dot(`${reward}_result_click_tv`) };
}

export function roomResultGetTypeDot(prop: number, way: number): void {
  const reward = RESULT_REWARDS[prop];
  if (reward) report(`${reward}_result_finish_${way === VIDEO ? 'tv' : 'share'}`);
}

// Daily tasks and invitations

/** `way` 2: with a video. */
export async function dotDateTaskDo(way: number, task: number): Promise<void> {
  const time = Date.now();
  await httpSend.dotTask(way, task, time, `${TASK_MARKER}${user.uid}${way}${time}`);
}

type Inviter = number | string | undefined;
type Invite = (inviter: number, proof: string) => Promise<{ dt: unknown }>;

/** Reports an invitation without waiting for the reply. The player's own link is ignored. */
const invitation =
  (call: Invite, marker: string, what: string) =>
  async (inviter: Inviter): Promise<void> => {
    const { uid } = user;
    if (!inviter || Number(inviter) === uid) return;
    void call(Number(inviter), `${uid}_${inviter}_${marker}`).then(({ dt }) => log.info(`【${what}`, dt));
  };

const OPENED = '点击他人链接上报结果：';
export const dailyInviteToPHP = invitation(
  (inviter, proof) => httpSend.dailyInviteToPHP(inviter, proof),
  ACCOUNT_MARKER,
  `邀请领豆】${OPENED}`,
);
export const giveBeansToPHP = invitation(
  (inviter, proof) => httpSend.giveBeansToPHP(inviter, proof),
  ACCOUNT_MARKER,
  `邀请领豆】${OPENED}`,
);
export const dateTaskInviteToPHP = invitation(
  (inviter, proof) => httpSend.dateTaskInvite(inviter, proof),
  INVITE_MARKER,
  `任务邀请】${OPENED}`,
);

export async function skyRedPacketToPHP(time = ''): Promise<void> {
  const { dt } = await httpSend.skyRedPacketToPHP(`${user.uid}_${ACCOUNT_MARKER}`, time);
  log.info(`【天降红包】${OPENED}`, dt);
}

export function showSkyRedPacketDialog(): void {
  if (SwitchControl.skyShareRed >= 2) return;
  BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.activity_exposure, tipStr: ['天降红包-主动推送'] });
  if (apc.SkyRedPacketDialog && ui.get(apc.SkyRedPacketDialog)) events.emit('SKYREDPACKET_FLASH');
  else void ui.waitsOpen(apc.SkyRedPacketDialog);
}

// Rewarded videos of the day, counted from 1

export function setDayVideoCount(): void {
  getDayVideoCount();
  user.dayTvCount++;
  storage.set('dayTvCount', { time: today(), count: user.dayTvCount });
}

export function getDayVideoCount(): void {
  const stored = storage.get('dayTvCount');
  user.dayTvCount = stored?.time === today() ? stored.count : 1;
}

/** Whether sharing replaces today's next video. */
export function checkCountToShare(): boolean {
  getDayVideoCount();
  return user.needShareCount.some(({ num }) => num === user.dayTvCount);
}

/** Updates the red dot of the lobby's task button from the pass and the daily tasks. */
export function parseDailyTaskRedPoint(): void {
  const { taskTips } = taskDataCrl;
  const count = (redDotCfg.passTips.find(({ type }) => type === 2)?.count ?? 0) + taskTips.count;
  redDotCfg.HallTaskTips[3] = { count, code: count > 0 ? 1 : 0 };
  taskTips.newCode = taskTips.count > 0 ? 1 : 0;
}

// Host

const WITH_SCENES = '2.26.2';
const WITH_CLUB = '2.25.4';

interface SceneHost {
  reportScene?(options: { sceneId: number; costTime: number; success: () => void }): void;
}

/** Reports each step of the start once. */
export function wxReportScene(sceneId: WxSceneReport, costTime = 0): void {
  const { reportCache } = shared;
  if (!isWechatGame() || !compareSDKVersion(sys.SDKVersion, WITH_SCENES) || reportCache.includes(sceneId)) return;
  (globalThis as { wx?: SceneHost }).wx?.reportScene?.({
    sceneId,
    costTime,
    success: () => {
      reportCache.push(sceneId);
      log.info('场景值上报成功:', sceneId);
    },
  });
}

interface ClubHost {
  getClubData?(): Promise<{ data: { signature: string; encryptedData: string; iv: string } | null }>;
}

export async function updateWxClubData(): Promise<null> {
  if (!isWechatGame() || !compareSDKVersion(sys.SDKVersion, WITH_CLUB)) return null;
  const club = await (func.ins as ClubHost).getClubData?.();
  if (club?.data) await _updateClubDataToPHP(club.data.signature, club.data.encryptedData, club.data.iv);
  return null;
}

export async function _updateClubDataToPHP(signature: string, data: string, vector: string): Promise<boolean> {
  const told = answerOf(await httpSend.getGameClubData(signature, data, vector));
  if (!told.ok) return false;
  user.redPointStatus.gameCircle = (told.value as { redpoint: number }).redpoint;
  return true;
}

/** Template id of a message that the player can subscribe to. */
export const getSubscriptId = (kind: 'reward' | 'match'): string => ModData.subScriptTions[game.PFID]?.[kind] ?? '';

/** Shows or hides the ad banner below the result. */
export function resultControlBannerWithDialog(show: boolean): void {
  if (SwitchControl.adverOpen.banner !== 1) return;
  const { endPanelIsShowing, isBetweenHands } = table;
  const banner = bannerAd.ins.getAdIns('normal');
  if (!show) {
    if (isBetweenHands) banner.hideAd();
    return;
  }
  const isShopOpen = apc.NewShopView && ui.get(apc.NewShopView);
  if (!endPanelIsShowing || popQueueIns.getQueueSize() > 0 || isShopOpen) return;
  banner.outListener.onShow = (shown) => events.emit('CONTROL_RESULT_ADPATE_FOR_BANNER', Boolean(shown));
  banner.show();
}
