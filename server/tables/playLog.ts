// A player's game history: the last games one by one, and the wins of each recent day.

import { GamePattern, patternOf } from '#protocol/cards.ts';
import { dayOf } from '../clock.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';

interface Game {
  /** Seconds since 1970. */
  playTime: number;
  gameType: number;
  coin: number;
  isDz: number;
  finishIndex: number;
  /** Friend rooms only: 1 if the cards were shuffled. */
  shuffle?: number;
}

declare global {
  interface AccountSections {
    playLog: { days: { day: number; pattern: number; shuffle?: number; total: number; wins: number }[]; games: Game[] };
  }
}

const MAX_GAMES = 50;
const DAYS = 7;
const FRIEND_ROOMS = 1;
/** Games with and without shuffled cards. */
const ANY = 2;

/** Adds a hand to the history. Ranked games have a ladder of their own. */
export function logGame(player: Player, game: Omit<Game, 'playTime'>, wins: boolean): void {
  const pattern = patternOf(game.gameType);
  if (pattern === GamePattern.RANK) return;
  const log = player.data('playLog');
  const now = player.server.clock.now();
  const today = dayOf(now);
  log.games = [{ ...game, playTime: Math.floor(now / 1000) }, ...log.games].slice(0, MAX_GAMES);
  log.days = log.days.filter(({ day }) => day > today - DAYS);
  const { shuffle } = game;
  let entry = log.days.find((one) => one.day === today && one.pattern === pattern && one.shuffle === shuffle);
  if (!entry)
    log.days.push((entry = { day: today, pattern, ...(shuffle !== undefined && { shuffle }), total: 0, wins: 0 }));
  entry.total++;
  if (wins) entry.wins++;
}

export const playLog: Module = (server) => {
  server.keep('playLog', () => ({ days: [], games: [] }));
  server.on('common', {
    C2S_GET_PLAYLOG(player, { roomType, gameType, shuffle: wanted }) {
      const { days, games } = player.data('playLog');
      const today = dayOf(server.clock.now());
      const isWanted = (pattern: number, shuffle?: number): boolean => {
        const isFriendRoom = pattern === GamePattern.FRIEND;
        if (roomType === FRIEND_ROOMS) return isFriendRoom && (wanted === shuffle || (wanted ?? ANY) === ANY);
        return !isFriendRoom && (gameType === 0 || pattern === patternOf(gameType));
      };
      const count = (from: number, to: number) => {
        const chosen = days.filter(
          ({ day, pattern, shuffle }) => day >= from && day <= to && isWanted(pattern, shuffle),
        );
        return {
          total: chosen.reduce((sum, { total }) => sum + total, 0),
          wincnt: chosen.reduce((sum, { wins }) => sum + wins, 0),
        };
      };
      return say('common', 'S2C_GET_PLAYLOG', {
        todayInfo: count(today, today),
        yesterdayInfo: count(today - 1, today - 1),
        threeDayInfo: count(today - 2, today - 2),
        sevenDayInfo: count(today - DAYS + 1, today),
        playInfo: games.filter((game) => isWanted(patternOf(game.gameType), game.shuffle)),
      });
    },
  });
};
