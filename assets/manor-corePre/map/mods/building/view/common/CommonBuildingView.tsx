import { prefab } from '#engine';
import { CommonBuildingView } from '#client/src/manor/core/map/mods/building/view/common/CommonBuildingView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

export default prefab(() => (
  <node name="CommonBuildingView">
    <ManorMapRenderable />
    <CommonBuildingView />
    <BuildingPicture />
  </node>
));
