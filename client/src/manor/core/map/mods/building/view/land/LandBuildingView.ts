import { R } from '#client/core/common/reference/R.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** A plot on which people are at work. */
@manorClass({ type: BuildingID.ExpandLand, template: R['manor-corePre'].map.mods.building.view.land.LandBuildingView })
export class LandBuildingView extends ManorBuildingViewBase {}
