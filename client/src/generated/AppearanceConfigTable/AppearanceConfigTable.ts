/*
 * Serves the rows of `cfg_skin`, keyed by `id`, and selects them by type or subtype. Nothing is
 * cached: each query filters the table again and returns a new collection, which is empty if no
 * row matches.
 */
import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { AppearanceConfigType } from './AppearanceConfigType.ts';

type Row = RowOf<AppearanceConfigType>;
const ROLE = 1;

export class AppearanceConfigTable extends JsonMapConfigTable<AppearanceConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_skin, 'id');
  }

  getDataByType(type: number): Row[] {
    return this.filter((row) => row.type === type);
  }

  /** Outfits of one kind; 0: all kinds. @outside */
  getRoleSkinsBySubType(subType = 0): Row[] {
    // The test for 0 comes first, so calling without an argument returns the outfits of all
    // subtypes.
    return this.filter((row) => row.type === ROLE && (subType === 0 || row.subType === subType));
  }

  /** @outside */
  getAllBuildDress(): Map<number, Row[]> {
    // Collects the distinct subtypes of the whole table, whatever their `type`, then filters once
    // for each.
    const kinds = new Set([...this.datas.values()].map((row) => row.subType));
    return new Map([...kinds].map((subType) => [subType, this.getAllDataBySubType(subType)]));
  }

  getAllSubTypeByType(type: number): Set<number> {
    return new Set(this.getDataByType(type).map((row) => row.subType));
  }

  getAllDataBySubType(subType: number): Row[] {
    return this.filter((row) => row.subType === subType);
  }
}

export const appearanceConfigTable = new AppearanceConfigTable();
