/*
 * Builds the flag as one node holding two components and a picture; with anchorY 0.1, a picture
 * 100 high reaches 10 below the node's origin and 90 above it.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { FlagView } from '#client/src/manor/core/map/mods/land/view/flag/FlagView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';

export default prefab(() => (
  <node name="FlagView">
    <ManorMapRenderable />
    <FlagView />
    <Picture src={R['manor-res'].map.flag} anchorY={0.1} />
  </node>
));
