import { prefab } from '#engine';
import { EDGE, Figures } from '#client/kit/index.ts';
import { RoomSettleMentItem } from '#client/room/newMain/layer_playerFlowInfo/RoomSettleMentItem.ts';

/** The amount that a seat has won or lost. */
export default prefab(() => (
  <node name="pre_settleMent" w={150} h={60}>
    <RoomSettleMentItem />
    <Figures name="lbl_win" size={44} color={0xffd24d} edge={0x8a3a10} />
    <Figures name="lbl_lose" size={44} color={0xcfe4f5} edge={EDGE.sky} />
  </node>
));
