/*
 * Builds the rocket effect from a caption, a rocket with a jet below it and an explosion. The jet
 * is a child of the rocket, so it follows the rocket's movement.
 */
import { Animation, AnimationClip, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { VibrateScreen } from '#client/room/pokerAni/VibrateScreen.ts';
import { RocketAction } from '#client/room/util/action/RocketAction.ts';

const fx = R['room-coreAssets'].texture.effect;
/**
 * Six frames at 8 per second last 0.75 seconds, without a loop.
 */
const blast = AnimationClip.of(
  'blast',
  [{ frames: [fx.fx_royal_1, fx.fx_royal_2, fx.fx_royal_3, fx.fx_royal_4, fx.fx_royal_5, fx.fx_royal_6] }],
  { fps: 8 },
);
/**
 * Two frames at 16 per second repeat every 0.125 seconds.
 */
const jet = AnimationClip.of('jet', [{ frames: [fx.fx_jet_1, fx.fx_jet_2] }], { fps: 16, wrap: 'loop' });

/**
 * The jet plays on load, while the explosion does not ask for that. The inner node has the same
 * name as the root.
 */
export default prefab(() => (
  <node name="rocket">
    <RocketAction />
    <VibrateScreen />
    <Picture name="text" src={fx.fx_text_rocket} y={80} />
    <node name="rocket">
      <Picture src={fx.fx_rocket} />
      <node y={-130}>
        <Sprite sizeMode="raw" />
        <Animation defaultClip={jet} playOnLoad />
      </node>
    </node>
    <node name="bomb" y={80}>
      <Sprite sizeMode="raw" />
      <Animation defaultClip={blast} />
    </node>
  </node>
));
