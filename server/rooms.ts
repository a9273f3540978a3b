// The rooms of the lobby: their stakes and limits, and which room suits which player.

import { GamePattern, patternOf } from '#protocol/cards.ts';
import { gameOf, LOBBY_GAMES } from '#protocol/games.ts';
import type { MessageFields } from '#protocol/messages.ts';
import type { Happenings } from './happenings.ts';
import type { Player } from './player.ts';
import type { Money } from './purse.ts';

export interface Room {
  /** Pattern times 10 plus level, from 0. */
  gameType: number;
  /** Base score. */
  bet: number;
  /** The money a player needs to enter, and may have at most; `max` 0: no limit. */
  min: number;
  max: number;
  /** What each player pays for a hand. */
  fee: number;
  /** The most that a hand wins or loses. */
  cap: number;
  baseMultiple: number;
  /** Extra title score, in percent. Only classic games give title score. */
  percent: number;
  /** A room of the stamina challenge. */
  isChallenge?: boolean;
}

/** Base score of each level. */
const BASE_SCORES = [60, 300, 2_000, 10_000, 50_000, 250_000];
/** Money needed to enter, in base scores. The first level needs less. */
const MIN_BASE_SCORES = 100;
const FIRST_MIN = 1_000;
const MAX_BASE_SCORES = 2_000;
/**
 * The most money allowed in each level; 0: no limit. Generous enough that a few days' gifts or a rescue pack close no level.
 */
const MAX_MONEY = [5_000_000, 10_000_000, 50_000_000, 200_000_000, 1_000_000_000, 0];

const roomOf = (pattern: number, level: number): Room => {
  const bet = BASE_SCORES[level]!;
  return {
    gameType: pattern * 10 + level,
    bet,
    min: level === 0 ? FIRST_MIN : bet * MIN_BASE_SCORES,
    max: MAX_MONEY[level]!,
    fee: bet / 2,
    cap: bet * MAX_BASE_SCORES,
    baseMultiple: pattern === GamePattern.BLOOD ? 1 : 3,
    percent: pattern === GamePattern.CLASSIC ? level * 10 : 0,
  };
};

export const ROOMS: readonly Room[] = LOBBY_GAMES.flatMap((pattern) =>
  BASE_SCORES.map((_, level) => roomOf(pattern, level)),
);

/** The only room of the ranked games. It has its own button in the lobby. */
export const RANKED: Room = { ...roomOf(GamePattern.RANK, 1), min: FIRST_MIN, max: 0 };

/** The currency at stake. */
export const moneyOf = (room: Room): Money => gameOf(patternOf(room.gameType)).money;

export const findRoom = (gameType: number): Room | undefined =>
  gameType === RANKED.gameType ? RANKED : ROOMS.find((room) => room.gameType === gameType);

/** The rooms of the stamina challenge, which cost stamina instead of a fee. */
const CHALLENGES: readonly Room[] = ROOMS.filter((room) => patternOf(room.gameType) === GamePattern.CLASSIC).map(
  (room) => ({
    ...room,
    fee: 0,
    isChallenge: true,
  }),
);

export const findChallenge = (gameType: number): Room | undefined =>
  CHALLENGES.find((room) => room.gameType === gameType);

/** Messages add this to a challenge room's number. */
const CHALLENGE_SHIFT = 50;
export const numbered = ({ gameType, isChallenge }: Room): { gameType: number; isEyMode: number } =>
  isChallenge ? { gameType: gameType + CHALLENGE_SHIFT, isEyMode: 1 } : { gameType, isEyMode: 0 };

/** In base scores: a room suits players with at least this much money, so that a lost hand costs only a small part of it. */
const COMFORTABLE_BASE_SCORES = 1_000;
const isComfortable = (room: Room, money: number): boolean => money >= room.bet * COMFORTABLE_BASE_SCORES;

/** Hands that a player must have played for each level. Gifts make new players rich, but not good. */
const HANDS_FOR_LEVEL = [0, 0, 20, 50, 100, 200];
export const isPractised = (player: Player, room: Room): boolean =>
  player.data('career').games >= HANDS_FOR_LEVEL[room.gameType % 10]!;

/**
 * Anti-cheat: after this many hands an account counts as really played. Before that, its gifts can't be lost to another
 * account of the same player.
 */
export const REALLY_PLAYED_HANDS = 20;
export const isPlayed = (player: Player): boolean => player.data('career').games >= REALLY_PLAYED_HANDS;

/** Until an account is really played, it meets other players only in the first level. */
export const mayMeetOthers = (player: Player, room: Room): boolean =>
  room.gameType % 10 === 0 || (isPlayed(player) && isPractised(player, room));

/**
 * Anti-cheat: what a hand with other players can move until then, in base scores. Blood games are exempt, as they pay for
 * each play.
 */
const NEW_PLAYER_CAP = 100;
export const capFor = (players: readonly Player[], { gameType, cap, bet }: Room): number =>
  players.length < 2 || players.every(isPlayed) || patternOf(gameType) === GamePattern.BLOOD
    ? cap
    : Math.min(cap, NEW_PLAYER_CAP * bet);

/** Only experienced players can be too rich for a room: new ones learn in the cheap rooms, whatever they own. */
export const isTooRich = (player: Player, room: Room): boolean =>
  room.max > 0 &&
  player.data('career').games >= HANDS_FOR_LEVEL.at(-1)! &&
  player.data('purse')[moneyOf(room)] > room.max;

/** The highest room of the game that suits the player's money and experience; the first one if none does. */
export function suitableRoom(player: Player, pattern: number): Room {
  const rooms = ROOMS.filter((room) => patternOf(room.gameType) === pattern);
  const money = player.data('purse')[moneyOf(rooms[0]!)];
  return rooms.findLast((room) => isComfortable(room, money) && isPractised(player, room)) ?? rooms[0]!;
}

/**
 * The room for a player who can't stay in this one. A player with too much money moves to the next level that allows it, not
 * to the highest affordable one: the beans may have just been bought.
 */
export function roomInstead(player: Player, room: Room): Room {
  const pattern = patternOf(room.gameType);
  if (!isTooRich(player, room)) return suitableRoom(player, pattern);
  return ROOMS.find((other) => patternOf(other.gameType) === pattern && !isTooRich(player, other))!;
}

/** Whether this change of money changes which rooms suit the player. */
export const suitsOthers = ({ money, before, after }: Happenings['money']): boolean =>
  ROOMS.some((room) => moneyOf(room) === money && isComfortable(room, before) !== isComfortable(room, after));

/** The room that the lobby's quick start button offers for each game. */
export const quickRooms = (player: Player): MessageFields<'common', 'S2C_QUICK_ALL_INFO'> => ({
  qAllInfo: LOBBY_GAMES.map((pattern) => {
    const { gameType, bet } = suitableRoom(player, pattern);
    return { gType: gameType, baseScore: bet };
  }),
});
