import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { SevenDayTaskConfigType } from './SevenDayTaskConfigType.ts';

export class SevenDayTaskConfigTable extends JsonMapConfigTable<SevenDayTaskConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_sevenDayTask, 'taskId');
  }
}

export const sevenDayTaskConfigTable = new SevenDayTaskConfigTable();
