import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { KnowledgeConfigType } from './KnowledgeConfigType.ts';

/** What a farmer can learn. */
export class KnowledgeConfigTable extends JsonMapConfigTable<KnowledgeConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_knowledge, 'id');
  }
}

export const knowledgeConfigTable = new KnowledgeConfigTable();
