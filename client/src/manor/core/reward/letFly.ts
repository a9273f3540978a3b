import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { logger } from '#engine/log.ts';
import type { CoinType } from '../../../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../../../framework/view/flycoin/FlyCoinControl2.ts';

const log = logger('farm');

/** Lets currencies fly into the money bar. Errors are logged and don't reach the caller. */
export function letFly(amounts: ReadonlyMap<CoinType, number>, onLanded?: () => void): void {
  try {
    flyCoin2.batchShowManorFly([...amounts.keys()], true, null, [...amounts.values()], () => onLanded?.());
  } catch (error) {
    log.error('飘金币时发生错误：', error);
    forceUpdateMoney();
  }
}
