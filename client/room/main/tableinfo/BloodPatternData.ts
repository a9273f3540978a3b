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

/** What the blood mode knows beyond the seats. */
export const BloodPatternData = {
  /** The player's gains and losses of the hand. */
  flowingWater: { detailsInfo: [], tScore: [], isSuspend: 0 } as Flow,
  /** The latest payment was the player's. */
  flowingWaterForSelf: false,
  /** Who decides on a bankruptcy, for how many seconds, and until when, in milliseconds since 1970. */
  bankruptcy: nobodyBankrupt(),
  /** 1 while the hand waits for that. */
  suspendGame: 0,
  /** Players who are out. */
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
