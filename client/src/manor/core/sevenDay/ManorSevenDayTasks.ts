// The tasks of a new player's first seven days on the farm, as last sent by the server.

import { game } from '#client/core/data/GameData.ts';
import { HallPage, lobby } from '#client/core/data/lobby.ts';
import { react, shallow } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { sevenDayTaskConfigTable } from '../../../generated/SevenDayTaskConfigTable/SevenDayTaskConfigTable.ts';
import { SevenDayTaskConfigType } from '../../../generated/SevenDayTaskConfigTable/SevenDayTaskConfigType.ts';
import { claim, NO_REPLY, read, type Refusals } from '../../../net/ask.ts';
import { SkipID } from '../skip/SkipManager.ts';
import { ETaskState as ESevenDayState, ManorTaskTarget as SevenDayTaskTarget } from '../task/ManorTask.ts';
import { jumpTo, OUTSIDE } from '../task/taskJump.ts';

export { ESevenDayState, SevenDayTaskTarget };

type Family = 'manage_activity_cmd';
type Home = NonNullable<Message<Family, 'S2C_RET_7DAY_INFO'>['homeData']>;
type Entry = Home['taskList'][number];
type Reward = Message<Family, 'S2C_RET_FINSH_7DAY'>['reward'];

export enum ClaimKind {
  Task = 1,
  Chest = 2,
}

const NONE = -1;
const CLASSIC_HALL = 1;
const REFUSALS: Refusals = {
  [-1]: '配置丢失',
  1: '任务未开启',
  2: '任务条件不满足',
  3: '重复领取',
  4: '仓库上限',
};

export class ManorSevenDayTask extends SevenDayTaskConfigType {
  @react progress = 0;
  @react state: ESevenDayState = ESevenDayState.NORMAL;
  maxCount = 0;
}

export class ManorSevenDayTasks {
  /** End of the event, as Unix time in seconds. */
  actLeftTime = 0;
  @react openDay = 0;
  /** Activity points. */
  @react activeVal = 0;
  /** Ids of the claimed chests. */
  @shallow activeId: readonly number[] = [];
  readonly cfgTasks = new Map(
    [...sevenDayTaskConfigTable.datas.values()].map((row) => [row.taskId, new ManorSevenDayTask(row)]),
  );

  init(): void {}
  destroy(): void {}

  // ---- requests

  async commandTaskInfo(): Promise<Result> {
    const names = ['C2S_GET_7DAY_INFO', 'S2C_RET_7DAY_INFO'] as const;
    const reply = await read('manage_activity_cmd', names, {}, { 1: '活动过期' });
    if (!reply.ok) return reply;
    const { homeData } = reply.value;
    if (!homeData) return err(NO_REPLY);
    this.actLeftTime = Number(homeData.actLeftTime);
    this.openDay = homeData.openDay;
    this.activeVal = homeData.activeVal;
    this.activeId = homeData.activeId;
    this.refreshTaskList(homeData.taskList);
    return ok();
  }

  async commandReward(aType: ClaimKind, tid: number): Promise<Result<Reward>> {
    const names = ['C2S_GET_FINSH_7DAY', 'S2C_RET_FINSH_7DAY'] as const;
    const claimed = await claim('manage_activity_cmd', names, { aType, tid }, REFUSALS);
    if (!claimed.ok) return claimed;
    const { addActiveVal, reward } = claimed.value;
    if (aType === ClaimKind.Task) {
      const task = this.get(tid);
      if (task) task.state = ESevenDayState.DONE;
      this.activeVal += addActiveVal;
    } else this.activeId = [...this.activeId, tid];
    // The reward may count for another task, so load the tasks again.
    void this.commandTaskInfo();
    return ok(reward);
  }

  refreshTaskList(entries: readonly Entry[]): void {
    for (const entry of entries) this.refreshTaskInfo(entry);
  }

  refreshTaskInfo({ tid, state, nowVal }: Entry): void {
    const task = this.get(tid);
    if (!task) return;
    const progress = Number(nowVal);
    const isReady = state === (ESevenDayState.NORMAL as number) && progress >= task.checkVal;
    task.state = isReady ? ESevenDayState.GET : state;
    task.progress = progress;
    task.maxCount = task.checkVal;
  }

  // ---- tasks

  get(taskId: number): ManorSevenDayTask | undefined {
    return this.cfgTasks.get(taskId);
  }

  getTaskByDay(day: number): ManorSevenDayTask[] {
    return [...this.cfgTasks.values()].filter((task) => task.day === day);
  }

  /** The first open day with a reward to claim; -1 if there is none. */
  isGetReward(): number {
    const isWaiting = ({ day, state }: ManorSevenDayTask): boolean =>
      day <= this.openDay && state === ESevenDayState.GET;
    return [...this.cfgTasks.values()].find(isWaiting)?.day ?? NONE;
  }

  /** The day that the dialog shows first. */
  get SelectPageID(): number {
    return Math.max(1, this.isGetReward());
  }

  // ---- jumps

  async taskJump({ tId }: { tId: number }): Promise<Result> {
    const task = this.get(tId);
    if (!task) return err(`taskId异常:${tId}`);
    const { skipType, skipId, taskType } = task;
    return jumpTo({
      skipType,
      skip: skipType === (SevenDayTaskTarget.Poker as number) ? hallFor(skipId) : skipId,
      isOutside: taskType >= OUTSIDE || skipId === (SkipID.ManorRechargeView as number),
      isQuiet: true,
    });
  }
}

/** On the lobby's first page, a jump to a card game opens the classic rooms. */
function hallFor(page: number): number {
  const wanted = Math.max(0, page);
  const isThere = game.SCENE === Scene.Lobby && wanted === 0 && lobby.secondhallType === HallPage.First;
  return isThere ? CLASSIC_HALL : wanted;
}
