import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ManorPassTaskConfigType } from './ManorPassTaskConfigType.ts';

export interface PassTask {
  id: number;
  groupId: number;
  taskType: number;
  taskName: string;
  taskDesc: string;
  nowVal: number;
  checkVal: number;
  skipType: number;
  skip: number;
  manorLevel: number;
  /** 0: in progress, 1: done, 2: claimed, 3: claimed before the screen opened. */
  state: number;
  passPoint: number;
  nextTask: number;
  icon: number;
}

const recordOf = (row: RowOf<ManorPassTaskConfigType>): PassTask => ({
  id: row.taskId,
  groupId: row.grounpId,
  taskType: row.taskType,
  taskName: row.name,
  taskDesc: row.desc,
  nowVal: 0,
  checkVal: row.checkVal,
  skipType: row.skipType,
  skip: row.skip,
  manorLevel: row.manorLevel,
  state: 0,
  passPoint: row.passPoint,
  nextTask: row.nextTask,
  icon: row.icon,
});

export class ManorPassTaskConfigTable extends JsonMapConfigTable<ManorPassTaskConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_manorPassTask, 'id');
  }

  getAllTask(): PassTask[] {
    return [...this.datas.values()].map(recordOf);
  }

  /** @outside */
  getTaskDataFormTaskType(type: number): PassTask[] {
    return this.getAllTask().filter(({ taskType }) => taskType === type);
  }

  /** Tasks of a season, by type and id. */
  getAllTaskToMapKeyOfTaskId(season: number): Map<number, Map<number, PassTask>> {
    const all = this.getAllTask();
    const byType = new Map(all.map(({ taskType }) => [taskType, new Map<number, PassTask>()]));
    for (const task of all) if (task.groupId === season) byType.get(task.taskType)!.set(task.id, task);
    return byType;
  }
}

export const manorPassTaskConfigTable = new ManorPassTaskConfigTable();
