/*
 * Builds the boat effect shared by straights of single cards and of pairs. The boat and the
 * caption have no frame of their own here; the controller receives a single and a pair version of
 * both. Oars and waves are children of the boat and move with it.
 */
import { Animation, AnimationClip, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { StraightAction } from '#client/room/util/action/StraightAction.ts';

const fx = R['room-coreAssets'].texture.effect;
/**
 * Two frames at 6 per second repeat about every 0.33 seconds.
 */
const waves = AnimationClip.of('waves', [{ frames: [fx.fx_waves_1, fx.fx_waves_2] }], { fps: 6, wrap: 'loop' });
/**
 * Three frames at 12.5 per second repeat every 0.24 seconds.
 */
const oars = AnimationClip.of('oars', [{ frames: [fx.fx_oars_1, fx.fx_oars_2, fx.fx_oars_3] }], {
  fps: 12.5,
  wrap: 'loop',
});

export default prefab(() => (
  <node name="straight">
    <StraightAction
      singleBoatSprite={fx.fx_boat_single}
      pairBoatSprite={fx.fx_boat_pair}
      single_sprite={fx.fx_text_single}
      pair_sprite={fx.fx_text_pair}
    />
    <Picture name="wind" src={fx.fx_wind} x={240} y={90} />
    <node name="boat">
      <Sprite sizeMode="raw" />
      <node name="slurry">
        <Sprite sizeMode="raw" />
        <Animation defaultClip={oars} />
      </node>
      <node name="wave">
        <Sprite sizeMode="raw" />
        <Animation defaultClip={waves} />
      </node>
    </node>
    <node name="nd_text" x={60} y={150}>
      <Sprite sizeMode="raw" />
    </node>
  </node>
));
