import { R } from '#client/core/common/reference/R.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** Houses, community buildings and decorations: buildings without a view of their own. */
@manorClass({
  type: BuildingID.Common,
  template: R['manor-corePre'].map.mods.building.view.common.CommonBuildingView,
})
export class CommonBuildingView extends ManorBuildingViewBase {}
