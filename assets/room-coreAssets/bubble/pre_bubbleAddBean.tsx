/*
 * Builds a bubble of three waiting dots that change in a loop.
 */
import { Animation, AnimationClip, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

const { waiting_dots_1, waiting_dots_2, waiting_dots_3 } = R['room-coreAssets'].texture.mark;
/**
 * Three frames at a rate of 3 give a cycle of one second; looping is set afterwards.
 */
const dots = AnimationClip.fromFrames([waiting_dots_1, waiting_dots_2, waiting_dots_3], 3);
dots.wrap = 'loop';

/** The bubble of a player who is buying money. */
export default prefab(() => (
  <node name="pre_bubbleAddBean">
    <node name="nd_dots">
      <Sprite spriteFrame={waiting_dots_1} />
      <Animation defaultClip={dots} />
    </node>
  </node>
));
