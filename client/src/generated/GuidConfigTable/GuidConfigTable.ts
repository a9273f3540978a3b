/*
 * Gives access to guide steps in `cfg_guid` by step `id`; `nextStep` and `guidGroup` link them
 * into guides.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { GuidConfigType } from './GuidConfigType.ts';

export class GuidConfigTable extends JsonMapConfigTable<GuidConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_guid, 'id');
  }
}

export const guidConfigTable = new GuidConfigTable();
