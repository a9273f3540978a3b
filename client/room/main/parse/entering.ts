// Handles tables: entering, players who join and leave, getting ready, leaving.

import { serverNow, today } from '#client/core/data/serverTime.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { AlgorithmEntrance } from '#client/room/util/AlgorithmEntrance.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';
import { globle } from '#client/src/common/Globle.ts';
import { getRoomGameName } from '#client/src/common/mod/functions/rooms.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import { patternOf } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { SeatMap } from '../SeatMap.ts';
import { fillAll } from '../tableinfo/fill.ts';
import { model } from '../tableinfo/RData.ts';
import { SeatInfo, SeatUserInfo } from '../tableinfo/SeatInfo.ts';
import { ActiveDataParse } from './ActiveDataParse.ts';

type Entry = Message<'common', 'S2C_ENTER_MATCH'>;
type FriendEntry = Message<'roomCard', 'S2C_ENTER_ROOMCARD'>;
type Arrival = Message<'common', 'S2C_SOMEONE_MATCH'> | Message<'roomCard', 'S2C_SOMEONE_ENTERROOM'>;
interface Sitter {
  uid: number;
  sid: number;
}

const MOVED_UP = 2;

/** Sets the view of the live table from the player's seat. */
export function initFristViewSeat(seats: readonly Sitter[]): void {
  const own = seats.find(({ uid }) => uid === user.uid);
  if (own) SeatMap.initSeatView(own.sid, model.gamePattern, false);
}

/** The common part of matched tables and friend rooms: rules, seats, times, stakes, props. */
export function enterTable(data: Entry | FriendEntry, gameType: number): void {
  model.gamePattern = patternOf(gameType);
  AlgorithmEntrance.refreshEnter(model);
  model.createSeatInfo();
  initFristViewSeat(data.seats);
  const { jdz: jdztime, double: multipleTime, op: outpokertime, op2: cannotoutpokertime, prepareTime } = data.time;
  Object.assign(model.tableTime, { jdztime, multipleTime, outpokertime, cannotoutpokertime, prepareTime });
  for (const player of data.seats) seatPlayer(player);
  const { baseScore, baseMultiple } = data;
  Object.assign(model.score, { baseScore, baseMultiple });
  model.multipleInfo.bottomMultiple = data.bottomMultiple;
  model.roomMoney = data.fee;
  model.vipEndTime = data.vipEndTime;
  for (const { type, count } of data.propInfo) ActiveDataParse.updatePropCountOfMatch(type, count);
  const own = model.getSelfUserInfo();
  if (own) takeOwnRecord(own);
}

function seatPlayer(player: Entry['seats'][number]): number {
  const seat = SeatMap.getLocalSid(player.sid);
  const info = model.getSeatInfo(seat)?.userInfo;
  if (!info) return seat;
  fillAll(info, player);
  model.setVipTipsData({ name: info.name, vipLevel: info.newVip, uid: info.uid });
  return seat;
}

/** Stores the player's membership and rank. A 0 keeps the known rank. */
function takeOwnRecord({ newVip, grade, subGrade, star }: SeatUserInfo): void {
  user.uvip = newVip as typeof user.uvip;
  user.grade = {
    grade: grade || user.grade.grade,
    grade_sub: subGrade || user.grade.grade_sub,
    star: star || user.grade.star,
  };
}

export function enterMatch(data: Entry): void {
  if (model.enterCode !== 0) return;
  enterTable(data, data.gameType);
  const { tableTime, bankruptinfo } = model;
  tableTime.robotMatchtime = data.time.robotMatchtime;
  tableTime.prepareQuitTime = data.pSurplusTime;
  tableTime.backTime = serverNow();
  const own = model.getSelfUserInfo();
  if (own) own.sex = user.usex;
  if (data.isResume) for (const seat of model.getLackUserinfoIndex(data.seats)) model.Seat[seat] = leftSeat(0, true);
  model.roomTopLimit = data.topLimit;
  bankruptinfo.showBankrupt = data.noBankrupt === 2;
  bankruptinfo.haveBankrupt = data.noBankrupt;
  model.Luckybox.rewardCount = data.luckyboxCount;
  Object.assign(model.continueWin, {
    currentWin: data.curCntWin,
    targetWin: data.needCntWin,
    isEnd: data.isEndCntWin,
  });
  if (own) redDotCfg.playerinfo.playcount = own.playCount;
  if (data.isTransition) tellTransition(data);
  rememberGameType(data.gameType);
  if (globle.gamePushHelper) globle.gamePushHelper.nowIsPay = 0;
  model.isChangeRoom = 0;
  model.safeBoxHaveMoneyNoStart = false;
}

function tellTransition({ gameType, isTransition }: Entry): void {
  const room = getRoomGameName(gameType, model.isEyMode) ?? '';
  const reason = isTransition === MOVED_UP ? '游戏豆太多了,升级到' : '游戏豆太少了，转到';
  toast.show(`${reason} ${room} 游戏,祝你好运`);
}

/** Remembers the mode, so that the lobby offers it the next time, on other devices too. */
function rememberGameType(gt: number): void {
  cloudMgr.setting.isEyMode = model.isEyMode ? '1' : '0';
  if (model.isEyMode) {
    ModData.updatePattern(gt, '1');
    return;
  }
  const { lastGameType } = cloudMgr.setting;
  const date = today();
  if (gt !== lastGameType.gt || date !== lastGameType.date || cloudMgr.isNeedReportGt) {
    cloudMgr.isNeedReportGt = false;
    void cloudMgr.updateCloud({ lastGameType: { gt, date }, isEyMode: '0' });
  }
  cloudMgr.setting.lastGameType = { gt, date };
  ModData.updatePattern(gt, '0');
}

export function prepare({ uid, errCode, type }: Message<'common', 'S2C_VIZ_PREPARE'>): void {
  for (const seat of model.Seat) {
    if (seat.userInfo.uid !== uid) continue;
    seat.prepareCode = errCode;
    seat.userInfo.prepare = errCode === 0 && type === 1;
  }
}

/** Returns the seat. During a hand, a friend may take over the cards of a bot. */
export function someoneEnterMatch(player: Arrival): number {
  const seat = SeatMap.getLocalSid(player.sid);
  const taken = TabelState.isInHand && model.Seat[seat];
  if (taken) taken.userInfo = new SeatUserInfo();
  else if (seat >= 0) model.Seat[seat] = new SeatInfo();
  return seatPlayer(player);
}

export function quitRoom({ errCode }: Message<'nuvocom', 'S2C_QUITROOM'>): void {
  model.ErrCode = errCode;
  if (errCode === 0) {
    model.isNextGame = 0;
    model.isReplay = 0;
    rpData.clearAll();
  } else if (errCode === 3) {
    const own = model.getSelfUserInfo();
    if (own) own.prepare = false;
    model.clearOtherSeat(user.uid);
  }
}

/** Ignored: the push's handler stores the data. @outside */
export function energyRoomInfo(): void {}

/** Returns the seat, or -1. A player who has finished a hand of the blood game keeps the place in its ranking. */
export function someoneQuitRoom({ uid }: Message<'nuvocom', 'S2C_SOMEONE_QUIT'>): number {
  const seat = model.getIndexByUid(uid);
  if (seat < 0) return seat;
  model.clearVipsTipsData({ uid });
  const { finishIndex } = model.Seat[seat]!.userInfo;
  const kept = model.cardGame.paysDuringHand ? finishIndex : 0;
  model.Seat[seat] = leftSeat(kept, kept > 0);
  return seat;
}

function leftSeat(finishIndex: number, finishEnd: boolean): SeatInfo {
  const seat = new SeatInfo();
  Object.assign(seat.userInfo, { finishIndex, finishEnd });
  seat.outPoker.isEnd = true;
  return seat;
}
