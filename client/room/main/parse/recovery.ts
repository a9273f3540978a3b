// Restores the running hand from the server's snapshot after a reconnect. The client's old state may be outdated or empty,
// so the model is cleared first, and everything that the hand needs is set again, as if no push had been missed.

import { serverNow } from '#client/core/data/serverTime.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import type { Message } from '#protocol/messages.ts';
import { highFirst } from '../cardOrder.ts';
import { SeatMap } from '../SeatMap.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { model } from '../tableinfo/RData.ts';
import type { SeatInfo } from '../tableinfo/SeatInfo.ts';
import { createPromptPokers, giveTurn } from '../turn.ts';
import { initFristViewSeat } from './entering.ts';
import { mayOpenAtLead } from './RoomInGameDataParse.ts';

type Recovery = Message<'common', 'S2C_RECOVER_GAME'>;
type FriendRecovery = Message<'roomCard', 'S2C_ROOM_RECOVERGAME'>;
type SeatRecovery = Recovery['seats'][number];

const DOUBLING = 3;
const PLAY = 4;

export function commonRecover(data: Recovery): void {
  recoverTable(data);
  model.wildInfo = [data.laizi, data.dLaizi];
  const isShow = data.isShowRC === 1;
  const { rcCount: count, otherCards } = data;
  Object.assign(model.remeberinfo, { isFrist: true, count, isShow, otherCards, isShowOpacity: isShow });
  model.remeberinfo.roundOtherCards = [];
  // The multiple of the bottom cards was shown when the first seat played.
  if (data.stage === PLAY) model.multipleInfo.isTimeToHideTips = true;
  model.propInfo.count_cardRecord.count = count;
  for (const entry of data.seats) {
    const seat = model.getSeatInfo(SeatMap.getLocalSid(entry.sid));
    if (!seat) continue;
    recoverSeat(seat, entry, data.stage);
    recoverPlace(seat, entry);
  }
  recoverStage(data);
}

/** A friend room's hand has no coins, finishes, wild figures or card counter. */
export function recoverFriendRoom(data: FriendRecovery): void {
  if (!SeatMap.getSeatInit()) initFristViewSeat(data.seats);
  recoverTable(data);
  for (const entry of data.seats) {
    const seat = model.getSeatInfo(SeatMap.getLocalSid(entry.sid));
    if (!seat) continue;
    seat.userInfo.score = entry.score;
    seat.dzact.score = entry.jdzScore ?? -1;
    recoverSeat(seat, entry, data.stage);
  }
  model.dzInfo.nowMaxScore = data.nowMaxScore;
  recoverStage(data);
}

function recoverTable(data: Recovery | FriendRecovery): void {
  model.isStart = true;
  model.isFriendRoomEnd = false;
  model.isNextGame = 0;
  model.isOverPostPoker = data.stage > 1;
  model.score.baseScore = data.baseScore;
  model.score.coef = data.curMultiple;
  model.bottomPokers = highFirst(data.pubCards);
  const own = model.getSelfSeat();
  if (own) own.handPoker.poker = highFirst(data.priCards);
  Object.assign(model.tableTime, { leftTime: data.leftTime, toldAt: serverNow() });
  if (data.dzSid >= 0) model.landLordIndex = SeatMap.getLocalSid(data.dzSid);
  model.dzInfo.turnSid = data.turnSid;
  model.nowTurnId = SeatMap.getLocalSid(data.turnSid);
  model.lastTurnIndex = data.turnSid > 0 ? SeatMap.getPreSid(model.nowTurnId) : -1;
}

function recoverSeat(
  { outPoker, handPoker, dzact, multiple }: SeatInfo,
  entry: SeatRecovery | FriendRecovery['seats'][number],
  stage: number,
): void {
  const { lastTzz, lastCards } = entry;
  outPoker.resetOutState();
  outPoker.round = Math.sign(lastTzz);
  if (lastTzz > 0) {
    Object.assign(outPoker, { eigenvalues: lastTzz, poker: lastCards });
    outPoker.createShowCards(model.wildInfo);
  }
  handPoker.total = entry.cardsCount;
  handPoker.seePoker = entry.cards;
  handPoker.isOpenDeal = entry.openDeal === 1;
  dzact.dzState = entry.jdzState;
  multiple.multipleType = (stage >= DOUBLING ? entry.addMultiple : null) ?? 3;
}

function recoverPlace({ userInfo, outPoker }: SeatInfo, entry: SeatRecovery): void {
  userInfo.coin = entry.coin;
  userInfo.finishIndex = entry.finishIndex ?? 0;
  userInfo.finishEnd = outPoker.isEnd = userInfo.finishIndex > 0;
  if (userInfo.finishEnd) BloodPatternData.rank++;
}

/** The player may open the hand only when leading it as the landlord. */
export function recoverNeedOpenDeal(): void {
  const isFirstLead = model.nowTurnId === 0 && model.getSelfSeat()?.outPoker.round === -1;
  model.isNeedOpenDeal = model.landLordIndex === 0 && isFirstLead && mayOpenAtLead() ? 1 : 0;
}

function recoverStage({ stage }: { stage: number }): void {
  recoverNeedOpenDeal();
  STAGES[stage]?.();
}

const STAGES: Readonly<Record<number, () => void>> = {
  1: () => {
    model.firstLookTipsShow = false;
    TabelState.setMainStatus(GameState.StartGame);
  },
  2: recoverBidding,
  [DOUBLING]: () => {
    TabelState.setMainStatus(GameState.ShowBottomPoker);
    createPromptPokers(true);
  },
  [PLAY]: recoverPlay,
  5: () => {
    for (const { dzact } of model.Seat) dzact.dzState = -1;
  },
};

function recoverBidding(): void {
  const bids = model.Seat.map(({ dzact }) => dzact.dzState);
  TabelState.setMainStatus(bids.some((bid) => bid >= 0) ? GameState.GrabDZ : GameState.TurnCallDZ);
  // Once a player has called, the others are asked to grab.
  model.dzInfo.turnType = bids.some((bid) => bid === 0 || bid === 2) ? 2 : 0;
  createPromptPokers(true);
}

function recoverPlay(): void {
  model.isInsertPoker = true;
  TabelState.setMainStatus(GameState.InGame);
  const leads = createLastPokerInfo();
  const turn = model.nowTurnId;
  model.getSeatInfo(turn)?.outPoker.resetOutState();
  if (turn >= 0) giveTurn(turn, leads);
}

/** Finds the play to beat, backwards from the turn. Returns true when there is none, so that the player leads. */
export function createLastPokerInfo(): boolean {
  const turn = model.nowTurnId;
  model.lastPokerInfo.reset();
  if (turn < 0) return false;
  for (let seat = SeatMap.getPreSid(turn); seat !== turn; seat = SeatMap.getPreSid(seat)) {
    const { outPoker, userInfo } = model.Seat[seat]!;
    if (outPoker.eigenvalues <= 0 || userInfo.finishEnd) continue;
    const { poker: bigoutpoker, eigenvalues } = outPoker;
    Object.assign(model.lastPokerInfo, { bigoutpoker, eigenvalues, seatindex: seat });
    return false;
  }
  return true;
}
