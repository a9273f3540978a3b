import { type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Bubble, Note, Picture } from '#client/kit/index.ts';
import { BottomPokerArea } from '#client/room/main/toppoker/BottomPokerArea.ts';
import { TopPokerChange } from '#client/room/main/toppoker/TopPokerChange.ts';
import { WildPokerArea } from '#client/room/main/toppoker/WildPokerArea.ts';
import { RoomTableView } from '#client/room/newMain/layer_topInfo/RoomTableView.ts';
import { Layer } from './layer.tsx';
import { TopCard } from './topCard.tsx';

/** The table of four has the most bottom cards: eight. */
const BOTTOM = [0, 1, 2, 3, 4, 5, 6, 7];

/** The bottom cards and the wild figures at the upper edge. */
export const TopCards = (): Element => (
  <Layer name="layer_topPoker">
    <RoomTableView />
    <node name="nd_topPokerArea" w={376} h={76}>
      <TopPokerChange />
      <Widget top={6} centerX={0} />
      <Picture name="nd_bgTopUnder" src={R.common.ui.shade} w={236} h={76} />
      <node name="bottomPokerArea" w={376} h={76}>
        <BottomPokerArea />
        <node name="nd_row">
          {BOTTOM.map(() => (
            <TopCard />
          ))}
        </node>
        <Picture name="nd_multipleMask" src={R.common.ui.tag_coral} y={-26} w={48} h={28} active={false}>
          <Note name="label" size={18} bold color={0xffffff} />
        </Picture>
        <Bubble name="nd_multipleTips" w={220} h={48} y={-46} down={false} active={false}>
          <Note name="label" size={20} />
        </Bubble>
      </node>
      <node name="wildPokerArea" w={100} h={76}>
        <WildPokerArea />
        <node name="nd_wildInfo">
          <TopCard />
          <TopCard x={56} />
        </node>
      </node>
    </node>
  </Layer>
);
