import type { WebReply } from '#protocol/webApi.ts';
import { ActivityCalls } from './ActivityCalls.ts';

export class LobbyCalls extends ActivityCalls {
  /** What the lobby shows: money, red points, season. */
  getHallInfo(): Promise<WebReply<'VizWx.init'>> {
    return this.call('VizWx.init', []);
  }

  /** The red point of the welfare entry. */
  hallWelfareState(): Promise<WebReply<'VizWx.hallWelfare'>> {
    return this.call('VizWx.hallWelfare', []);
  }

  /** A page of a leaderboard: 1 beans, 2 ranked grades, 3 titles. */
  wordRank(board: number, page: number, size: number): Promise<WebReply<'VizWx.wordRank'>> {
    return this.call('VizWx.wordRank', [board, page, size, board === 3 ? 1 : 0]);
  }
}
