import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { BuildBalloonTooltipsView } from '#client/src/manor/core/map/build_balloon_tooltips/BuildBalloonTooltips.ts';

const { balloon, balloon_arrow } = R['manor-res'].map;

export default prefab(() => (
  <node name="BuildBalloonTooltipsView">
    <BuildBalloonTooltipsView />
    <Picture name="nd_content" src={balloon} w={100} h={100} y={62}>
      <Layout type="horizontal" spacingX={8} padding={{ left: 14, right: 14 }} resize="container" />
    </Picture>
    <Picture src={balloon_arrow} y={8} />
  </node>
));
