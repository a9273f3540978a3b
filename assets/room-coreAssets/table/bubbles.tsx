import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { RoomBubbleView } from '#client/room/newMain/layer_bubble/RoomBubbleView.ts';
import { Layer } from './layer.tsx';

const { pre_bubbleAddBean, pre_bubbleBankrupt, pre_bubbleChat } = R['room-coreAssets'].bubble;

/** Chat bubbles and those of players who have run out of money. */
export const Bubbles = (): Element => (
  <Layer name="layer_bubble">
    <RoomBubbleView
      pre_bubbleChat={pre_bubbleChat}
      pre_bubbleBloodBankup={pre_bubbleBankrupt}
      pre_BubbleAddBean={pre_bubbleAddBean}
    />
    <Layer name="nd_layer_bubbleBlood" />
    <Layer name="nd_layer_bubbleChat" />
  </Layer>
);
