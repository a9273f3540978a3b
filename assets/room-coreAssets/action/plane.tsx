/*
 * Builds the plane effect: one named picture under a root that holds the controller which acts on
 * it.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { PlaneAction } from '#client/room/util/action/PlaneAction.ts';

export default prefab(() => (
  <node name="plane">
    <PlaneAction />
    <Picture name="nd_plane" src={R['room-coreAssets'].texture.effect.fx_plane} />
  </node>
));
