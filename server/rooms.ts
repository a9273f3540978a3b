// The rooms that the lobby offers.
import { GamePattern } from '../client/protocol/cards.ts';
import type { MessageFields } from '../client/protocol/messages.ts';
import type { Happenings } from './happenings.ts';
import type { Player } from './player.ts';
import type { Money } from './purse.ts';

export interface Room {
  /** Pattern times 10 plus level, from 0. */
  gameType: number;
  /** Base score. */
  bet: number;
  /** Least and most money to enter; no limit above: 0. */
  min: number;
  max: number;
  /** What each player pays for a hand. */
  fee: number;
  /** The most that a hand wins or loses. */
  cap: number;
  baseMultiple: number;
  /** More title score, in percent. */
  percent: number;
  /** The room of the same level in the stamina challenge. */
  isChallenge?: boolean;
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
/** How many base scores a player needs to sit down, but for the first level. */
const STAKES = 100;
const FIRST_MIN = 1_000;
const CAP = 2_000;

const roomOf = (pattern: number, level: number): Room => {
  const bet = BETS[level]!;
  return {
    gameType: pattern * 10 + level,
    bet,
    min: level === 0 ? FIRST_MIN : bet * STAKES,
    max: level < BETS.length - 1 ? BETS[level + 1]! * STAKES * 10 : 0,
    fee: bet / 2,
    cap: bet * CAP,
    baseMultiple: pattern === GamePattern.blood ? 1 : 3,
    percent: level * 10,
  };
};

export const ROOMS: readonly Room[] = PATTERNS.flatMap((pattern) => BETS.map((_, level) => roomOf(pattern, level)));

/** The one room of the ranked games. The lobby has a button of its own for it. */
export const RANKED: Room = { ...roomOf(GamePattern.ranked, 1), min: FIRST_MIN, max: 0, percent: 0 };

export const patternOf = ({ gameType }: Room): number => Math.floor(gameType / 10);

/** The money that is played for. */
export const moneyOf = (room: Room): Money => (patternOf(room) === GamePattern.blood ? 'bloodCoins' : 'beans');

export const findRoom = (gameType: number): Room | undefined =>
  gameType === RANKED.gameType ? RANKED : ROOMS.find((room) => room.gameType === gameType);

/** Of the stamina challenge, which takes stamina in place of a fee. */
const CHALLENGES: readonly Room[] = ROOMS.filter((room) => patternOf(room) === GamePattern.classic).map((room) => ({
  ...room,
  fee: 0,
  isChallenge: true,
}));

export const findChallenge = (gameType: number): Room | undefined =>
  CHALLENGES.find((room) => room.gameType === gameType);

/** On the wire the levels of the challenge have numbers of their own. */
const CHALLENGE_SHIFT = 50;
export const numbered = ({ gameType, isChallenge }: Room): { gameType: number; isEyMode: number } =>
  isChallenge ? { gameType: gameType + CHALLENGE_SHIFT, isEyMode: 1 } : { gameType, isEyMode: 0 };

/** One lost hand should not end the evening in a room. */
const COMFORT = 2;

/** The dearest room of the pattern that the player's money allows with ease; the first one when it allows none. */
export function suitableRoom(player: Player, pattern: number): Room {
  const rooms = ROOMS.filter((room) => patternOf(room) === pattern);
  return rooms.findLast((room) => player.data('purse')[moneyOf(room)] >= room.min * COMFORT) ?? rooms[0]!;
}

/** Whether other rooms suit a player whose money has changed so. */
export const suitsOthers = ({ money, before, after }: Happenings['money']): boolean =>
  ROOMS.some((room) => moneyOf(room) === money && before >= room.min * COMFORT !== after >= room.min * COMFORT);

/** What the lobby's big button offers for each game. */
export const quickRooms = (player: Player): MessageFields<'common', 'S2C_QUICK_ALL_INFO'> => ({
  qAllInfo: PATTERNS.map((pattern) => {
    const { gameType, bet } = suitableRoom(player, pattern);
    return { gType: gameType, baseScore: bet };
  }),
});
