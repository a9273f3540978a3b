// Game types, rooms and title badges. A game type is the game's pattern × 10 + the level of the room.

import { tableModel } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { GamePattern, patternOf, RANKED_MATCH } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { LevelName, PowerGameName } from '../labels.ts';
import { ModData } from '../LobbyState.ts';

type Room = (typeof ModData.matchInfoObj)[number];
type QuickStart = Pick<(typeof user.quickInfo)[number], 'gType' | 'baseScore'>;

export const FIRST_CLASSIC = 10;

export function getRoomGameName(gameType: number, isEyMode = false): string {
  const pattern = patternOf(gameType);
  if (pattern === GamePattern.RANK) return gameOf(pattern).name;
  if (pattern === GamePattern.MATCH) return tableModel.score.matchName;
  const level = gameType % 10;
  if (pattern === GamePattern.CLASSIC && isEyMode) return PowerGameName[level] ?? '';
  const { name, quick } = gameOf(pattern);
  return quick !== undefined && LevelName[level] ? name + LevelName[level] : '';
}

/** The type that a quick-start request sends. */
export const selectquickType = (gameType: number): number => gameOf(patternOf(gameType)).quick ?? 0;

/** All open rooms of the same pattern, lowest first. */
export const getPatternAllInfo = (gameType: number): Room[] =>
  ModData.matchInfoObj
    .filter((room) => patternOf(room.gameType) === patternOf(gameType) && room.isOpen)
    .sort((a, b) => a.gameType - b.gameType);

/** Infinity if no room is open, so that no amount is enough. */
export const getPatternMinCoin = (gameType: number): number =>
  getPatternAllInfo(gameType)[0]?.min ?? Number.POSITIVE_INFINITY;

/** The ranked match isn't in the list. It has the same minimum as the first classic room. */
const roomOf = (gameType: number): Room | undefined => {
  const listed = gameType === RANKED_MATCH ? FIRST_CLASSIC : gameType;
  return ModData.matchInfoObj.find((room) => room.gameType === listed);
};

export const getGameMinCoin = (gameType: number): number => roomOf(gameType)?.min ?? 0;

export const getGameBaseScore = (gameType: number): number => roomOf(gameType)?.bet ?? 0;

export const getRankMin = (rooms: readonly Pick<Room, 'gameType' | 'min'>[], gameType: number): number =>
  Math.min(...rooms.filter((room) => room.gameType === gameType).map(({ min }) => min));

/** Quick start of the mode that is selected in the lobby. */
export const getNowPatternRightType = (): QuickStart =>
  user.quickInfo.find(({ gType }) => patternOf(gType) === ModData.nowSelectPattern) ?? {
    gType: FIRST_CLASSIC,
    baseScore: 3000,
  };

/** The classic room that fits the player's beans, whatever mode is selected. */
export const classicLevel = (): number =>
  user.quickInfo.find(({ gType }) => patternOf(gType) === patternOf(FIRST_CLASSIC))?.gType ?? FIRST_CLASSIC;

/** @outside */
export const selectGametype = (gameType?: number): number => gameType || getNowPatternRightType().gType;

/** The game type that the player is about to play. */
export function getGameType(): number {
  const { isFastGame, gametype } = tableModel;
  return isFastGame || gametype === -1 ? getNowPatternRightType().gType : gametype;
}

/** Creating a friend room is free if its first three options cost nothing. */
export function checkOpenRoomPay(): boolean {
  const prices = tableModel.panelData.pInfo.slice(0, 3);
  return prices.length === 3 && prices.every(({ money }) => money <= 0);
}

/** Counts a prop that the player has gained at the table. */
export function selectAddPropCount(subType: number, count: number): void {
  const { propInfo, isBetweenHands } = tableModel;
  if (subType === 1 && isBetweenHands) propInfo.count_cardRecord.count += count;
  if (subType === 5) propInfo.count_firstlook.count += count;
  if (subType === 6) propInfo.count_supermulitiple.count += count;
}

/** First title level and number of each badge background. */
const BACKGROUNDS = [
  [40, 0],
  [38, 8],
  [29, 7],
  [21, 6],
  [13, 4],
  [6, 1],
] as const;
const SMALL_NAMES = [1, 8, 9, 16, 22, 23, 24, 28, 29, 30, 31, 32, 33, 34, 35];
const SHIFTED_NAMES = [12, 17, 23];

export const matchTitleLevelBg = (level: number): number => BACKGROUNDS.find(([first]) => level >= first)?.[1] ?? 0;
export const getScaleByLevel = (level: number): number => (SMALL_NAMES.includes(level) ? 0.9 : 1);
export const getPosXByLevel = (level: number): number => (SHIFTED_NAMES.includes(level) ? 3 : 0);
/** @outside */
export const mathLevelBgIndexNew = (level: number): number =>
  Math.max(
    0,
    ModData.synLevelSection.findIndex(([first, last]) => first <= level && level <= last),
  );
