import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { CARD, CardParts, EDGE, INK, Note, Picture, Title } from '#client/kit/index.ts';
import { PokerHand } from '#client/room/main/poker/PokerHand.ts';
import { RoomWildSpineCrl } from '#client/room/main/toppoker/RoomWildSpineCrl.ts';

const { w, h } = CARD.hand;

/** Shows the players which figure is wild. */
export default prefab(() => (
  <node name="spine_laiziOpen">
    <RoomWildSpineCrl />
    <Picture name="nd_rays" src={R.common.ui.rays} w={420} h={420} />
    <node name="nd_card" w={w} h={h}>
      <PokerHand />
      <node name="animNode" w={w} h={h}>
        <CardParts kind="hand">
          <node name="poker_see" active={false} />
        </CardParts>
      </node>
    </node>
    <Title name="lbl_title" size={48} y={-130} edge={EDGE.amber}>
      <Note text="可当其他牌用" size={24} color={INK.white} edge={EDGE.dark} y={-46} />
    </Title>
  </node>
));
