import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ManorLevelConfigType } from './ManorLevelConfigtype.ts';

export class ManorLevelConfigTable extends JsonMapConfigTable<ManorLevelConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_manorLevel, 'level');
  }

  getAllLevelInfos(): RowOf<ManorLevelConfigType>[] {
    return [...this.datas.values()];
  }

  getMaxLevel(): number {
    return Math.max(0, ...this.datas.keys());
  }

  getToltalExp(level: number): number {
    return this.get(level)?.totalExp ?? 0;
  }

  getFriendLimitInfos(): { level: number; num: number }[] {
    return this.getAllLevelInfos().map((row) => ({ level: row.level, num: row.friendLimit }));
  }
}

export const manorLevelConfigTable = new ManorLevelConfigTable();
