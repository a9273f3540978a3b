import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { NpcConfigType } from './NpcConfigType.ts';

export const npcConfigTable = new JsonMapConfigTable<NpcConfigType>(R['gameJson-assets'].configs.cfg_npc, 'id');
