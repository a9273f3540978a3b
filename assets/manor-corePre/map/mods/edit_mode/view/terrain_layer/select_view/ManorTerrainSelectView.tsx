import { type Element, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Bubble,
  ButtonText,
  CloseButton,
  EDGE,
  Heading,
  Hint,
  INK,
  ListView,
  Picture,
  PictureButton,
  Reading,
  RoundButton,
  Shade,
} from '#client/kit/index.ts';
import { ManorTerrainSelectView } from '#client/src/manor/core/map/mods/edit_mode/view/ManorTerrainSelectView.ts';
import { TerrainLockBubble } from '#client/src/manor/core/map/mods/edit_mode/view/TerrainLockBubble.ts';

const { ui } = R.common;
const { buildings } = R['manor-res'];
const H = 200;
const CELL = { w: 190, h: 140 } as const;

const Kind = ({ name, text, src }: { name: string; text: string; src: (typeof buildings)[21001] }): Element => (
  <PictureButton name={name} face={ui.cell_common} {...CELL}>
    <Picture src={src} scale={0.72} y={14} />
    <ButtonText text={text} size={24} y={-46} edge={EDGE.dark} />
  </PictureButton>
);

/** Where to go: ground, roads or sidewalks. */
const Entry = (): Element => (
  <Shade name="view_entry" w={680} h={H} active={false}>
    <node h={CELL.h}>
      <Layout type="horizontal" spacingX={20} resize="container" />
      <Kind name="btn_terrain" text="地形" src={buildings[21001]} />
      <Kind name="btn_road" text="道路" src={buildings[23001]} />
      <Kind name="btn_sidewalk" text="人行道" src={buildings[22001]} />
    </node>
    <CloseButton name="view_entry_btn_close" x={336} y={H / 2 - 8} />
  </Shade>
);

const Select = (): Element => (
  <Shade name="view_select" w={920} h={H} active={false}>
    <Hint name="view_select_text" w={360} y={H / 2 + 26} />
    <node name="layout" h={CELL.h}>
      <Layout type="horizontal" spacingX={22} resize="container" />
      <ListView name="tile_list" render="updateRenderList" across w={CELL.w * 3 + 24} h={CELL.h} gap={12}>
        <Picture src={ui.cell_common} {...CELL}>
          <Picture name="img" w={150} h={92} y={14} />
          <Picture name="icon_lock" src={ui.sign_lock} w={40} h={40} y={14} />
          <ButtonText name="lbl_name" size={22} y={-47} edge={EDGE.dark} w={176} />
        </Picture>
      </ListView>
      <RoundButton name="btn_broken" sign="minus" caption="拆除" tone="sky" size={72} />
      <RoundButton name="btn_clear" sign="refresh" caption="全部清除" tone="coral" size={72} />
    </node>
    <CloseButton name="view_select_btn_close" x={456} y={H / 2 - 8} />
    <node name="view_select_bubble" active={false}>
      <TerrainLockBubble />
      <Bubble name="Seedhint" w={290} h={84}>
        <Heading name="lbl_name" size={24} y={18} />
        <Reading name="lbl_desc" size={20} y={-18} />
      </Bubble>
    </node>
  </Shade>
);

const Replace = (): Element => (
  <Shade name="view_replace" w={600} h={H} active={false}>
    <Picture name="view_replace_img" w={150} h={92} x={-196} y={12} />
    <Reading name="view_replace_text" size={20} bold color={INK.white} x={-196} y={-62} />
    <node x={110} h={80}>
      <Layout type="horizontal" spacingX={56} resize="container" />
      <RoundButton name="btn_cancel" sign="close" caption="取消" tone="coral" size={72} />
      <RoundButton name="btn_confim" sign="check" caption="确定" tone="amber" size={72} />
    </node>
  </Shade>
);

export default prefab(() => (
  <node name="ManorTerrainSelectView" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <ManorTerrainSelectView />
    <node h={H}>
      <Widget bottom={12} />
      <Entry />
      <Select />
      <Replace />
    </node>
  </node>
));
