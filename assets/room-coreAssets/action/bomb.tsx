/*
 * Builds the bomb effect from a flash, a bomb with a burning fuse and an explosion. The two clips
 * belong to separate nodes, so each can be played and hidden without the other.
 */
import { Animation, AnimationClip, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { VibrateScreen } from '#client/room/pokerAni/VibrateScreen.ts';
import { BombAction } from '#client/room/util/action/BombAction.ts';

const fx = R['room-coreAssets'].texture.effect;
/**
 * The path names the child node whose picture changes, so that node must stay called fuse. Three
 * frames at 20 per second repeat every 0.15 seconds.
 */
const fuse = AnimationClip.of('fuse', [{ path: 'fuse', frames: [fx.fx_fuse_1, fx.fx_fuse_2, fx.fx_fuse_3] }], {
  fps: 20,
  wrap: 'loop',
});
/**
 * Without a path the clip changes the sprite on its own node. It lasts about 0.55 seconds and does
 * not loop.
 */
const blast = AnimationClip.of(
  'blast',
  [{ frames: [fx.fx_blast_1, fx.fx_blast_2, fx.fx_blast_3, fx.fx_blast_4, fx.fx_blast_5, fx.fx_blast_6] }],
  { fps: 11 },
);

export default prefab(() => (
  <node name="Bomb">
    <BombAction />
    <VibrateScreen />
    <Picture name="nd_bombFire" src={fx.fx_flash} y={70} />
    <node name="nd_bomb">
      <Animation defaultClip={fuse} />
      <Picture src={fx.fx_bomb} />
      <Picture name="fuse" src={fx.fx_fuse_1} x={46} y={52} />
    </node>
    <node name="nd_effect" y={70}>
      <Sprite sizeMode="raw" />
      <Animation defaultClip={blast} />
    </node>
  </node>
));
