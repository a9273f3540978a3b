// Push handlers for matches and seats, the deal, the bids and the plays.

import { game } from '#client/core/data/GameData.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { forgetEarnedBeans } from '#client/src/common/earnedBeans.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { handlePushes } from '#client/src/net/websocket/pushes/handlers.ts';
import { GamePattern } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { ownPlay } from '../ownPlay.ts';
import { model } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { RoomInGameDataParse } from './RoomInGameDataParse.ts';
import { RoomMatchDataParse } from './RoomMatchDataParse.ts';

/** False during a replay, when the live table's events are held back. */
const isLive = (): boolean => model.isReplay === 0;

/** The result and its replay show the players of that hand, even when some have left. */
const keepsPlayers = (): boolean => model.isEndGame && !isFriendGame(model.gamePattern);

/** Codes of a refused match that keep the current game type. */
const KEEPS_GAME_TYPE: readonly number[] = [6, 7];

function enterMatch(data: Message<'common', 'S2C_ENTER_MATCH'>): void {
  model.isResume = data.isResume === 1;
  model.isEyMode = data.isEyMode === 1;
  model.enterCode = data.errCode;
  model.ErrCode = data.errCode;
  // Levels of the stamina challenge have numbers of their own. The reply is changed in place, so that the waiting request
  // gets the normal number too.
  if (model.isEyMode && data.gameType >= 60 && data.gameType <= 65) data.gameType -= 50;
  const gameType = data.gameType || model.gametype;
  model.needGameType = gameType;
  if (!KEEPS_GAME_TYPE.includes(data.errCode)) model.gametype = gameType;
  if (data.errCode === 0) {
    // The match is granted, even when the end of a missed hand follows next.
    model.noteMatching(false);
    const isBetweenHands = model.isBetweenHands;
    // The server repeats the end of a hand when it does not know that the client received it.
    if (!model.isResume || game.SCENE !== Scene.Room || isBetweenHands) {
      if (model.isEndGame) events.emit('HIDE_RESULTPANEL');
      model.nextGameClear(true);
      TabelState.setMainStatus(GameState.EnterMatch);
    }
    RoomMatchDataParse.enterMatch({ ...data, gameType });
  }
  events.emit('S2C_ENTER_MATCH', data, gameType);
}

function prepare(data: Message<'common', 'S2C_VIZ_PREPARE'>): void {
  const isOwn = data.uid === model.getSelfUserInfo()?.uid;
  const isReady = data.errCode === 0 && data.type === 1;
  if (isOwn && isReady && model.isBetweenHands) {
    model.goOnGameClear();
    TabelState.setMainStatus(GameState.EnterMatch);
    events.emit('NEXT_GAME');
  }
  RoomMatchDataParse.prepare(data);
  if (data.errCode !== 0) {
    toast.show('准备失败');
    return;
  }
  events.emit('S2C_VIZ_PREPARE', data.uid);
  // Only the player's own result closes. The others read theirs for as long as they like.
  if (isOwn) events.emit('HIDE_RESULTPANEL');
}

/** Resets the points, which are still there when the player was away at the end of the last series. */
function beginSeries(): void {
  for (const { userInfo } of model.Seat) userInfo.score = 0;
  Object.assign(model.gameSession, { roomResult: [], endSeat: [] });
  events.emit('FRIENDROOM_REFLASH_DATA');
}

/** Friends can start the next hand before this player is ready. The last hand or its result may still be showing. */
function clearLastHand(): void {
  if (model.isEndGame) {
    // These were already sent for the next hand.
    const { titleInfo, cardMulitple, haveCardMul, cardAddMulitple } = model;
    model.roomFriendGoOnGameClear();
    Object.assign(model, { titleInfo, cardMulitple, haveCardMul, cardAddMulitple });
    TabelState.setMainStatus(GameState.EnterRoom);
  }
  if (model.leaveFriendHand()) events.emit('NEXT_GAME');
}

function startGame(data: Message<'common', 'S2C_START_GAME'>): void {
  if (isFriendGame(model.gamePattern)) {
    clearLastHand();
    if (model.curPlayCount === 0) beginSeries();
  }
  RoomInGameDataParse.startGame(data);
  forgetEarnedBeans();
  TabelState.setMainStatus(GameState.StartGame);
  Object.assign(model, { isNextGame: 0, postState: 0, bankruptIsGet: false, isStart: true, isFriendRoomEnd: false });
  if (!isLive()) return;
  events.emit('S2C_START_GAME', data.isFirst);
  if (data.isFirst === 0) {
    BiReportMgr.reportEvent(BiReportName.reportName.The_GameBegin, null, ReportMode.direct);
  }
}

function overBidding(data: Message<'common', 'S2C_OVER_JDZ'>): void {
  RoomInGameDataParse.overJDZ(data);
  if (model.postAagin) {
    events.emit('AGAIN_POST');
    return;
  }
  TabelState.setMainStatus(GameState.ShowBottomPoker);
  if (!isLive()) return;
  events.emit('S2C_OVER_JDZ');
  events.emit('NEXT');
}

function cardsOut(data: Message<'common', 'S2C_CARDS_OUT'>): void {
  if (data.cards.length === 0 && data.tzz < 0) {
    // The server may have played for the player at the same moment. Then there is nothing to take back.
    if (!ownPlay.takeBack()) return;
    toast.show('出牌不符合规则');
    events.emit('S2C_CARDS_OUT_FAIL');
    events.emit('NEXT');
    return;
  }
  model.isNeedOpenDeal = 0;
  RoomInGameDataParse.pokersOut(data);
  events.emit('S2C_CARDS_OUT', data);
  events.emit(model.isNeedDelay ? 'BLOOD_THELASTOUT' : 'NEXT');
  if (model.Seat.filter(({ outPoker }) => !outPoker.isEnd).length === 1) model.isNeedDelay = true;
}

handlePushes({
  common: {
    S2C_ENTER_MATCH: enterMatch,
    S2C_SOMEONE_MATCH(data) {
      const seat = RoomMatchDataParse.someoneEnterMatch(data);
      if (!keepsPlayers()) events.emit('S2C_SOMEONE_MATCH', seat);
    },
    S2C_VIZ_PREPARE: prepare,
    S2C_START_GAME: startGame,
    S2C_JDZ(data) {
      TabelState.setMainStatus(GameState.GrabDZ);
      RoomInGameDataParse.grabJDZ(data);
      if (!isLive()) return;
      events.emit('NEXT');
      events.emit('S2C_JDZ', data);
    },
    S2C_JDZ_SCORE(data) {
      RoomInGameDataParse.scoreJDZ(data);
      TabelState.setMainStatus(GameState.GrabDZ);
      events.emit('NEXT');
      events.emit('S2C_JDZ');
    },
    S2C_OVER_JDZ: overBidding,
    S2C_OPEN_DEAL(data) {
      RoomInGameDataParse.openDeal(data);
      if (isLive() && data.errCode === 0) events.emit('S2C_OPEN_DEAL');
    },
    S2C_MULTIPLE(data) {
      const seat = RoomInGameDataParse.multiple(data);
      if (!isLive()) return;
      events.emit('S2C_MULTIPLE', seat);
      events.emit('NEXT');
    },
    S2C_UPDATE_COEF(data) {
      if (RoomInGameDataParse.updateCoef(data) && isLive()) events.emit('S2C_UPDATE_COEF');
    },
    S2C_MULTIPLE_INFO(data) {
      if (data.errCode !== 0) return;
      RoomInGameDataParse.updateMultipleInfo(data);
      events.emit('S2C_MULTIPLE_INFO');
    },
    S2C_REMEMBERCARD_INFO(data) {
      RoomInGameDataParse.updateRMInfo(data);
      if (isLive()) events.emit('S2C_REMEMBERCARD_INFO');
    },
    S2C_FIRST_OUTCARDS(data) {
      TabelState.setMainStatus(GameState.InGame);
      RoomInGameDataParse.whoOut(data);
      if (!isLive()) return;
      events.emit('S2C_FIRST_OUTCARDS');
      events.emit('NEXT');
    },
    S2C_CARDS_OUT: cardsOut,
    S2C_SOMEONE_AUTO(data) {
      const seat = RoomInGameDataParse.someOneAuto(data);
      if (isLive()) events.emit('S2C_SOMEONE_AUTO', seat);
    },
    S2C_AUTHORIZE({ errCode, uid, name, head, sex }) {
      const seat = model.getIndexByUid(uid);
      if (errCode !== 0 || seat < 0) return;
      Object.assign(model.Seat[seat]!.userInfo, { name, head, sex });
      events.emit('S2C_AUTHORIZE', seat);
    },
    S2C_ALL_PLAY_USE_SKIN(data) {
      RoomInGameDataParse.updateSkinInfo(data);
      events.emit('S2C_ALL_PLAY_USE_SKIN');
    },
    S2C_EMOTICON_INFO({ eInfo }) {
      model.emoticonInfo = new Map(eInfo.map(({ type, price }) => [type, price]));
      events.emit('S2C_EMOTICON_INFO');
    },
  },
  energy: {
    S2C_ENERGY_ROOM_INFO({ isEyMode, eyInfo }) {
      model.isEyMode = isEyMode === 1;
      ModData.eyInfo = eyInfo;
    },
  },
  nuvoRank: {
    S2C_CANCEL_MATCH({ errCode }) {
      if (errCode !== 0) {
        toast.show('当前无法取消匹配');
        return;
      }
      events.emit('HIDE_RESULTPANEL');
      events.emit('S2C_CANCEL_MATCH');
      toast.show('匹配已取消，请重新匹配');
      void model.quitRoomFormQuitType(0);
    },
  },
  nuvocom: {
    S2C_QUITROOM(data) {
      RoomMatchDataParse.quitRoom(data);
      if (data.errCode === 1) toast.show('正在游戏中，无法退出房间');
      events.emit('S2C_QUITROOM');
    },
    S2C_SOMEONE_QUIT(data) {
      const seat = RoomMatchDataParse.someoneQuitRoom(data);
      // In a friend room a player may leave during a series, and it goes on.
      if (!isFriendGame(model.gamePattern)) model.isStart = false;
      if (!keepsPlayers()) events.emit('S2C_SOMEONE_QUIT', seat);
    },
    S2C_WHO_FIRST(data) {
      TabelState.setMainStatus(
        model.gamePattern === GamePattern.BLOOD ? GameState.ShowBottomPoker : GameState.TurnCallDZ,
      );
      RoomInGameDataParse.turnJDZ(data);
      if (!isLive()) return;
      events.emit('S2C_WHO_FIRST');
      events.emit('NEXT');
    },
    S2C_CHAT(data) {
      if (RoomInGameDataParse.chatParse(data)) events.emit('S2C_CHAT', data.msg.type);
    },
  },
});
