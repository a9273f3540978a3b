/*
 * Gives access to the gifts of `cfg_levelGift` by `manorLevel`, so a farm level leads straight to
 * its single row.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { LevelGiftConfigType } from './LevelGiftConfigType.ts';

export class LevelGiftConfigTable extends JsonMapConfigTable<LevelGiftConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_levelGift, 'manorLevel');
  }
}

export const levelGiftConfigTable = new LevelGiftConfigTable();
