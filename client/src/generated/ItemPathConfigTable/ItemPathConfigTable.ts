/*
 * Gives access to the ways of getting items in `cfg_itemPath`, by `pathId`, through one shared
 * instance.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ItemPathConfigType } from './ItemPathConfigType.ts';

export class ItemPathConfigTable extends JsonMapConfigTable<ItemPathConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_itemPath, 'pathId');
  }
}

export const itemPathConfigTable = new ItemPathConfigTable();
