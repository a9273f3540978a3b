import { prefab, Skeleton } from '#engine';
import { AnimalFarmBuildingView } from '#client/src/manor/core/map/mods/building/view/animal/AnimalFarmBuildingView.ts';
import { EmployeeAnim } from '#client/src/manor/core/map/mods/building/view/animal/EmployeeAnim.ts';
import { BEAT } from '#client/src/manor/core/map/mods/building/view/base/WalkingFigure.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

/** Positions of the animals, from the back to the front. */
const YARD = [
  [46, -6],
  [-58, -22],
  [14, -46],
] as const;

export default prefab(() => (
  <node name="AnimalFarmBuildingView">
    <ManorMapRenderable />
    <AnimalFarmBuildingView />
    <BuildingPicture>
      <node name="animals">
        {YARD.map(([x, y]) => (
          <node x={x} y={y} scale={0.42}>
            <Skeleton beat={BEAT} loop />
          </node>
        ))}
      </node>
      <node name="worker" active={false}>
        <Skeleton beat={BEAT} loop />
        <EmployeeAnim />
      </node>
    </BuildingPicture>
  </node>
));
