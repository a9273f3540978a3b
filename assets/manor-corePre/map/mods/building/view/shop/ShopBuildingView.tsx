import { prefab } from '#engine';
import { ShopBuildingView } from '#client/src/manor/core/map/mods/building/view/shop/ShopBuildingView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture, RoofSign } from '../../../../../parts/building.tsx';

export default prefab(() => (
  <node name="ShopBuildingView">
    <ManorMapRenderable />
    <ShopBuildingView />
    <BuildingPicture />
    <RoofSign name="nd_tips" text="新货" tone="coral" y={216} />
  </node>
));
