// Resets the room's model at each change of the table: the fields that `lifetimes.ts` lists, and others that are named here.

import { VoteData } from '#client/core/data/table/friendRoom.ts';
import { RewardInfo } from '#client/core/data/table/RewardInfo.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';
import { ResultPlayGiftCrl } from '../result/act/playGfit/ResultPlayGiftCrl.ts';
import { BloodPatternData } from './BloodPatternData.ts';
import { fieldsThatLive, type TableField } from './lifetimes.ts';
import type { RData } from './RData.ts';
import { isFriendGame } from './RoomData_PatternGuard.ts';
import { SeatInfo } from './SeatInfo.ts';
import { TitleRewardInRoom } from './TitleRewardInRoom.ts';

const HAND = fieldsThatLive('hand');
const HAND_AND_DEAL = fieldsThatLive('hand', 'deal');
const ALL_OF_A_STAY = fieldsThatLive('hand', 'deal', 'stay');
/** Fields that the server sends again when the player comes to another table. */
const TABLE: readonly TableField[] = ['score', 'remeberinfo', 'roomMoney', 'isNextGame', 'vipTipsCache'];

/** Clears the state of a hand outside the model's own fields. */
function forgetHand(room: RData): void {
  TabelState.resetTurnstatus();
  if (room.cardGame.paysDuringHand) BloodPatternData.resetAll();
  ResultPlayGiftCrl.isGetReward = false;
  // Offers of aid for a player without beans outlive the hand.
  const { rewardShowInfo } = room.reward;
  room.reward = Object.assign(new RewardInfo(), { rewardShowInfo });
}

/** The record of a running hand is about to arrive. What was sent just before it stays. */
export function clearForRecord(room: RData): void {
  room.renew(HAND);
  forgetHand(room);
  for (const seat of room.Seat) seat.clearHand();
}

export function initCommon(room: RData): void {
  room.renew(HAND_AND_DEAL);
  forgetHand(room);
  room.titleReward.addTmpMoneyInNewRich();
  room.titleReward = new TitleRewardInRoom();
  if (!isFriendGame(room.gamePattern)) room.skinInfo = room.skinInfo.filter(({ uid }) => uid === user.uid);
}

/** Stops waiting for the reply to the player's own play. */
export function dropInitiative(room: RData): void {
  room.initative = false;
  room.initativeTzz = -1;
  room.initiativeOutpoker = [];
  room.initativeSound = false;
}

export function clearAll(room: RData): void {
  initCommon(room);
  room.renew(ALL_OF_A_STAY);
  TabelState.resetMainStatus();
  BloodPatternData.resetDetailsInfo();
  RoomPayData.reset();
}

export function nextGameClear(room: RData, renewAll: boolean): void {
  initCommon(room);
  room.renew(TABLE);
  room.Seat = room.Seat.map((seat, i) => (renewAll || i > 0 ? new SeatInfo() : seat));
  const self = room.getSelfSeat();
  if (self) {
    self.userInfo.auto = false;
    self.clearHand();
  }
  room.Luckybox.reset();
  BloodPatternData.resetDetailsInfo();
  room._resetSafeName(false);
}

/** Common part of all clearings after which the player stays at the table. */
function clearAtTable(room: RData): void {
  initCommon(room);
  room.score.reset();
  room.remeberinfo.isShow = false;
  room.voteData = new VoteData();
  room.firstlook = false;
}

export function goOnGameClear(room: RData): void {
  clearAtTable(room);
  for (const seat of room.Seat) {
    seat.userInfo.auto = false;
    seat.clearHand();
  }
  room.Luckybox.reset();
  room._resetSafeName(false);
}

export function closeResultClear(room: RData): void {
  clearAtTable(room);
  room.clearOtherSeat(user.uid);
  const self = room.getSelfSeat();
  if (self) {
    Object.assign(self.userInfo, { auto: false, finishIndex: 0, finishEnd: false, prepare: false, pressureScore: 0 });
    self.clearHand();
  }
  room._resetSafeName(false);
  // The player has seen the end of this hand.
  Object.assign(room, { isNextGame: 1, isClickCloseResult: true, endPanelIsShow: true });
}

export function roomFriendGoOnGameClear(room: RData): void {
  const { voteData } = room;
  clearAtTable(room);
  // A vote may outlast the hand in which it began.
  if (voteData.isVote) room.voteData = voteData;
  for (const seat of room.Seat) {
    seat.userInfo.prepare = false;
    seat.userInfo.auto = false;
    seat.clearHand();
  }
}
