import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import { random } from '../../../framework/shared/utils/random.ts';
import type { LuckyHousePrizeConfigType } from './LuckyHousePrizeConfigType.ts';

export class LuckyHousePrizeConfigTable extends JsonMapConfigTable<LuckyHousePrizeConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_luckyHousePrize, 'prizeId');
  }

  /** A prize that isn't in the table gets a random weight. */
  getWeightFormId(itemId: number | string, count: number | string): number {
    const [row] = this.filter(({ groupId, prize }) => groupId === Number(itemId) && prize[0]?.[1] === Number(count));
    return row?.weight ?? random(10, 100);
  }
}

export const luckyHousePrizeConfigTable = new LuckyHousePrizeConfigTable();
