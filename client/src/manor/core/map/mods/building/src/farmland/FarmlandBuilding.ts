import { farm } from '#client/core/data/farm.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { Retainer } from '#client/framework/retainer/retainer.ts';
import { err, ok } from '#client/framework/shared/task/result.ts';
import { claim, type Granted, refuse, type Refusals } from '#client/src/net/ask.ts';
import { logger } from '#engine/log.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { plantConfigTable } from '../../../../../../../generated/PlantConfigTable/PlantConfigTable.ts';
import { mainSocket, CLAIM } from '../../../../../../../net/websocket/TovrakSocketClient.ts';
import { SpeedType } from '../../../../../freeSpeed/ManorFreeSpeed.ts';
import { type FarmRecords, manorItem, ManorMapItem } from '../../../../src/ManorMapItem.ts';
import type { FarmlandBuildingView } from '../../view/farmland/FarmlandBuildingView.ts';

const log = logger('farm');

/** Stands for the sickle among the seed ids. */
export const HARVEST = -1;

export enum FarmlandType {
  /** Empty, ready for a seed. */
  Leisure,
  Planting,
  /** Ripe. */
  Harvested,
}

/** The value is also the suffix of the crop's picture. */
export enum PlantState {
  INITIAL = 1,
  MIDDLE,
  RIPE,
}

interface Crop {
  seedId: number;
  /** Server time in seconds. */
  startTime: number;
  endTime: number;
}

const NO_FREE_LEFT = 5;
const RIPE = 3;

/** Error code: the warehouse has no room for the crop. */
export const NO_ROOM = 3;
/** Error code for speeding up a crop. */
export const CROP_NO_GOLD = 4;

/** The player swipes over many fields without a pause, so no waiting sign is shown. */
const SILENT = { silent: true };
const PLANT_ERRORS: Refusals = {
  1: '土地对象错误!',
  2: '未解锁!',
  3: '货币不足!',
  4: '重复种植!',
  5: '种子配置不存在!',
};
const HARVEST_ERRORS: Refusals = {
  1: '该地块没有农作物!',
  2: '时间还没到!',
  [NO_ROOM]: '仓库不够存放!',
  4: '土地对象错误!',
};
const SPEED_ERRORS: Refusals = {
  1: '土地对象错误',
  2: '无法加速对象',
  [RIPE]: '作物已经成熟',
  [CROP_NO_GOLD]: '货币不足',
  [NO_FREE_LEFT]: '免费次数已用完',
};

const now = (): number => farm.manor?.serverTime ?? 0;

/** A field of one cell with one crop at a time. The server sets the time when it ripens; the client counts down to it. */
@manorItem(BuildingID.Farmland)
export class FarmlandBuilding extends ManorMapItem {
  @val nowState = FarmlandType.Leisure;
  nowPlant: Crop | null = null;
  nowPlantState: PlantState | null = null;
  /** Seconds until the crop is ripe. */
  residueTime = 0;
  /** A seed or harvest request is in progress. */
  isBusy = false;
  readonly retainer = new Retainer();

  private get view(): FarmlandBuildingView | null {
    return (this.viewRoot?.building as FarmlandBuildingView | undefined) ?? null;
  }

  private get pos() {
    const { mMin: posX, nMin: posY, width, height: length } = this.isoRect;
    return { posX, posY, width, length };
  }

  override fill({ crops }: FarmRecords): void {
    const crop = crops.findLast((one) => this.isCheckOwnFarmland(one));
    if (crop) this.takeCrop(crop);
    else this.clear();
  }

  private takeCrop(crop: FarmRecords['crops'][number]): void {
    const endTime = Number(crop.speedEndTime) || Number(crop.endTime);
    this.nowPlant = { seedId: crop.plantId, startTime: Number(crop.startTime), endTime };
    this.residueTime = endTime - now();
    this.getPlantState();
    this.openClock();
    void this.view?.changeSeedSP();
  }

  /** Also updates `nowState` and `nowPlantState`. */
  getPlantState(): PlantState {
    const { startTime = 0, endTime = 0 } = this.nowPlant ?? {};
    const half = (endTime - startTime) / 2;
    const isRipe = this.residueTime <= 0;
    this.nowState = isRipe ? FarmlandType.Harvested : FarmlandType.Planting;
    if (isRipe) this.nowPlantState = PlantState.RIPE;
    else this.nowPlantState = this.residueTime < half ? PlantState.MIDDLE : PlantState.INITIAL;
    return this.nowPlantState;
  }

  // ---- countdown

  openClock(): void {
    this.retainer.schedule(this.setTime, 1);
  }

  closeClock(): void {
    this.retainer.unscheduleAll();
    this.isBusy = false;
  }

  readonly setTime = (): void => {
    if (!this.nowPlant) return;
    const before = this.nowPlantState;
    this.residueTime = Math.max(0, this.nowPlant.endTime - now());
    if (this.getPlantState() === before && this.residueTime > 0) return;
    if (this.residueTime === 0) this.closeClock();
    void this.view?.changeSeedSP();
  };

  override dispose(): void {
    this.retainer.dispose();
  }

  // ---- requests

  isCheckOwnFarmland(pos: { posX: number; posY: number } | null): boolean {
    return pos?.posX === this.isoRect.mMin && pos.posY === this.isoRect.nMin;
  }

  async commandPlantingRequest(seedId: number): Promise<Granted<string>> {
    const reply = await claim(
      'manage_plant_cmd',
      ['C2S_PLANT', 'S2C_PLANT'],
      { plantId: seedId, pos: this.pos },
      PLANT_ERRORS,
      SILENT,
    );
    if (!reply.ok) return reply;
    if (!this.isCheckOwnFarmland(reply.value.pos)) return err('不是当前农田');
    const endTime = Number(reply.value.endTime);
    // After a reconnect, the new farm data may arrive before the reply and already contain the crop.
    const startTime = this.nowPlant?.endTime === endTime ? this.nowPlant.startTime : now();
    this.nowPlant = { seedId, startTime, endTime };
    this.nowState = FarmlandType.Planting;
    this.nowPlantState = PlantState.INITIAL;
    this.residueTime = endTime - now();
    // The view is looked up again, because the field may have another one since the player moved the map.
    void this.view?.changeSeedSP();
    return ok('种植成功!');
  }

  /** Returns the number of the harvested crop. */
  async commandHarvestRequest(): Promise<Granted<number>> {
    const reply = await claim(
      'manage_plant_cmd',
      ['C2S_PLANT_HARVEST', 'S2C_PLANT_HARVEST'],
      { pos: this.pos },
      HARVEST_ERRORS,
      SILENT,
    );
    if (!reply.ok) return reply;
    return ok(this.clear());
  }

  /** Removes the crop from the field and returns its seed id. */
  clear(): number {
    const seedId = this.nowPlant?.seedId ?? 0;
    this.nowPlant = null;
    this.nowState = FarmlandType.Leisure;
    this.nowPlantState = null;
    void this.view?.changeSeedSP();
    return seedId;
  }

  /** Returns undefined if the reply belongs to another field. */
  async commandSpeedRequest(isFree: boolean, watchVideo: boolean): Promise<Granted<number> | undefined> {
    this.viewRoot?.input?.cancelSelectObj();
    const reply = await mainSocket.sendSync(
      ['manage_plant_cmd', 'C2S_PLANT_SPEED'],
      { pos: this.pos, isFree, watchVideo },
      ['manage_plant_cmd', 'S2C_PLANT_SPEED'],
      CLAIM,
    );
    if (!reply || !this.isCheckOwnFarmland(reply.data.pos)) {
      log.info('不是当前农田');
      return undefined;
    }
    const { errCode, endTime } = reply.data;
    if (errCode !== 0) {
      if (errCode === NO_FREE_LEFT) this.useUpFreeSpeed();
      if (errCode === RIPE) this.speedTo(0);
      return refuse(errCode, SPEED_ERRORS[errCode] ?? '请求错误!');
    }
    this.speedTo(Number(endTime));
    return ok(Number(endTime));
  }

  /** `end`: the new time when the crop is ripe; 0 if it is ripe now. */
  speedTo(end: number): void {
    // The crop may have been harvested meanwhile.
    if (!this.nowPlant) return;
    this.nowPlant.endTime = end || Math.min(this.nowPlant.endTime, now());
    this.residueTime = end > 0 ? end - now() : 0;
    this.getPlantState();
    if (end === 0) this.closeClock();
    void this.view?.changeSeedSP();
  }

  private useUpFreeSpeed(): void {
    const seedId = this.nowPlant?.seedId ?? 0;
    const all = plantConfigTable.get(seedId)?.freeAcceleration ?? 0;
    farm.player?.manorFreeSpeed.setUseCntByType(SpeedType.Plant, seedId, all);
  }
}
