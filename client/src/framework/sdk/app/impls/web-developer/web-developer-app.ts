import { getUrlAllParam } from '#client/framework/shared/utils/page-address.ts';
import { PALApplication } from '../../app-base.ts';

/** Milliseconds. */
const SHORT = 15;
const LONG = 400;

/** A page in a browser. The launch query is in its address. */
export class PALApplication_WebDeveloper extends PALApplication {
  private screenLock: Promise<WakeLockSentinel | null> = Promise.resolve(null);

  override getLaunchOptionsSync(): object {
    return { query: getUrlAllParam() };
  }
  override getEnterOptionsSync(): object {
    return this.getLaunchOptionsSync();
  }
  /** Browsers release the wake lock when the page is hidden, so it is requested again when the page is shown. */
  override setKeepScreenOn(on: boolean): void {
    this.screenLock = this.screenLock.then(async (lock) => {
      if (on && lock && !lock.released) return lock;
      await lock?.release();
      return on ? ((await globalThis.navigator?.wakeLock?.request('screen').catch(() => null)) ?? null) : null;
    });
  }
  override vibrate(kind?: string): void {
    globalThis.navigator?.vibrate?.(kind === 'sort' ? SHORT : LONG);
  }
  override navigateToMiniProgram(): void {}
}
