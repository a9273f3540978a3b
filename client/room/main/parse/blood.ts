// Blood game: payments during the hand, and players who finish one after another.

import { TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { Message } from '#protocol/messages.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { SeatMap } from '../SeatMap.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { model } from '../tableinfo/RData.ts';
import { giveTurn } from '../turn.ts';
import { countHand, seatResult, takeResult } from './ending.ts';

const BANKRUPT = 4;

/** One player pays another. */
export function changeMoneyParse(data: Message<'xl', 'S2C_CHANGE_MONEY'>): void {
  const { money, uid, name, sUid, sName, tzz } = data;
  const seatOf = (player: number) => model.getSeatInfo(model.getIndexByUid(player))?.userInfo;
  const receiver = seatOf(sUid);
  if (receiver) receiver.pressureScore = data.totalScore || 0;
  seatOf(uid)?.addFinalShowCoin(-money);
  receiver?.addFinalShowCoin(money);
  if (money <= 0) return;
  const own = user.uid;
  BloodPatternData.flowingWaterForSelf = uid === own || sUid === own;
  const { detailsInfo } = BloodPatternData.flowingWater;
  if (uid === own) detailsInfo.push({ uid: sUid, name: sName, money: -money, tzz });
  else if (sUid === own) detailsInfo.push({ uid, name, money, tzz });
}

export function flowingWaterParse(data: Message<'xl', 'S2C_FLOWINGWATER'>): void {
  const detailsInfo = data.detailsInfo.filter(({ uid, money }) => uid !== 0 || money !== 0);
  BloodPatternData.flowingWater = { ...data, detailsInfo };
  BloodPatternData.suspendGame = data.isSuspend;
  if (data.isSuspend === 0) BloodPatternData.resetBankrutcy();
}

/** A player has finished or is bankrupt. Returns the seat. */
export function onOneEndGame(data: Message<'xl', 'S2C_ONE_END_GAME'>): number {
  BloodPatternData.oneEndGame = data;
  const at = SeatMap.getLocalSid(data.sid);
  const seat = model.getSeatInfo(at);
  if (!seat) return at;
  if (data.isNormal) seat.userInfo.finishIndex = nextPlace();
  else if (data.isBankrupt) seat.userInfo.finishIndex = BANKRUPT;
  BloodPatternData.rank++;
  seat.userInfo.finishEnd = true;
  seat.outPoker.isEnd = true;
  if (at === 0) {
    seat.userInfo.auto = false;
    TabelState.setTurnStatus(TurnState.None);
  }
  passOn(at);
  return at;
}

const nextPlace = (): number =>
  1 + model.Seat.filter(({ userInfo: { finishIndex } }) => finishIndex > 0 && finishIndex < BANKRUPT).length;

function passOn(at: number): void {
  const { seatindex } = model.lastPokerInfo;
  const next = model.getNextTurnIndex(at);
  if (next < 0) return;
  if (seatindex === at) {
    for (const { outPoker, userInfo } of model.Seat) if (!userInfo.finishEnd) outPoker.resetOutState();
    giveTurn(next, true);
  } else giveTurn(seatindex === next ? model.getNextTurnIndex(next) : next, false);
}

export function endGameBlood(data: Message<'xl', 'S2C_END_XL_GAME'>): void {
  model.isEndOut = true;
  seatResult(data.seats);
  takeResult(data);
  // The bottom cards were secret until now. They come from the record of the hand.
  model.bottomPokers = rpData.re_pubCards;
  listPlace();
  for (const { sid, finishIndex } of data.seats) {
    const info = model.getSeatInfo(SeatMap.getLocalSid(sid))?.userInfo;
    if (info) info.finishIndex = finishIndex;
  }
  model.bankruptinfo.showBankrupt = model.bankruptinfo.isCanShow = data.isBankrupt === 1;
  countHand();
  BloodPatternData.resetBankrutcy();
}

/**
 * Lists the payments for the final places. The last player pays the others at the end, and only the result contains the
 * amounts.
 */
function listPlace(): void {
  const { detailsInfo } = BloodPatternData.flowingWater;
  const listed = detailsInfo.reduce((sum, { money }) => sum + money, 0);
  const money = (model.resultInfo.seats[0]?.changeCoin ?? 0) - listed;
  if (money !== 0) detailsInfo.push({ uid: 0, name: '', money, tzz: 0 });
}

/** The hand continues after a bankruptcy. */
export function bloodGameRecover({ sid }: Message<'xl', 'S2C_GAME_RECOVERY'>): void {
  const seat = SeatMap.getLocalSid(sid);
  const { seatindex, eigenvalues } = model.lastPokerInfo;
  model.getSeatInfo(seat)?.outPoker.resetOutState();
  giveTurn(seat, seatindex === seat || eigenvalues === 0);
  BloodPatternData.resetBankrutcy();
  BloodPatternData.suspendGame = 0;
}
