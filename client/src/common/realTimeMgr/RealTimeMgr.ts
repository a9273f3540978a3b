import { hearServerTime, serverNow, serverSeconds } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { SingletonBase, SingletonLifeTag } from '../../framework/singleton/singleton-base.ts';

declare global {
  interface ApcMembers {
    RealTimeMgr: typeof RealTimeMgr;
  }
}

/** The game server's time in seconds. */
export class RealTimeMgr extends SingletonBase {
  override lifeTag = SingletonLifeTag.FOREVER;
  /** Last time from the server, in seconds. */
  serverTime = 0;

  static override get ins(): RealTimeMgr {
    return this.getIns();
  }

  /** By how many seconds the device's clock is behind. @outside */
  get offsetTime(): number {
    return Math.round((serverNow() - Date.now()) / 1000);
  }

  updateServerTime(seconds: number): void {
    this.serverTime = seconds;
    hearServerTime(seconds);
  }

  get clientTime(): number {
    return serverSeconds();
  }

  get clientTimeMs(): number {
    return serverNow();
  }
}

apc.defineVar('RealTimeMgr', RealTimeMgr);
