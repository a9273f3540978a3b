// Rules of the build menu: which buildings the player can build next, and their cost.

import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import { WarehouseID } from '#protocol/items.ts';
import { buildingConfigTable } from '../../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import {
  type BuildingConfigType,
  BuildType,
  ManorMapItemSubType,
} from '../../../../../../generated/BuildingConfigTable/BuildingConfigType.ts';
import { BuildingID } from '../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { formationConfigTable } from '../../../../../../generated/FormationConfigTable/FormationConfigTable.ts';
import { ManorEditMode, type TileMode } from '../../edit_mode/modes.ts';

declare global {
  interface ApcMembers {
    ManorBuildingCat?: typeof ManorBuildingCat;
  }
}

export enum ManorBuildingCat {
  Living = 1,
  Farm,
  Factory,
  Decoration,
  Community,
}

export enum BuildState {
  notUpToLimit,
  /** Locked: the farm's level is too low for the first one. */
  Unlocked,
  UpToLimit,
  /** A higher level allows more of them. */
  UpToNowLimit,
  noUpperLimit,
}

type Row = RowOf<BuildingConfigType>;

/** A type of building in the build menu. */
export interface BuildEntry {
  row: Row;
  /** Number on the map, and in the store. */
  count: number;
  stored: number;
  max: number;
  state: BuildState;
  /** The farm level that allows the next one. */
  unlockLv: number;
  /** Price of the next one, in paper money and beans. */
  money: number;
  beans: number;
  needPeople: number;
  needPeopleUp: number;
}

const NO_LIMIT = -1;

/** One editor paints all kinds of ground, sidewalk or road. */
export const PAINTED: Partial<Record<number, TileMode>> = {
  [ManorMapItemSubType.Terrain]: ManorEditMode.TerrainEditMode,
  [ManorMapItemSubType.SidWalk]: ManorEditMode.SidewalkEditMode,
  [ManorMapItemSubType.HighWay]: ManorEditMode.RoadEditMode,
};

export function priceOf(type: number, count: number): { money: number; beans: number } {
  const cash = new Map(formationConfigTable.getDataByTypeCnt(type, count)?.buildCash);
  return { money: cash.get(WarehouseID.Money) ?? 0, beans: cash.get(WarehouseID.Bean) ?? 0 };
}

export function entryOf(row: Row): BuildEntry {
  const { type, buildNum } = row;
  const level = farm.player?.lv ?? 0;
  const count = farm.map?.getItemsByType(type).length ?? 0;
  const rows = formationConfigTable.getAllDataByTypeID(1, type);
  const lockLevel = formationConfigTable.getBuildLockLvByID(type) ?? Infinity;
  const cap = formationConfigTable.getMaxBuildNumByLv(level, type)?.cntRange[1] ?? buildNum;
  const next = formationConfigTable.getDataByTypeCnt(type, count + 1);
  const state = stateOf(count, cap, buildNum, level < lockLevel);
  return {
    row,
    count,
    stored: farm.map?.getItemsByType(type, true).length ?? 0,
    max:
      state === BuildState.UpToNowLimit ? (formationConfigTable.getMaxBuildNumByNextLv(level, type) ?? buildNum) : cap,
    state,
    unlockLv: rows.find(({ needManorLv }) => needManorLv > level)?.needManorLv ?? lockLevel,
    ...priceOf(type, count + 1),
    needPeople: Math.max(0, next?.needPeople ?? 0),
    needPeopleUp: Math.max(0, next?.needPeopleUp ?? 0),
  };
}

function stateOf(count: number, cap: number, buildNum: number, isLocked: boolean): BuildState {
  if (isLocked) return BuildState.Unlocked;
  if (buildNum === NO_LIMIT) return BuildState.noUpperLimit;
  if (count < cap) return BuildState.notUpToLimit;
  return cap < buildNum ? BuildState.UpToNowLimit : BuildState.UpToLimit;
}

export const isOpen = ({ state }: Pick<BuildEntry, 'state'>): boolean =>
  state === BuildState.notUpToLimit || state === BuildState.noUpperLimit;

/**
 * The population limit that a building needs. A house also needs room for its own people, after those in houses under
 * construction.
 */
export function roomFor({ needPeopleUp, row }: Pick<BuildEntry, 'needPeopleUp' | 'row'>): number {
  const { staff } = farm.player!;
  if (row.population <= 0) return needPeopleUp;
  return Math.max(needPeopleUp, row.population + staff.nowStaffCount + staff.nowBuildingStaffCount());
}

/** Why an open building can't be built yet: `people`, `room` (population limit), `money` or `beans`. */
export function shortageOf(entry: BuildEntry) {
  const { needPeople, money, beans } = entry;
  const { staff, warehouse } = farm.player!;
  if (staff.nowStaffCount < needPeople) return 'people' as const;
  if (staff.maxStaffCount < roomFor(entry)) return 'room' as const;
  if (warehouse.get(WarehouseID.Money).count < money) return 'money' as const;
  return warehouse.get(WarehouseID.Bean).count < beans ? ('beans' as const) : undefined;
}

/** True if paper money and people are enough for the building. Free decorations don't count, so they light no red point. */
function isWithinReach({ state, money, needPeople, row }: BuildEntry): boolean {
  const { staff, warehouse } = farm.player!;
  const isOffered = money > 0 || row.type === (BuildingID.Farmland as number);
  return isOpen({ state }) && isOffered && money <= warehouse.money && needPeople <= staff.nowStaffCount;
}

const hasHomes = (entry: BuildEntry): boolean => roomFor(entry) <= farm.player!.staff.maxStaffCount;

/** Red points of a card, its tab and its category. Tabs ignore the population limit; tabs and categories ignore beans. */
export const lightsCard = (entry: BuildEntry): boolean =>
  isWithinReach(entry) && hasHomes(entry) && entry.beans <= farm.player!.warehouse.bean;
export const lightsTab = isWithinReach;
const lightsCategory = (entry: BuildEntry): boolean => isWithinReach(entry) && hasHomes(entry);

const rowsOf = (category: number): Row[] =>
  [...(buildingConfigTable.getByBuildType(category)?.values() ?? [])].flat().filter(({ autoBuild }) => autoBuild !== 1);

export const hasRedPoint = (category: number): boolean => rowsOf(category).some((row) => lightsCategory(entryOf(row)));

/** Available buildings first, then those of the next levels, then those at their limit. */
const ORDER = [BuildState.notUpToLimit, BuildState.noUpperLimit, BuildState.UpToNowLimit, BuildState.UpToLimit];
const rank = ({ state }: BuildEntry): number =>
  ORDER.indexOf(state === BuildState.Unlocked ? BuildState.UpToNowLimit : state);

/** The entries of a category, of one kind of decorations, or of the store. */
export function entriesOf(category: number, subType?: number): BuildEntry[] {
  const entries = rowsOf(category)
    .filter(({ secondarySubtype: kind }) => subType === undefined || kind === subType)
    .map(entryOf)
    .sort((a, b) => rank(a) - rank(b) || (isOpen(a) ? 0 : a.unlockLv - b.unlockLv));
  const shown = new Set<number>();
  return entries.filter(({ row: { secondarySubtype: kind, buildType } }) => {
    const editor = buildType === (BuildType.Trimming as number) ? PAINTED[kind] : undefined;
    if (!editor) return true;
    const isFirst = !shown.has(kind);
    shown.add(kind);
    return isFirst;
  });
}

export const storedEntries = (): BuildEntry[] =>
  [...(farm.map?.getAcceptItems() ?? [])]
    .filter(([, items]) => items.length > 0)
    .flatMap(([type]) => buildingConfigTable.getBuildDataByType(type) ?? [])
    .map(entryOf);

apc.defineVar('ManorBuildingCat', ManorBuildingCat);
