import { GamePattern as Pattern } from '#client/protocol/cards.ts';

/** The rule set of a room, under the names that the card room uses. */
export const GamePattern = {
  RANK: Pattern.ranked,
  CLASSIC: Pattern.classic,
  WILD: Pattern.wild,
  BLOOD: Pattern.blood,
  WILD_SKYFLOOR: Pattern.skyFloorWild,
  FOUR: Pattern.fourPlayers,
  BREAK_THROUGH: Pattern.breakThrough,
  CONTINUE_BOMB: Pattern.continuousBomb,
  FRIEND: Pattern.friendRoom,
  MATCH: Pattern.match,
} as const;

export const isRankGame = (pattern: number): boolean => pattern === GamePattern.RANK;
/** For callers from outside. */
export const isClassicGame = (pattern: number): boolean => pattern === GamePattern.CLASSIC;
export const isWildGame = (pattern: number): boolean => pattern === GamePattern.WILD;
export const isBloodGame = (pattern: number): boolean => pattern === GamePattern.BLOOD;
export const isWildSkyfloorGame = (pattern: number): boolean => pattern === GamePattern.WILD_SKYFLOOR;
export const isFourGame = (pattern: number): boolean => pattern === GamePattern.FOUR;
export const isBreakThroughGame = (pattern: number): boolean => pattern === GamePattern.BREAK_THROUGH;
export const isContinueBombGame = (pattern: number): boolean => pattern === GamePattern.CONTINUE_BOMB;
export const isFriendGame = (pattern: number): boolean => pattern === GamePattern.FRIEND;
export const isMatchGame = (pattern: number): boolean => pattern === GamePattern.MATCH;

export const isIncludeThesePatterns = (pattern: number, patterns: readonly number[]): boolean =>
  patterns.includes(pattern);

/** A game type is the pattern times 10 plus the level; from 100 on only its leading digit counts. */
export function getPatternFormGameType(gameType: number): number {
  if (gameType < 100) return Math.floor(gameType / 10);
  const unit = 10 ** (String(gameType).length - 1);
  return (Math.floor(gameType / unit) * unit) / 10;
}
