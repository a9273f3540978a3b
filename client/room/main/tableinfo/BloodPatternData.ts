import { apc } from '#client/framework/apc.ts';
import { logger } from '#engine/log.ts';
import type { Message } from '#protocol/messages.ts';

const log = logger('table');

declare global {
  interface Doors {
    BloodPatternData?: typeof BloodPatternData;
  }
}

type Flow = Message<'xl', 'S2C_FLOWINGWATER'>;

const nobodyBankrupt = () => ({ uid: -1, sTime: -1, timeSummary: -1, isSelf: false });

/** State of the blood game beyond the seats. */
export const BloodPatternData = {
  /** The player's payments in this hand. */
  flowingWater: { detailsInfo: [], tScore: [], isSuspend: 0 } as Flow,
  /** True when the latest payment involved the player. */
  flowingWaterForSelf: false,
  /**
   * The bankrupt player who decides whether to go on, the seconds for that, and when they end, in milliseconds since 1970.
   */
  bankruptcy: nobodyBankrupt(),
  /** 1 while the hand waits for that decision. */
  suspendGame: 0,
  /** Number of players who have finished. */
  rank: 0,
  oneEndGame: null as Message<'xl', 'S2C_ONE_END_GAME'> | null,

  resetBankrutcy(): void {
    log.warn('重置破产数据');
    this.bankruptcy = nobodyBankrupt();
  },

  resetDetailsInfo(): void {
    this.flowingWater.detailsInfo = [];
  },

  resetAll(): void {
    this.flowingWater.tScore = [];
    this.flowingWater.isSuspend = 0;
    this.suspendGame = 0;
    this.flowingWaterForSelf = false;
    this.rank = 0;
    this.oneEndGame = null;
    this.resetBankrutcy();
  },
};

apc.defineVar('BloodPatternData', BloodPatternData);
