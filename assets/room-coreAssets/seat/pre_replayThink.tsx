import { Animation, AnimationClip, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

const { waiting_dots_1, waiting_dots_2, waiting_dots_3 } = R['room-coreAssets'].texture.mark;
const thinks = AnimationClip.of('thinks', [{ frames: [waiting_dots_1, waiting_dots_2, waiting_dots_3] }], {
  fps: 3,
  wrap: 'loop',
});

export default prefab(() => (
  <node name="replayThink">
    <Sprite sizeMode="raw" />
    <Animation defaultClip={thinks} playOnLoad />
  </node>
));
