// Push handlers for login, lobby, profile, titles, stamina challenge and activities.

import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { lobby, NO_FARM } from '#client/core/data/lobby.ts';
import { tableModel } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { manorRadioManager, RadioSceneType } from '#client/src/common/ManorRadioManager.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { RealTimeMgr } from '#client/src/common/realTimeMgr/RealTimeMgr.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWechatGame } from '#client/src/framework/sdk/base/utils/guard.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { dayOf } from '#protocol/calendar.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { parseDailyTaskRedPoint } from '../../../common/mod/functions/reports.ts';
import { nobleControl } from '../../../common/noble/NobleControl.ts';
import { taskDataCrl } from '../../../common/redPoint/TaskDataControl.ts';
import { endSession } from '../../../common/session.ts';
import { SdkUtil } from '../../../framework/sdk/SdkUtil.ts';
import { accountParse } from './accountParse.ts';
import { handlePushes } from './handlers.ts';

const ACCOUNT_LIMIT = 7;
const SERVER_CLOSING = 11;
const LOGIN_OTHER = 21;

const GOODS_PAID = 2;

/** The server ends the session. A login on another device only counts on one channel. */
function forceQuit({ errCode }: Message<'qecom', 'S2C_ForceQuit'>): void {
  const isEnded = errCode === ACCOUNT_LIMIT || errCode === SERVER_CLOSING;
  if (!isEnded && !(errCode === LOGIN_OTHER && game.PFID === ChannelType.Ksong)) return;
  endSession(() => SdkUtil.offAllGameViewMethod());
}

/** Handles events of the web API. Invalid JSON is ignored. */
function webNews({ msg }: Message<'common', 'S2C_PHP_INFO'>): void {
  let news: { type?: number; red?: number; toolid?: number };
  try {
    news = JSON.parse(msg);
  } catch {
    return;
  }
  if (news?.type === 1) user.redPointStatus.dailyInvite = news.red ?? 0;
  else if (news?.type === GOODS_PAID && news.toolid !== undefined) events.emit('S2C_PHP_INFO', news.toolid);
}

/** Announcements: the one that is shown, and those that follow. */
let notices: { txt: string; openTime: number }[] = [];
events.on('SESSION_ENDED', () => (notices = []));

async function announce(): Promise<void> {
  const [notice] = notices;
  if (!notice) return;
  const goOn = (): void => {
    if (notices[0] === notice) notices.shift();
    void announce();
  };
  const dialog = await ui.waitsOpen(R['activity-assets'].notice.prefab.GameNoticeDialog, notice);
  if (dialog) ui.whenClosed(dialog, goOn);
  else goOn();
}

let day = 0;

/**
 * Detects a new day. The server sends its time at midnight and after a reconnect, so don't rely on the client's clock, which
 * may still be on the previous day.
 */
function noteDay(seconds: number): void {
  const told = dayOf(seconds * 1000);
  const isNew = day !== 0 && day !== told;
  day = told;
  if (isNew) events.emit('NEW_DAY');
}

/** Fields that store each type of skin, and whether screens have to be redrawn. */
const SKINS = {
  1: { room: 'borderId', user: 'borderId', isShown: true },
  2: { room: 'clockId', user: 'clockId', isShown: false },
  3: { room: 'bubbleId', user: 'bubbleId', isShown: false },
  7: { room: 'pokerFaceId', user: null, isShown: true },
} as const;
const skinOf = (type: number): (typeof SKINS)[keyof typeof SKINS] | undefined => SKINS[type as keyof typeof SKINS];

function changeSkin({ errCode, type, skinId }: Message<'common', 'S2C_CHANGE_SKIN'>): void {
  const place = skinOf(type);
  if (errCode !== 0 || !place) return;
  const worn = tableModel.getSkinInfoByUid(user.uid);
  if (worn) worn[place.room] = skinId;
  if (place.user) user[place.user] = skinId;
  if (place.isShown) events.emit('S2C_CHANGE_SKIN');
}

/** State that each red-dot id sets. */
const RED_POINTS: Readonly<Record<number, () => void>> = {
  1: () => (user.allRechState = 1),
  2: () => (user.rechWelState = 1),
  3: () => (user.dayCousumeState = 1),
  4: () => (user.scoreExchState = 1),
  5: () => (user.thingsLevelState = 1),
  6: () => (user.thingsTaskState = 1),
  7: () => (user.redPointStatus.newPlayerActState = 1),
};

function lightRedPoint({ tipID }: Message<'dayActivity', 'S2C_ACTIV_REDDOT_TIP'>): void {
  RED_POINTS[tipID]?.();
  if (tipID === 8) user.redPointStatus.winDou = 1;
  if (tipID >= 1 && tipID <= 4) events.emit('S2C_ACTIV_REDDOT_TIP');
}

/** The second value of each pair is the current one. */
export function takeTitle(title: Message<'energy', 'S2C_EY_ENDGAME_INFO'>['endTitleInfo'] | null): void {
  if (!title) return;
  user.titleLevel = title.level[1]!;
  user.titlePrint = title.imprint[1]!;
}

function energyInfo({ eInfo, endTitleInfo }: Message<'energy', 'S2C_ENERGY_INFO'>): void {
  Object.assign(ModData, { energyInfo: eInfo, eyInfo: eInfo.eyInfo });
  if (!storage.get('PowerLogin') && eInfo.isNewRegister) storage.set('PowerLogin', 1);
  takeTitle(endTitleInfo);
  events.emit('S2C_ENERGY_INFO');
}

/**
 * The lists arrive in ascending order and are shown in descending order. The waiting request gets the reversed lists too.
 */
function titleRules(data: Message<'common', 'S2C_TITLE_REWARD_INFO'>): void {
  const { maxLevel, sInfo: titleScoreInfo, mInfo: titleMultipleInfo } = data;
  const rules = { titleLevelInfo: data.lInfo.reverse(), titleRewardInfo: data.aInfo.reverse(), maxLevel };
  if (apc.TitleRulesData) Object.assign(apc.TitleRulesData, { ...rules, titleScoreInfo, titleMultipleInfo });
}

handlePushes({
  qecom: { S2C_ForceQuit: forceQuit },
  nuvocom: {
    S2C_ROOM_ID(data) {
      if (data.rid > 0) user.verifyCode = data.rid;
      game.STATE = data.state;
      events.emit('S2C_ROOM_ID', data);
    },
    S2C_FORCE_UPDATE({ isUpdate }) {
      if (isWechatGame()) application.ins.customOnUpdateReady(isUpdate === 1, () => application.ins.restart());
    },
  },
  activity: {
    S2C_ALL_ATY_INFO({ aids }) {
      accountParse.activityId = aids;
      user.redPointStatus.ponitRaceTips = aids.includes(1) ? 1 : 0;
    },
  },
  common: {
    S2C_USER_INFO(data) {
      accountParse.userInfoParse(data);
      // The player reached a noble level while disconnected.
      const { nobleLv } = data;
      if (game.SCENE !== Scene.Login && nobleLv > nobleControl.nobleLv)
        nobleControl.showNobleUpgrade({ nobleLv, nobleExp: 0 });
      events.emit('S2C_USERINFO', data);
    },
    S2C_DEFER_INFO(data) {
      const { titleGrade: titleLevel, titleSeasonIndex: titleSeason, titleImprint: titlePrint, gInfo } = data;
      const seasonEnd = data.seasonEnd || 2;
      Object.assign(user, { titleLevel, titleSeason, titlePrint, seasonEnd, theCardList: gInfo });
      SwitchControl.newPlayerAct = data.newPlayerAct;
      RealTimeMgr.ins.updateServerTime(data.serverTime);
      events.emit('FLESH_TITLE');
      noteDay(data.serverTime);
    },
    S2C_NOTIFY_CLIENT_RESTART: (data) => events.emit('S2C_NOTIFY_CLIENT_RESTART', data),
    S2C_NOTICE({ content: txt, time: openTime }) {
      if (notices.some((notice) => notice.txt === txt)) return;
      if (notices.push({ txt, openTime }) === 1) void announce();
    },
    S2C_CONFIG_PUSH({ conf }) {
      for (const pack of conf) user.emoticonConf[pack.gid] = pack;
    },
    S2C_HAVE_GENERAL_INFO({ gInfo }) {
      user.theCardList = gInfo;
    },
    S2C_PHP_RECHARGE_INFO({ rechargeVal }) {
      user.pamt = rechargeVal;
    },
    S2C_PHP_INFO: webNews,

    // Lobby

    S2C_TASK_FINISH_TIPS({ code, count }) {
      user.redPointStatus.dateTask = code;
      Object.assign(taskDataCrl.taskTips, { code, count });
      parseDailyTaskRedPoint();
    },
    S2C_HALL_INFO({ hallInfo }) {
      const rooms = Object.values(hallInfo).sort((a, b) => a.gameType - b.gameType || a.min - b.min);
      ModData.matchInfoObj = rooms;
    },
    S2C_TOTAL_PLAYER_COUNT({ countInfo }) {
      ModData.onlineInfo = countInfo;
    },
    S2C_QUICK_ALL_INFO(data) {
      accountParse.quickStartInfo(data);
      events.emit('S2C_QUICK_ALLINFO', true);
    },
    S2C_UNLOCK_INFO(data) {
      accountParse.unLockDataParse(data);
      events.emit('S2C_UNLOCK_INFO');
    },
    S2C_UNLOCK_STATE: (data) => accountParse.updateLockState(data),
    S2C_EMAIL_NOTICE({ count }) {
      user.redPointStatus.mail = count;
      events.emit('S2C_EMAIL_NOTICE');
    },
    S2C_MANAGE_RED_TI({ tipType, canGetTime }) {
      const tips = { tipType, canGetTime: canGetTime ?? NO_FARM };
      Object.assign(lobby.hallCenterTips, tips);
    },
    S2C_NAME_COLOUR({ ncInfo }) {
      ModData.nameColor = ncInfo;
      events.emit('NAME_COLOR');
    },
    S2C_MANAGE_BROADCAST_MSG({ messageH5Str }) {
      manorRadioManager.addRadio([messageH5Str], RadioSceneType.Hall);
    },
    S2C_TODAY_GET_FLOWER({ flowerList: gotFlower, sevenOpenDay: sevenDayNowDay }) {
      Object.assign(ModData, { gotFlower, sevenDayNowDay });
    },

    // Profile, titles and seasons

    S2C_CHANGE_NAME({ errCode, name, sTip }) {
      if (errCode !== 0) {
        toast.show(sTip);
        return;
      }
      user.uname = name;
      events.emit('S2C_CHANGE_NAME');
    },
    S2C_NAME_CHECK({ errCode, sTip }) {
      if (errCode !== 0) toast.show(sTip);
    },
    S2C_CHANGE_SEX({ errCode, sex }) {
      if (errCode !== 0) return;
      if (farm.player) farm.player.gender = sex;
      farm.player?.roleTitle.loadTitleDataFromCfg(true);
      events.emit('S2C_CHANGE_SEX');
    },
    S2C_CHANGE_SKIN: changeSkin,
    S2C_USE_SKIN({ uid, uSkinInfo }) {
      if (uid !== user.uid) return;
      for (const { type, skinId } of uSkinInfo) {
        const place = skinOf(type)?.user;
        if (place) user[place] = skinId;
      }
      // A skin may have expired while the client was disconnected.
      events.emit('S2C_CHANGE_SKIN');
    },
    S2C_NOBLE_UP_LV: (data) => nobleControl.showNobleUpgrade(data),
    S2C_SEASON_END() {
      if (user.seasonEnd !== 3) user.seasonEnd = 1;
    },
    S2C_TITLE_REWARD_INFO: titleRules,
    S2C_DO_WIN_LOTTERY({ errCode }) {
      if (errCode === 0) events.emit('S2C_DO_WIN_LOTTERY');
    },
  },
  energy: {
    S2C_ENERGY_INFO: energyInfo,
    S2C_REQUEST_START_CHALLENGE(data) {
      if (data.errCode === 0) ModData.energyInfo = data.eInfo;
      events.emit('S2C_REQUEST_START_CHALLENGE', data);
    },
    S2C_EY_MATCH_REQUEST: (data) => events.emit('S2C_EY_MATCH_REQUEST', data),
    S2C_CONFIRM_CHALLENGE: (data) => events.emit('S2C_CONFIRM_CHALLENGE', data),
    S2C_EY_EASTER_RESULT: (data) => events.emit('S2C_EY_EASTER_RESULT', data),
    S2C_EYSHOP_BUY: (data) => events.emit('S2C_EYSHOP_BUY', data),
    S2C_END_TITLE_INFO(data) {
      tableModel.energyTitleInfo = data.endTitleInfo;
      takeTitle(data.endTitleInfo);
      events.emit('S2C_END_TITLE_INFO', data);
    },
  },
  dayActivity: {
    S2C_ACTIV_ALL_REDDOT_TIP({ tTipID }) {
      // Expired rewards can't be claimed any more, so reset all dots first.
      Object.assign(user, { allRechState: 0, rechWelState: 0, dayCousumeState: 0, scoreExchState: 0 });
      for (const id of tTipID) RED_POINTS[id]?.();
      events.emit('S2C_ACTIV_REDDOT_TIP');
    },
    S2C_ACTIV_REDDOT_TIP: lightRedPoint,
    S2C_ACT_SWITCH_MSG: (data) => accountParse.parseActSwitch(data),
    S2C_TDLZ_ACT_INFO: (data) => accountParse.parseSkyWildPokerOpen(data),
    S2C_TDLZ_ACT_PROGRESS(data) {
      accountParse.parseSkyWildPokerRedPoint(data);
      events.emit('UPDATE_SKY_WILD_POKER_DATA', data);
    },
    S2C_YJG_HOME_INFO(data) {
      if (data.errCode !== 0) return;
      // A challenge is running, so the red dot isn't needed.
      if (data.plist.some(({ leftTime }) => leftTime > 0)) user.redPointStatus.winDou = 0;
      events.emit('S2C_YJG_HOME_INFO', data);
    },
    S2C_RECHARGE_REWARD: (data) => events.emit('S2C_ACTIVITY_REWARD', data),
    S2C_ACTIV_RECHARGE_REWARD: (data) => events.emit('S2C_ACTIV_RECHARGE_REWARD', data),
    S2C_DAY_RECHARGE_REWARD: (data) => events.emit('S2C_DAY_RECHARGE_REWARD', data),
    S2C_ACTIV_CONSUME_REWARD: (data) => events.emit('S2C_ACTIV_CONSUME_REWARD', data),
  },
});
