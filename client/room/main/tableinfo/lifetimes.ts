// How long each field of the table's model lives. The clearing functions follow this list, and a missing field does not
// compile.

import type { RData } from './RData.ts';

type Equal<A, B> = (<T>() => T extends A ? 1 : 2) extends <T>() => T extends B ? 1 : 2 ? true : false;

/** Fields that hold state, without methods and constants. */
export type TableField = {
  [K in keyof RData]-?: RData[K] extends (...args: never[]) => unknown
    ? never
    : Equal<Pick<RData, K>, Readonly<Pick<RData, K>>> extends true
      ? never
      : K;
}[Exclude<keyof RData, 'KeepWinCount'>];

/**
 * - `hand`: until the next hand, or the record of a running hand, replaces it.
 * - `deal`: until the next hand. A record keeps it, since it was sent just before, or the player has seen it.
 * - `stay`: until the player leaves the card room. `clearing.ts` lists what another table changes.
 * - `always`: belongs to the player, to the page, or to a request that ends by itself.
 */
export type Lifetime = 'hand' | 'deal' | 'stay' | 'always';

const LIFETIMES: Readonly<Record<TableField, Lifetime>> = {
  // Turn, landlord and plays
  landLordIndex: 'hand',
  nowTurnId: 'hand',
  lastTurnIndex: 'hand',
  dzInfo: 'hand',
  lastPokerInfo: 'hand',
  SelfPokerSelect: 'hand',
  initative: 'hand',
  initativeTzz: 'hand',
  initiativeOutpoker: 'hand',
  initativeSound: 'hand',
  isSelectType: 'hand',
  isNeedOpenDeal: 'hand',
  isEndOut: 'hand',
  isNeedDelay: 'hand',
  countdownAudio: 'hand',

  // Cards and dealing
  bottomPokers: 'hand',
  wildInfo: 'hand',
  handisSort: 'hand',
  postState: 'hand',
  isOverPostPoker: 'hand',
  postAagin: 'hand',

  // The end of the hand, and what it offers
  isEndGame: 'hand',
  endPanelIsShow: 'hand',
  endPanelIsShowing: 'hand',
  isClickCloseResult: 'hand',
  resultDelayTime: 'hand',
  resultInfo: 'hand',
  resultScoreInfo: 'hand',
  titleDeltailInfo: 'hand',
  energyResultInfo: 'hand',
  propReward: 'hand',
  bounsReward: 'hand',
  endGameRewardType: 'hand',
  resultIsShowLuckybox: 'hand',
  resultPopIsShow: 'hand',
  isOldShow: 'hand',
  keepWinCount: 'hand',
  isGetRewardInPower: 'hand',

  // Flow and replay
  isRecover: 'hand',
  isCanQuit: 'hand',
  isCanChat: 'hand',
  quitType: 'hand',
  wantsToLeave: 'hand',
  isReplay: 'hand',
  isGlobalReplay: 'hand',
  isCanReplay: 'hand',
  isReplaying: 'hand',
  isOverReplay: 'hand',

  // Players, their titles and card skills
  ErrCode: 'deal',
  titleInfo: 'deal',
  changeScoreInfo: 'deal',
  cardSkillsMap: 'deal',
  cardPlatingArr: 'deal',
  cardMulitple: 'deal',
  haveCardMul: 'deal',
  cardAddMulitple: 'deal',
  multipleInfo: 'deal',
  vipTipsNextState: 'deal',

  // What the player has been shown
  isInsertPoker: 'deal',
  firstLookTipsShow: 'deal',

  // The table and the room
  gametype: 'stay',
  gamePattern: 'stay',
  inRoom: 'stay',
  isFastGame: 'stay',
  isChangeRoom: 'stay',
  isNextGame: 'stay',
  isResume: 'stay',
  isInMatch: 'stay',
  fleshPoker: 'stay',
  Seat: 'stay',
  safeName: 'stay',
  pokerAtlas: 'stay',
  vipTipsCache: 'stay',
  emoticonInfo: 'stay',
  chatinfo: 'stay',
  score: 'stay',
  roomMoney: 'stay',
  roomTopLimit: 'stay',
  vipEndTime: 'stay',
  tableTime: 'stay',
  remeberinfo: 'stay',
  firstlook: 'stay',
  roomBuyPropType: 'stay',
  reward: 'stay',
  titleReward: 'stay',
  Luckybox: 'stay',
  continueWin: 'stay',
  bankruptIsGet: 'stay',

  // Friend rooms
  ownerUid: 'stay',
  isStart: 'stay',
  curPlayCount: 'stay',
  gameSession: 'stay',
  isFriendRoomEnd: 'stay',
  readRoomObj: 'stay',
  voteData: 'stay',
  cheerData: 'stay',

  // The player
  /** Skins of other players are removed when they leave. */
  skinInfo: 'always',
  propInfo: 'always',
  propInfoArr: 'always',
  temporayPropData: 'always',
  lookCardCount: 'always',
  roomBuyPropArr: 'always',
  roomBuyPropData: 'always',
  roomPropShareInfo: 'always',
  packTipsShowState: 'always',
  redPacketData: 'always',
  titleSeasonEndTips: 'always',
  /** The lobby shows it as well. */
  energyTitleInfo: 'always',

  // Matches: a refusal is handled in the lobby as well
  needGameType: 'always',
  enterCode: 'always',
  isEyMode: 'always',
  bankruptinfo: 'always',
  safeBoxHaveMoneyNoStart: 'always',
  panelData: 'always',
  readLocalStorangeData: 'always',

  // The page
  screenType: 'always',
  isNextMatching: 'always',
  blcokEventQuitRoom: 'always',
};

const FIELDS = Object.keys(LIFETIMES) as TableField[];

export const fieldsThatLive = (...lifetimes: readonly Lifetime[]): TableField[] =>
  FIELDS.filter((field) => lifetimes.includes(LIFETIMES[field]));
