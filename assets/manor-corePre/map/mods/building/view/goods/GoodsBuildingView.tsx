import { prefab, Skeleton, Sprite } from '#engine';
import { BEAT } from '#client/src/manor/core/map/mods/building/view/base/WalkingFigure.ts';
import { GoodsBuildingView } from '#client/src/manor/core/map/mods/building/view/goods/GoodsBuildingView.ts';
import { GoodsEmploy } from '#client/src/manor/core/map/mods/building/view/goods/GoodsEmploy.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

export default prefab(() => (
  <node name="GoodsBuildingView">
    <ManorMapRenderable />
    <GoodsBuildingView />
    <BuildingPicture>
      <node name="workers">
        <GoodsEmploy />
        <node name="truck" x={-66.6} y={-57.7} anchorX={0.5} anchorY={28 / 108}>
          <Sprite sizeMode="raw" />
        </node>
        <node name="porter" scale={0.5}>
          <Skeleton beat={BEAT} loop />
        </node>
        <node name="foreman" x={-64} y={-92} scale={0.5}>
          <Skeleton beat={BEAT} loop />
        </node>
      </node>
    </BuildingPicture>
  </node>
));
