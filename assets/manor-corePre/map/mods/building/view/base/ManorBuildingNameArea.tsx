import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Picture, Reading, Shade } from '#client/kit/index.ts';
import { ManorBuildingNameArea } from '#client/src/manor/core/map/mods/building/view/base/ManorBuildingNameArea.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';

const { bubble_population, icon_limit } = R['manor-res'].map;
const GAIN = 0x9be26b;

export default prefab(() => (
  <node name="ManorBuildingNameArea" opacity={0}>
    <ManorMapRenderable />
    <ManorBuildingNameArea />
    <Shade w={120} h={42} y={24}>
      <Layout type="horizontal" spacingX={8} padding={{ left: 20, right: 20 }} resize="container" />
      <Reading name="lbl_name" size={20} bold color={INK.white} />
      <node name="nd_people" h={34}>
        <Layout type="horizontal" spacingX={4} resize="container" />
        <Picture src={bubble_population} w={32} h={36}>
          <Picture name="max" src={icon_limit} w={18} h={18} x={12} y={-10} />
        </Picture>
        <Figures name="lbl_people" size={18} color={GAIN} />
      </node>
    </Shade>
  </node>
));
