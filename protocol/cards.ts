/**
 * One card: figure times 10 plus suit. Figures are 3 to 15 (14 the ace, 15 the two), suits 1 to 4; 160 is the little
 * joker, 170 the big one. A wild card that stands for figure F is F times 10 plus 5.
 */
export type CardCode = number;

/**
 * The value of a play, to compare it with others: type times 1,000,000, count times 10,000, figure times 10, and a last
 * digit; 0 is no play. Messages call it `tzz`.
 */
export type FeatureValue = number;

/** The card game of a room. */
export const GamePattern = {
  RANK: 0,
  CLASSIC: 1,
  WILD: 2,
  BLOOD: 3,
  WILD_SKYFLOOR: 4,
  FOUR: 5,
  BREAK_THROUGH: 6,
  CONTINUE_BOMB: 7,
  FRIEND: 10,
  MATCH: 30,
} as const;
export type GamePattern = (typeof GamePattern)[keyof typeof GamePattern];

/** A game type is the pattern times 10 plus the room's level; from 100 on only its leading digit counts. */
export function patternOf(gameType: number): number {
  if (gameType < 100) return Math.floor(gameType / 10);
  const unit = 10 ** (String(gameType).length - 1);
  return (Math.floor(gameType / unit) * unit) / 10;
}

/** The game types without levels. */
export const RANKED_MATCH = 1;
export const FRIEND_ROOM = 100;
