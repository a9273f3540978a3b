/*
 * Indexes the rows of `cfg_building` by building id, by category and by category with subtype.
 * `appendConfig` fills the three indexes, and the getters mostly read them instead of scanning the
 * table. Several rows can share one `type`, so the indexes hold lists, and lookups of a single
 * building take the first row.
 */
import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import { BuildType, type BuildingConfigType, ManorMapItemSubType } from './BuildingConfigType.ts';

type Row = RowOf<BuildingConfigType>;
type Rows = Map<number, Row[]>;

const NONE = -1;

function add(rows: Rows, key: number, row: Row): void {
  const list = rows.get(key);
  if (list) list.push(row);
  else rows.set(key, [row]);
}

/**
 * Creates the map for a missing key and stores it before returning it, so that what the caller
 * adds ends up in the index.
 */
function inner<K>(maps: Map<K, Rows>, key: K): Rows {
  let rows = maps.get(key);
  if (!rows) maps.set(key, (rows = new Map()));
  return rows;
}

export class BuildingConfigTable extends JsonMapConfigTable<BuildingConfigType> {
  /**
   * Initialized only after the base constructor returns, so `appendConfig` must not run before
   * that.
   */
  private readonly byType: Rows = new Map();
  private readonly byCategory = new Map<number, Rows>();
  private readonly bySubType = new Map<string, Rows>();

  constructor() {
    super(R['gameJson-assets'].configs.cfg_building, 'id');
  }

  override appendConfig(rows: readonly Row[]): void {
    super.appendConfig(rows);
    // The loop below goes through all rows, not just the new ones. Without clearing, a second call
    // would list the earlier rows twice.
    for (const kept of [this.byType, this.byCategory, this.bySubType]) kept.clear();
    for (const row of this.datas.values()) {
      add(this.byType, row.type, row);
      add(inner(this.byCategory, row.buildType), row.type, row);
      // The space keeps pairs apart: category 1 with subtype 12 and category 11 with subtype 2
      // would otherwise both be "112".
      add(inner(this.bySubType, `${row.buildType} ${row.secondarySubtype}`), row.type, row);
    }
  }

  getByBuildType(buildType: number): ReadonlyMap<number, readonly Row[]> | null {
    // Map keys are compared without conversion, so a numeric string would miss its row if it
    // weren't turned into a number.
    return this.byCategory.get(Number(buildType)) ?? null;
  }

  /** @outside */
  getByBuildSubType(buildType: number, subType: number): ReadonlyMap<number, readonly Row[]> | null {
    return this.bySubType.get(`${buildType} ${subType}`) ?? null;
  }

  /** @outside */
  getByBtAndType(buildType: number, type: number): readonly Row[] | null {
    return this.getByBuildType(buildType)?.get(Number(type)) ?? null;
  }

  getByType(type: number): readonly Row[] {
    return this.byType.get(Number(type)) ?? [];
  }

  getBySecondarySubType(subType: number): Row[] {
    // Searches across categories, so equal subtype numbers from different categories end up in the
    // same list.
    return [...this.byType.values()].flat().filter((row) => row.secondarySubtype === subType);
  }

  /** 1: road, 2: sidewalk, 0: neither. */
  isRoadID(type: number | undefined): 0 | 1 | 2 {
    // An undefined or unknown type matches neither subtype and gives 0.
    const subType = type === undefined ? NONE : this.getBuildSubTypeByType(type);
    if (subType === ManorMapItemSubType.HighWay) return 1;
    return subType === ManorMapItemSubType.SidWalk ? 2 : 0;
  }

  /** @outside */
  getAllBuildType(): number[] {
    return [...this.byCategory.keys()].filter((buildType) => buildType !== NONE);
  }

  getTypeNameByBuildType(buildType: number): string | undefined {
    // Reads the name from the category's first row, which relies on all its rows having the same
    // `typeName`.
    return [...(this.getByBuildType(buildType)?.values() ?? [])][0]?.[0]?.typeName;
  }

  /** Rows by subtype, for the build menu. Leaves out ground and roads, which have their own editors. @outside */
  getSubBuildByBuildType(buildType: number): Map<number, Row[]> {
    const found: Rows = new Map();
    for (const row of [...(this.getByBuildType(buildType)?.values() ?? [])].flat()) {
      // Covers subtypes 1 to 3 of `Trimming`: a highway (3) is left out, trees (4) stay. In other
      // categories these numbers mean something else, so the category is checked too.
      const isPainted = row.buildType === BuildType.Trimming && row.secondarySubtype <= ManorMapItemSubType.HighWay;
      if (row.secondarySubtype !== NONE && !isPainted) add(found, row.secondarySubtype, row);
    }
    return found;
  }

  getBuildDataByType(type: number): Row | undefined {
    return this.getByType(type)[0];
  }

  getBuildTypeByType(type: number): number | undefined {
    return this.getBuildDataByType(type)?.buildType;
  }

  getBuildSubTypeByType(type: number): number | undefined {
    return this.getBuildDataByType(type)?.secondarySubtype;
  }

  /** @outside */
  getSubTypeNameBySubType(subType: number): string | undefined {
    return this.getBySecondarySubType(subType)[0]?.secondarySubtypeName;
  }
}

export const buildingConfigTable = new BuildingConfigTable();
