// Buildings under construction: requests, timers, and the rewards of finished ones.

import { farm } from '#client/core/data/farm.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { shallow, val } from '#client/framework/reactive/react-index.ts';
import { err, ok } from '#client/framework/shared/task/result.ts';
import { claim, type Granted, type Refusals } from '#client/src/net/ask.ts';
import { logger } from '#engine/log.ts';
import { CoinType } from '../../../../../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../../../../../framework/view/flycoin/FlyCoinControl2.ts';
import { buildingConfigTable } from '../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildType } from '../../../../../generated/BuildingConfigTable/BuildingConfigType.ts';
import { BuildingID } from '../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { formationConfigTable } from '../../../../../generated/FormationConfigTable/FormationConfigTable.ts';
import { ManorAudioID } from '../../../audio/ManorAudioManager.ts';
import { iso } from '../../common/IsometricUtils.ts';
import type { BuildingRecord } from '../../src/ManorMap.ts';
import { type ManorMapItem, ManorMapItemState } from '../../src/ManorMapItem.ts';
import { ManorMapMod } from '../../src/ManorMapMod.ts';

const log = logger('farm');

const LAND_ID = 10_000;
/** Event kind that the guide receives for a finished building. */
const BUILT = 3;
const FAILED = '请求错误';
/** Tolerance for a device clock that is behind the server's. */
const CLOCK_TOLERANCE_MS = 2500;

/** Error codes: money is short, or the server already has a building there that this map lacks. */
export const BuildRefusal = { SHORT: 7, TAKEN: 9 } as const;

const BUILD_ERRORS: Refusals = {
  1: '参数错误',
  2: '配置丢失',
  3: '庄园等级不足',
  4: '建造数量达到上限',
  5: '人口不足',
  6: '人口上限不足',
  [BuildRefusal.SHORT]: '货币不足',
  8: '超过人口上限',
  [BuildRefusal.TAKEN]: '当前位置已使用',
};
/** Error code for speeding up a building. */
export const BUILDING_NO_GOLD = 2;
const SPEED_ERRORS: Refusals = { 1: '已建造完成', [BUILDING_NO_GOLD]: '货币不足', 3: '免费加速次数已用完' };
const REWARD_ERRORS: Refusals = { 1: '配置丢失!', 2: '建筑未完成!', 3: '物品不足!' };

/** One construction. Times are server time in milliseconds. */
export class ManorBuildTask {
  targetLevel = 0;
  @val startTimestamp = 0;
  @val finishInitialTimestamp = 0;
  /** Includes speed-ups. */
  @val finishTimestamp = 0;

  constructor(
    readonly id: number,
    readonly buildingId = id,
  ) {}
}

const posOf = ({ isoRect: { mMin, nMin, width, height } }: ManorMapItem) => ({
  posX: mMin,
  posY: nMin,
  width,
  length: height,
});

export class ManorBuildManager extends ManorMapMod {
  static override readonly Name = 'ManorBuildManager';
  /** By building id. */
  @shallow buildingTasks = new Map<number, ManorBuildTask>();

  updateTask({
    posX,
    posY,
    buildId,
    startTime,
    endTime,
    speedEndTime,
  }: Pick<BuildingRecord, 'posX' | 'posY' | 'buildId' | 'startTime' | 'endTime' | 'speedEndTime'>): void {
    const id = iso.toBitvec(posX, posY) * (buildId === BuildingID.ExpandLand ? LAND_ID : 1);
    this.addTask(id, Number(startTime), Number(endTime), Number(speedEndTime));
  }

  private addTask(id: number, start: number, end: number, speedEnd = 0): ManorBuildTask {
    const task = new ManorBuildTask(id);
    task.startTimestamp = start * 1000;
    task.finishInitialTimestamp = end * 1000;
    task.finishTimestamp = (speedEnd || end) * 1000;
    this.buildingTasks.set(id, task);
    this.startSchedule();
    return task;
  }

  getTaskByBuildingId(id: number): ManorBuildTask | undefined {
    return this.buildingTasks.get(id);
  }

  removeTask(id: number): void {
    this.buildingTasks.delete(id);
  }

  removeAllTasks(): void {
    this.buildingTasks.clear();
  }

  startSchedule(): void {
    if (this.buildingTasks.size === 1) this.retainer.schedule(this.tick, 1);
  }

  private readonly tick = (): void => {
    for (const task of this.buildingTasks.values()) this.check(task);
    if (this.buildingTasks.size === 0) this.retainer.unschedule(this.tick);
  };

  /** The server has finished the construction. Allows for a device clock that is slightly behind. */
  checkAnswer(task: ManorBuildTask): void {
    this.check(task, CLOCK_TOLERANCE_MS);
  }

  /** Ends the construction if its time is up. */
  private check(task: ManorBuildTask, ahead = 0): void {
    if ((farm.manor?.serverTimestamp ?? 0) + ahead < task.finishTimestamp) return;
    const item = this.map.getItem(task.buildingId);
    if (!item) {
      log.error('有任务没有相应的 building', task);
      return;
    }
    item.state = ManorMapItemState.BuildingToBeConfirmed;
    this.removeTask(task.id);
  }

  // ---- requests

  /** Returns the construction, or undefined for a building that is finished at once. */
  async build(item: ManorMapItem): Promise<Granted<ManorBuildTask | undefined>> {
    // Sent as a claim: a retry after a reconnect does not build and charge twice.
    const reply = await claim(
      'manage_build',
      ['C2S_BUILD', 'S2C_BUILD'],
      { buildId: item.type, pos: posOf(item), direction: item.direction },
      BUILD_ERRORS,
    );
    if (!reply.ok) return reply;
    const { startTime, endTime, chManorExper } = reply.value;
    const count = this.map.getItemsByType(item.type).length;
    const time = formationConfigTable.getDataByTypeCnt(item.type, count)?.buildTime ?? -1;
    this.map.changeItemId(item, iso.toBitvec(item.isoRect.mMin, item.isoRect.nMin));
    let task: ManorBuildTask | undefined;
    if (time === -1) {
      item.state = ManorMapItemState.Idle;
      flyFrom(item, CoinType.ManorExperience, chManorExper);
    } else {
      task = this.addTask(item.id, Number(startTime), Number(endTime));
      item.state = ManorMapItemState.Building;
    }
    events.emit('MANORNOVICE_CHECK_GUIDE', BUILT, item.type);
    events.emit('REFESH_BTN_BUILD_REDPOINT');
    return ok(task);
  }

  async speedBuilding(taskId: number, isFree: boolean, watchVideo: boolean): Promise<Granted<ManorBuildTask>> {
    const task = this.buildingTasks.get(taskId);
    const item = task && this.map.getItem(task.buildingId);
    if (!task || !item) return err(FAILED);
    const asking = claim(
      'manage_build',
      ['C2S_BUILD_SPEED', 'S2C_BUILD_SPEED'],
      { buildId: item.type, pos: posOf(item), isFree, watchVideo },
      SPEED_ERRORS,
    );
    const reply = await asking;
    if (!reply.ok) return reply;
    task.finishTimestamp = Number(reply.value.endTime) * 1000;
    this.checkAnswer(task);
    const input = this.map.view?.input;
    input?.cancelSelectObj();
    if (item.state === ManorMapItemState.BuildingToBeConfirmed && item.viewRoot)
      input?.selectByBuildState(item.viewRoot);
    return ok(task);
  }

  async confimBuilding(itemId: number): Promise<Granted<true>> {
    const item = this.map.getItem(itemId);
    if (!item) return err(FAILED);
    const asking = claim(
      'manage_build',
      ['C2S_BUILD_REWARD', 'S2C_BUILD_REWARD'],
      { buildId: item.type, pos: posOf(item) },
      REWARD_ERRORS,
    );
    const reply = await asking;
    if (!reply.ok) return reply;
    item.state = ManorMapItemState.Idle;
    farm.manor?.audio.playManorAudio(ManorAudioID.BuildSuccess);
    if (item.viewRoot) this.map.view?.input?.selectItem(item.viewRoot);
    flyFrom(item, CoinType.ManorExperience, reply.value.chManorExper);
    const row = buildingConfigTable.getBuildDataByType(item.type);
    if (row?.buildType === BuildType.House) flyFrom(item, CoinType.population, row.population);
    if (row?.buildType === BuildType.Community) flyFrom(item, CoinType.populationLimit, row.populationCeiling);
    events.emit('MANORNOVICE_CHECK_GUIDE', BUILT, item.type);
    if (item.type === (BuildingID.Goods as number)) void farm.player?.cargo.initBuildedDeliveryOrderNum();
    return ok(true as const);
  }
}

/** Coins or experience fly from the building to their place in the bars. */
export function flyFrom(item: ManorMapItem, coin: CoinType, amount: number): void {
  if (amount > 0) flyCoin2.showFly(coin, true, item.viewRoot?.node.toWorld(), amount);
}
