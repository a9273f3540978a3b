import { apc } from '#client/framework/apc.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import type { TaskConfigType } from '../../../generated/TaskConfigTable/TaskConfigType.ts';

declare global {
  interface ApcMembers {
    ETaskState: typeof ETaskState;
    ManorTaskType: typeof ManorTaskType;
  }
}

export enum ETaskState {
  /** Complete, with a reward to claim. */
  GET = -1,
  NORMAL = 0,
  DONE = 1,
}
export enum ManorTaskType {
  All = 0,
  Main = 1,
  Branch = 2,
  Daily = 3,
  Week = 4,
}
/** Task types of the chests for activity points. */
export enum ActType {
  Once = 2,
  Day = 5,
  Week = 6,
}
/** Where a task's button leads. */
export enum ManorTaskTarget {
  Build = 1,
  BuildOperation = 2,
  Planting = 3,
  collect = 4,
  Feeding = 5,
  Production = 6,
  UI = 7,
  NoSkip = 8,
  Extend = 9,
  Poker = 10,
  OtherGame = 11,
  /** The host draws its own button over this one. */
  GameClub = 12,
}

/** A task: its table row and the server's progress. */
export class ManorTask {
  name: string;
  desc: string;
  taskType: number;
  sortGroup: number;
  @react progress = 0;
  @react state: ETaskState = ETaskState.NORMAL;
  maxCount = 0;
  jumpInfo = '';

  constructor(readonly row: RowOf<TaskConfigType>) {
    ({ name: this.name, desc: this.desc, taskType: this.taskType, sortGroup: this.sortGroup } = row);
  }

  get taskId(): number {
    return this.row.taskId;
  }
  get environment(): number {
    return this.row.environment;
  }
  get isReady(): boolean {
    return this.state === ETaskState.GET && this.progress >= this.maxCount;
  }
  /** Activity points that the task gives. */
  get points(): number {
    return Math.max(0, this.taskType === ManorTaskType.Daily ? this.row.activity : this.row.activityW);
  }
}

apc.defineVar('ETaskState', ETaskState);
apc.defineVar('ManorTaskType', ManorTaskType);
