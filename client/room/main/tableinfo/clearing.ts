// What each change at the table resets in the room's model.

import { VoteData } from '#client/core/data/table/friendRoom.ts';
import { BounsRewardInfo, ContinueWinInfo, RewardInfo } from '#client/core/data/table/RewardInfo.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { TableScore } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';
import { ResultPlayGiftCrl } from '../result/act/playGfit/ResultPlayGiftCrl.ts';
import { BloodPatternData } from './BloodPatternData.ts';
import type { RData } from './RData.ts';
import { GameSession, ResInfo } from './ResInfo.ts';
import { isBloodGame, isFriendGame } from './RoomData_PatternGuard.ts';
import { LastPokerInfo, SeatInfo, SelfPokerSelectInfo } from './SeatInfo.ts';
import { CallDZ, ChatInfo, RemeberInfo, TableMultple, TableTime } from './TableInfo.ts';
import { TitleRewardInRoom } from './TitleRewardInRoom.ts';
import { ChangeScoreInfo, ResultScoreInfo, TitleDeltailInfo } from './TitleScoreInfo.ts';

export function initCommon(room: RData): void {
  TabelState.resetTurnstatus();
  clearTurn(room);
  clearFlow(room);
  room.resultInfo = new ResInfo();
  room.propReward = { id: 0, cnt: 0 };
  room.titleReward.addTmpMoneyInNewRich();
  room.titleReward = new TitleRewardInRoom();
  room.resultScoreInfo = new ResultScoreInfo();
  room.titleInfo = [];
  room.titleDeltailInfo = new TitleDeltailInfo();
  room.changeScoreInfo = new ChangeScoreInfo();
  if (isBloodGame(room.gamePattern)) BloodPatternData.resetAll();
  if (!isFriendGame(room.gamePattern)) room.skinInfo = room.skinInfo.filter(({ uid }) => uid === user.uid);
  ResultPlayGiftCrl.isGetReward = false;
  room.cardSkillsMap.clear();
  room.cardPlatingArr = [];
  room.resultPopIsShow = false;
}

function clearTurn(room: RData): void {
  room.ErrCode = -1;
  room.landLordIndex = -1;
  room.nowTurnId = -1;
  room.lastTurnIndex = -1;
  room.dzInfo = new CallDZ();
  room.lastPokerInfo = new LastPokerInfo();
  room.SelfPokerSelect = new SelfPokerSelectInfo();
  room.bottomPokers = [];
  room.wildInfo = [0, 0];
  room.countdownAudio = 1;
  room.cardMulitple = 2;
  room.cardAddMulitple = 0;
  room.haveCardMul = false;
  room.isNeedOpenDeal = 0;
  room.firstLookTipsShow = false;
  room.postAagin = false;
  room.postState = 0;
  room.isOverPostPoker = false;
  room.isInsertPoker = false;
  room.isEndOut = false;
  room.isNeedDelay = false;
  room.isSelectType = false;
  dropInitiative(room);
}

/** The own play that waits for its answer is no longer waited for. */
export function dropInitiative(room: RData): void {
  room.initative = false;
  room.initativeTzz = -1;
  room.initiativeOutpoker = [];
  room.initativeSound = false;
}

function clearFlow(room: RData): void {
  room.isCanChat = true;
  room.isCanQuit = true;
  room.isGetRewardInPower = false;
  room.resultIsShowLuckybox = false;
  room.reward.isGradeProtect = false;
  room.isRecover = false;
  room.isReplay = 0;
  room.isCanReplay = false;
  room.isGlobalReplay = 0;
  room.isReplaying = false;
  room.isOverReplay = false;
  room.isEndGame = false;
  room.endGameRewardType = 0;
  room.resultDelayTime = 0;
  room.quitType = 0;
  room.vipTipsNextState = false;
}

export function clearAll(room: RData): void {
  TabelState.resetMainStatus();
  initCommon(room);
  room.clearAllSeat();
  room.Luckybox.reset();
  room.resetOpenRoomData();
  BloodPatternData.resetDetailsInfo();
  RoomPayData.reset();
  room.tableTime = new TableTime();
  room.score = new TableScore();
  room.bounsReward = new BounsRewardInfo();
  room.remeberinfo = new RemeberInfo();
  room.continueWin = new ContinueWinInfo();
  room.multipleInfo = new TableMultple();
  room.chatinfo = new ChatInfo();
  room.gameSession = new GameSession();
  room.voteData = new VoteData();
  room.reward = new RewardInfo();
  room.roomMoney = 0;
  room.gametype = -1;
  room.gamePattern = -1;
  room.isNextGame = 0;
  room.isFastGame = false;
  room.isStart = false;
  room.isFriendRoomEnd = false;
  room.endPanelIsShow = false;
  room.inRoom = false;
  room.isClickCloseResult = false;
  room.bankruptIsGet = false;
  room.curPlayCount = 0;
  room.safeName.clear();
  room.pokerAtlas = undefined;
}

export function nextGameClear(room: RData, renewAll: boolean): void {
  initCommon(room);
  room.Seat = room.Seat.map((seat, i) => (renewAll || i > 0 ? new SeatInfo() : seat));
  if (!renewAll) room.getSelfSeat()?.clearHand();
  room.score = new TableScore();
  room.remeberinfo = new RemeberInfo();
  room.bounsReward = new BounsRewardInfo();
  room.multipleInfo = new TableMultple();
  room.Luckybox.reset();
  room.roomMoney = 0;
  room.endPanelIsShow = false;
  room.isClickCloseResult = false;
  room.isNextGame = 0;
  BloodPatternData.resetDetailsInfo();
  room._resetSafeName(false);
}

export function goOnGameClear(room: RData): void {
  initCommon(room);
  for (const seat of room.Seat) {
    seat.userInfo.auto = false;
    seat.clearHand();
  }
  room.score.reset();
  room.bounsReward = new BounsRewardInfo();
  room.multipleInfo = new TableMultple();
  room.Luckybox.reset();
  room.remeberinfo.isShow = false;
  room.voteData = new VoteData();
  room.endPanelIsShow = false;
  room.isClickCloseResult = false;
  room._resetSafeName(false);
}

export function closeResultClear(room: RData): void {
  initCommon(room);
  room.clearOtherSeat(user.uid);
  const self = room.getSelfSeat();
  if (self) {
    Object.assign(self.userInfo, { auto: false, finishIndex: 0, finishEnd: false, prepare: false, pressureScore: 0 });
    self.clearHand();
  }
  room.score.reset();
  room.bounsReward = new BounsRewardInfo();
  room.multipleInfo = new TableMultple();
  room.firstlook = false;
  room.resultScoreInfo.tipId = undefined;
  room.remeberinfo.isShow = false;
  room.voteData = new VoteData();
  room._resetSafeName(false);
}

export function roomFriendGoOnGameClear(room: RData): void {
  initCommon(room);
  for (const seat of room.Seat) {
    seat.userInfo.prepare = false;
    seat.userInfo.auto = false;
    seat.clearHand();
  }
  room.score.reset();
  room.firstlook = false;
  room.remeberinfo.isShow = false;
  room.voteData = new VoteData();
  room.endPanelIsShow = false;
}
