import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorItem, ManorMapItem } from '../../../../src/ManorMapItem.ts';

/** A plot that is being opened. */
@manorItem(BuildingID.ExpandLand)
export class LandBuilding extends ManorMapItem {
  /** The plot's number. */
  landID: number | undefined;
}
