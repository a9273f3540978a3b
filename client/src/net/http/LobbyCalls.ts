import type { WebReply } from '#client/protocol/webApi.ts';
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
}
