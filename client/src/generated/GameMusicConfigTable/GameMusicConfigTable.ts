/*
 * Gives access to the farm's sounds in `cfg_gameMusic` by `musicId`; the class name starts in
 * lower case, the shared instance's with a capital.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { GameMusicConfigType } from './GameMusicConfigType.ts';

export class gameMusicConfigTable extends JsonMapConfigTable<GameMusicConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_gameMusic, 'musicId');
  }
}

export const GameMusicConfigTable = new gameMusicConfigTable();
