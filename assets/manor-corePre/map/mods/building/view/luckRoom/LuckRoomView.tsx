import { prefab } from '#engine';
import { LuckRoomView } from '#client/src/manor/core/map/mods/building/view/luckRoom/LuckRoomView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

export default prefab(() => (
  <node name="LuckRoomView">
    <ManorMapRenderable />
    <LuckRoomView />
    <BuildingPicture />
  </node>
));
