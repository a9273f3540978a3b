import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { StationLvConfConfigType } from './StationLvConfConfigType.ts';

export const stationLvConfConfigTable = new JsonMapConfigTable<StationLvConfConfigType>(
  R['gameJson-assets'].configs.cfg_StationLvConf,
  'Stationlevel',
);
