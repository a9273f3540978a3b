import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorItem, ManorMapItem } from '../../../../src/ManorMapItem.ts';

/** Land that is being opened. */
@manorItem(BuildingID.ExpandLand)
export class LandBuilding extends ManorMapItem {
  /** Its number among the plots. */
  landID: number | undefined;
}
