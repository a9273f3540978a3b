import { apc } from '#client/framework/apc.ts';
import { react } from '#client/framework/reactive/react-index.ts';

declare global {
  interface ApcMembers {
    taskDataCrl: TaskDataControl;
  }
}

export class TaskDataControl {
  /** Red dot of the daily tasks. `newCode` is 1 if a task is finished. */
  @react taskTips = { code: 0, count: 0, newCode: 0 };
  /** 1: the hint about a task is shown. */
  taskTipsShowState = 0;
  /** The task that is shown at the table. */
  readonly roomTaskInfo = { taskId: 0, curCount: 0, totalCount: 0 };
  /** Hands played towards a reward. `value` is 0 when it is reached, null if there is none. */
  readonly pCountInfo = { curCount: 0, tCount: 0, value: null as number | null };
  /** Shares of the day: done and required. */
  readonly roomShareInfo = { cCount: 0, nCount: 3 };
}

export const taskDataCrl = new TaskDataControl();
apc.defineVar('taskDataCrl', taskDataCrl);
