import type { WebReply } from '#protocol/webApi.ts';
import { call } from './call.ts';

export const lobbyCalls = {
  /** Data of the lobby: money, red dots, season. */
  getHallInfo(): Promise<WebReply<'VizWx.init'>> {
    return call('VizWx.init', []);
  },

  /** Red dot of the welfare button. */
  hallWelfareState(): Promise<WebReply<'VizWx.hallWelfare'>> {
    return call('VizWx.hallWelfare', []);
  },

  /** A page of a leaderboard. 1: beans, 2: ranked grades, 3: titles. */
  wordRank(board: number, page: number, size: number): Promise<WebReply<'VizWx.wordRank'>> {
    return call('VizWx.wordRank', [board, page, size, board === 3 ? 1 : 0]);
  },
};
