import { R } from '#client/core/common/reference/R.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** A plot with workers, while it is being opened. */
@manorClass({ type: BuildingID.ExpandLand, template: R['manor-corePre'].map.mods.building.view.land.LandBuildingView })
export class LandBuildingView extends ManorBuildingViewBase {}
