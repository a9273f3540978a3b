import { prefab } from '#engine';
import { FactoryBuildingView } from '#client/src/manor/core/map/mods/building/view/factory/FactoryBuildingView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

export default prefab(() => (
  <node name="FactoryBuildingView">
    <ManorMapRenderable />
    <FactoryBuildingView />
    <BuildingPicture />
  </node>
));
