import { apc } from '#client/framework/apc.ts';
import { SingletonBase, SingletonLifeTag } from '../../framework/singleton/singleton-base.ts';

declare global {
  interface ApcMembers {
    RealTimeMgr: typeof RealTimeMgr;
  }
}

const deviceSeconds = (): number => Math.floor(Date.now() / 1000);

/** The game server's clock. Until it was heard, the device's. */
export class RealTimeMgr extends SingletonBase {
  override lifeTag = SingletonLifeTag.FOREVER;
  /** Seconds. */
  serverTime = 0;
  offsetTime = 0;

  static override get ins(): RealTimeMgr {
    return this.getIns();
  }

  updateServerTime(seconds: number): void {
    this.serverTime = seconds;
    this.offsetTime = seconds - deviceSeconds();
  }

  get clientTime(): number {
    return deviceSeconds() + this.offsetTime;
  }

  get clientTimeMs(): number {
    return Date.now() + this.offsetTime * 1000;
  }
}

apc.defineVar('RealTimeMgr', RealTimeMgr);
