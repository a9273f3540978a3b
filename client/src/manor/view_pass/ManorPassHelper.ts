// The farm pass: level and points, rewards of both tracks, tasks and red points. Replies update this model while the dialog
// is open. After a claim or a purchase, the new level and points stay pending until the dialog has animated them.

import type { Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { XObject } from '#client/framework/x-object.ts';
import { ask } from '#client/src/net/ask.ts';
import { logger } from '#engine/log.ts';
import type { Message } from '#protocol/messages.ts';
import { FeatureOpenID } from '../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import {
  manorPassRewardConfigTable,
  type PassLevel,
} from '../../generated/ManorPassRewardConfigTable/ManorPassRewardConfigTable.ts';
import {
  manorPassTaskConfigTable,
  type PassTask,
} from '../../generated/ManorPassTaskConfigTable/ManorPassTaskConfigTable.ts';
import { hearPushes } from '../../net/websocket/pushes/handlers.ts';
import { READ, mainSocket, CLAIM } from '../../net/websocket/TovrakSocketClient.ts';
import { manorPrivilegeHelper } from '../core/privilege/ManorPrivilegeHelper.ts';
import { SkipID } from '../core/skip/SkipManager.ts';
import { jumpTo } from '../core/task/taskJump.ts';

const log = logger('farm');

declare global {
  interface Doors {
    ManorPassHelper?: ManorPassHelper;
  }
  interface HubEvents {
    /** A level's reward was claimed. */
    MANOR_PASS_REWARD: [];
  }
}

type Reply<Name extends Answer> = Message<'manage_activity_cmd', Name>;
type Answer = 'S2C_RET_PASS_HOME_INFO' | 'S2C_RET_PASS_LV_REWARD' | 'S2C_FINSH_PASS_TASK' | 'S2C_BUY_PASS_EXP';
export type PassHome = Reply<'S2C_RET_PASS_HOME_INFO'>;
export type PassPrivilege = ReturnType<typeof manorPrivilegeHelper.getPrivilegeArrFromType>[number];

export enum Track {
  Normal = 1,
  Advanced = 2,
}
export enum RewardState {
  Closed,
  Ready,
  Claimed,
}
export enum TaskState {
  Open,
  Done,
  Claimed,
  ClaimedBefore,
}
export enum PassTaskType {
  Farm = 1,
  Cards = 2,
}

const PASS_PRIVILEGES = 2;
const OPEN = 1;
const FAMILY = 'manage_activity_cmd';
/** Replies with code 6 have the same content as those with code 0. */
const isSuccess = (code: number): boolean => code === 0 || code === 6;
const BUY_REFUSALS: Readonly<Record<number, string>> = {
  1: '等级已满',
  2: '资源不足',
  [-1]: '活动已结束',
  [-2]: '参数错误',
};
const RANK: Readonly<Record<number, number>> = { [TaskState.Done]: 0, [TaskState.Open]: 1 };
const rankOf = ({ state }: PassTask): number => RANK[state] ?? 2;
const { view } = R['manor-otherPre'].view_pass;

export class ManorPassHelper extends XObject {
  mainInfo: PassHome | null = null;
  readonly cfg_selectBtnTxt = ['奖励', '任务', '权益'] as const;
  readonly cfg_dyPageUrl: readonly AssetRoute<Prefab>[] = [
    view.rewardPageView.ManorPassRewardPage,
    view.taskPageView.ManorPassTaskPage,
    view.privilegePageView.ManorPrivilegePageView,
  ];
  readonly getRewardErrCode: Readonly<Record<number, string>> = {
    [-1]: '功能未开启',
    1: '等级参数错误',
    2: '配置缺失',
    3: '重复领取',
    4: '仓库负重上限',
  };
  readonly getTaskErrCode: Readonly<Record<number, string>> = {
    [-1]: '功能未开启',
    1: '参数错误',
    2: '配置丢失',
    3: '重复领取',
    4: '不满足任务目标值',
    5: '庄园等级不足',
  };
  levelMax = 30;
  nowLevel = 1;
  /** Reached, but not shown by the dialog yet. */
  tempLevel: number | null = null;
  @react pageRedPoint = { reward: 0, task: 0 };
  /** Number of the season, which selects the table rows. */
  cycle = 1;
  /** Unix time in seconds. */
  endTime = 0;
  /** Points within the level, and points needed for the next one. `tempNow` and `tempMax` are not shown yet. */
  nowExp = { now: 0, max: 0, tempNow: null as number | null, tempMax: null as number | null };
  /** Points per unit. Points are bought in units. */
  buyBaseExp = 0;
  baseConsume: readonly { id: number; cnt: number }[] = [];
  /** Duration of the progress bar's animation. */
  readonly getTaskRewardAniTime = 1;
  unLockType: number[] = [Track.Normal];
  rewardMap = new Map<number, PassLevel>();
  /** Table rows of claimed rewards, by track. */
  readonly rewardGotCache: Record<number, number[]> = { [Track.Normal]: [], [Track.Advanced]: [] };
  allTask = new Map<number, Map<number, PassTask>>();
  readonly dayTaskData: PassTask[] = [];
  readonly listTaskData: PassTask[] = [];
  readonly listTaskTitle = '每日斗地主任务';
  originData: PassPrivilege[] = [];
  /** In pairs, as the page shows them. */
  privilegeData: PassPrivilege[][] = [];
  unLockPids: number[] = [];
  private uid = user.uid;

  // ---- requests

  async getPassMainInfo(): Promise<PassHome | null> {
    const answer = [FAMILY, 'S2C_RET_PASS_HOME_INFO'] as const;
    const reply = await mainSocket.sendSync([FAMILY, 'C2S_GET_PASS_HOME_INFO'], {}, answer, READ);
    // Privileges apply even if the player never opens the dialog.
    if (reply?.data.homeInfo) this.unLockPids = [...reply.data.homeInfo.pids];
    return reply?.data ?? null;
  }

  async getPassRewardInfo(passLv: number, passType: number): Promise<Reply<'S2C_RET_PASS_LV_REWARD'> | null> {
    const answer = [FAMILY, 'S2C_RET_PASS_LV_REWARD'] as const;
    const asking = mainSocket.sendSync([FAMILY, 'C2S_GET_PASS_LV_REWARD'], { passLv, passType }, answer, CLAIM);
    return (await asking)?.data ?? null;
  }

  async getTaskReward(tids: readonly number[]): Promise<Reply<'S2C_FINSH_PASS_TASK'> | null> {
    const answer = [FAMILY, 'S2C_FINSH_PASS_TASK'] as const;
    const reply = await mainSocket.sendSync([FAMILY, 'C2S_FINSH_PASS_TASK'], { tids: [...tids] }, answer, CLAIM);
    return reply?.data ?? null;
  }

  /** Returns null on failure, after telling the player why. */
  async getPassBuyLv(buyNum: number): Promise<Reply<'S2C_BUY_PASS_EXP'> | null> {
    const answer = [FAMILY, 'S2C_BUY_PASS_EXP'] as const;
    const asking = mainSocket.sendSync([FAMILY, 'C2S_BUY_PASS_EXP'], { buyNum }, answer, CLAIM);
    const reply = await asking;
    return reply && isSuccess(reply.data.errCode) ? reply.data : ask(this, Promise.resolve(reply), BUY_REFUSALS);
  }

  onServerMessage(): void {
    this.retainer.reset();
    hearPushes(this, {
      [FAMILY]: {
        S2C_RET_PASS_HOME_INFO: (data) => this.takeHome(data),
        S2C_RET_PASS_LV_REWARD: (data) => this.takeReward(data),
        S2C_FINSH_PASS_TASK: (data) => {
          if (!isSuccess(data.errCode)) return;
          for (const id of data.tids) this.updateTaskState(id, TaskState.Claimed);
          this.takeProgress(data);
        },
        S2C_BUY_PASS_EXP: (data) => {
          if (isSuccess(data.errCode)) this.takeProgress(data);
        },
      },
    });
  }

  offServerMessage(): void {
    this.retainer.dispose();
  }

  // ---- server records

  private takeHome(reply: PassHome): void {
    const { errCode, homeInfo } = reply;
    if (errCode !== 0 || !homeInfo) return;
    this.mainInfo = reply;
    if (homeInfo.index !== this.cycle || user.uid !== this.uid) this.forget();
    this.uid = user.uid;
    this.cycle = homeInfo.index;
    this.nowLevel = homeInfo.passLv;
    this.tempLevel = this.nowExp.tempNow = this.nowExp.tempMax = null;
    this.endTime = Number(homeInfo.closeTime);
    this.buyBaseExp = homeInfo.buyBaseExp;
    this.baseConsume = homeInfo.baseConsume.map(({ id, cnt }) => ({ id, cnt: Number(cnt) }));
    homeInfo.priceInfo.sort((a, b) => a.passType - b.passType);
    this.unLockType = Array.from({ length: homeInfo.passType }, (_, at) => at + 1);
    this.nowExp.now = this.levelIsMax() ? 0 : homeInfo.passExp;
    this.unLockPids = [...homeInfo.pids];
    if (homeInfo.rewardLv.length === 0) for (const track in this.rewardGotCache) this.rewardGotCache[track] = [];
    for (const { passType, ids } of homeInfo.rewardLv) this.rewardGotCache[passType] = [...ids];
    this.takeTasks(homeInfo.taskList);
  }

  /** Clears the data when the season or the player has changed. */
  private forget(): void {
    this.rewardMap = new Map();
    this.allTask = new Map();
    for (const track in this.rewardGotCache) this.rewardGotCache[track] = [];
  }

  private takeTasks(entries: NonNullable<PassHome['homeInfo']>['taskList']): void {
    if (this.allTask.size === 0) this.allTask = manorPassTaskConfigTable.getAllTaskToMapKeyOfTaskId(this.cycle);
    for (const { tid, nowVal, state } of entries)
      for (const tasks of this.allTask.values()) {
        const task = tasks.get(tid);
        if (!task) continue;
        task.nowVal = Math.min(Number(nowVal), task.checkVal);
        task.state = this.checkTaskState(Number(nowVal), task.checkVal, state);
      }
  }

  private takeReward({ errCode, pid, passLv, passType }: Reply<'S2C_RET_PASS_LV_REWARD'>): void {
    if (errCode !== 0) return;
    if (pid > 0 && !this.unLockPids.includes(pid)) {
      this.unLockPids.push(pid);
      this.loadPrivilegeData();
    }
    this.updateRewardGot(passLv, passType);
    this.checkIsHaveRewardToGet();
    events.emit('MANOR_PASS_REWARD');
  }

  private takeProgress({ newPassActLv, newPassExp }: Reply<'S2C_BUY_PASS_EXP'>): void {
    this.loadTaskDataFormTaskType(PassTaskType.Farm);
    this.loadTaskDataFormTaskType(PassTaskType.Cards);
    this.checkIsHaveTaskReward();
    const isTop = newPassActLv >= this.levelMax;
    this.tempLevel = newPassActLv;
    this.nowExp.tempNow = isTop ? 0 : Math.max(0, newPassExp);
    this.nowExp.tempMax = Math.max(0, this.rewardMap.get(newPassActLv)?.levelMaxScore ?? 0);
    this.refreshLevelStates();
  }

  // ---- levels

  getActIsOpen(): boolean {
    const feature = farm.manor?.featureMgr.moduleInfo.get(FeatureOpenID.Pass);
    return feature?.status === OPEN && Number(feature.closeTime) > farm.manor!.serverTime;
  }

  loadRewardDataFormJson(): void {
    if (this.rewardMap.size === 0) {
      const levels = manorPassRewardConfigTable.getAllInfoArr(this.cycle).sort((a, b) => a.lv - b.lv);
      this.rewardMap = new Map(levels.map((level) => [level.lv, level]));
      this.levelMax = levels.at(-1)?.lv ?? this.levelMax;
      if (this.levelIsMax()) this.nowExp.now = 0;
    }
    this.nowExp.max = Math.max(0, this.rewardMap.get(this.nowLevel)?.levelMaxScore ?? 0);
    this.refreshLevelStates();
  }

  private refreshLevelStates(): void {
    for (const { state, lv, id } of this.rewardMap.values())
      for (const track of state.keys()) state.set(track, this.checkLevelState(lv, track, id));
    this.checkIsHaveRewardToGet();
  }

  checkLevelState(lv: number, track: number, id: number): RewardState {
    const claimed = this.rewardGotCache[track];
    if (!claimed) log.info('检查奖励状态时传入的标签不存在:', track);
    if (!claimed || !this.checkRewardTypeIsUnLock(track)) return RewardState.Closed;
    if (claimed.includes(id)) return RewardState.Claimed;
    return (this.tempLevel ?? this.nowLevel) >= lv ? RewardState.Ready : RewardState.Closed;
  }

  checkRewardTypeIsUnLock(track: number): boolean {
    return this.unLockType.includes(track);
  }

  updateRewardGot(lv: number, track: number): void {
    const level = this.rewardMap.get(lv);
    const claimed = this.rewardGotCache[track];
    if (!claimed) log.info('更新奖励状态时传入的标签不存在:', track);
    if (!level || !claimed || !this.checkRewardTypeIsUnLock(track)) return;
    if (!claimed.includes(level.id)) claimed.push(level.id);
    level.state.set(track, this.checkLevelState(lv, track, level.id));
  }

  private readyLevel(): PassLevel | undefined {
    return [...this.rewardMap.values()].find(({ state }) => [...state.values()].includes(RewardState.Ready));
  }

  /** The first level with a reward to claim; -1 if there is none or it is below `limit`. */
  checkNoGetRewardIndex(limit = 0): number {
    const level = this.readyLevel()?.lv ?? -1;
    return level < limit ? -1 : level;
  }

  checkIsHaveRewardToGet(): void {
    this.pageRedPoint.reward = this.readyLevel() ? 1 : 0;
  }

  levelIsMax(): boolean {
    return this.nowLevel === this.levelMax;
  }

  /** The latest level and points from the server, even if the bar is still moving. */
  get reached(): { level: number; points: number } {
    const { now, tempNow } = this.nowExp;
    return { level: this.tempLevel ?? this.nowLevel, points: tempNow ?? now };
  }

  updateLevel(): void {
    this.nowLevel = this.tempLevel ?? this.nowLevel;
    this.tempLevel = null;
  }

  updateNowExp(): void {
    const { now, max, tempNow, tempMax } = this.nowExp;
    this.nowExp = { now: tempNow ?? now, max: tempMax ?? max, tempNow: null, tempMax: null };
  }

  /** Called after the purchase of the advanced pass. */
  unlockAdvanced(): void {
    if (!this.checkRewardTypeIsUnLock(Track.Advanced)) this.unLockType.push(Track.Advanced);
    this.loadRewardDataFormJson();
  }

  // ---- tasks

  private get tasks(): PassTask[] {
    return [...this.allTask.values()].flatMap((tasks) => [...tasks.values()]);
  }

  /** Completed tasks, which are claimed together. */
  get finishTaskIdCache(): number[] {
    return this.tasks.filter(({ state }) => state === TaskState.Done).map(({ id }) => id);
  }

  /** Lists the tasks of a type. Of a chain, only the first unclaimed one is included. */
  loadTaskDataFormTaskType(type: PassTaskType, sort = false): void {
    const list = type === PassTaskType.Farm ? this.dayTaskData : this.listTaskData;
    const open = [...(this.allTask.get(type)?.values() ?? [])].filter(({ state }) => state <= TaskState.Done);
    const later = new Set(open.map(({ nextTask }) => nextTask));
    list.splice(0, Infinity, ...open.filter(({ id }) => !later.has(id)));
    if (sort) this.sortTaskDataFormState(list);
  }

  getAllTaskData(): PassTask[] {
    this.loadTaskDataFormTaskType(PassTaskType.Farm, true);
    this.loadTaskDataFormTaskType(PassTaskType.Cards, true);
    return [...this.dayTaskData, ...this.listTaskData].sort((a, b) => rankOf(a) - rankOf(b) || b.taskType - a.taskType);
  }

  sortTaskDataFormState(list: PassTask[]): void {
    list.sort((a, b) => rankOf(a) - rankOf(b));
  }

  checkIsHaveTaskReward(): void {
    this.pageRedPoint.task = this.finishTaskIdCache.length > 0 ? 1 : 0;
  }

  checkTaskState(now: number, target: number, serverState: number): TaskState {
    if (serverState === 1) return TaskState.ClaimedBefore;
    return now >= target ? TaskState.Done : TaskState.Open;
  }

  updateTaskState(id: number, state: TaskState): void {
    for (const tasks of this.allTask.values()) {
      const task = tasks.get(id);
      if (task) task.state = state;
    }
  }

  resetAllTaskState(): void {
    for (const task of this.tasks) Object.assign(task, { state: TaskState.Open, nowVal: 0 });
  }

  /** @outside */
  getDayTaskCangetCount(): number {
    return this.dayTaskData.filter(({ state }) => state > TaskState.Done).length;
  }

  taskJump({ skipType, skip }: Pick<PassTask, 'skipType' | 'skip'>): Promise<Result> {
    return jumpTo({ skipType, skip, isOutside: skip === Number(SkipID.ManorRechargeView) });
  }

  // ---- privileges

  /** The privileges of this season; those that the player has come first. */
  loadPrivilegeData(): void {
    const granted = new Set([...this.rewardMap.values()].map(({ privilegeRewardId }) => privilegeRewardId));
    this.originData = manorPrivilegeHelper
      .getPrivilegeArrFromType(PASS_PRIVILEGES)
      .map((one) => ({ ...one, unLockState: this.unLockPids.includes(one.privilegeId) ? 1 : 0 }))
      .sort((a, b) => b.unLockState - a.unLockState);
    const shown = this.originData.filter(({ privilegeId }) => granted.has(privilegeId));
    this.privilegeData = Array.from({ length: Math.ceil(shown.length / 2) }, (_, at) =>
      shown.slice(2 * at, 2 * at + 2),
    );
  }

  /** The level whose advanced reward contains the privilege. */
  levelWith(privilege: number): number {
    return [...this.rewardMap.values()].find(({ privilegeRewardId }) => privilegeRewardId === privilege)?.lv ?? 0;
  }

  /** @outside */
  updatePrivilegeDataState(): void {
    this.loadPrivilegeData();
  }

  getPrivilegeDataFormId(id: number): PassPrivilege | null {
    return this.originData.find(({ privilegeId }) => privilegeId === id) ?? null;
  }

  checkPassRedPoint(): number {
    return this.readyLevel() || this.finishTaskIdCache.length > 0 ? 1 : 0;
  }
}

export const manorPassHelper = new ManorPassHelper();
apc.defineVar('ManorPassHelper', manorPassHelper);
// For the developer console.
Object.assign(globalThis, { manorpass: manorPassHelper });
