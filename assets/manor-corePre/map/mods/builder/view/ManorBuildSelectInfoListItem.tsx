import { type Element, Layout, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Heading, INK, Picture, Reading, RedDot, Shade, Sheet } from '#client/kit/index.ts';
import { ManorBuildSelectInfoListItem } from '#client/src/manor/core/map/mods/builder/view/ManorBuildSelectInfoListItem.ts';

const { items } = R.common.public;
const { map, scene } = R['manor-res'];
const W = 204;
const H = 278;

const Price = ({ name, icon }: { name: string; icon: typeof map.icon_limit }): Element => (
  <node h={36}>
    <Layout type="horizontal" spacingX={2} resize="container" />
    <Picture src={icon} w={32} h={32} />
    <Figures name={name} size={21} />
  </node>
);

export default prefab(() => (
  <Sheet name="ManorBuildSelectInfoListItem" w={W} h={H}>
    <ManorBuildSelectInfoListItem />
    <Heading name="nd_build_name" size={23} y={114} w={W - 24} />
    <Picture name="meadow" src={scene.meadow} y={12} />
    <node name="sp_build" y={-66} anchorY={0}>
      <Sprite sizeMode="raw" />
    </node>
    <Shade name="nd_people" w={92} h={28} x={-44} y={78}>
      <Picture src={map.bubble_population} w={28} h={31.5} x={-32}>
        <Picture name="max" src={map.icon_limit} w={16} h={16} x={10} y={-8} />
      </Picture>
      <Figures name="lbl_people" size={18} x={15} color={INK.white} />
    </Shade>
    <Shade name="nd_build_beautiful" w={92} h={28} x={-44} y={78}>
      <Picture src={items[10005]} w={26} h={26} x={-32} />
      <Figures name="lbl_beautiful" size={18} x={15} color={INK.white} />
    </Shade>
    <Figures name="nd_build_count" size={19} x={84} y={78} align="right" />
    <Shade name="nd_build_lock" w={166} h={34} y={-102}>
      <Picture src={R.common.ui.medallion} w={56} h={56} y={102}>
        <Picture src={R.common.ui.sign_lock} color={INK.faint} w={34} h={34} y={1} />
      </Picture>
      <Reading name="lbl_lock_tilps" size={18} bold color={INK.white} />
    </Shade>
    <Shade name="nd_build_quantityLimit" w={166} h={34} y={-102}>
      <Reading text="数量上限" size={18} bold color={INK.white} />
    </Shade>
    <Shade name="nd_build_acceptNum" w={166} h={34} y={-102} active={false}>
      <Reading name="lbl_accept" size={18} bold color={INK.white} />
    </Shade>
    <node name="nd_info" y={-102} h={36}>
      <Layout type="horizontal" spacingX={8} resize="container" />
      <Price name="money" icon={items[10000]} />
      <Price name="beans" icon={items[50]} />
      <Price name="staff" icon={map.bubble_population} />
    </node>
    <RedDot name="red_point" x={W / 2 - 10} y={H / 2 - 10} active={false} />
  </Sheet>
));
