import { type Element, Skeleton, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Note, OffCorner, Sheet } from '#client/kit/index.ts';
import { MultipleInfoControl } from '#client/room/main/selfbutton/MultipleInfoControl.ts';
import { RoomTopInfoView } from '#client/room/newMain/layer_topInfo/RoomTopInfoView.ts';
import { Labels } from './labels.tsx';
import { Layer } from './layer.tsx';

const ROWS = [
  ['base_label', '初始倍数'],
  ['open_label', '明牌'],
  ['grabdz_label', '抢地主'],
  ['bottompoker_label', '底牌'],
  ['bomb_label', '炸弹'],
  ['spring_label', '春天'],
  ['common_label', '公共倍数'],
  ['landlord_label', '地主加倍'],
  ['farmer_label', '农民加倍'],
  ['sum_label', '总倍数'],
] as const;

const top = (index: number): number => 167 - index * 34 - (index > 5 ? 10 : 0) - (index > 8 ? 10 : 0);

/** The factors of the multiple. */
const MultipleDetail = (): Element => (
  <node name="nd_multpleDetail" w={300} h={394} anchorX={1} anchorY={1} active={false}>
    <MultipleInfoControl />
    <Widget right={20} top={68} />
    <OffCorner />
    <node name="clickArea">
      <Widget left={0} right={0} top={0} bottom={0} />
    </node>
    <Sheet w={300} h={394} x={-150} y={-197}>
      {ROWS.map(([name, text], i) => (
        <node y={top(i)}>
          <Note {...(name === 'sum_label' && { name: 'lbl_sumTitle' })} text={text} size={20} align="left" x={-126} />
          <Figures name={name} size={i === 9 ? 28 : 22} align="right" x={126} w={140} />
        </node>
      ))}
    </Sheet>
  </node>
);

/** The stake, the multiple, and the cards of a player who paid for shuffling. */
export const TopInfo = (): Element => (
  <Layer name="layer_topInfo">
    <RoomTopInfoView />
    <Labels />
    <MultipleDetail />
    <node name="nd_xipai" active={false}>
      <node name="cards">
        <Skeleton data={R['room-coreAssets'].spine.shuffle} />
      </node>
    </node>
  </Layer>
);
