// The plots of one farm: open ones, those for sale next, and those being opened.

import { farm } from '#client/core/data/farm.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import { err, ok } from '#client/framework/shared/task/result.ts';
import { claim, type Granted, NO_REPLY, type Refusals } from '#client/src/net/ask.ts';
import type { Message } from '#protocol/messages.ts';
import { BuildingID } from '../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { formationConfigTable } from '../../../../../generated/FormationConfigTable/FormationConfigTable.ts';
import type { FormationConfigType } from '../../../../../generated/FormationConfigTable/FormationConfigType.ts';
import { sceneExpansionConfigTable } from '../../../../../generated/SceneExpansionConfigTable/SceneExpansionConfigTable.ts';
import { iso, IsoRect, IsoVec } from '../../common/IsometricUtils.ts';
import { ManorMapTerrainID } from '../../config/ManorMapTileConfig.ts';
import { type ManorMapItem, ManorMapItemState } from '../../src/ManorMapItem.ts';
import { ManorMapMod } from '../../src/ManorMapMod.ts';
import type { LandBuilding } from '../building/src/land/LandBuilding.ts';

/** @outside */
export enum LandState {
  EXPANDING = 1,
  EXPANDED,
}

export enum HandleType {
  EXPAND = 1,
  SPEED,
  FINISH,
  GOLDEXPAND,
}

enum Opening {
  Free = 1,
  ForSale,
  Never,
}

type Home = NonNullable<Message<'manage_hall_cmd', 'S2C_MANAGE_HALL_INFO'>['homeInfo']>;
type LandRecord = NonNullable<Home['lInfo']>['extendIngLand'][number];
/** Corner (m, n), then the size along m and n. */
type Place = readonly number[];
export interface ExpandingLand {
  id: number;
  /** Server time in seconds. */
  startTime: number;
  endTime: number;
  state: number;
  expansion: Place;
}

/** Factor for the item id of a plot, which is made from its corner cell. */
const LAND_ID = 10_000;

const ERRORS: Refusals = {
  1: '地块对象不存在!',
  2: '地块未开启!',
  3: '庄园等级未达到!',
  4: '人口上限不足!',
  5: '物品不足!',
  6: '已扩建完成!',
  7: '扩建中!',
  8: '已解锁!',
  9: '免费加速次数已用完!',
};

export const rectOf = ([m, n, width, height]: Place): IsoRect =>
  new IsoRect().fromSize(new IsoVec(m, n), { width: width!, height: height! });

/** True if two plots overlap or share part of a border. */
function isBeside([m, n, width, height]: Place, [m2, n2, width2, height2]: Place): boolean {
  const alongM = Math.min(m! + width!, m2! + width2!) - Math.max(m!, m2!);
  const alongN = Math.min(n! + height!, n2! + height2!) - Math.max(n!, n2!);
  return Math.min(alongM, alongN) >= 0 && Math.max(alongM, alongN) > 0;
}

export class ManorLandManager extends ManorMapMod {
  static override readonly Name = 'ManorLandManager';

  private _allExpandLand: ReadonlyMap<number, Place> = new Map();
  readonly freeLand = new Map<number, Place>();
  /** Open plots, including the free ones. */
  readonly beenExpandLand = new Map<number, Place>();
  readonly unextendedLand = new Map<number, Place>();
  /** Closed plots next to an open one, which can be bought next. */
  readonly isCanExpandLand = new Map<number, Place>();
  readonly isNotCanExpandLand = new Map<number, Place>();
  readonly expandingLand = new Map<number, ExpandingLand>();
  /** Cells of the flags on plots for sale. */
  readonly landFlag = new Map<number, IsoRect>();

  refreshLandInfo(info: Home['lInfo'] | undefined): void {
    this.initLandInfo();
    for (const id of info?.canUseLand ?? []) {
      const place = this._allExpandLand.get(id);
      if (!place) continue;
      this.beenExpandLand.set(id, place);
      this.unextendedLand.delete(id);
    }
    const expanding = info?.extendIngLand ?? [];
    for (const record of expanding) this.note(record);
    this.addLandInMapItem(expanding);
    this.refreshFlagShow();
  }

  initLandInfo(): void {
    const { freeLand, beenExpandLand, unextendedLand, isCanExpandLand, isNotCanExpandLand } = this;
    for (const kept of [freeLand, beenExpandLand, unextendedLand, isCanExpandLand, isNotCanExpandLand]) kept.clear();
    this.expandingLand.clear();
    this.landFlag.clear();
    this._allExpandLand = sceneExpansionConfigTable.getAllLandInfo();
    for (const { id, openingMode, expansion } of sceneExpansionConfigTable.datas.values()) {
      if (openingMode === Opening.Free) freeLand.set(id, expansion);
      if (openingMode === Opening.Free) beenExpandLand.set(id, expansion);
      if (openingMode === Opening.ForSale) unextendedLand.set(id, expansion);
      if (openingMode === Opening.Never) isNotCanExpandLand.set(id, expansion);
    }
  }

  /** True if the item is a plot that is still being opened. */
  isOpening(item: ManorMapItem): boolean {
    return item.isLandExpand && this.expandingLand.has((item as LandBuilding).landID!);
  }

  private note({ id, startTime, endTime, state }: LandRecord): void {
    const expansion = this._allExpandLand.get(id);
    if (!expansion) return;
    this.expandingLand.set(id, { id, startTime: Number(startTime), endTime: Number(endTime), state, expansion });
    this.unextendedLand.delete(id);
    this.isCanExpandLand.delete(id);
  }

  /** Adds the plots that are being opened to the map. On the player's own farm each one also gets a timer. */
  addLandInMapItem(records: readonly LandRecord[]): void {
    for (const { id, startTime, endTime } of records) {
      const [m, n] = this._allExpandLand.get(id) ?? [];
      if (m === undefined || n === undefined) continue;
      const item = this.map.instantiateItem(iso.toBitvec(m, n) * LAND_ID, BuildingID.ExpandLand) as LandBuilding;
      item.isoRect = rectOf(this._allExpandLand.get(id)!);
      item.state = ManorMapItemState.Building;
      item.landID = id;
      this.map.addItem(item);
      if (!this.isSelfMap) continue;
      const record = { buildId: BuildingID.ExpandLand, posX: m, posY: n, startTime, endTime, speedEndTime: 0 };
      this.buildManager.updateTask(record);
    }
  }

  // ---- plots for sale

  refreshFlagPos(): void {
    this.isCanExpandLand.clear();
    const open = [...this.beenExpandLand.values()];
    for (const [id, place] of this.unextendedLand)
      if (open.some((other) => isBeside(place, other))) this.isCanExpandLand.set(id, place);
    this.landFlag.clear();
    for (const [id, place] of this.isCanExpandLand) this.landFlag.set(id, rectOf(place));
  }

  refreshFlagShow(): void {
    this.refreshFlagPos();
    this.map.view?.showLandFlags();
  }

  // ---- plot of a cell

  checkPointIsOfBeenExpandLand(cell: IsoVec): boolean {
    return idAt(this.beenExpandLand, cell) !== undefined;
  }
  checkPointIsOfExpandingLand(cell: IsoVec): number | undefined {
    for (const { id, expansion } of this.expandingLand.values()) if (rectOf(expansion).contains(cell)) return id;
    return undefined;
  }
  checkIsCanExpandLand(cell: IsoVec): number | undefined {
    return idAt(this.isCanExpandLand, cell);
  }
  /** @outside */
  checkPointIsOfUnextendedLand(cell: IsoVec): number | undefined {
    return idAt(this.unextendedLand, cell);
  }
  /** @outside */
  checkPolygonIsOfBeenExpandLand(rect: IsoRect): IsoRect[] {
    return within(this.beenExpandLand, rect);
  }
  checkPolygonIsOfUnextendedLand(rect: IsoRect): IsoRect[] {
    return within(this.unextendedLand, rect);
  }
  checkPolygonIsOfIsNotCanExpandLand(rect: IsoRect): IsoRect[] {
    return within(this.isNotCanExpandLand, rect);
  }
  /** @outside */
  getLandIsoVecByID(id: number): IsoRect | undefined {
    const place = this._allExpandLand.get(id);
    return place && rectOf(place);
  }

  /** Requirements for the next plot. `isRunning`: for the plot that is being opened instead. */
  getLandIsExpandByCnt(isRunning = false): RowOf<FormationConfigType> | undefined {
    const bought = this.beenExpandLand.size - this.freeLand.size + this.expandingLand.size;
    return formationConfigTable.getExpandConsumeByCnt(bought + (isRunning ? 0 : 1));
  }

  /** What the player can pay the next plot with now. */
  get means(): 'materials' | 'gold' | undefined {
    const row = this.getLandIsExpandByCnt();
    const { lv = 0, staff, warehouse } = farm.player ?? {};
    if (!row || !warehouse) return undefined;
    const has = (price: readonly (readonly number[])[]): boolean =>
      price.every(([item = 0, count = 0]) => warehouse.get(item).count >= count);
    if (lv >= row.needManorLv && staff!.nowStaffCount >= row.needPeople && has(row.buildCash)) return 'materials';
    return has(row.goldCash) ? 'gold' : undefined;
  }

  getLandIsExpandByID(_id: number): boolean {
    const row = this.getLandIsExpandByCnt();
    const player = farm.manor?.accessPlayer ?? farm.player;
    return row !== undefined && (player?.lv ?? 0) >= row.needManorLv;
  }

  // ---- opening a plot

  async landExpand(
    id: number,
    handleType: HandleType,
    isFree?: boolean,
    watchVideo?: boolean,
  ): Promise<Granted<ExpandingLand | undefined>> {
    const fields = { id, handleType, isFree: isFree ?? null, watchVideo: watchVideo ?? null };
    const names = ['C2S_LAND_EXTEND_HANDLE', 'S2C_LAND_EXTEND_HANDLE'] as const;
    const reply = await claim('manage_build', names, fields, ERRORS);
    if (!reply.ok) return reply;
    const { landInfo, handleType: done } = reply.value;
    if (!landInfo) return err(NO_REPLY);
    const place = this._allExpandLand.get(landInfo.id);
    if (done === (HandleType.SPEED as number)) {
      this.note(landInfo);
      return ok(this.expandingLand.get(landInfo.id));
    }
    if (done === (HandleType.FINISH as number)) {
      this.expandingLand.delete(landInfo.id);
      this.unextendedLand.delete(landInfo.id);
      if (place) this.beenExpandLand.set(landInfo.id, place);
    } else this.note(landInfo);
    if (place) this.map.removeCannotItemByRect(rectOf(place));
    this.refreshFlagShow();
    return ok(undefined);
  }

  // ---- free cells

  /** The middle of the first free cell on open land. @outside */
  getBlankLand(): IsoVec | undefined {
    for (const place of this.beenExpandLand.values()) {
      const free = this.checkAllBlank(rectOf(place));
      if (free) return free;
    }
    return undefined;
  }

  checkAllBlank(rect: IsoRect): IsoVec | undefined {
    for (const cell of rect.cells()) {
      const { m, n } = cell;
      if (this.map.getItemByIsoPoint(cell) || this.map.getTerrain(m, n) === ManorMapTerrainID.Water) continue;
      const only = new IsoRect().fromVec(m, n, m, n);
      if (this.map.getRoadByIsoRect(only).length === 0) return new IsoVec(m + 0.5, n + 0.5);
    }
    return undefined;
  }
}

function idAt(land: ReadonlyMap<number, Place>, cell: IsoVec): number | undefined {
  for (const [id, place] of land) if (rectOf(place).contains(cell)) return id;
  return undefined;
}

const within = (land: ReadonlyMap<number, Place>, rect: IsoRect): IsoRect[] =>
  [...land.values()].map(rectOf).filter((plot) => plot.intersects(rect));
