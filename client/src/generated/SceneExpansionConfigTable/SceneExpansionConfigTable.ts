import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { SceneExpansionConfigType } from './SceneExpansionConfigType.ts';

export class SceneExpansionConfigTable extends JsonMapConfigTable<SceneExpansionConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_sceneExpansion, 'id');
  }

  /** Position and size of every plot, by id. */
  getAllLandInfo(): Map<number, readonly number[]> {
    return new Map([...this.datas.values()].map(({ id, expansion }) => [id, expansion]));
  }

  /** @outside */
  getSceneExpansionConfigByID(id: number): RowOf<SceneExpansionConfigType> | undefined {
    return this.get(Number(id));
  }
}

export const sceneExpansionConfigTable = new SceneExpansionConfigTable();
