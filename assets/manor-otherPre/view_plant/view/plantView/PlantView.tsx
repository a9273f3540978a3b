import { type Element, Layout, prefab, Sprite, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Bubble,
  ButtonText,
  EDGE,
  Heading,
  Hint,
  INK,
  OffCorner,
  Picture,
  Reading,
  Shade,
  TextButton,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { PlantView } from '#client/src/manor/view_plant/PlantView.ts';
import { SeedBubble } from '#client/src/manor/view_plant/SeedBubble.ts';
import { Staff } from '../../../parts/staff.tsx';

const { ui } = R.common;
const { farmland, work } = R['manor-res'];
const CELL = 104;

const Cell = ({ icon, ...place }: Place & { icon: typeof work.sickle }): Element => (
  <Picture src={ui.cell_common} w={CELL} h={CELL} {...place}>
    <Picture name="sp_icon" src={icon} w={68} h={68} y={14} />
    <ButtonText name="lbl_name" size={20} y={-32} color={INK.white} edge={EDGE.dark} />
    <ButtonText name="lbl_level" size={22} y={8} color={INK.white} edge={EDGE.coral} />
  </Picture>
);

const About = (): Element => (
  <node name="SeedBubble" active={false}>
    <SeedBubble />
    <Bubble w={236} h={132}>
      <node h={120}>
        <Layout type="vertical" spacingY={3} resize="container" />
        <Heading name="lbl_name" size={25} />
        <node name="nd_seedInfo" h={76}>
          <Reading name="lbl_price" size={19} y={26} />
          <Reading name="lbl_sum" size={19} />
          <Reading name="lbl_time" size={19} y={-26} />
        </node>
        <Reading name="lbl_desc" size={20} w={200} color={INK.gain} />
      </node>
    </Bubble>
  </node>
);

export default prefab(() => (
  <node name="PlantView" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <PlantView />
    <node>
      <Widget top={164} />
      <Hint name="lbl_plantTips" w={620} />
    </node>
    <node name="nd_seedList" h={128}>
      <Widget bottom={10} />
      <Shade name="nd_seeds" w={200} h={128}>
        <Layout type="horizontal" spacingX={12} padding={{ left: 20, right: 20 }} resize="container" />
        <Cell name="nd_seed" icon={farmland.seedIcon[1]} active={false} />
      </Shade>
      <Shade name="nd_tools" w={420} h={128} active={false}>
        <Cell name="btn_tool" icon={work.sickle} x={-120} />
        <TextButton name="btn_harvest" text="一键收获" x={70} w={200} />
      </Shade>
    </node>
    <node>
      <Widget left={150} top={190} />
      <OffCorner />
      <Staff />
    </node>
    <node name="nd_held" w={84} h={84} active={false}>
      <Sprite />
    </node>
    <About />
  </node>
));
