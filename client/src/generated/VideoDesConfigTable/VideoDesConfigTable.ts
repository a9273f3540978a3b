import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { VideoDesConfigType } from './VideoDesConfigType.ts';

export class VideoDesConfigTable extends JsonMapConfigTable<VideoDesConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_videoDes, 'videoId');
  }
}

export const videoDesConfigTable = new VideoDesConfigTable();
