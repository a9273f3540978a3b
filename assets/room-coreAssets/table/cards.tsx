import { type Element, Widget } from '#engine';
import { Layer } from './layer.tsx';

/** Hands, played cards and open hands. The seats' places come from `RoomPokerHelper`. */
export const Cards = (): Element => (
  <Layer name="layer_poker">
    <Layer name="comp_seePoker">
      <node name="nd_seepokerArea">
        <node name="see_1" />
        <node name="see_2" />
        <node name="see_3" />
      </node>
    </Layer>
    <Layer name="comp_pokerPoker">
      <node name="nd_otherArea">
        <node name="hand_1" />
        <node name="hand_2" />
        <node name="hand_3" />
      </node>
      <node name="poker_my" w={1334} h={202}>
        <Widget bottom={62} centerX={0} />
        <node name="nd_pokerRenderBox" />
        <node name="nd_pokerClickArea" h={202} />
      </node>
      <node name="nd_postCenter" y={60} active={false} />
    </Layer>
    <Layer name="comp_outPoker">
      <node name="comp_outSelf" />
      <node name="nd_otherArea">
        <node name="out_1" />
        <node name="out_2" />
        <node name="out_3" />
      </node>
    </Layer>
  </Layer>
);
