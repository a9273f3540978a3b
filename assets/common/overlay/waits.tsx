import { BlockInput, prefab, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { WaitsView } from '#client/framework/waits/waits-view.ts';
import { EDGE, INK, Picture, Reading } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="waits" w={4000} h={4000}>
    <WaitsView />
    <BlockInput />
    <node name="view_default">
      <node name="cloud" active={false}>
        <Skeleton />
      </node>
    </node>
    <node name="nd_sign">
      <Picture name="view_bg" src={R.common.ui.ring} w={112} h={112} />
      <Picture name="view_icon" src={R.common.ui.sprout} w={50} h={50} />
      <Reading name="text" size={24} bold color={INK.white} edge={EDGE.dark} />
    </node>
  </node>
));
