import { prefab, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ManorArrowView } from '#client/src/manor/core/map/mods/arrow/ManorArrowView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';

export default prefab(() => (
  <node name="ManorArrowView">
    <ManorMapRenderable />
    <ManorArrowView />
    <node>
      <Skeleton data={R['manor-res'].spine.map.arrow} loop animation="Animation1" />
    </node>
  </node>
));
