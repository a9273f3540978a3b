import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { RegisterConfigType } from './RegisterConfigType.ts';

export class RegisterConfigTable extends JsonMapConfigTable<RegisterConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_login_activity, 'id');
  }

  getSignDataByType(type: number): RowOf<RegisterConfigType>[] {
    return this.filter((row) => row.type === type);
  }

  /** @outside */
  getSignDataByTypeAndDay(type: number, day: number): RowOf<RegisterConfigType> | undefined {
    return this.getSignDataByType(type).find((row) => row.day === day);
  }
}

export const registerConfigTable = new RegisterConfigTable();
