import { type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Figures, INK, Picture } from '#client/kit/index.ts';
import { CountPoker } from '#client/room/main/handpoker/CountPoker.ts';
import { HandPokerOther } from '#client/room/main/handpoker/HandPokerOther.ts';
import { HandPokerSee } from '#client/room/main/handpoker/HandPokerSee.ts';
import { HandPokerSelf } from '#client/room/main/handpoker/HandPokerSelf.ts';
import { PostPoker } from '#client/room/main/handpoker/PostPoker.ts';
import { OutPokerOther } from '#client/room/main/outpoker/OutPokerOther.ts';
import { OutPokerSelf } from '#client/room/main/outpoker/OutPokerSelf.ts';
import { RoomOutPokerLayer } from '#client/room/newMain/layer_poker/RoomOutPokerLayer.ts';
import { RoomPokerView } from '#client/room/newMain/layer_poker/RoomPokerView.ts';
import { RoomSeePokerLayer } from '#client/room/newMain/layer_poker/RoomSeePokerLayer.ts';
import { Layer } from './layer.tsx';

const { Poker } = R.common.poker;
const cards = R['room-coreAssets'].poker;
const OTHERS = [1, 2, 3];

/** Two card backs with the number of cards. */
const ClosedHand = ({ seat }: { seat: number }): Element => (
  <node name={`hand_${seat}`} opacity={0}>
    <HandPokerOther />
    <node name="PokerCountNode">
      <CountPoker seatIndex={seat} />
      <Picture src={Poker.mini_poker_back} scale={0.8} angle={8} x={-7} y={-3} />
      <Picture src={Poker.mini_poker_back} scale={0.8} angle={-4} x={3} />
      <Figures name="Countlabel" size={38} color={INK.white} edge={EDGE.dark} x={2} y={-2} />
    </node>
    <node name="nd_postBox" />
  </node>
);

/** Keeps its distance to the lower edge of the window. It also takes touches a little beyond the cards. */
const OwnHand = (): Element => (
  <node name="poker_my" w={1334} h={626}>
    <Widget bottom={62} centerX={0} />
    <node name="nd_selfArea">
      <HandPokerSelf
        pre_handPoker={cards.pre_handPoker}
        pre_pokerEffect_bombLight={cards.pre_pokerEffect_bombLight}
        pre_pokerEffect_bombFire={cards.pre_pokerEffect_bombFire}
      />
      <node name="nd_pokerClickArea" y={20} h={220} />
      <node name="nd_pokerRenderBox" />
      <node name="nd_postBox" />
    </node>
  </node>
);

/** The rest of the pack during the deal. */
const Deck = (): Element => (
  <node name="nd_postCenter" y={100} active={false}>
    {[4, 3, 2, 1].map((layer) => (
      <Picture src={Poker.poker_view_back} y={layer * -3} />
    ))}
  </node>
);

/** Hands, played cards and open hands. `RoomPokerHelper` places them for each seat. */
export const Cards = (): Element => (
  <Layer name="layer_poker">
    <RoomPokerView />
    <Layer name="comp_seePoker">
      <RoomSeePokerLayer />
      <node name="nd_seepokerArea">
        {OTHERS.map((seat) => (
          <node name={`see_${seat}`}>
            <HandPokerSee seePokerPrefab={cards.seePoker} />
          </node>
        ))}
      </node>
    </Layer>
    <Layer name="comp_pokerPoker">
      <PostPoker pre_postView={cards.pre_postView} />
      <node name="nd_otherArea">
        {OTHERS.map((seat) => (
          <ClosedHand seat={seat} />
        ))}
      </node>
      <Deck />
      <OwnHand />
    </Layer>
    <Layer name="comp_outPoker">
      <RoomOutPokerLayer />
      <node name="nd_otherArea">
        {OTHERS.map((seat) => (
          <node name={`out_${seat}`}>
            <OutPokerOther OutPokerPrefab={cards.OutPoker} />
          </node>
        ))}
      </node>
      <node name="comp_outSelf" w={980}>
        <OutPokerSelf OutPoker={cards.OutPoker} />
      </node>
    </Layer>
  </Layer>
);
