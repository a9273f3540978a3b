/*
 * Builds a card in mini size from the shared card parts, with the controller on the root.
 */
import { prefab } from '#engine';
import { CARD, CardParts } from '#client/kit/index.ts';
import { PokerSee } from '#client/room/main/poker/PokerSee.ts';

export default prefab(() => (
  <node name="seePoker" w={CARD.mini.w} h={CARD.mini.h}>
    <PokerSee />
    <CardParts kind="mini" />
  </node>
));
