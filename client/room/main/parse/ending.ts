// Handles the result of a hand.

import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isQQGameFuncPal } from '#client/src/framework/sdk/base/utils/instances.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';
import { openDataControler } from '#client/src/framework/sdk/hosts/open-data.ts';
import { patternOf } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { SeatMap } from '../SeatMap.ts';
import { fillDeclared } from '../tableinfo/fill.ts';
import { model } from '../tableinfo/RData.ts';
import { SeatResInfo } from '../tableinfo/ResInfo.ts';
import { isRankGame } from '../tableinfo/RoomData_PatternGuard.ts';

export type EndOfHand =
  | Message<'happy', 'S2C_END_HAPPY_GAME'>
  | Message<'laizi', 'S2C_END_LAIZI_GAME'>
  | Message<'four', 'S2C_END_FOUR_GAME'>
  | Message<'ranking', 'S2C_END_RANKING_GAME'>;
type SeatResults = EndOfHand['seats'];

/** How long the word for a spring shows. */
const SPRING_SECONDS = 1.2;

/** Sets the view from the player's seat, or from the first one when the player is not in the list. */
export function initEndGameFristViewSeat(seats: SeatResults): void {
  const own = seats.find(({ uid }) => uid === user.uid) ?? seats[0];
  if (own) SeatMap.initSeatView(own.sid, model.gamePattern, false);
}

/** Creates the seats for a result that comes before any table. Returns false when there is a table. */
export function seatResult(seats: SeatResults): boolean {
  if (model.Seat.length > 0) return false;
  model.gamePattern = patternOf(model.gametype);
  model.createSeatInfo();
  initEndGameFristViewSeat(seats);
  return true;
}

/** Copies the result into the model, with its seats in the order of the view. */
export function takeResult(data: { seats: SeatResults }): void {
  fillDeclared(model.resultInfo, { ...data, seats: [] });
  for (const entry of data.seats) {
    const at = SeatMap.getLocalSid(entry.sid);
    if (at < 0) continue;
    model.resultInfo.seats[at] = fillDeclared(new SeatResInfo(), entry);
    // After a lost connection, the client may have missed plays.
    const seat = model.getSeatInfo(at);
    if (seat) seat.handPoker.total = entry.cards.length;
  }
  model.resultInfo.isWin = model.resultInfo.seats[0]?.isWin ?? false;
}

/** Counts one more hand played. */
export function countHand(): void {
  redDotCfg.playerinfo.playcount++;
  const own = model.getSelfUserInfo();
  if (own) own.playCount++;
  model.firstlook = false;
}

export function parseEndGame(data: EndOfHand): void {
  if (seatResult(data.seats)) {
    user.updateNewRich.coin = data.coin;
    user.userAssetsUi.coin = data.coin;
  }
  takeResult(data);
  model.resultInfo.isReceive = true;
  for (const { sid, cards, isDZ } of data.seats) {
    const at = SeatMap.getLocalSid(sid);
    if (cards.length === 0) model.lastTurnIndex = at;
    if (isDZ) model.landLordIndex = at;
  }
  for (const { userInfo } of model.Seat) userInfo.prepare = false;
  model.bankruptinfo.showBankrupt = model.bankruptinfo.isCanShow = data.showBankrupt === 1;
  model.reward.reward = [];
  if (data.spring) model.resultDelayTime = SPRING_SECONDS;
  countHand();
  useUpProps();
  if (isRankGame(model.gamePattern)) {
    countStreak(data);
    reportGrade();
  }
  if (game.PFID === ChannelType.QQGame) {
    void openDataControler.uploadOpenDataForQQRank('BEANDATA', String(user.updateNewRich.coin));
  }
  if (!model.bounsReward.isShowNoLose && data.propType === 2) model.resultInfo.propType = 3;
}

function useUpProps(): void {
  for (const counter of [model.propInfo.count_double, model.propInfo.count_nolose]) {
    counter.count = Math.max(0, counter.count - 1);
  }
}

function countStreak({ continueWin, maxCntWin }: EndOfHand): void {
  if (continueWin !== null) model.continueWin.currentWin = continueWin;
  if (maxCntWin !== null) model.continueWin.targetWin = maxCntWin;
}

/** Reports the grade to the host's ranking of friends. */
function reportGrade(): void {
  const { grade, subGrade, star } = model.resultInfo;
  const host = func.ins;
  if (isQQGameFuncPal(host)) void host.reportUserData(grade, subGrade, star);
}
