import { Animation, AnimationClip, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

const { card_flame_1: low, card_flame_2: high, card_flame_3: leaning } = R['room-coreAssets'].texture.effect;

/** Covers the strip of a card that the next card leaves visible. */
export default prefab(() => (
  <node name="pre_pokerEffect_bombFire">
    <node x={-42} y={9} w={54} h={38}>
      <Sprite />
      <Animation
        defaultClip={AnimationClip.of('burn', [{ frames: [low, high, leaning, high] }], { fps: 10, wrap: 'loop' })}
        playOnLoad
      />
    </node>
  </node>
));
