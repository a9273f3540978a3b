import { R } from '../../../core/common/reference/R.ts';
import { apc } from '../../../framework/apc.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ManorRoleTitleConfigType } from './ManorRoleTitleConfigType.ts';

export class ManorRoleTitleConfigTable extends JsonMapConfigTable<ManorRoleTitleConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_manorRoleTitle, 'titleLevel');
  }

  /** All titles as objects for the farm's screens, without the player's progress. */
  toArr(): InstanceType<NonNullable<typeof apc.ManorRoleTitleItemData>>[] {
    return [...this.datas.values()].map((row) => new apc.ManorRoleTitleItemData!(row));
  }

  getMaxIdentityID(): number {
    return Math.max(0, ...this.datas.keys());
  }
}

export const manorRoleTitleConfigTable = new ManorRoleTitleConfigTable();
