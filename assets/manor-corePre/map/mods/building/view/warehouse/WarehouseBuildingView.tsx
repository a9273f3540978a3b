import { prefab } from '#engine';
import { WarehouseBuildingView } from '#client/src/manor/core/map/mods/building/view/warehouse/WarehouseBuildingView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture, RoofSign } from '../../../../../parts/building.tsx';

export default prefab(() => (
  <node name="WarehouseBuildingView">
    <ManorMapRenderable />
    <WarehouseBuildingView />
    <BuildingPicture />
    <RoofSign name="nd_full" text="满" tone="coral" y={226} />
    <RoofSign name="nd_dilatation" text="可扩容" tone="leaf" y={226} />
  </node>
));
