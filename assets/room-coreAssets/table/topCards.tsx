import { type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { RoomTableView } from '#client/room/newMain/layer_topInfo/RoomTableView.ts';
import { Layer } from './layer.tsx';

/** The bottom cards and the wild figures at the upper edge. */
export const TopCards = (): Element => (
  <Layer name="layer_topPoker">
    <RoomTableView />
    <node name="nd_topPokerArea" w={376} h={76}>
      <Widget top={6} centerX={0} />
      <Picture name="nd_bgTopUnder" src={R.common.ui.shade} w={236} h={76} />
      <node name="bottomPokerArea" w={376} h={76} />
      <node name="wildPokerArea" w={100} h={76} />
    </node>
  </Layer>
);
