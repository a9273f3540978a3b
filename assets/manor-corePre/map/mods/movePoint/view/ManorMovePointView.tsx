/*
 * Builds one node with four arrow pictures, named left, right, up and down; `as const` keeps the
 * names literal so that `arrow_${name}` type-checks as a resource key. No positions are given
 * here, so the arrows start on one spot.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { ManorMovePointView } from '#client/src/manor/core/map/mods/movePoint/ManorMovePointView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';

export default prefab(() => (
  <node name="ManorMovePointView">
    <ManorMapRenderable />
    <ManorMovePointView />
    <node name="points">
      {(['left', 'right', 'up', 'down'] as const).map((name) => (
        <Picture name={name} src={R['manor-res'].map[`arrow_${name}`]} />
      ))}
    </node>
  </node>
));
