// The card room's model. One instance lives as long as the program: push handlers and parsers write it, views read it and
// call its methods. It is cleared, never replaced; `lifetimes.ts` lists when each field is cleared. Seats are view seats: 0
// the player, 1 who plays next; -1 is nobody.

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

/** Multiple of an open hand. */
export const OPEN_MULTIPLE = 4;

export class RData extends TableData {
  // Seats and players

  /** By view seat. */
  Seat: SeatInfo[] = [];
  titleInfo: TitleInfo[] = [];
  /** By view seat. `pre`: the player's name; `now`: the name to show instead. */
  safeName = new Map<number, { pre: string; now: string }>();
  /** Price of each prop to throw. */
  emoticonInfo = new Map<number, number>();
  /** By view seat: codes of the card skills used in this hand. */
  cardSkillsMap = new Map<number, number[]>();
  /** The card skills to show over the seats, in the order of their use. */
  cardPlatingArr: SkillShown[] = [];
  vipTipsCache: VipTip[] = [];
  vipTipsNextState = false;

  // Room, mode and rules

  /** Price of a hand, and the limit of a win or loss (0 for none). */
  roomMoney = 0;
  roomTopLimit = 0;
  /** Seconds since 1970. */
  vipEndTime = 0;
  /** The latest entry resumed a running hand. */
  isResume = false;
  /** True once a hand has started; in a friend room, once the series has. */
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
  /** The player's own play while it waits for the server's reply: flag, value and cards. */
  initative = false;
  initativeTzz: FeatureValue = -1;
  initiativeOutpoker: CardCode[] = [];
  /** True when the voice of that play has been heard. */
  initativeSound = false;
  /** The player chose the second reading of a play with wild cards. */
  isSelectType = false;
  /** 1 when the player leads and may still open the hand. */
  isNeedOpenDeal = 0;
  /** Multiple of an open hand, and whether a card skill sets it. */
  cardMulitple = 2;
  haveCardMul = false;
  cardAddMulitple = 0;
  /** The last card of the hand has been played. */
  isEndOut = false;
  /** Blood game: only one seat is left. */
  isNeedDelay = false;

  // Cards and dealing

  bottomPokers: CardCode[] = [];
  /** The sky and the floor wild figure; 0 for none. */
  wildInfo = [0, 0];
  readonly pokerFacePos = POKER_FACES;
  /** Scale of the cards in the player's hand. */
  readonly scaleTarget = 1;
  handisSort = false;
  /** The deal: 0 not started, 1 running, 2 done. */
  postState = 0;
  isOverPostPoker = false;
  /** The bottom cards are in the landlord's hand. */
  isInsertPoker = false;
  /** Nobody has called, and the cards are dealt again. */
  postAagin = false;
  remeberinfo = new RemeberInfo();
  /** The player sees the bottom cards before the bidding ends. */
  firstlook = false;
  firstLookTipsShow = false;
  lookCardCount = 0;

  // Scores, multiples and times

  multipleInfo = new TableMultple();
  tableTime = new TableTime();
  /** 1: the clock warns at the end of the player's turn; 2: it stays silent. */
  countdownAudio = 1;
  /** Delay before the remaining cards show at the end of a hand, in milliseconds. */
  readonly endOutDelayTime = 600;

  // Props, offers and activities

  propInfoArr: Message<'common', 'S2C_PUSH_PROP_INFO'>['propInfo'] = [];
  /** Props that the room still sells today, and their offers. */
  roomBuyPropArr: number[] = [];
  @val roomBuyPropData: Message<'exchange', 'S2C_SHOW_EXCHANGE_INFO_NEW'>['rInfo'] = [];
  temporayPropData: { unReward: number; count: number }[] = [];
  packTipsShowState = 0;
  /** In seconds, except `getTime`: when the data arrived, in milliseconds since 1970. */
  redPacketData = { redpacket: 0, surplusTime: 0, totalTime: 0, isShow: 0, getTime: 0 };

  // Results and rewards

  override resultInfo = new ResInfo();
  resultScoreInfo = new ResultScoreInfo();
  titleDeltailInfo: TitleDeltailInfo = new TitleDeltailInfo();
  changeScoreInfo: ChangeScoreInfo = new ChangeScoreInfo();
  titleReward = new TitleRewardInRoom();
  /** Result of a hand of the stamina challenge. */
  energyResultInfo: Message<'energy', 'S2C_EY_ENDGAME_INFO'> | null = null;
  continueWin = new ContinueWinInfo();
  /** A prop that was won with a card skill. */
  propReward = { id: 0, cnt: 0 };
  /** 2: the lucky box takes the place of the reward button. */
  isOldShow = 1;
  /** Delay before the amounts of the hand show, in seconds. */
  resultDelayTime = 0;
  isGetRewardInPower = false;
  keepWinCount = 0;
  titleSeasonEndTips = 0;
  /** True when the offers of this hand have been made. */
  resultPopIsShow = false;

  // Flow of a hand

  /** A hand is being restored. */
  isRecover = false;
  isFriendRoomEnd = false;
  /** The end of the hand has arrived. Further pushes about it are ignored. */
  endPanelIsShow = false;
  isCanQuit = true;
  isCanChat = true;
  isInMatch = false;
  isNextMatching = false;
  /** The cards are shuffled before the next match. */
  fleshPoker = false;
  /** Where leaving leads: 0 to the lobby; with 1 and 2 no scene opens. */
  quitType = 0;
  /** The player has asked to leave. A lost connection may have kept the reply away. */
  wantsToLeave = false;
  chatinfo = new ChatInfo();

  // Replay

  /** 1 while the table shows a replay. Pushes still reach the model, but most events are held back. */
  isReplay = 0;
  /** 1: replay of a whole hand; 0: of the part that was missed while offline. */
  isGlobalReplay = 0;
  isCanReplay = false;
  isReplaying = false;
  isOverReplay = false;

  // Screen: type 1 is 16:9, 2 is 18:9, 3 a pad. Then the offsets on wide screens.

  screenType = 0;
  readonly roomBothSidesAdapta = 60;
  readonly roomBothHighAdapta = 25;
  readonly roomHorzitalAdaptaNew = 40;

  // Seats and players

  /** Creates as many seats as the game has, and keeps those that exist. */
  createSeatInfo(): void {
    const seats = Array.from({ length: SeatMap.getSeatLength(this.gamePattern) });
    this.Seat = seats.map((_, seat) => this.Seat[seat] ?? new SeatInfo());
  }

  /** Empties the seats of all other players. */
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

  /** Returns -1 when the player has no seat. */
  getIndexByUid(uid: number | null): number {
    return uid ? this.Seat.findIndex(({ userInfo }) => userInfo.uid === uid) : -1;
  }

  getTitleInfoByUid(uid: number): TitleInfo | undefined {
    return this.titleInfo.find((info) => info.uid === uid);
  }

  /** Blood game: the seats whose players are missing in `players`. */
  getLackUserinfoIndex(players: readonly { uid: number }[]): number[] {
    if (!this.cardGame.paysDuringHand) return [];
    return [...this.Seat.keys()].filter((seat) => !players.some(({ uid }) => uid === this.Seat[seat]!.userInfo.uid));
  }

  /** True when this seat has no cards left. */
  personFinish(seat: number): boolean {
    const info = this.Seat[seat];
    return info !== undefined && info.handPoker.total <= 0;
  }

  /** Friends in the room. Bots don't count, since they make room for friends. */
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

  /** Whether the friend room has this rule switched on. */
  isNeedShieldType(ban: keyof RoomRules): boolean {
    return this.gametype === FRIEND_ROOM && this.readRoomObj[ban] === 1;
  }

  /**
   * True when the landlord's multiple has reached the friend room's limit, or would with `times` as much. Then only the
   * peasants' shares of it can change.
   */
  isAtTop(times = 1): boolean {
    const { heightMultiple: top } = this.readRoomObj;
    const isLandlord = this.gametype === FRIEND_ROOM && this.landLordIndex === 0;
    return isLandlord && top > 0 && times * this.score.getMutiple() >= top;
  }

  /** This hand has ended a round of the stamina challenge. Its result may still offer a heart. */
  get isRoundOver(): boolean {
    const result = this.energyResultInfo;
    if (!result) return false;
    const [, total = 0, target = 0] = result.endScoreInfo;
    return result.isWin === 1 ? total >= target : result.eyInfo.leftEy === 0;
  }

  /** Only the first open hand raises the multiple. */
  get isAnyOpen(): boolean {
    return this.Seat.some(({ handPoker }) => handPoker.isOpenDeal);
  }

  // Changes that views report

  /** The player has entered the room. */
  enterRoom(): void {
    this.inRoom = true;
    this.isFastGame = this.blcokEventQuitRoom = false;
  }

  fitScreen(screenType: number): void {
    this.screenType = screenType;
  }

  /** A result panel opens or closes. */
  showEndPanel(isShown: boolean): void {
    this.endPanelIsShowing = isShown;
    if (isShown) this.isCanQuit = true;
  }

  /** Each hand makes its offers around the result only once. */
  noteOffers(isMade: boolean): void {
    this.resultPopIsShow = isMade;
  }

  /** Kind of prop that the shop at the table has to show. */
  wantProp(kind: number): void {
    this.roomBuyPropType = kind;
  }

  notePackSeen(): void {
    this.packTipsShowState = 1;
  }

  noteAidSeen(): void {
    this.bankruptIsGet = false;
  }

  /** After a message, the chat is closed for a moment. */
  letChat(isAllowed: boolean): void {
    this.isCanChat = isAllowed;
  }

  /** Returns true only once, so that the end of the season is announced once. */
  takeSeasonEnd(): boolean {
    if (this.titleSeasonEndTips === 1 || user.seasonEnd !== 1) return false;
    this.titleSeasonEndTips = 1;
    return true;
  }

  /** No match was found, so the player is no longer ready. */
  endReady(): void {
    const own = this.getSelfUserInfo();
    if (own) own.prepare = false;
  }

  /** A membership can also begin at the table. */
  renewVip(): void {
    const own = this.getSelfUserInfo();
    if (own) own.newVip = user.uvip;
  }

  /** The web API has replaced a name that may offend. */
  replaceName(seat: number, name: string, shown: string): void {
    this.safeName.set(seat, { pre: name, now: shown });
  }

  // Dealing, and the player's turn

  /** `state`: 1 running, 2 done. */
  setDealing(state: number): void {
    this.postState = state;
  }

  /** All cards are in the hand, and none is moving any more. */
  endDealing(): void {
    this.isOverPostPoker = true;
  }

  /** Returns true once in a hand, when the player has become the landlord. */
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

  /** Returns true once in a hand, when the player sees the bottom cards early. */
  takeLookTip(): boolean {
    if (!this.firstlook || this.firstLookTipsShow) return false;
    this.firstLookTipsShow = true;
    return true;
  }

  /** Multiple of an open hand. */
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

  /** A player who can only pass hears no warning. */
  setCountdownAudio(kind: number): void {
    this.countdownAudio = kind;
  }

  // After the hand

  /** Returns true once when a prop ran out during the hand, so that it is offered again. */
  takeInvalidProp(): boolean {
    const isOut = Boolean(this.resultInfo.invalidPropType);
    this.resultInfo.invalidPropType = undefined;
    return isOut;
  }

  /** Prize of the result's free draw, when the draw should show. */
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

  /** The player asks for another table during a running hand. */
  awaitNext(isWaiting: boolean): void {
    this.isNextGame = isWaiting ? 1 : 0;
  }

  noteMatching(isAsking: boolean): void {
    this.isNextMatching = isAsking;
  }

  /** The cards are shuffled before the next match. */
  shuffleNext(isWanted: boolean): void {
    this.fleshPoker = isWanted;
  }

  /** Leaves the last hand of the friends. Returns false if the player had already left it. */
  leaveFriendHand(): boolean {
    const isLeft = this.isFriendRoomEnd;
    this.isFriendRoomEnd = false;
    return isLeft;
  }

  /** The next hand of the friends begins a new series. */
  endSeries(): void {
    this.isStart = false;
    this.curPlayCount = 0;
    for (const { userInfo } of this.Seat) userInfo.score = 0;
  }

  /** Shows the figure that cheers a friend on. */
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

  /** Starts the replay from the deal. */
  restartReplay(): void {
    this.isReplaying = true;
    this.isOverReplay = false;
    this.isOverPostPoker = false;
  }

  /** The replay has shown its last step. */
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

  /**
   * Returns the seat that plays after a given one, by default after the last; -1 in the blood game when all have finished.
   */
  getNextTurnIndex(after = this.lastTurnIndex): number {
    let seat = SeatMap.getNextSid(after);
    if (!this.cardGame.paysDuringHand) return seat;
    for (let looked = 0; looked < SeatMap.getCount(false); looked++, seat = SeatMap.getNextSid(seat)) {
      if (!this.Seat[seat]?.userInfo.finishIndex) return seat;
    }
    return -1;
  }

  /** Returns the name to show. */
  getSafeName(name: string): string {
    if (!FILTERS_NAMES.includes(game.PFID)) return name;
    let shown = name;
    for (const { pre, now } of this.safeName.values()) if (shown === pre) shown = now;
    return shown;
  }

  /** Forgets the replaced names. The player's own is kept unless `all` is set. */
  _resetSafeName(all: boolean): void {
    const count = this.safeName.size;
    for (let seat = all ? 0 : 1; seat < count; seat++) this.safeName.delete(seat);
  }

  // Props

  /** Finds the first prop of these types that the player has. */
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

  // Announcements of members who enter

  setVipTipsData(tip: VipTip): void {
    if (this.isResume && this.compareState([GameState.StartGame], ['>='])) return;
    if (tip.vipLevel >= 1) this.vipTipsCache.push(tip);
  }

  /** Returns the next member to announce, or nothing while an announcement shows. */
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

  /** Resets these fields to the values of a new model. */
  renew(fields: readonly TableField[]): void {
    const fresh = new RData();
    for (const field of fields) Object.assign(this, { [field]: fresh[field] });
  }

  /** Clears what the record of a running hand replaces. */
  clearForRecord(): void {
    clearing.clearForRecord(this);
  }

  /** Clears the state of one hand. The clearings below begin with this. */
  initCommon(): void {
    clearing.initCommon(this);
  }

  /** Clears the model when the player has left the card room. */
  clearAll(): void {
    clearing.clearAll(this);
  }

  /** Clears the table for the hand after a new match. The player's own record stays unless `renewAll` is set. */
  nextGameClear(renewAll = false): void {
    clearing.nextGameClear(this, renewAll);
  }

  /** Clears the hand when the same players go on. */
  goOnGameClear(): void {
    clearing.goOnGameClear(this);
  }

  /** Clears the table when the player has closed the result and stays alone. */
  closeResultClear(): void {
    clearing.closeResultClear(this);
  }

  /** Clears the last hand of a friend room for the next one. */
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

  /** Asks the server to let the player go, and leaves. Returns false on a refusal, or when another scene is open by now. */
  quitRoomFormQuitType(quitType: number): Promise<boolean | void> {
    return leaving.quitRoomFormQuitType(this, quitType);
  }

  /** Leaves the table, and opens the lobby if `quitType` is 0. */
  quitRoom(): Promise<void> {
    return leaving.quitRoom(this);
  }

  /** The friend room has closed, or goes on without the player. */
  leaveFriends(): Promise<void> {
    return leaving.leaveFriends(this);
  }

  toHall(): Promise<void> {
    return leaving.toHall(this);
  }

  /** Leads to the farm, or to the lobby without a farm. Resolves to true when the player can go on there. */
  toManor(): Promise<boolean> {
    return leaving.toManor(this);
  }
}

/** The writable model: only for the parsers of pushes, the player's own plays and the replay. All others read `rData`. */
export const model = new RData();
export const rData: ReadOnly<RData> = model;
keepTable(model);
events.on('FORGET_TABLE', model.clearAll, model);
apc.defineVar('rData', model);
