import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Hint, INK, Picture } from '#client/kit/index.ts';
import { LoadingNode } from '#client/room/loading/LoadingNode.ts';

export default prefab(() => (
  <node name="loading">
    <LoadingNode />
    <node name="mod1">
      <Picture src={R.common.ui.medallion} w={68} h={68} />
      <Picture name="lightPoint" src={R.common.ui.ring} w={60} h={60} />
      <Figures name="modOnePg_label" text="0%" size={18} color={INK.white} />
    </node>
    <node name="mod2" active={false}>
      <Hint w={280} />
      <Figures name="modTwoPg_label" size={20} color={INK.white} />
    </node>
  </node>
));
