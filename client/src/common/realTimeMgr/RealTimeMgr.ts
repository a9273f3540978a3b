import { hearServerTime, serverNow } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { SingletonBase, SingletonLifeTag } from '../../framework/singleton/singleton-base.ts';

declare global {
  interface ApcMembers {
    RealTimeMgr: typeof RealTimeMgr;
  }
}

/** The game server's clock, for callers who want seconds. */
export class RealTimeMgr extends SingletonBase {
  override lifeTag = SingletonLifeTag.FOREVER;
  /** Seconds, as the server told them last. */
  serverTime = 0;

  static override get ins(): RealTimeMgr {
    return this.getIns();
  }

  /** Seconds by which the device is behind. @outside */
  get offsetTime(): number {
    return Math.round((serverNow() - Date.now()) / 1000);
  }

  updateServerTime(seconds: number): void {
    this.serverTime = seconds;
    hearServerTime(seconds);
  }

  get clientTime(): number {
    return Math.floor(serverNow() / 1000);
  }

  get clientTimeMs(): number {
    return serverNow();
  }
}

apc.defineVar('RealTimeMgr', RealTimeMgr);
