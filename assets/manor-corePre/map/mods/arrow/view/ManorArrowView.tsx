import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { ManorArrowView } from '#client/src/manor/core/map/mods/arrow/ManorArrowView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';

export default prefab(() => (
  <node name="ManorArrowView">
    <ManorMapRenderable />
    <ManorArrowView />
    <Picture src={R['manor-res'].map.hold} y={60} />
  </node>
));
