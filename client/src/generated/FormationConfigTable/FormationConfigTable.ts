/*
 * Answers what the next building or plot requires, and how many buildings a farm level allows.
 * `appendConfig` groups the rows of `cfg_formation` by building, keeping the table's order, which
 * `bandAt` depends on. Queries about land filter the whole table by `type` instead.
 */
import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { FormationConfigType } from './FormationConfigType.ts';

type Row = RowOf<FormationConfigType>;

const LAND = 2;
/**
 * Both ends count: a range of 3 to 5 holds 3 and 5, but not 6.
 */
const holds = ({ cntRange: [low, high] }: Row, count: number): boolean => low <= count && count <= high;

export class FormationConfigTable extends JsonMapConfigTable<FormationConfigType> {
  private readonly byBuilding = new Map<number, Row[]>();

  constructor() {
    super(R['gameJson-assets'].configs.cfg_formation, 'id');
  }

  override appendConfig(rows: readonly Row[]): void {
    super.appendConfig(rows);
    // Every row is grouped again below, so old lists must go first or their rows would appear
    // twice.
    this.byBuilding.clear();
    for (const row of this.datas.values()) {
      const list = this.byBuilding.get(row.buildingId);
      if (list) list.push(row);
      else this.byBuilding.set(row.buildingId, [row]);
    }
  }

  private rowsOf(building: number): readonly Row[] {
    return this.byBuilding.get(Number(building)) ?? [];
  }

  getAllDataByType(type: number): Row[] {
    return this.filter((row) => row.type === Number(type));
  }

  getAllDataByTypeID(type: number, building: number): Row[] {
    return this.rowsOf(building).filter((row) => row.type === Number(type));
  }

  /** Requirements for the n-th building of this kind. */
  getDataByTypeCnt(building: number, count: number): Row | undefined {
    return this.rowsOf(building).find((row) => holds(row, count));
  }

  /** Requirements for the n-th plot of land. */
  getExpandConsumeByCnt(count: number): Row | undefined {
    return this.getAllDataByType(LAND).find((row) => holds(row, count));
  }

  /** The row for this farm level, and the one after it. The last row has no upper limit, so it never matches. */
  private bandAt(level: number, building: number): [now?: Row, next?: Row] {
    const rows = this.rowsOf(building);
    // Needs rows in ascending order of `needManorLv`. With levels 1, 5 and 9, level 6 yields the
    // rows for 5 and 9, while level 9 yields nothing.
    const at = rows.findIndex((row, i) => {
      const next = rows[i + 1];
      return next !== undefined && level >= row.needManorLv && level < next.needManorLv;
    });
    return at < 0 ? [] : [rows[at], rows[at + 1]];
  }

  getMaxBuildNumByLv(level: number, building: number): Row | undefined {
    return this.bandAt(level, building)[0];
  }

  getMaxBuildNumByNextLv(level: number, building: number): number | undefined {
    // The highest building number in the following row's range; undefined whenever `bandAt` finds
    // no match.
    return this.bandAt(level, building)[1]?.cntRange[1];
  }

  getBuildLockLvByID(building: number): number | undefined {
    const levels = this.rowsOf(building).map((row) => row.needManorLv);
    // `Math.min` without arguments returns Infinity, so a building without rows is handled
    // separately.
    return levels.length > 0 ? Math.min(...levels) : undefined;
  }
}

export const formationConfigTable = new FormationConfigTable();
