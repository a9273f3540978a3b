/**
 * One card: figure times 10 plus suit. Figures are 3 to 15 (14 the ace, 15 the two), suits 1 to 4; 160 is the little
 * joker, 170 the big one. A wild card that stands for figure F is F times 10 plus 5.
 */
export type CardCode = number;

/** What a play is worth: type times 1,000,000, count times 10,000, figure times 10, and a last digit; 0 is no play. */
export type FeatureValue = number;

/** The rule set of a room. */
export const GamePattern = {
  ranked: 0,
  classic: 1,
  wild: 2,
  blood: 3,
  skyFloorWild: 4,
  fourPlayers: 5,
  breakThrough: 6,
  continuousBomb: 7,
  friendRoom: 10,
  match: 30,
} as const;
export type GamePattern = (typeof GamePattern)[keyof typeof GamePattern];
