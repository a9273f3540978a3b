// The card room's model. One instance lives as long as the program: handlers and parsers write it, views read it and use
// its verbs. It is cleared, never replaced; `lifetimes.ts` says when each field is. Seats are view seats: 0 the player,
// 1 who plays next; -1 is nobody.

import { game } from '#client/core/data/GameData.ts';
import type { RoomRules } from '#client/core/data/table/friendRoom.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import type { RewardOffer } from '#client/core/data/table/LuckBoxInfo.ts';
import { ContinueWinInfo } from '#client/core/data/table/RewardInfo.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { keepTable, type ReadOnly, TableData } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { POKER_FACES } from '#client/src/common/poker/pokerFaces.ts';
import { FILTERS_NAMES } from '#client/src/framework/sdk/base/enums/type.ts';
import { logger } from '#engine/log.ts';
import { type CardCode, type FeatureValue, FRIEND_ROOM, GamePattern } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { FIRST_BOT, HandOffer } from '#protocol/numbers.ts';
import { SeatMap } from '../SeatMap.ts';
import * as clearing from './clearing.ts';
import * as leaving from './leaving.ts';
import type { TableField } from './lifetimes.ts';
import { GameSession, ResInfo } from './ResInfo.ts';
import type { SkillShown, VipTip } from './roomRecords.ts';
import { LastPokerInfo, SeatInfo, type SeatUserInfo, SelfPokerSelectInfo } from './SeatInfo.ts';
import { CallDZ, ChatInfo, RemeberInfo, TableMultple, TableTime } from './TableInfo.ts';
import { TitleRewardInRoom } from './TitleRewardInRoom.ts';
import { ChangeScoreInfo, ResultScoreInfo, TitleDeltailInfo, type TitleInfo } from './TitleScoreInfo.ts';

const log = logger('table');

declare global {
  interface Doors {
    rData?: RData;
  }
}

/** What an open hand multiplies by. */
export const OPEN_MULTIPLE = 4;

export class RData extends TableData {
  // Seats and players

  /** By view seat. */
  Seat: SeatInfo[] = [];
  titleInfo: TitleInfo[] = [];
  /** By view seat: a name, and what is shown in its place. */
  safeName = new Map<number, { pre: string; now: string }>();
  /** Price of each thrown prop. */
  emoticonInfo = new Map<number, number>();
  /** By view seat: codes of the card skills used in this hand. */
  cardSkillsMap = new Map<number, number[]>();
  /** The card skills to show over the seats, in the order of their use. */
  cardPlatingArr: SkillShown[] = [];
  vipTipsCache: VipTip[] = [];
  vipTipsNextState = false;

  // Room, mode and rules

  /** Price of a hand; cap of a win or loss, 0 none. */
  roomMoney = 0;
  roomTopLimit = 0;
  /** Seconds since 1970. */
  vipEndTime = 0;
  /** The last entry went on with a running hand. */
  isResume = false;
  /** A hand has started; in a friend room, the series. */
  isStart = false;
  ownerUid = -1;
  curPlayCount = 0;
  gameSession = new GameSession();

  // Turn, landlord and plays

  landLordIndex = -1;
  nowTurnId = -1;
  lastTurnIndex = -1;
  dzInfo = new CallDZ();
  lastPokerInfo = new LastPokerInfo();
  SelfPokerSelect = new SelfPokerSelectInfo();
  /** The own play lies on the table and waits for its answer: its value and cards. */
  initative = false;
  initativeTzz: FeatureValue = -1;
  initiativeOutpoker: CardCode[] = [];
  /** Its voice has been heard. */
  initativeSound = false;
  /** The chooser of a wild play took its second reading. */
  isSelectType = false;
  /** 1: the player leads with a hand that may still be opened. */
  isNeedOpenDeal = 0;
  /** What an open hand multiplies by, and whether a card skill says so. */
  cardMulitple = 2;
  haveCardMul = false;
  cardAddMulitple = 0;
  /** The last card of the hand was played. */
  isEndOut = false;
  /** Blood mode: one seat is left. */
  isNeedDelay = false;

  // Cards and dealing

  bottomPokers: CardCode[] = [];
  /** The sky and the floor wild figure, 0 none. */
  wildInfo = [0, 0];
  readonly pokerFacePos = POKER_FACES;
  /** Of the cards in the player's hand. */
  readonly scaleTarget = 1;
  handisSort = false;
  /** Dealing: 0 not started, 1 under way, 2 done. */
  postState = 0;
  isOverPostPoker = false;
  /** The bottom cards are in the landlord's hand. */
  isInsertPoker = false;
  /** Nobody called: dealt again. */
  postAagin = false;
  remeberinfo = new RemeberInfo();
  /** The player sees the bottom cards before the bidding ends. */
  firstlook = false;
  firstLookTipsShow = false;
  lookCardCount = 0;

  // Scores, multiples and times

  multipleInfo = new TableMultple();
  tableTime = new TableTime();
  /** 1: the clock beeps at the end of the player's turn; 2: it does not. */
  countdownAudio = 1;
  /** Milliseconds. */
  readonly endOutDelayTime = 600;

  // Props, offers and activities

  propInfoArr: Message<'common', 'S2C_PUSH_PROP_INFO'>['propInfo'] = [];
  /** What may still be bought in the room today, the item offered, and the offers. */
  roomBuyPropArr: number[] = [];
  @val roomBuyPropData: Message<'exchange', 'S2C_SHOW_EXCHANGE_INFO_NEW'>['rInfo'] = [];
  temporayPropData: { unReward: number; count: number }[] = [];
  packTipsShowState = 0;
  /** Seconds; `getTime`: when it came, in milliseconds since 1970. */
  redPacketData = { redpacket: 0, surplusTime: 0, totalTime: 0, isShow: 0, getTime: 0 };

  // Results and rewards

  override resultInfo = new ResInfo();
  resultScoreInfo = new ResultScoreInfo();
  titleDeltailInfo: TitleDeltailInfo = new TitleDeltailInfo();
  changeScoreInfo: ChangeScoreInfo = new ChangeScoreInfo();
  titleReward = new TitleRewardInRoom();
  /** Of the stamina challenge. */
  energyResultInfo: Message<'energy', 'S2C_EY_ENDGAME_INFO'> | null = null;
  continueWin = new ContinueWinInfo();
  /** Won by a card skill. */
  propReward = { id: 0, cnt: 0 };
  /** 2: the lucky box takes the reward button. */
  isOldShow = 1;
  /** Seconds until the amounts of the hand show. */
  resultDelayTime = 0;
  isGetRewardInPower = false;
  keepWinCount = 0;
  titleSeasonEndTips = 0;
  /** The hand's offers have been made. */
  resultPopIsShow = false;

  // Flow of a hand

  /** A restore is being applied. */
  isRecover = false;
  isFriendRoomEnd = false;
  /** An end push was taken; further ones are ignored. */
  endPanelIsShow = false;
  isCanQuit = true;
  isCanChat = true;
  isInMatch = false;
  isNextMatching = false;
  /** The cards are shuffled before the next match. */
  fleshPoker = false;
  /** Where leaving leads: 0 the lobby, 1 and 2 nowhere. */
  quitType = 0;
  /** He has asked to leave. Whether he may, a cut line may have kept from him. */
  wantsToLeave = false;
  chatinfo = new ChatInfo();

  // Replay

  /** 1: the table shows a replay. Pushes still reach the model, most events are held back. */
  isReplay = 0;
  /** 1 a whole hand, 0 the stretch missed while offline. */
  isGlobalReplay = 0;
  isCanReplay = false;
  isReplaying = false;
  isOverReplay = false;

  // Screen: 1 16:9, 2 18:9, 3 a pad; the shifts on wide screens

  screenType = 0;
  readonly roomBothSidesAdapta = 60;
  readonly roomBothHighAdapta = 25;
  readonly roomHorzitalAdaptaNew = 40;

  // Seats and players

  /** As many seats as the pattern has; those that are there stay. */
  createSeatInfo(): void {
    const seats = Array.from({ length: SeatMap.getSeatLength(this.gamePattern) });
    this.Seat = seats.map((_, seat) => this.Seat[seat] ?? new SeatInfo());
  }

  /** Empties the seats of everybody else. */
  clearOtherSeat(uid: number | null): void {
    this.Seat = this.Seat.map((seat) => (seat.userInfo.uid === uid ? seat : new SeatInfo()));
  }

  getSelfSeat(): SeatInfo | undefined {
    return this.Seat[0];
  }

  getSeatInfo(seat: number): SeatInfo | undefined {
    return this.Seat[seat];
  }

  /** @outside */
  getSelfIndex(): number {
    return 0;
  }

  getSelfUserInfo(): SeatUserInfo | undefined {
    return this.Seat[0]?.userInfo;
  }

  getUserInfo(seat: number): SeatUserInfo | undefined {
    const info = this.Seat[seat]?.userInfo;
    if (!info) log.info('该座位玩家信息不存在');
    return info;
  }

  /** -1: not seated. */
  getIndexByUid(uid: number | null): number {
    return uid ? this.Seat.findIndex(({ userInfo }) => userInfo.uid === uid) : -1;
  }

  getTitleInfoByUid(uid: number): TitleInfo | undefined {
    return this.titleInfo.find((info) => info.uid === uid);
  }

  /** Blood mode: the seats whose players are not among these. */
  getLackUserinfoIndex(players: readonly { uid: number }[]): number[] {
    if (!this.cardGame.paysDuringHand) return [];
    return [...this.Seat.keys()].filter((seat) => !players.some(({ uid }) => uid === this.Seat[seat]!.userInfo.uid));
  }

  /** The hand of this seat is empty. */
  personFinish(seat: number): boolean {
    const info = this.Seat[seat];
    return info !== undefined && info.handPoker.total <= 0;
  }

  /** Without computer players: they make room for friends. */
  get friendsHere(): number {
    return this.Seat.filter(({ userInfo: { uid } }) => uid !== 0 && uid < FIRST_BOT).length;
  }

  getNowCountInSeat(): number {
    return this.Seat.filter(({ userInfo }) => userInfo.uid !== 0).length;
  }

  // States and patterns

  isWildPattern(): boolean {
    return this.isThisPattern([GamePattern.WILD, GamePattern.WILD_SKYFLOOR]);
  }

  /** Whether the friend room refuses this kind of play. */
  isNeedShieldType(ban: keyof RoomRules): boolean {
    return this.gametype === FRIEND_ROOM && this.readRoomObj[ban] === 1;
  }

  /**
   * The landlord plays for the most that a friend room allows, or would, so many times over: only the farmers' shares of it
   * may still change.
   */
  isAtTop(times = 1): boolean {
    const { heightMultiple: top } = this.readRoomObj;
    const isLandlord = this.gametype === FRIEND_ROOM && this.landLordIndex === 0;
    return isLandlord && top > 0 && times * this.score.getMutiple() >= top;
  }

  /** With this hand a round of the stamina challenge has ended. Its result may still give a heart back. */
  get isRoundOver(): boolean {
    const result = this.energyResultInfo;
    if (!result) return false;
    const [, total = 0, target = 0] = result.endScoreInfo;
    return result.isWin === 1 ? total >= target : result.eyInfo.leftEy === 0;
  }

  /** The first open hand multiplies; another one adds nothing. */
  get isAnyOpen(): boolean {
    return this.Seat.some(({ handPoker }) => handPoker.isOpenDeal);
  }

  // What the views tell of themselves

  /** The player has come into the room. */
  enterRoom(): void {
    this.inRoom = true;
    this.isFastGame = this.blcokEventQuitRoom = false;
  }

  fitScreen(screenType: number): void {
    this.screenType = screenType;
  }

  /** A result panel comes or goes. */
  showEndPanel(isShown: boolean): void {
    this.endPanelIsShowing = isShown;
    if (isShown) this.isCanQuit = true;
  }

  /** The offers around a result have been made, once for each hand. */
  noteOffers(isMade: boolean): void {
    this.resultPopIsShow = isMade;
  }

  /** The kind of prop that the shop at the table is to show. */
  wantProp(kind: number): void {
    this.roomBuyPropType = kind;
  }

  notePackSeen(): void {
    this.packTipsShowState = 1;
  }

  noteAidSeen(): void {
    this.bankruptIsGet = false;
  }

  /** A chat line has been said; the next one has to wait a little. */
  letChat(isAllowed: boolean): void {
    this.isCanChat = isAllowed;
  }

  /** Told once. */
  takeSeasonEnd(): boolean {
    if (this.titleSeasonEndTips === 1 || user.seasonEnd !== 1) return false;
    this.titleSeasonEndTips = 1;
    return true;
  }

  /** No match was found. */
  endReady(): void {
    const own = this.getSelfUserInfo();
    if (own) own.prepare = false;
  }

  /** A membership may begin at the table. */
  renewVip(): void {
    const own = this.getSelfUserInfo();
    if (own) own.newVip = user.uvip;
  }

  /** By view seat: the web API replaced a name that may offend. */
  replaceName(seat: number, name: string, shown: string): void {
    this.safeName.set(seat, { pre: name, now: shown });
  }

  // Dealing, and the player's turn

  /** 1 under way, 2 done. */
  setDealing(state: number): void {
    this.postState = state;
  }

  /** The cards lie in the hand: nothing flies any more. */
  endDealing(): void {
    this.isOverPostPoker = true;
  }

  /** True once in a hand, when the player has become the landlord. */
  takeBottomCards(): boolean {
    const isDue = this.landLordIndex === 0 && TabelState.getMainStatus() >= GameState.ShowBottomPoker;
    if (!isDue || this.isInsertPoker) return false;
    this.isInsertPoker = true;
    return true;
  }

  /** The player sees the bottom cards before the bidding ends. */
  lookFirst(): void {
    this.firstlook = true;
  }

  /** True once in a hand, when the player does. */
  takeLookTip(): boolean {
    if (!this.firstlook || this.firstLookTipsShow) return false;
    this.firstLookTipsShow = true;
    return true;
  }

  /** What opening the hand multiplies by. */
  get openDealMultiple(): number {
    return this.haveCardMul ? this.cardMulitple : OPEN_MULTIPLE;
  }

  emptyHand(): void {
    const hand = this.getSelfSeat()?.handPoker;
    if (hand) hand.poker = [];
  }

  readSecondWay(): void {
    this.isSelectType = true;
  }

  /** Whoever can only pass is not hurried. */
  setCountdownAudio(kind: number): void {
    this.countdownAudio = kind;
  }

  // After the hand

  /** True once: what ran out during the hand is offered anew. */
  takeInvalidProp(): boolean {
    const isOut = Boolean(this.resultInfo.invalidPropType);
    this.resultInfo.invalidPropType = undefined;
    return isOut;
  }

  /** The free draw of the result, when it is its turn. */
  presentDraw(): RewardOffer | null {
    const prize = this.Luckybox.endGameReward[0]!;
    const isDue = this.isOldShow === 2 && this.resultIsShowLuckybox && this.gamePattern === GamePattern.CLASSIC;
    if (!isDue || prize.type === 0) return null;
    this.resultInfo.propType = HandOffer.Draw;
    return prize;
  }

  /** A card has saved the streak. */
  keepStreak(connWin: number): void {
    Object.assign(this.resultInfo, { isKeepWin: true, connWin });
    this.KeepWinCount--;
  }

  /** The player asks for another table out of a running hand. */
  awaitNext(isWaiting: boolean): void {
    this.isNextGame = isWaiting ? 1 : 0;
  }

  noteMatching(isAsking: boolean): void {
    this.isNextMatching = isAsking;
  }

  /** The next match begins with shuffled cards. */
  shuffleNext(isWanted: boolean): void {
    this.fleshPoker = isWanted;
  }

  /** The last hand of friends makes room for the next one. False: it has already. */
  leaveFriendHand(): boolean {
    const isLeft = this.isFriendRoomEnd;
    this.isFriendRoomEnd = false;
    return isLeft;
  }

  /** The next hand of friends begins a new series. */
  endSeries(): void {
    this.isStart = false;
    this.curPlayCount = 0;
    for (const { userInfo } of this.Seat) userInfo.score = 0;
  }

  /** The figure that cheers a friend on. */
  showCheer(figure: number, uid: number): void {
    const seat = this.Seat[this.getIndexByUid(uid)];
    if (!seat) return;
    seat.userInfo.cheer = figure;
    events.emit('FRIENDROOM_SHOW_CHEER', figure, uid);
  }

  // The replay of the last hand

  beginReplay(): void {
    this.isReplay = 1;
    this.isGlobalReplay = 1;
  }

  /** It starts from the deal. */
  restartReplay(): void {
    this.isReplaying = true;
    this.isOverReplay = false;
    this.isOverPostPoker = false;
  }

  /** Its last step is on the table. */
  reachReplayEnd(): void {
    this.isOverReplay = true;
    this.isReplay = 0;
  }

  endReplay(): void {
    this.isReplay = 0;
    this.isReplaying = false;
    this.isOverPostPoker = false;
    this.remeberinfo.isFrist = true;
    if (!this.isEndGame) this.isCanReplay = false;
  }

  // Turn and names

  /** Who plays after a seat, by default the last one; -1 in the blood mode when everybody is out. */
  getNextTurnIndex(after = this.lastTurnIndex): number {
    let seat = SeatMap.getNextSid(after);
    if (!this.cardGame.paysDuringHand) return seat;
    for (let looked = 0; looked < SeatMap.getCount(false); looked++, seat = SeatMap.getNextSid(seat)) {
      if (!this.Seat[seat]?.userInfo.finishIndex) return seat;
    }
    return -1;
  }

  /** The name to show. */
  getSafeName(name: string): string {
    if (!FILTERS_NAMES.includes(game.PFID)) return name;
    let shown = name;
    for (const { pre, now } of this.safeName.values()) if (shown === pre) shown = now;
    return shown;
  }

  /** Forgets the replaced names; the player's own only with the flag. */
  _resetSafeName(all: boolean): void {
    const count = this.safeName.size;
    for (let seat = all ? 0 : 1; seat < count; seat++) this.safeName.delete(seat);
  }

  // Props

  /** The first prop that the player has among these types. */
  checkPropIsHave(types: readonly number[]): { isHave: boolean; id: number } {
    const held = this.propInfoArr.find(({ type, count }) => count > 0 && types.includes(type));
    return { isHave: held !== undefined, id: held?.type ?? 0 };
  }

  addTemporayProp(kind: number): void {
    const known = this.temporayProp(kind);
    if (known) known.count++;
    else this.temporayPropData.push({ unReward: kind, count: 1 });
  }

  isHaveTemporayProp(kind: number): boolean {
    return (this.temporayProp(kind)?.count ?? 0) > 0;
  }

  _updateTemporayPropData(kind: number): void {
    const known = this.temporayProp(kind);
    if (known) known.count = Math.max(0, known.count - 1);
  }

  private temporayProp(kind: number): { unReward: number; count: number } | undefined {
    return this.temporayPropData.find(({ unReward }) => unReward === kind);
  }

  // Members who enter are announced

  setVipTipsData(tip: VipTip): void {
    if (this.isResume && this.compareState([GameState.StartGame], ['>='])) return;
    if (tip.vipLevel >= 1) this.vipTipsCache.push(tip);
  }

  /** The next one to announce; none while one is announced. */
  takeVipTip(): VipTip | undefined {
    const tip = this.vipTipsNextState ? undefined : this.vipTipsCache.pop();
    if (tip) this.vipTipsNextState = true;
    return tip;
  }

  endVipTip(): void {
    this.vipTipsNextState = false;
  }

  clearVipsTipsData({ uid }: { uid: number }): void {
    this.vipTipsCache = this.vipTipsCache.filter((tip) => tip.uid !== uid);
  }

  get KeepWinCount(): number {
    return this.keepWinCount;
  }

  set KeepWinCount(count: number) {
    this.keepWinCount = Math.max(0, count);
  }

  // Clearing

  /** These fields are as in a new model. */
  renew(fields: readonly TableField[]): void {
    const fresh = new RData();
    for (const field of fields) Object.assign(this, { [field]: fresh[field] });
  }

  /** The record of a running hand is to take the place of what is known. */
  clearForRecord(): void {
    clearing.clearForRecord(this);
  }

  /** The state of one hand. Every other clearing begins with it. */
  initCommon(): void {
    clearing.initCommon(this);
  }

  /** The player has left the card room. */
  clearAll(): void {
    clearing.clearAll(this);
  }

  /** For the hand after a new match. Without the flag the player's own record stays. */
  nextGameClear(renewAll = false): void {
    clearing.nextGameClear(this, renewAll);
  }

  /** The same players go on. */
  goOnGameClear(): void {
    clearing.goOnGameClear(this);
  }

  /** The player closed the result and stays alone at the table. */
  closeResultClear(): void {
    clearing.closeResultClear(this);
  }

  /** The next hand of a friend room. */
  roomFriendGoOnGameClear(): void {
    clearing.roomFriendGoOnGameClear(this);
  }

  /** @outside */
  clearAllSeat(): void {
    this.Seat = [];
  }

  /** @outside */
  resetOpenRoomData(): void {
    for (const key in this.readRoomObj) this.readRoomObj[key as keyof RoomRules] = 0;
  }

  // Leaving

  /** Asks the server to let the player go, and leaves. False: refused, or the room is not the present scene. */
  quitRoomFormQuitType(quitType: number): Promise<boolean | void> {
    return leaving.quitRoomFormQuitType(this, quitType);
  }

  /** Leaves the room scene for where `quitType` says. */
  quitRoom(): Promise<void> {
    return leaving.quitRoom(this);
  }

  /** The friends' room has closed, or goes on without the player. */
  leaveFriends(): Promise<void> {
    return leaving.leaveFriends(this);
  }

  toHall(): Promise<void> {
    return leaving.toHall(this);
  }

  /** Without a farm the way leads to the lobby. True once the player may go on there. */
  toManor(): Promise<boolean> {
    return leaving.toManor(this);
  }
}

/** For the parsers of pushes, the player's own play and the replay, which write it. Everybody else reads `rData`. */
export const model = new RData();
export const rData: ReadOnly<RData> = model;
keepTable(model);
events.on('FORGET_TABLE', model.clearAll, model);
apc.defineVar('rData', model);
