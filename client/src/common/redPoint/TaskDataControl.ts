import { apc } from '#client/framework/apc.ts';
import { react } from '#client/framework/reactive/react-index.ts';

declare global {
  interface ApcMembers {
    taskDataCrl: TaskDataControl;
  }
}

export class TaskDataControl {
  /** The red point of the daily tasks; `newCode` 1: some are finished. */
  @react taskTips = { code: 0, count: 0, newCode: 0 };
  /** 1: the tip about a task is up. */
  taskTipsShowState = 0;
  /** The task that the table tells of. */
  readonly roomTaskInfo = { taskId: 0, curCount: 0, totalCount: 0 };
  /** Hands towards a reward; `value` 0: it is reached, null: there is none. */
  readonly pCountInfo = { curCount: 0, tCount: 0, value: null as number | null };
  /** Shares of the day, done and needed. */
  readonly roomShareInfo = { cCount: 0, nCount: 3 };
}

export const taskDataCrl = new TaskDataControl();
apc.defineVar('taskDataCrl', taskDataCrl);
