import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { NpcConfigType } from './NpcConfigType.ts';

export class NpcConfigTable extends JsonMapConfigTable<NpcConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_npc, 'id');
  }
}

export const npcConfigTable = new NpcConfigTable();
