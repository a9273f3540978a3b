import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { TaskActiveChestConfigType } from './TaskActiveChestConfigType.ts';

type Chests = readonly RowOf<TaskActiveChestConfigType>[];

export class TaskActiveChestConfigTable extends JsonMapConfigTable<TaskActiveChestConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_ActvityTaskConf, 'taskId');
  }

  /** Chests by group; null if there are none of this type. */
  getByType(taskType: number): ReadonlyMap<number, Chests> | null {
    const groups = new Map<number, Chests>();
    for (const chest of this.filter((row) => row.taskType === taskType))
      groups.set(chest.group, [...(groups.get(chest.group) ?? []), chest]);
    return groups.size > 0 ? groups : null;
  }

  /** Chests of a group. If there is no such group, those of the last one. @outside */
  getDayByType(taskType: number, group: number): Chests | null {
    const groups = this.getByType(taskType);
    return groups?.get(group) ?? [...(groups?.values() ?? [])].at(-1) ?? null;
  }
}

export const taskActiveChestConfigTable = new TaskActiveChestConfigTable();
