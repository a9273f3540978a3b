import { prefab, Skeleton } from '#engine';
import { BEAT } from '#client/src/manor/core/map/mods/building/view/base/WalkingFigure.ts';
import { FeedFactoryBuildView } from '#client/src/manor/core/map/mods/building/view/factory/FeedFactoryBuildView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

export default prefab(() => (
  <node name="FeedFactoryBuildView">
    <ManorMapRenderable />
    <FeedFactoryBuildView />
    <BuildingPicture>
      <node name="workers">
        <node name="person1" x={-24} y={-14} scale={0.5} scaleX={-0.5}>
          <Skeleton beat={BEAT} loop />
        </node>
        <node name="person2" x={-118} y={-24} scale={0.5}>
          <Skeleton beat={BEAT} loop />
        </node>
      </node>
    </BuildingPicture>
  </node>
));
