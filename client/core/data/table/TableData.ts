// The player's table as other screens see it. The card room extends it with `RData`.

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
    /** The player has left the card room. Its models are reset. */
    FORGET_TABLE: [];
    /**
     * A purchase has refunded the loss of the last hand, perhaps one made before a reload. The refund is no longer offered.
     */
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
  /** `coef`: the hand's current multiple. `changeCoef`: the factor of the last change. */
  coef = 0;
  changeCoef = 0;
  /** Name of the match. */
  matchName = '';

  getMutiple(): number {
    return Math.max(this.coef, this.baseMultiple);
  }

  reset(): void {
    this.coef = 0;
  }
}

/** Skins of a player at the table; 0 is the default. */
export class SkinInfo {
  uid = 0;
  borderId = 0;
  bubbleId = 0;
  clockId = 0;
  pokerFaceId = 0;
}

export class TableData {
  // Current game

  /** Pattern × 10 + level. 100: friend room; from 300: match. */
  gametype = -1;
  /** The game type for the next quick start or stamina match. */
  needGameType = 0;
  gamePattern = -1;
  /** Whether this is the stamina challenge. */
  isEyMode = false;
  /** Whether the player came by quick start. */
  isFastGame = false;
  /** 1: the next match should be at another table. */
  isChangeRoom = 0;
  /** Whether the card room is open. */
  inRoom = false;
  /** `enterCode`: result of the last attempt to enter. `ErrCode`: result of the last attempt to enter or leave. */
  enterCode = 0;
  ErrCode = -1;

  // Hand and result

  /** 1: the player stays for the next hand. */
  isNextGame = 0;
  isEndGame = false;
  /** A request to leave is under way. */
  blcokEventQuitRoom = false;
  /** Whether a result panel is open. */
  endPanelIsShowing = false;
  isClickCloseResult = false;
  score = new TableScore();
  /** Number of the reward button in the result, 1 to 5. */
  resultInfo = { propType: 0 };
  energyTitleInfo: Message<'energy', 'S2C_EY_ENDGAME_INFO'>['endTitleInfo'] | null = null;

  // Rewards and offers

  reward = new RewardInfo();
  bounsReward = new BounsRewardInfo();
  @react Luckybox = new LuckBoxInfo();
  /** 1: daily task. 4: lucky box. Others: bonus. */
  endGameRewardType = 0;
  resultIsShowLuckybox = false;
  bankruptinfo = new BankRuptInfo();
  bankruptIsGet = false;
  safeBoxHaveMoneyNoStart = false;

  // Props and skins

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

  // Offers of the result: its button, the dialogs and the free draw

  /** The offer was accepted. The button now offers a look at the bottom cards instead. */
  takeOffer(): void {
    this.resultInfo.propType = HandOffer.BottomCards;
    this.endBonus();
  }

  /** The dialog was closed without accepting. The button keeps the offer. */
  leaveOffer(kind: number): void {
    this.resultInfo.propType = kind;
  }

  /** No dialog shows the offer any more. */
  endBonus(): void {
    this.endGameRewardType = 0;
  }

  /** The other offer was answered, so the free draw may be shown if there is one. */
  offerDraw(): void {
    this.resultIsShowLuckybox = true;
  }

  // Next hand

  /** The last hand is over and the player is still at the table. */
  get isBetweenHands(): boolean {
    return this.isEndGame || this.isClickCloseResult;
  }

  /** Sets the game type that the player looks at or wants to play. */
  choose(gameType: number): void {
    this.gametype = gameType;
  }

  /** Requests another table for the next match. */
  changeTable(): void {
    this.isChangeRoom = 1;
  }

  // Props

  /** Adds streak cards bought at the table to those that the result shows. */
  addStreakCards(goods: readonly { id: number; num: number }[]): void {
    for (const { id, num } of goods) if (id === ItemID.StreakCard) this.propInfo.keepWin.count += num;
  }

  /** Stores the rewards for sharing, by kind of prop. */
  keepShares(shares: object): void {
    Object.assign(this.roomPropShareInfo, shares);
  }

  takeShare(kind: keyof typeof this.roomPropShareInfo): void {
    this.roomPropShareInfo[kind].status = 1;
  }

  // Queries

  /** The rules and texts of the current card game. */
  get cardGame(): CardGame {
    return gameOf(this.gamePattern);
  }

  getSkinInfoByUid(uid: number | null): SkinInfo | undefined {
    return this.skinInfo.find((info) => info.uid === uid);
  }

  /**
   * Compares the table's state with each value, using the operator at the same index (the state is on the left). All
   * comparisons must be true.
   */
  compareState(values: readonly GameState[], operators: readonly Comparison[]): boolean {
    return values.every((value, i) => COMPARE[operators[i]!]?.(TabelState.getMainStatus(), value) ?? false);
  }

  isThisPattern(patterns: readonly number[]): boolean {
    return patterns.includes(this.gamePattern);
  }

  isNotPlayInGame(): boolean {
    return !this.compareState([GameState.StartGame, GameState.InGame], ['>=', '<=']);
  }

  /** Information that is sent with a purchase made at the table. */
  getPayNeedInfo(): { gameType: number; bet: number; bankrupt: number } {
    if (!this.inRoom) return { gameType: 0, bet: 0, bankrupt: 0 };
    return {
      gameType: this.gametype,
      bet: this.score.baseScore,
      bankrupt: this.bankruptinfo.showBankrupt ? 1 : 0,
    };
  }
}

/** A model as its readers see it: they can call its methods but not write its fields, at any depth. */
export type ReadOnly<T> = T extends (...args: infer A) => infer R
  ? (...args: A) => ReadOnly<R>
  : T extends Asset | Promise<unknown>
    ? T
    : T extends Map<infer K, infer V>
      ? ReadonlyMap<K, ReadOnly<V>>
      : { readonly [K in keyof T]: ReadOnly<T[K]> };

/** The writable model, for senders of requests and handlers of pushes. Screens use the read-only `table`. */
export let tableModel = new TableData();
/** Shows no table until the card room is loaded. */
export let table: ReadOnly<TableData> = tableModel;

/** Replaces the model by the card room's own, which knows more. */
export const keepTable = (own: TableData): void => void (table = tableModel = own);
