import { prefab } from '#engine';
import { LandBuildingView } from '#client/src/manor/core/map/mods/building/view/land/LandBuildingView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

export default prefab(() => (
  <node name="LandBuildingView">
    <ManorMapRenderable />
    <LandBuildingView />
    <BuildingPicture />
  </node>
));
