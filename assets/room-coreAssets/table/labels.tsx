import { Animation, AnimationClip, type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Note, OffCorner, Picture } from '#client/kit/index.ts';
import { Layer } from './layer.tsx';

/** The flash behind the multiple when it grows. */
const flash = AnimationClip.of('flash', [
  {
    opacity: [
      [0, 0],
      [0.1, 255],
      [0.5, 0],
    ],
    scale: [
      [0, 0.5],
      [0.5, 1.1],
    ],
    angle: [
      [0, 0],
      [0.5, 40],
    ],
  },
]);

/** The stake and the multiple, at the upper right corner. */
export const Labels = (): Element => (
  <Layer name="node_underArea">
    <Picture src={R.common.ui.shade} w={152} h={40}>
      <Widget right={184} top={18} />
      <OffCorner isBeside />
      <Figures name="Antes_Label" size={20} color={INK.white} w={136} />
    </Picture>
    <node name="nd_gameMultiple" w={150} h={40}>
      <Widget right={20} top={18} />
      <OffCorner />
      <Picture name="nd_multipleBox" src={R.common.ui.shade} w={150} h={40}>
        <Note text="倍数" bold size={20} color={INK.white} x={-36} />
        <Picture name="light" src={R.common.ui.rays} w={130} h={130} x={31} active={false}>
          <Animation defaultClip={flash} />
        </Picture>
        <Figures name="Multiple_Label" size={31} color={0xffc94d} x={31} w={76} />
      </Picture>
      <node name="nd_clickarea" w={166} h={64} />
    </node>
  </Layer>
);
