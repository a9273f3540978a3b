import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture, Reading } from '#client/kit/index.ts';
import { RoomBubbleChat } from '#client/room/newMain/layer_bubble/RoomBubbleChat.ts';

/** Grows from the tip of its tail, 24 units from the left edge. */
export default prefab(() => (
  <node name="pre_bubbleChat">
    <RoomBubbleChat />
    <Picture
      name="nd_skin"
      src={R.common.dressup.texture.bubble.bubble_0}
      w={190}
      h={80}
      anchorX={0}
      anchorY={0}
      x={-24}
    >
      <Reading name="lbl_chatText" size={24} />
      <Picture name="nd_iconTalk" src={R.common.ui.sign_sound} w={32} h={32} active={false} />
    </Picture>
  </node>
));
