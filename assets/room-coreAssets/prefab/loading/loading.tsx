import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Hint, INK, Picture } from '#client/kit/index.ts';
import { LoadingNode } from '#client/room/loading/LoadingNode.ts';

export default prefab(() => (
  <node name="loading">
    <LoadingNode />
    <node name="mod1">
      <Picture name="lightPoint" src={R.common.ui.ring} w={76} h={76} />
      <Figures name="modOnePg_label" text="0%" size={18} w={50} />
    </node>
    <node name="mod2" active={false}>
      <Hint w={280} />
      <Figures name="modTwoPg_label" size={20} color={INK.white} />
    </node>
  </node>
));
