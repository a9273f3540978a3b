import { prefab } from '#engine';
import { DecorateBuildingView } from '#client/src/manor/core/map/mods/building/view/decorate/DecorateBuildingView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

export default prefab(() => (
  <node name="DecorateBuildingView">
    <ManorMapRenderable />
    <DecorateBuildingView />
    <BuildingPicture />
  </node>
));
