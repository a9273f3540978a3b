/*
 * Builds a card of the hand. Its parts sit in an inner node of the same size, which can move
 * without shifting the root's place in the hand.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { CARD, CardParts, Picture } from '#client/kit/index.ts';
import { PokerHand } from '#client/room/main/poker/PokerHand.ts';

const { w, h } = CARD.hand;

export default prefab(() => (
  <node name="pre_handPoker" w={w} h={h}>
    <PokerHand />
    <node name="animNode" w={w} h={h}>
      <CardParts kind="hand">
        <Picture name="poker_see" src={R.common.poker.Poker.poker_see} x={40} y={6} active={false} />
      </CardParts>
    </node>
  </node>
));
