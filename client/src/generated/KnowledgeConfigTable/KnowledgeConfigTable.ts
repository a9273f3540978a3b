/*
 * Gives access to the rows of `cfg_knowledge` by `id`, with no queries beyond those of the base
 * class.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { KnowledgeConfigType } from './KnowledgeConfigType.ts';

/** Skills of the farmer. */
export class KnowledgeConfigTable extends JsonMapConfigTable<KnowledgeConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_knowledge, 'id');
  }
}

export const knowledgeConfigTable = new KnowledgeConfigTable();
