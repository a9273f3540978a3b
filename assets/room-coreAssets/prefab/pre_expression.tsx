import { Animation, AnimationClip, prefab } from '#engine';
import { Picture } from '#client/kit/index.ts';
import { ChatExpreAni } from '#client/room/newMain/chatExpression/ChatExpreAni.ts';

const SIZE = 210;
/** The pivot of the rocking, as a part of the height. */
const FOOT = 0.06;

// oxfmt-ignore
const rock = AnimationClip.of('rock', [
  {
    scale: [[0, 0], [0.25, 1, 'backOut'], [2.1, 1], [2.3, 0, 'backIn']],
    angle: [[0.25, 0], [0.45, -5, 'smooth'], [0.75, 5, 'smooth'], [1.05, -5, 'smooth'], [1.35, 5, 'smooth'], [1.6, 0]],
  },
  { path: 'nd_words', scale: [[0.2, 0], [0.5, 1, 'backOut']] },
]);

export default prefab(() => (
  <node name="pre_expression">
    <ChatExpreAni />
    <node name="nd_doll" active={false}>
      <Animation defaultClip={rock} />
      <Picture name="nd_face" w={SIZE} h={SIZE} anchorY={FOOT} />
      <Picture name="nd_words" w={SIZE} h={54} y={16} />
    </node>
  </node>
));
