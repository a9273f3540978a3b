import { R } from '#client/core/common/reference/R.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorClass, ManorMapRenderable } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

const template = R['manor-corePre'].map.mods.building.view.common.CommonBuildingView;

/** Houses, community buildings, and whatever the player plants and puts up. */
@manorClass({ type: BuildingID.Common, template })
export class CommonBuildingView extends ManorBuildingViewBase {}

/** These show no more than a picture until they have views of their own: a new one takes its type out of this list. */
const PLAIN = [BuildingID.Warehouse, BuildingID.Market];
for (const type of PLAIN) ManorMapRenderable.registerItem(type, template);
