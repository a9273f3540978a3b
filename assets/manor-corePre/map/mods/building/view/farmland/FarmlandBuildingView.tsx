import { prefab, Skeleton, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { BEAT } from '#client/src/manor/core/map/mods/building/view/base/WalkingFigure.ts';
import { FarmlandBuildingView } from '#client/src/manor/core/map/mods/building/view/farmland/FarmlandBuildingView.ts';
import { FarmlandFigure } from '#client/src/manor/core/map/mods/building/view/farmland/FarmlandFigure.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

/** The lower edge of a field and its crop. */
const FOOT = -57;

export default prefab(() => (
  <node name="FarmlandBuildingView">
    <ManorMapRenderable />
    <FarmlandBuildingView />
    <BuildingPicture>
      <node name="sp_plant" anchorY={0} y={FOOT}>
        <Sprite sizeMode="raw" />
      </node>
      <node name="figure" active={false}>
        <Skeleton data={R['manor-res'].spine.farm.figure.tian} beat={BEAT} />
        <FarmlandFigure />
      </node>
    </BuildingPicture>
  </node>
));
