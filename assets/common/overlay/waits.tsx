import { BlockInput, prefab, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { WaitsView } from '#client/framework/waits/waits-view.ts';
import { INK, Picture, Reading } from '#client/kit/index.ts';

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
      <Picture src={R.common.ui.shade_deep} w={230} h={210} />
      <Picture name="view_bg" src={R.common.ui.ring} w={96} h={96} />
      <Picture name="view_icon" src={R.common.ui.sprout} w={46} h={46} />
      <Reading name="text" color={INK.white} />
    </node>
  </node>
));
