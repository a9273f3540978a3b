/*
 * Finds the levels of a skill in `cfg_knowledgeLvTitle`. `appendConfig` sorts the rows into one
 * map per `subId`, keyed by level, which `getBySubId` hands out.
 */
import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { KnowledgeLvTitleConfigType } from './KnowledgeLvTitleConfigType.ts';

export type KnowledgeLevel = RowOf<KnowledgeLvTitleConfigType>;

export class KnowledgeLvTitleConfigTable extends JsonMapConfigTable<KnowledgeLvTitleConfigType> {
  private readonly caches = new Map<number, Map<number, KnowledgeLevel>>();

  constructor() {
    super(R['gameJson-assets'].configs.cfg_knowledgeLvTitle, 'id');
  }

  override appendConfig(rows: readonly KnowledgeLevel[]): void {
    super.appendConfig(rows);
    // Goes through all rows on each call. Repeats add no duplicates, since a row replaces the one
    // with the same skill and level.
    for (const row of this.datas.values()) {
      if (!this.caches.has(row.subId)) this.caches.set(row.subId, new Map());
      this.caches.get(row.subId)!.set(row.level, row);
    }
  }

  /** Levels of one skill. */
  getBySubId(subId: number): ReadonlyMap<number, KnowledgeLevel> | null {
    // Returns the cached map itself, so later calls of `appendConfig` show up in it.
    return this.caches.get(subId) ?? null;
  }
}

export const knowledgeLvTitleConfigTable = new KnowledgeLvTitleConfigTable();
