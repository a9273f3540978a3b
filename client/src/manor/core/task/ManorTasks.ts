// The farm's tasks: progress, rewards, and jumps to where they are done.

import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { react, shallow } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { XObject } from '#client/framework/x-object.ts';
import { claim, type Granted, type Refusals, request } from '#client/src/net/ask.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { onNewDay } from '../../../common/newDay.ts';
import { ChannelType } from '../../../framework/sdk/base/enums/type.ts';
import { taskConfigTable } from '../../../generated/TaskConfigTable/TaskConfigTable.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';
import { ActType, ETaskState, ManorTask, ManorTaskType } from './ManorTask.ts';
import { taskJump } from './taskJump.ts';

declare global {
  interface HubEvents {
    REFRESH_TASK_REDPOINT: [];
    UPDATE_TASK_LIST: [];
    /** A task outside the farm was completed. The lobby may now show the button of the farm. */
    TASKUPDATE_FRESH_UI: [];
  }
}

type Hall = Message<'manage_task_cmd', 'S2C_TASK_HALL_NEW'>;
export type TaskEntry = Hall['mTaskList'][number];
export type ChestEntry = Hall['cycleTaskList'][number];
type Rewards = Message<'manage_task_cmd', 'S2C_FINSH_TASK_NEW'>['rewards'];

/** Values of the column `environment` for tasks that show on the farm or elsewhere. */
const HERE = { farm: [2, 3], elsewhere: [1, 3] } as const;
/** The leaderboards may be open above the farm. */
const isOnFarm = (): boolean => game.SCENE === Scene.Farm || (game.SCENE === Scene.Rankings && Boolean(farm.scene));
export const FIRST_TASK = 133;
const SECOND_TASK = 134;
/** Error code: no room for the reward. */
export const NO_ROOM = 3;
const REFUSALS: Refusals = { 1: '已完成', 2: '不满足条件', [NO_ROOM]: '仓库容量不足' };
/** Icon of the flower items. */
const FLOWERS = 'icon_flower';

export const progressOf = ({ vals }: TaskEntry): number => Number(vals[0] ?? 0);
export const targetOf = ({ vals }: Pick<TaskEntry, 'vals'>): number => Number(vals[1] ?? 0);
const isReady = (entry: TaskEntry): boolean =>
  entry.state === (ETaskState.GET as number) && progressOf(entry) >= targetOf(entry);

export class ManorTasks extends XObject {
  readonly cfgTasks = new Map([...taskConfigTable.datas.values()].map((row) => [row.taskId, new ManorTask(row)]));
  /** All tasks, in the server's order. */
  @shallow taskAllInfo: ReadonlyMap<number, TaskEntry> = new Map();
  @shallow taskActInfo: readonly ChestEntry[] = [];
  /** Activity points of the day and of the week. */
  @shallow actVals: readonly number[] = [];
  /** The task whose conversation started last. */
  conversation = -1;
  /** True while the guide is open. */
  @react guideOPen = false;
  @react flowerRewardTips = { daily: false, week: false };

  init(): void {
    hearPushes(this, {
      manage_task_cmd: {
        S2C_PUSH_UPDATE_TASK: ({ actVals, tasks }) => {
          // Fewer points mean that a new day or week has begun, so the chests are new as well.
          if (actVals.some((points, i) => points < (this.actVals[i] ?? 0))) void this.commandTasks();
          this.refreshActVal(actVals);
          this.refreshTaskList(tasks);
          events.emit('REFRESH_TASK_REDPOINT');
        },
      },
    });
    // After a reconnect the login record contains progress that was missed, such as a hand that ended. On the farm, its own
    // record does this.
    this.retainer.on('S2C_USERINFO', ({ managInfo }) => {
      if (!farm.scene) this.refreshTaskAllInfo(managInfo?.manageTaskInfo);
    });
    // Loads the new lists, also if the connection was down at midnight.
    onNewDay(this, () => this.commandTasks());
  }

  // ---- server records

  async commandTasks(cType = 1): Promise<Result> {
    const reply = await request('manage_task_cmd', ['C2S_TASK_HALL_NEW', 'S2C_TASK_HALL_NEW'], { cType });
    if (!reply.ok) return reply;
    this.refreshTaskAllInfo(reply.value);
    return ok();
  }

  refreshTaskAllInfo(hall: Pick<Hall, 'actVals' | 'cycleTaskList' | 'mTaskList'> | null | undefined): void {
    if (!hall) return;
    this.refreshActVal(hall.actVals);
    if (hall.cycleTaskList.length > 0)
      this.taskActInfo = [...hall.cycleTaskList].sort((a, b) => targetOf(a) - targetOf(b));
    const isFurther = this.settleClaimed(hall.mTaskList);
    this.refreshTaskList(hall.mTaskList);
    events.emit('REFRESH_TASK_REDPOINT');
    if (isFurther && !isOnFarm()) events.emit('TASKUPDATE_FRESH_UI');
  }

  /** A main task that is missing from the list was claimed, and the reply was lost with the connection. */
  private settleClaimed(entries: readonly TaskEntry[]): boolean {
    if (entries.length === 0) return false;
    const open = new Set(entries.map(({ taskId }) => taskId));
    const isClaimed = ({ taskId, taskType }: TaskEntry): boolean =>
      taskType === (ManorTaskType.Main as number) && !open.has(taskId);
    const claimed = [...this.taskAllInfo.values()].filter(isClaimed);
    for (const { taskId, taskType } of claimed) this.settle(taskId, taskType);
    return claimed.length > 0;
  }

  private refreshActVal(points: readonly number[]): void {
    if (points.length > 0) this.actVals = points;
  }

  /** Updates the given tasks; others stay unchanged. */
  private refreshTaskList(entries: readonly TaskEntry[]): void {
    if (entries.length === 0) return;
    const all = new Map(this.taskAllInfo);
    for (const entry of entries) this.merge(all, entry);
    this.taskAllInfo = all;
    this.lookForFlowers();
  }

  private merge(all: Map<number, TaskEntry>, entry: TaskEntry): void {
    const isDone = entry.state === (ETaskState.NORMAL as number) && progressOf(entry) >= targetOf(entry);
    const current = isDone ? { ...entry, state: ETaskState.GET } : entry;
    this.refreshCfgTask(current);
    const known = all.get(entry.taskId);
    const { taskType, vals, state } = current;
    all.set(entry.taskId, known ? { ...known, taskType, vals, state } : current);
  }

  private refreshCfgTask(entry: TaskEntry): void {
    const task = this.get(entry.taskId);
    if (!task) return;
    // Tasks named by the server always show.
    if (entry.taskName) {
      const { taskName: name, taskDesc: desc, taskType } = entry;
      Object.assign(task, { name, desc, taskType, sortGroup: 1 });
    }
    task.progress = progressOf(entry);
    task.maxCount = targetOf(entry);
    task.state = entry.state;
    task.jumpInfo = entry.jumpInfo ?? '';
  }

  /** The karaoke host highlights tasks that give flowers. */
  private lookForFlowers(): void {
    if (game.PFID !== ChannelType.Ksong) return;
    const flowers = this.getAll().filter(({ state, row }) => {
      const hasFlowers = row.reward.some(([id]) => warehouseConfigTable.get(id)?.Icon === FLOWERS);
      return state === ETaskState.GET && hasFlowers;
    });
    const isWeekly = ({ taskType }: ManorTask): boolean => taskType === (ManorTaskType.Week as number);
    this.flowerRewardTips = { daily: flowers.some((task) => !isWeekly(task)), week: flowers.some(isWeekly) };
  }

  // ---- rewards

  async commandReward(taskId: number, taskType: number): Promise<Granted<Rewards>> {
    const names = ['C2S_FINSH_TASK_NEW', 'S2C_FINSH_TASK_NEW'] as const;
    const claimed = await claim('manage_task_cmd', names, { taskType, taskId }, REFUSALS);
    if (!claimed.ok) return claimed;
    const { actVals, newTask, rewards, taskType: type, taskId: id } = claimed.value;
    if (type === ActType.Day || type === ActType.Week) {
      const isIt = (chest: ChestEntry): boolean => chest.taskType === type && chest.taskId === id;
      this.taskActInfo = this.taskActInfo.map((chest) => (isIt(chest) ? { ...chest, state: ETaskState.DONE } : chest));
    } else this.settle(taskId, type);
    this.refreshActVal(actVals);
    this.refreshTaskList(newTask);
    events.emit('UPDATE_TASK_LIST');
    return ok(rewards);
  }

  /** A claimed main task is removed, so that the next one shows. Other tasks stay in the list. */
  private settle(taskId: number, type: number): void {
    const entry = this.taskAllInfo.get(taskId);
    if (!entry) return;
    const all = new Map(this.taskAllInfo);
    const done = { ...entry, state: ETaskState.DONE };
    this.refreshCfgTask(done);
    if (type === (ManorTaskType.Main as number)) all.delete(taskId);
    else all.set(taskId, done);
    this.taskAllInfo = all;
  }

  taskJump({ tId }: { tId: number }): Promise<Result> {
    const task = this.get(tId);
    return task ? taskJump(task) : Promise.resolve(err(`taskId异常:${tId}`));
  }

  /** Number of rewards to claim from tasks of these types and from these chests. */
  countReady(types?: readonly number[], chests: readonly (ActType | null)[] = [ActType.Day, ActType.Week]): number {
    const isWanted = ({ taskType }: TaskEntry): boolean => !types || types.includes(taskType);
    const tasks = [...this.taskAllInfo.values()].filter((entry) => isWanted(entry) && isReady(entry));
    const points = (chest: ChestEntry): number =>
      this.actVals[chest.taskType === (ActType.Week as number) ? 1 : 0] ?? 0;
    const isOpen = (chest: ChestEntry): boolean => chest.state === 0 && points(chest) >= targetOf(chest);
    return tasks.length + this.taskActInfo.filter((c) => chests.includes(c.taskType) && isOpen(c)).length;
  }

  // ---- lookup

  get(taskId: number): ManorTask | undefined {
    return this.cfgTasks.get(taskId);
  }
  getAll(): ManorTask[] {
    return [...this.cfgTasks.values()];
  }
  getByType(type: ManorTaskType): ManorTask[] {
    return this.getAll().filter(({ row }) => row.taskType === (type as number));
  }

  private known(fits: (entry: TaskEntry, task: ManorTask) => boolean): ManorTask[] {
    return [...this.taskAllInfo.values()].flatMap((entry) => {
      const task = this.get(entry.taskId);
      return task && fits(entry, task) ? [task] : [];
    });
  }

  /** Tasks for a page of the dialog. The daily page also has the branch tasks. */
  getTasksByType(type: ManorTaskType): ManorTask[] {
    const types: readonly number[] = type === ManorTaskType.Daily ? [ManorTaskType.Branch, type] : [type];
    return this.known(({ taskType }) => types.includes(taskType));
  }

  /** Tasks for the task bar, main task first. */
  screeningTaskForCondition(): ManorTask[] {
    const places: readonly number[] = isOnFarm() ? HERE.farm : HERE.elsewhere;
    const open = this.known(({ taskType, state }, { sortGroup, environment }) => {
      const isMain = taskType === (ManorTaskType.Main as number);
      const shows = (isMain || sortGroup > 0) && taskType !== (ManorTaskType.Branch as number);
      return shows && state !== (ETaskState.DONE as number) && places.includes(environment);
    });
    return open.sort((a, b) => a.taskType - b.taskType || a.sortGroup - b.sortGroup);
  }

  private isUnderWay(taskId: number): boolean {
    return this.screeningTaskForCondition().some((task) => task.taskId === taskId && task.state === ETaskState.NORMAL);
  }

  /** The first task is done outside the farm. The lobby hides the farm until it is claimed. */
  getFirstTaskState(): boolean {
    const isOutside = !isOnFarm();
    const isOpen = this.screeningTaskForCondition().some(({ taskId }) => taskId === FIRST_TASK);
    user.isCompeleteFirstTask = !(isOutside && isOpen);
    return isOutside && this.isUnderWay(FIRST_TASK);
  }
  getTwoTaskState(): boolean {
    return this.isUnderWay(SECOND_TASK);
  }
}
