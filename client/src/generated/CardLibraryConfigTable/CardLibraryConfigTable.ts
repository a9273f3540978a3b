/*
 * Gives access to the example plays of `cfg_cardLibrary` by `id`, adding no queries of its own to
 * those of the base class.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { CardLibraryConfigType } from './CardLibraryConfigType.ts';

export class CardLibraryConfigTable extends JsonMapConfigTable<CardLibraryConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_cardLibrary, 'id');
  }
}

export const cardLibraryConfigTable = new CardLibraryConfigTable();
