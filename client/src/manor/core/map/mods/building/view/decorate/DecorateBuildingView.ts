import { R } from '#client/core/common/reference/R.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** Wild trees. */
@manorClass({
  type: BuildingID.Decorate,
  template: R['manor-corePre'].map.mods.building.view.decorate.DecorateBuildingView,
})
export class DecorateBuildingView extends ManorBuildingViewBase {}
