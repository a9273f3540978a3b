// What the other screens know of the player's table. The card room keeps it, and knows more: `RData`.

import type { Asset, SpriteAtlas } from '#engine';
import { react, val } from '#client/framework/reactive/react-index.ts';
import { type CardGame, gameOf } from '#protocol/games.ts';
import { ItemID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { HandOffer } from '#protocol/numbers.ts';
import { newRoomChoices, newRoomOptions, newRoomRules, type RoomRules, VoteData } from './friendRoom.ts';
import { GameState } from './GameState.ts';
import { LuckBoxInfo } from './LuckBoxInfo.ts';
import { newPropShares, newProps } from './props.ts';
import { BankRuptInfo, BounsRewardInfo, RewardInfo } from './RewardInfo.ts';
import { TabelState } from './TabelState.ts';

declare global {
  interface HubEvents {
    /** The player has left the card room: its models forget the stay. */
    FORGET_TABLE: [];
    /** The beans of the last hand came back by a purchase, perhaps one of an earlier page: nothing offers them any more. */
    LOSS_RETURNED: [];
  }
}

export type Comparison = '<' | '<=' | '==' | '>' | '>=';

const COMPARE: Readonly<Record<string, (a: number, b: number) => boolean>> = {
  '<': (a, b) => a < b,
  '<=': (a, b) => a <= b,
  '==': (a, b) => a === b,
  '>': (a, b) => a > b,
  '>=': (a, b) => a >= b,
};

export class TableScore {
  baseScore = 0;
  baseMultiple = 0;
  /** The hand's multiple now, and the factor of the last change. */
  coef = 0;
  changeCoef = 0;
  /** Of a match. */
  matchName = '';

  getMutiple(): number {
    return Math.max(this.coef, this.baseMultiple);
  }

  reset(): void {
    this.coef = 0;
  }
}

/** What a player wears at the table; 0 the plain one. */
export class SkinInfo {
  uid = 0;
  borderId = 0;
  bubbleId = 0;
  clockId = 0;
  pokerFaceId = 0;
}

export class TableData {
  // Which game

  /** Pattern times 10 plus level; 100 a friend room, from 300 on a match. */
  gametype = -1;
  /** What the next quick start or stamina match asks for. */
  needGameType = 0;
  gamePattern = -1;
  /** The stamina challenge. */
  isEyMode = false;
  /** Reached by quick start. */
  isFastGame = false;
  /** 1: the next match is to be at another table. */
  isChangeRoom = 0;
  /** The room scene is open. */
  inRoom = false;
  /** Codes of the last entry, and of the last entry or leaving. */
  enterCode = 0;
  ErrCode = -1;

  // The hand and its result

  /** 1: the player stays for another hand. */
  isNextGame = 0;
  isEndGame = false;
  /** A request to leave is under way. */
  blcokEventQuitRoom = false;
  /** A result panel is on the screen. */
  endPanelIsShowing = false;
  isClickCloseResult = false;
  score = new TableScore();
  /** The reward button of the result, 1 to 5. */
  resultInfo = { propType: 0 };
  energyTitleInfo: Message<'energy', 'S2C_EY_ENDGAME_INFO'>['endTitleInfo'] | null = null;

  // Offers and aid

  reward = new RewardInfo();
  bounsReward = new BounsRewardInfo();
  @react Luckybox = new LuckBoxInfo();
  /** 1 date task, 4 lucky box, others a bonus. */
  endGameRewardType = 0;
  resultIsShowLuckybox = false;
  bankruptinfo = new BankRuptInfo();
  bankruptIsGet = false;
  safeBoxHaveMoneyNoStart = false;

  // Props and looks

  @react propInfo = newProps();
  roomBuyPropType = 0;
  roomPropShareInfo = newPropShares();
  skinInfo: SkinInfo[] = [];
  pokerAtlas: SpriteAtlas | undefined = undefined;

  // Friend rooms

  readRoomObj: RoomRules = newRoomRules();
  readLocalStorangeData = newRoomChoices();
  panelData = newRoomOptions();
  voteData = new VoteData();
  @val cheerData: Message<'common', 'S2C_QUERY_ROOM_ACTIVITY_INFO'> | null = null;

  // What a result offers: its button, the dialogs around it, and the free draw

  /** Taken, on the button or in a dialog: a look at the bottom cards takes its place. */
  takeOffer(): void {
    this.resultInfo.propType = HandOffer.BottomCards;
    this.endBonus();
  }

  /** Left in a dialog: the button offers it. */
  leaveOffer(kind: number): void {
    this.resultInfo.propType = kind;
  }

  /** No dialog offers it any more. */
  endBonus(): void {
    this.endGameRewardType = 0;
  }

  /** Another offer has been answered: the free draw may take its place, when there is one. */
  offerDraw(): void {
    this.resultIsShowLuckybox = true;
  }

  // What comes next

  /** The last hand is over, and the player still sits at the table. */
  get isBetweenHands(): boolean {
    return this.isEndGame || this.isClickCloseResult;
  }

  /** The game that the player looks at, or asks for. */
  choose(gameType: number): void {
    this.gametype = gameType;
  }

  /** The next match is to be at another table. */
  changeTable(): void {
    this.isChangeRoom = 1;
  }

  // Props

  /** Bought at the table, where the result counts them. */
  addStreakCards(goods: readonly { id: number; num: number }[]): void {
    for (const { id, num } of goods) if (id === ItemID.StreakCard) this.propInfo.keepWin.count += num;
  }

  /** What a share brings, for each kind of prop. */
  keepShares(shares: object): void {
    Object.assign(this.roomPropShareInfo, shares);
  }

  takeShare(kind: keyof typeof this.roomPropShareInfo): void {
    this.roomPropShareInfo[kind].status = 1;
  }

  // Questions

  /** What the present card game is like. */
  get cardGame(): CardGame {
    return gameOf(this.gamePattern);
  }

  getSkinInfoByUid(uid: number | null): SkinInfo | undefined {
    return this.skinInfo.find((info) => info.uid === uid);
  }

  /** The main state, on the left of each operator, compared with each value: all must hold. */
  compareState(values: readonly GameState[], operators: readonly Comparison[]): boolean {
    return values.every((value, i) => COMPARE[operators[i]!]?.(TabelState.getMainStatus(), value) ?? false);
  }

  isThisPattern(patterns: readonly number[]): boolean {
    return patterns.includes(this.gamePattern);
  }

  isNotPlayInGame(): boolean {
    return !this.compareState([GameState.StartGame, GameState.InGame], ['>=', '<=']);
  }

  /** What goes with a purchase made at the table. */
  getPayNeedInfo(): { gameType: number; bet: number; bankrupt: number } {
    if (!this.inRoom) return { gameType: 0, bet: 0, bankrupt: 0 };
    return {
      gameType: this.gametype,
      bet: this.score.baseScore,
      bankrupt: this.bankruptinfo.showBankrupt ? 1 : 0,
    };
  }
}

/** A model as its readers see it: they can't write its fields, at any depth, but call its methods. */
export type ReadOnly<T> = T extends (...args: infer A) => infer R
  ? (...args: A) => ReadOnly<R>
  : T extends Asset | Promise<unknown>
    ? T
    : T extends Map<infer K, infer V>
      ? ReadonlyMap<K, ReadOnly<V>>
      : { readonly [K in keyof T]: ReadOnly<T[K]> };

/** For what serves all screens, such as the senders of requests and the handlers of pushes. Screens read `table`. */
export let tableModel = new TableData();
/** At no table, until the card room is loaded. */
export let table: ReadOnly<TableData> = tableModel;

/** The card room brings its own. */
export const keepTable = (own: TableData): void => void (table = tableModel = own);
