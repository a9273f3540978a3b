import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { TaskConfigType } from './TaskConfigType.ts';

export class TaskConfigTable extends JsonMapConfigTable<TaskConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_task, 'taskId');
  }
}

export const taskConfigTable = new TaskConfigTable();
