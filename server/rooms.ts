// The rooms that the lobby offers.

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
  /** Least and most money to enter; no limit above: 0. */
  min: number;
  max: number;
  /** What each player pays for a hand. */
  fee: number;
  /** The most that a hand wins or loses. */
  cap: number;
  baseMultiple: number;
  /** More title score, in percent. Only classic games bring any. */
  percent: number;
  /** The room of the same level in the stamina challenge. */
  isChallenge?: boolean;
}

/** Each is worth playing for with another purse. */
const BETS = [60, 300, 2_000, 10_000, 50_000, 250_000];
/** How many base scores a player needs to sit down, but for the first level. */
const STAKES = 100;
const FIRST_MIN = 1_000;
const CAP = 2_000;
/** The most money that each level lets in: neither the gifts of a few days nor a pack for who lacks beans close any. */
const MOST = [5_000_000, 10_000_000, 50_000_000, 200_000_000, 1_000_000_000, 0];

const roomOf = (pattern: number, level: number): Room => {
  const bet = BETS[level]!;
  return {
    gameType: pattern * 10 + level,
    bet,
    min: level === 0 ? FIRST_MIN : bet * STAKES,
    max: MOST[level]!,
    fee: bet / 2,
    cap: bet * CAP,
    baseMultiple: pattern === GamePattern.BLOOD ? 1 : 3,
    percent: pattern === GamePattern.CLASSIC ? level * 10 : 0,
  };
};

export const ROOMS: readonly Room[] = LOBBY_GAMES.flatMap((pattern) => BETS.map((_, level) => roomOf(pattern, level)));

/** The one room of the ranked games. The lobby has a button of its own for it. */
export const RANKED: Room = { ...roomOf(GamePattern.RANK, 1), min: FIRST_MIN, max: 0 };

/** The money that is played for. */
export const moneyOf = (room: Room): Money => gameOf(patternOf(room.gameType)).money;

export const findRoom = (gameType: number): Room | undefined =>
  gameType === RANKED.gameType ? RANKED : ROOMS.find((room) => room.gameType === gameType);

/** Of the stamina challenge, which takes stamina in place of a fee. */
const CHALLENGES: readonly Room[] = ROOMS.filter((room) => patternOf(room.gameType) === GamePattern.CLASSIC).map(
  (room) => ({
    ...room,
    fee: 0,
    isChallenge: true,
  }),
);

export const findChallenge = (gameType: number): Room | undefined =>
  CHALLENGES.find((room) => room.gameType === gameType);

/** On the wire the levels of the challenge have numbers of their own. */
const CHALLENGE_SHIFT = 50;
export const numbered = ({ gameType, isChallenge }: Room): { gameType: number; isEyMode: number } =>
  isChallenge ? { gameType: gameType + CHALLENGE_SHIFT, isEyMode: 1 } : { gameType, isEyMode: 0 };

/** In base scores: a lost hand should cost a small part of the money, not the evening. */
const COMFORT = 1_000;
const isComfortable = (room: Room, money: number): boolean => money >= room.bet * COMFORT;

/** How many hands lead to each level: gifts make a newcomer rich, but not a good player. */
const HANDS = [0, 0, 20, 50, 100, 200];
export const isPractised = (player: Player, room: Room): boolean =>
  player.data('career').games >= HANDS[room.gameType % 10]!;

/** So many hands show that somebody plays with an account. What a new one was given is not for another of its owner. */
export const PLAYED = 20;
export const isPlayed = (player: Player): boolean => player.data('career').games >= PLAYED;

/** Until then he meets others in the first room alone. */
export const mayMeetOthers = (player: Player, room: Room): boolean =>
  room.gameType % 10 === 0 || (isPlayed(player) && isPractised(player, room));

/** In base scores, the most that a hand with others moves until then. Blood games pay for each play by itself. */
const NEW_CAP = 100;
export const capFor = (players: readonly Player[], { gameType, cap, bet }: Room): number =>
  players.length < 2 || players.every(isPlayed) || patternOf(gameType) === GamePattern.BLOOD
    ? cap
    : Math.min(cap, NEW_CAP * bet);

/** Newcomers learn in the cheap rooms, whatever they own. */
export const isTooRich = (player: Player, room: Room): boolean =>
  room.max > 0 && player.data('career').games >= HANDS.at(-1)! && player.data('purse')[moneyOf(room)] > room.max;

/** The dearest room of the pattern that suits the player's money and practice; the first one when none does. */
export function suitableRoom(player: Player, pattern: number): Room {
  const rooms = ROOMS.filter((room) => patternOf(room.gameType) === pattern);
  const money = player.data('purse')[moneyOf(rooms[0]!)];
  return rooms.findLast((room) => isComfortable(room, money) && isPractised(player, room)) ?? rooms[0]!;
}

/**
 * The room for a player who can't stay in this one. Who has too much for it goes on in the next that takes him, not in the
 * dearest that he could pay for: he may have bought the beans a moment ago.
 */
export function roomInstead(player: Player, room: Room): Room {
  const pattern = patternOf(room.gameType);
  if (!isTooRich(player, room)) return suitableRoom(player, pattern);
  return ROOMS.find((other) => patternOf(other.gameType) === pattern && !isTooRich(player, other))!;
}

/** Whether other rooms suit a player whose money has changed so. */
export const suitsOthers = ({ money, before, after }: Happenings['money']): boolean =>
  ROOMS.some((room) => moneyOf(room) === money && isComfortable(room, before) !== isComfortable(room, after));

/** What the lobby's big button offers for each game. */
export const quickRooms = (player: Player): MessageFields<'common', 'S2C_QUICK_ALL_INFO'> => ({
  qAllInfo: LOBBY_GAMES.map((pattern) => {
    const { gameType, bet } = suitableRoom(player, pattern);
    return { gType: gameType, baseScore: bet };
  }),
});
