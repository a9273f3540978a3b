/*
 * Builds a played card: the shared card parts in play size, with the controller on the root.
 */
import { prefab } from '#engine';
import { CARD, CardParts } from '#client/kit/index.ts';
import { PokerOut } from '#client/room/main/poker/PokerOut.ts';

export default prefab(() => (
  <node name="OutPoker" w={CARD.play.w} h={CARD.play.h}>
    <PokerOut />
    <CardParts kind="play" />
  </node>
));
