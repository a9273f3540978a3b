import type { Label } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import { DAY_SECONDS, HOUR_SECONDS, MINUTE_SECONDS } from '#client/framework/shared/utils/times.ts';

declare global {
  interface ApcMembers {
    redDotCfg: RedDotCfg;
  }
}

const twoDigits = (count: number): string => String(Math.floor(count)).padStart(2, '0');
const dots = () => ({ count: 0, code: 0 });

/** Red dots and their counts in lobby, card room and result. */
class RedDotCfg {
  @react passTips: { type: number; count: number }[] = [];
  /** 3: tasks. */
  @react HallTaskTips = { 1: dots(), 2: dots(), 3: dots() };
  @react playerinfo = { playcount: 0, rTime: 0 };
  @react luckyContinuation = 0;
  @react skyWildPokerRedState = 0;
  @react isQuickWild = false;

  /** Shows days, or hours and minutes. */
  setTimeLabel(seconds: number, label: Label): void {
    if (seconds >= DAY_SECONDS) {
      label.string = `${Math.floor(seconds / DAY_SECONDS)}天`;
      return;
    }
    label.overflow = 'none';
    label.string = `${twoDigits(seconds / HOUR_SECONDS)}:${twoDigits((seconds % HOUR_SECONDS) / MINUTE_SECONDS)}`;
  }
}

export const redDotCfg = new RedDotCfg();
apc.defineVar('redDotCfg', redDotCfg);
