import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, Picture } from '#client/kit/index.ts';

/** The splash screen of Apple devices, below the first ad. */
export default prefab(() => (
  <node name="nd_splash">
    <Picture src={R.common.ui.pixel} w={2600} h={1600} color={0xffffff} />
    <Heading text="豆豆村" size={64} y={-300} />
  </node>
));
