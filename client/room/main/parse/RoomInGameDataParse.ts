// Handles the pushes of a running hand: the deal, the bids, the doubling, the plays.

import { SkinInfo } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { deckOf } from '#client/room/util/mon/deck.ts';
import { gameOf } from '#protocol/games.ts';
import type { Message, MessageName } from '#protocol/messages.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { highFirst, takeOut, wildFirst } from '../cardOrder.ts';
import { SeatMap } from '../SeatMap.ts';
import { dropInitiative } from '../tableinfo/clearing.ts';
import { fillDeclared } from '../tableinfo/fill.ts';
import { model } from '../tableinfo/RData.ts';
import { isBreakThroughGame, isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { type SeatInfo, SeatHandPoker, SeatWhoFrist } from '../tableinfo/SeatInfo.ts';
import { CallDZ, TableMultple } from '../tableinfo/TableInfo.ts';
import { createPromptPokers, giveTurn } from '../turn.ts';
import { chatParse } from './chatParse.ts';
import { updateFailResultInfo, updateTitleInfo, updateWinResultScore } from './titleParse.ts';

declare global {
  interface ApcMembers {
    RoomInGameDataParse: typeof RoomInGameDataParse;
  }
}

type Common<N extends MessageName<'common'>> = Message<'common', N>;

/** Types of the plays that have an effect on the table: straights, planes, bombs, jokers. */
const SHOWN_PLAYS = new Set([21, 22, 23, 24, 25, 41, 51, 61, 71, 81, 91, 101, 111, 121, 131, 141, 151]);
/** How long such an effect takes at the end of a hand. */
const EFFECT_SECONDS = 0.8;

/** Fields by type of skin. */
const SKINS: Readonly<Record<number, 'borderId' | 'clockId' | 'bubbleId' | 'pokerFaceId'>> = {
  1: 'borderId',
  2: 'clockId',
  3: 'bubbleId',
  7: 'pokerFaceId',
};

const seatOf = (sid: number): SeatInfo | undefined => model.getSeatInfo(SeatMap.getLocalSid(sid));

export const mayOpenAtLead = (): boolean =>
  gameOf(model.gamePattern).opens.leading && !model.getSelfSeat()?.handPoker.isOpenDeal && !model.isAtTop();

export const RoomInGameDataParse = {
  startGame({ laizi, dLaizi, cards, pubCards, isFirst }: Common<'S2C_START_GAME'>): void {
    if (laizi) model.wildInfo[0] = laizi;
    if (dLaizi) model.wildInfo[1] = dLaizi;
    for (const seat of model.Seat) {
      seat.handPoker = new SeatHandPoker();
      seat.handPoker.total = cards.length;
    }
    model.bottomPokers = highFirst(pubCards);
    model.multipleInfo = new TableMultple();
    const self = model.getSelfSeat();
    if (self) self.handPoker.poker = highFirst(cards);
    model.ErrCode = 0;
    model.firstlook = false;
    if (isFirst !== 0) return;
    user.dayPlayCount++;
    user.setDayPlayCount();
  },

  /** The bidding begins with this seat. */
  turnJDZ({ sid }: Message<'nuvocom', 'S2C_WHO_FIRST'>): void {
    model.isOverPostPoker = true;
    model.nowTurnId = SeatMap.getLocalSid(sid);
    if (model.nowTurnId === 0) model.dzInfo.turnSid = 1;
    createPromptPokers(true);
  },

  grabJDZ(data: Common<'S2C_JDZ'>): void {
    const seat = seatOf(data.sid);
    if (!seat) return;
    seat.dzact.dzState = data.act;
    fillDeclared(model.dzInfo, data);
    gameAudio.jdzSound_normal(seat.userInfo.sex, data.act);
    passBid(data);
  },

  /** A bid in points. */
  scoreJDZ(data: Common<'S2C_JDZ_SCORE'>): void {
    const seat = seatOf(data.sid);
    if (!seat) return;
    seat.dzact.score = data.score;
    fillDeclared(model.dzInfo, data);
    model.dzInfo.act = data.score;
    gameAudio.jdzSound_score(seat.userInfo.sex, data.score);
    passBid(data);
  },

  overJDZ({ dzsid, pubCards }: Common<'S2C_OVER_JDZ'>): void {
    model.tableTime.leftTime = -1;
    if (dzsid === 0) return dealAgain();
    if (pubCards.length > 0) model.bottomPokers = highFirst(pubCards);
    model.postAagin = false;
    model.landLordIndex = SeatMap.getLocalSid(dzsid);
    const hand = seatOf(dzsid)?.handPoker;
    if (!hand || hand.total === deckOf(model.gamePattern).largestHand) return;
    hand.total += model.bottomPokers.length;
    if (model.landLordIndex === 0) hand.poker.push(...model.bottomPokers);
    if (hand.isOpenDeal) hand.seePoker = highFirst([...hand.seePoker, ...model.bottomPokers]);
    this.sortSelfCards();
  },

  /** Returns the seat that has chosen. */
  multiple({ sid, errCode, multiple, type }: Common<'S2C_MULTIPLE'>): number {
    const at = SeatMap.getLocalSid(sid);
    const seat = model.getSeatInfo(at);
    if (!seat) return at;
    seat.multiple.errcode = errCode;
    if (errCode !== 0) return at;
    Object.assign(seat.multiple, { multiple, multipleType: type });
    if (at === 0) {
      seat.multiple.isSelf = true;
      const { friendSuperDouble, count_supermulitiple } = model.propInfo;
      const supers = isFriendGame(model.gamePattern) ? friendSuperDouble : count_supermulitiple;
      if (type === 2) supers.count = Math.max(0, supers.count - 1);
    }
    gameAudio.multipleSound(seat.userInfo.sex, type > 0, type === 2);
    return at;
  },

  openDeal({ errCode, sid, cards }: Common<'S2C_OPEN_DEAL'>): void {
    const seat = seatOf(sid);
    if (errCode !== 0 || !seat) return;
    seat.handPoker.seePoker = cards;
    seat.handPoker.isOpenDeal = true;
    if (seat === model.getSelfSeat()) model.isNeedOpenDeal = 0;
    gameAudio.barePoker(seat.userInfo.sex);
  },

  /** The seat that plays first. */
  whoOut({ sid }: Common<'S2C_FIRST_OUTCARDS'>): void {
    model.lastTurnIndex = -1;
    giveTurn(SeatMap.getLocalSid(sid), true);
    model.isNeedOpenDeal = model.nowTurnId === 0 && mayOpenAtLead() ? 1 : 0;
    model.tableTime.leftTime = -1;
  },

  createPromptPokers,

  pokersOut(data: Common<'S2C_CARDS_OUT'>): void {
    const at = SeatMap.getLocalSid(data.sid);
    const seat = model.getSeatInfo(at);
    if (!seat) return;
    seat.outPoker.outType = data.type;
    showEffect(at, data);
    if (data.tzz === 0) pass(seat, at);
    else putOut(seat, at, data);
    if (at !== 0) model.remeberinfo.roundOtherCards = data.cards;
    model.lastTurnIndex = at;
    if (model.personFinish(at)) {
      if (model.cardGame.paysDuringHand) seat.outPoker.isEnd = true;
      else model.isEndOut = data.isEnd === 1;
    }
    passTurn(at);
    speak(at, seat, data);
  },

  /** Returns the seat. */
  someOneAuto({ sid, act }: Common<'S2C_SOMEONE_AUTO'>): number {
    const seat = seatOf(sid);
    if (seat) seat.userInfo.auto = act === 0;
    return SeatMap.getLocalSid(sid);
  },

  /** Returns true when the player's own multiple has changed. */
  updateCoef({ uid, coef, changeCoef, isBottomCoef, coefType }: Common<'S2C_UPDATE_COEF'>): boolean {
    if (uid !== 0 && uid !== user.uid) return false;
    const isChanged = model.score.coef !== coef;
    Object.assign(model.score, { coef, changeCoef });
    if (isBottomCoef === 1) Object.assign(model.multipleInfo, { isBottomCoef, bottomMultiple: changeCoef, coefType });
    return isChanged;
  },

  updateMultipleInfo(data: Common<'S2C_MULTIPLE_INFO'>): void {
    if (data.errCode === 0) fillDeclared(model.multipleInfo.Info, data);
  },

  /** Stores the state of the card counter. */
  updateRMInfo({ count, endTime, isShow, otherCards }: Common<'S2C_REMEMBERCARD_INFO'>): void {
    if (!isFriendGame(model.gamePattern)) {
      Object.assign(model.propInfo.count_cardRecord, { count, endtime: endTime, value: count });
    }
    const isShown = isShow === 1;
    const counter = model.remeberinfo;
    Object.assign(counter, { count, isShow: isShown, otherCards, isShowOpacity: isShown, roundOtherCards: [] });
    if (isShown) counter.isFrist = true;
  },

  chatParse,

  /** With `mode` 1, only the sky figure counts as wild. */
  sortSelfCards(mode = 2): void {
    const hand = model.getSelfSeat()?.handPoker;
    if (!hand) return;
    const wild = model.isWildPattern() ? model.wildInfo.slice(0, mode) : [];
    hand.poker = wildFirst(hand.poker, wild);
  },

  /** @outside */
  sortSelfCardsWithoutWild(): void {
    const hand = model.getSelfSeat()?.handPoker;
    if (hand) hand.poker = highFirst(hand.poker);
  },

  updateSkinInfo({ aSkinInfo }: Common<'S2C_ALL_PLAY_USE_SKIN'>): void {
    model.skinInfo = aSkinInfo.map(({ uid, uSkinInfo }) => {
      const worn = uSkinInfo.filter(({ type }) => SKINS[type]).map(({ type, skinId }) => [SKINS[type], skinId]);
      return Object.assign(new SkinInfo(), { uid }, Object.fromEntries(worn));
    });
  },

  updateTitleInfo,
  updateWinResultScore,
  updateFailResultInfo,
};

/** Passes the bidding on to the next seat, or ends it. */
function passBid({ sid, curDzSid, turnSid }: { sid: number; curDzSid: number; turnSid: number }): void {
  model.tableTime.leftTime = -1;
  model.dzInfo.sid = model.lastTurnIndex = SeatMap.getLocalSid(sid);
  model.dzInfo.curDzSid = SeatMap.getLocalSid(curDzSid);
  model.nowTurnId = SeatMap.getLocalSid(turnSid);
}

/** Nobody has called: prepares the table for a new deal. */
function dealAgain(): void {
  model.isOverPostPoker = false;
  model.postAagin = true;
  model.firstLookTipsShow = false;
  model.firstlook = false;
  for (const seat of model.Seat) {
    seat.dzact = new SeatWhoFrist();
    seat.handPoker.isOpenDeal = false;
  }
  model.dzInfo = new CallDZ();
  model.score.reset();
}

function showEffect(at: number, { tzz, cards, isEnd }: Common<'S2C_CARDS_OUT'>): void {
  if (!SHOWN_PLAYS.has(Math.floor(tzz / 1_000_000))) return;
  if (!isBreakThroughGame(model.gamePattern)) events.emit('OUTCARD_ANIM', at, tzz, cards);
  if (isEnd) model.resultDelayTime = EFFECT_SECONDS;
}

function pass({ outPoker }: SeatInfo, at: number): void {
  outPoker.resetOutState();
  outPoker.round = 0;
  if (at === 0) events.emit('PICK_POKER', []);
}

function putOut({ outPoker, handPoker }: SeatInfo, at: number, { cards, tzz }: Common<'S2C_CARDS_OUT'>): void {
  Object.assign(model.lastPokerInfo, { bigoutpoker: cards, eigenvalues: tzz, seatindex: at });
  Object.assign(outPoker, { round: 1, eigenvalues: tzz, poker: cards });
  outPoker.createShowCards(model.wildInfo);
  handPoker.seePoker = takeOut(handPoker.seePoker, cards);
  if (at === 0) {
    handPoker.poker = wildFirst(takeOut(handPoker.poker, cards), model.wildInfo);
    handPoker.total = handPoker.poker.length;
  } else handPoker.total = Math.max(0, handPoker.total - cards.length);
}

function passTurn(at: number): void {
  model.tableTime.leftTime = -1;
  const after = model.getNextTurnIndex(at);
  const next = model.isNeedDelay || after === at ? -1 : after;
  model.getSeatInfo(next)?.outPoker.resetOutState();
  if (model.nowTurnId === -1) return;
  if (next === -1) model.nowTurnId = -1;
  else giveTurn(next, model.lastPokerInfo.seatindex === next);
}

/** The voice for the player's own play was heard when it was made. */
function speak(at: number, { userInfo }: SeatInfo, { tzz }: Common<'S2C_CARDS_OUT'>): void {
  const wasHeard = at === 0 && model.initativeSound && model.initativeTzz === tzz;
  if (at === 0) dropInitiative(model);
  if (wasHeard) return;
  const sex = at === 0 ? user.usex : userInfo.sex;
  if (tzz === 0) {
    gameAudio.passSound(sex);
    return;
  }
  gameAudio.outPokerSound(sex, tzz);
  gameAudio.showPokerEffect();
}

apc.defineVar('RoomInGameDataParse', RoomInGameDataParse);
