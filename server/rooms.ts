// The rooms that the lobby offers.
import { GamePattern } from '../client/protocol/cards.ts';

export interface Room {
  /** Pattern times 10 plus level, from 0. */
  gameType: number;
  /** Base score. */
  bet: number;
  /** Least and most money to enter; no limit above: 0. */
  min: number;
  max: number;
}

const BETS = [60, 200, 600, 2_000, 8_000, 30_000];
const PATTERNS = [
  GamePattern.classic,
  GamePattern.wild,
  GamePattern.blood,
  GamePattern.skyFloorWild,
  GamePattern.fourPlayers,
  GamePattern.continuousBomb,
];
/** How many base scores a player needs to sit down. */
const STAKES = 20;

export const ROOMS: readonly Room[] = PATTERNS.flatMap((pattern) =>
  BETS.map((bet, level) => ({
    gameType: pattern * 10 + level,
    bet,
    min: bet * STAKES,
    max: level < BETS.length - 1 ? BETS[level + 1]! * STAKES * 10 : 0,
  })),
);

/** The dearest room of each pattern that the money allows; the first one when it allows none. */
export const suitableRooms = (moneyFor: (room: Room) => number): Room[] =>
  PATTERNS.map((pattern) => {
    const rooms = ROOMS.filter((room) => Math.floor(room.gameType / 10) === pattern);
    return rooms.findLast((room) => moneyFor(room) >= room.min) ?? rooms[0]!;
  });
