import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { NetTipsView } from '#client/framework/nettips/net-tips-view.ts';
import { INK, Picture, Reading, TextButton } from '#client/kit/index.ts';

/** Code shows the first two children by their index. */
export default prefab(() => (
  <node name="netTips">
    <NetTipsView />
    <node name="nd_ring" y={112}>
      <Picture name="view_bg" src={R.common.ui.ring} w={112} h={112} />
      <Picture name="view_icon" src={R.common.ui.sprout} w={50} h={50} />
    </node>
    <node name="nd_message">
      <Picture src={R.common.ui.hint} w={742} h={56} />
      <Reading name="lbl_text" size={26} color={INK.white} />
      <TextButton name="btn_reconnect" text="重试" y={-80} />
    </node>
  </node>
));
