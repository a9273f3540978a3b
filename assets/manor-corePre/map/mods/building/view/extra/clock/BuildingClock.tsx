import { prefab } from '#engine';
import { EDGE, Figures, INK, Progress } from '#client/kit/index.ts';

/** The remaining construction time. */
export default prefab(() => (
  <node name="BuildingClock">
    <Progress w={132} h={22} tone="leaf" dark />
    <Figures size={18} color={INK.white} edge={EDGE.leaf} />
  </node>
));
