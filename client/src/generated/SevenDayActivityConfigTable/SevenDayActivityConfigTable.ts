import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { SevenDayActivityConfigType } from './SevenDayActivityConfigType.ts';

export class SevenDayActivityConfigTable extends JsonMapConfigTable<SevenDayActivityConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_sevenDayActivity, 'taskId');
  }
}

export const sevenDayActivityConfigTable = new SevenDayActivityConfigTable();
