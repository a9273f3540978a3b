import { GamePattern, patternOf } from '#protocol/cards.ts';

export const isRankGame = (pattern: number): boolean => pattern === GamePattern.RANK;
/** @outside */
export const isClassicGame = (pattern: number): boolean => pattern === GamePattern.CLASSIC;
export const isWildGame = (pattern: number): boolean => pattern === GamePattern.WILD;
/** @outside */
export const isBloodGame = (pattern: number): boolean => pattern === GamePattern.BLOOD;
export const isWildSkyfloorGame = (pattern: number): boolean => pattern === GamePattern.WILD_SKYFLOOR;
export const isFourGame = (pattern: number): boolean => pattern === GamePattern.FOUR;
export const isBreakThroughGame = (pattern: number): boolean => pattern === GamePattern.BREAK_THROUGH;
export const isContinueBombGame = (pattern: number): boolean => pattern === GamePattern.CONTINUE_BOMB;
export const isFriendGame = (pattern: number): boolean => pattern === GamePattern.FRIEND;
export const isMatchGame = (pattern: number): boolean => pattern === GamePattern.MATCH;

export const isIncludeThesePatterns = (pattern: number, patterns: readonly number[]): boolean =>
  patterns.includes(pattern);

/** @outside */
export const getPatternFormGameType = patternOf;
