// Push handlers for card skills, the end of a hand, its recovery after a reconnect, friend rooms and the blood game.

import { game } from '#client/core/data/GameData.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { takeTitle } from '#client/src/net/websocket/pushes/accountPushes.ts';
import { handlePushes } from '#client/src/net/websocket/pushes/handlers.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { RoomState } from '#protocol/numbers.ts';
import { ownPlay } from '../ownPlay.ts';
import { ReplayParse } from '../replay/ReplayParse.ts';
import { ResultPlayGiftCrl } from '../result/act/playGfit/ResultPlayGiftCrl.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { model } from '../tableinfo/RData.ts';
import { RoomInGameDataParse } from './RoomInGameDataParse.ts';
import { RoomMatchDataParse } from './RoomMatchDataParse.ts';

type EndOfHand = Parameters<typeof RoomMatchDataParse.parseEndGame>[0];
type SkillUse = Message<'common', 'S2C_GENERAL_USESKILL'>;

/** Card skill that hides how many cards its player holds. */
const HIDES_COUNT = { cid: 400100, skill: 6 };
const OWN_OPEN_HAND = 4;
const ADDED_MULTIPLE = 5;

/** Whether the player is at a table or may still come to one. */
const expectsHand = (): boolean => model.inRoom || game.STATE !== RoomState.Nowhere;

function endTurns(): void {
  TabelState.setMainStatus(GameState.GameOver);
  TabelState.setTurnStatus(TurnState.None);
}

function endHand(data: EndOfHand, showsProps = true): void {
  if (!expectsHand() || model.isInMatch || model.isNextMatching || model.isReplaying || model.endPanelIsShow) return;
  RoomMatchDataParse.parseEndGame(data);
  model.endPanelIsShow = true;
  model.isEndGame = true;
  endTurns();
  events.emit('S2C_END_GAME');
  if (showsProps) events.emit('REFLASH_PROP');
  events.emit('HIDE_REMEBER');
}

/** Adds a skill to its seat, once. */
function listSkill(uid: number, code: number, skill?: number): number {
  const { cardPlatingArr, cardSkillsMap, getIndexByUid } = model;
  const seat = getIndexByUid.call(model, uid);
  cardPlatingArr.push({ uid, cid: code, ...(skill !== undefined && { skill }) });
  const codes = cardSkillsMap.get(seat) ?? [];
  if (seat >= 0) cardSkillsMap.set(seat, codes.includes(code) ? codes : [...codes, code]);
  return seat;
}

const useSkill = ({ uid, cid, skill }: SkillUse): number => listSkill(uid, Number(`${cid}${skill}`), skill);

/** Restores the hand after a reconnect. The player's own play is repeated if the server has not received it. */
function recover(parse: () => void): void {
  const pending = ownPlay.takePending();
  model.clearForRecord();
  model.isRecover = true;
  parse();
  events.emit('S2C_RECOVER_GAME');
  model.isRecover = false;
  if (pending) ownPlay.resume(pending);
}

function enterFriendRoom(data: Message<'roomCard', 'S2C_ENTER_ROOMCARD'>): void {
  // The hand on the screen ended while the connection was lost, and the friends are playing the next one.
  const isAnother = TabelState.isInHand && data.curCount !== model.curPlayCount;
  const isNew = !data.isResume || model.isBetweenHands || isAnother;
  // The connection dropped before the end of the last hand showed. The server sends it again.
  if (model.isEndGame) model.leaveFriendHand();
  if (isNew) model.nextGameClear();
  void socketSend.getFriendRoomCheerData();
  TabelState.setMainStatus(GameState.EnterRoom);
  RoomMatchDataParse.enterRoomCardParse(data);
  // Also when the server has lost a running hand: then the button to get ready shows.
  if (isNew) events.emit('NEXT_GAME');
  if (data.isBroken) toast.show('牌局已中断，本局不计分，请重新准备');
  events.emit('S2C_ENTER_ROOMCARD', data.errCode);
}

handlePushes({
  common: {
    S2C_HAVE_SkILL({ hInfo }) {
      for (const { type, value } of hInfo) {
        if (type === OWN_OPEN_HAND) Object.assign(model, { cardMulitple: value, haveCardMul: true });
        else if (type === ADDED_MULTIPLE) model.cardAddMulitple = value;
      }
    },
    S2C_GENERAL_USESKILL(data) {
      events.emit('S2C_GENERAL_USESKILL', useSkill(data), data.cid, data.skill);
    },
    S2C_GROUP_SKILL_INFO({ uid, gid }) {
      events.emit('S2C_GROUP_SKILL_INFO', listSkill(uid, gid), gid);
    },
    S2C_ROOM_USESKILL({ skInfo }) {
      model.cardPlatingArr = [];
      for (const use of skInfo) {
        const seat = useSkill(use);
        if (use.cid === HIDES_COUNT.cid && use.skill === HIDES_COUNT.skill) events.emit('HIDE_PLAYER_CARDCOUNT', seat);
      }
    },
    S2C_TITLE_SCORE(data) {
      model.titleDeltailInfo = data;
      events.emit('S2C_TITLE_SCORE');
    },
    S2C_UPDATE_SCORE(data) {
      model.changeScoreInfo = data;
      events.emit('S2C_UPDATE_SCORE');
    },
    S2C_TITLE_INFO(data) {
      RoomInGameDataParse.updateTitleInfo(data);
      events.emit('S2C_TITLE_INFO');
    },
    S2C_ENDGAME_WIN_INFO: (data) => RoomInGameDataParse.updateWinResultScore(data),
    S2C_ENDGAME_FAIL_INFO: (data) => RoomInGameDataParse.updateFailResultInfo(data),
    S2C_TASK_INFO_TIPS_NEW() {
      if (!model.isEndGame) events.emit('S2C_TASK_INFO_TIPS');
    },
    S2C_PUSH_EXTRA_ADD({ count }) {
      ResultPlayGiftCrl.SurplusCount = count;
    },
    S2C_KEEP_WIN_INFO({ count }) {
      model.KeepWinCount = count;
    },
    S2C_RECOVER_GAME: (data) => recover(() => RoomMatchDataParse.commonRecover(data)),
    S2C_PLAYBACK_INFO(data) {
      if (!expectsHand() || model.gamePattern === GamePattern.MATCH) return;
      ReplayParse.ParseNormalSeatInfo(data);
      ReplayParse.ParseSeatInfo(data);
      ReplayParse.ParseOutInfo(data);
      model.gametype = data.gameType;
      model.isCanReplay = true;
    },
    S2C_BROADCAST_ZHUWEI_BUY({ id, uid }) {
      model.showCheer(id, uid);
    },
  },
  happy: {
    S2C_END_HAPPY_GAME: (data) => endHand(data),
    S2C_END_HAPPY_SKILL_REWARDS({ rewards: [reward] }) {
      if (!reward) return;
      const { id, cnt } = reward;
      model.propReward = { id, cnt };
      if (id === 53) model.propInfo.count_firstlook.count += cnt;
      else if (id === 51) model.propInfo.count_cardRecord.count += cnt;
    },
  },
  laizi: { S2C_END_LAIZI_GAME: (data) => endHand(data) },
  four: { S2C_END_FOUR_GAME: (data) => endHand(data) },
  ranking: { S2C_END_RANKING_GAME: (data) => endHand(data, false) },
  energy: {
    S2C_EY_MODE_UPDATE_SCORE({ sType: type, changeScore, sumScore: score }) {
      model.changeScoreInfo = { type, changeScore, score };
      events.emit('S2C_EY_MODE_UPDATE_SCORE');
    },
    S2C_EY_ENDGAME_INFO(data) {
      model.energyResultInfo = data;
      model.energyTitleInfo = data.endTitleInfo;
      if (data.isWin) takeTitle(data.endTitleInfo);
      events.emit('S2C_EY_ENDGAME_INFO');
    },
  },

  // Friend rooms

  nuvoRoom: {
    S2C_CREATE_ROOM_RESULT({ errCode, verifyCode }) {
      if (errCode === 0) {
        user.verifyCode = verifyCode;
        void socketSend.friendEnterRoom(verifyCode);
      } else if (errCode === 3) events.emit('NO_MONEY_CREATE_ROOM');
      else toast.show(errCode === 1 ? '玩家已创建过房间' : '创房异常');
    },
    S2C_VOTE_CLOSE_ROOM(data) {
      RoomMatchDataParse.voteDataParse(data);
      events.emit('S2C_VOTE_CLOSE_ROOM');
    },
    S2C_VOTE_CLOSE_ROOM_RESULT(data) {
      RoomMatchDataParse.voteResParse(data);
      events.emit('S2C_VOTE_CLOSE_ROOM_RESULT');
    },
    S2C_CLOSE_ROOM_RESULT({ errCode, closeType }) {
      if (errCode === 0) user.roomcloseType = closeType;
      else toast.show('房间状态错误');
    },
  },
  roomCard: {
    S2C_ENTER_ROOMCARD: enterFriendRoom,
    S2C_SOMEONE_ENTERROOM(data) {
      events.emit('S2C_SOMEONE_ENTERROOM', RoomMatchDataParse.someoneEnterMatch(data));
    },
    S2C_ROOM_RECOVERGAME: (data) => recover(() => RoomMatchDataParse.recoverFriendRoom(data)),
    S2C_ROOM_ENDGAMEM(data) {
      // The server may repeat this push while the player is reading the result.
      const { roomResult, endSeat } = model.gameSession;
      const isSame = roomResult.length === data.tSeats.length && endSeat.length === data.endSeats.length;
      if (model.isFriendRoomEnd && isSame) return;
      RoomMatchDataParse.friendRoomEndParse(data);
      endTurns();
      model.isEndGame = true;
      model.isFriendRoomEnd = true;
      events.emit('S2C_END_GAME', true);
    },
    S2C_RECORD_INFO(data) {
      RoomMatchDataParse.friendRoomRecordParse(data);
      events.emit('S2C_RECORD_INFO');
    },
    S2C_ROOM_INFO: (data) => RoomMatchDataParse.openRoomDataParse(data),
  },

  // Blood game

  xl: {
    S2C_CHANGE_MONEY(data) {
      RoomMatchDataParse.changeMoneyParse(data);
      events.emit('S2C_CHANGE_MOMEY', data);
    },
    S2C_FLOWINGWATER(data) {
      RoomMatchDataParse.flowingWaterParse(data);
      events.emit('S2C_FLOWINGWATER');
    },
    S2C_BANKRUPTCY({ uid, sTime }) {
      const timeSummary = serverNow() + sTime * 1000;
      BloodPatternData.bankruptcy = { uid, sTime, timeSummary, isSelf: uid === user.uid };
      BloodPatternData.suspendGame = 1;
      events.emit('S2C_BANKRUPTCY');
    },
    S2C_GIVEUP: () => events.emit('S2C_GIVEUP'),
    S2C_ONE_END_GAME(data) {
      events.emit('S2C_ONE_END_GAME', RoomMatchDataParse.onOneEndGame(data));
    },
    S2C_END_XL_GAME(data) {
      if (!expectsHand() || model.endPanelIsShow) return;
      endTurns();
      RoomMatchDataParse.endGameBlood(data);
      // Nobody can leave until the table is cleared.
      Object.assign(model, { isEndGame: true, endPanelIsShow: true, isCanQuit: false });
      events.emit('S2C_END_GAME');
    },
    S2C_GAME_RECOVERY(data) {
      RoomMatchDataParse.bloodGameRecover(data);
      events.emit('S2C_GAME_RECOVERY');
      events.emit('NEXT');
    },
  },
});
