import { type Element, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Bubble,
  CloseButton,
  Heading,
  INK,
  ListView,
  Picture,
  PictureButton,
  Reading,
  Ribbon,
  RoundButton,
  Sheet,
} from '#client/kit/index.ts';
import { ManorTerrainSelectView } from '#client/src/manor/core/map/mods/edit_mode/view/ManorTerrainSelectView.ts';
import { TerrainLockBubble } from '#client/src/manor/core/map/mods/edit_mode/view/TerrainLockBubble.ts';
import { Tray } from '../../../../../../parts/tray.tsx';

const { ui } = R.common;
const { buildings, scene } = R['manor-res'];
const H = 196;
const CELL = { w: 190, h: 146 } as const;
/** Y of the picture and of the name. */
const [PICTURE, NAME] = [20, -52];

const Ground = (): Element => <Picture src={scene.meadow} w={CELL.w - 14} h={CELL.h - 46} y={PICTURE - 2} />;

const Kind = ({ name, text, src }: { name: string; text: string; src: (typeof buildings)[21001] }): Element => (
  <PictureButton name={name} face={ui.sheet} {...CELL}>
    <Ground />
    <Picture src={src} scale={0.68} y={PICTURE} />
    <Heading text={text} size={24} y={NAME} />
  </PictureButton>
);

/** The button of a category: ground, roads or sidewalks. */
const Entry = (): Element => (
  <Tray name="view_entry" w={680} h={H} active={false}>
    <node h={CELL.h}>
      <Layout type="horizontal" spacingX={16} resize="container" />
      <Kind name="btn_terrain" text="地形" src={buildings[21001]} />
      <Kind name="btn_road" text="道路" src={buildings[23001]} />
      <Kind name="btn_sidewalk" text="人行道" src={buildings[22001]} />
    </node>
    <CloseButton name="view_entry_btn_close" x={334} y={H / 2 - 4} />
  </Tray>
);

const Select = (): Element => (
  <Tray name="view_select" w={920} h={H} active={false}>
    <Ribbon name="view_select_text" w={360} y={H / 2 + 34} />
    <node name="layout" h={CELL.h}>
      <Layout type="horizontal" spacingX={22} resize="container" />
      <ListView name="tile_list" render="updateRenderList" across w={CELL.w * 3 + 24} h={CELL.h} gap={12}>
        <Sheet {...CELL}>
          <Ground />
          <Picture name="img" w={150} h={90} y={PICTURE} />
          <Picture name="icon_lock" src={ui.medallion} w={48} h={48} y={PICTURE}>
            <Picture src={ui.sign_lock} color={INK.faint} w={30} h={30} y={1} />
          </Picture>
          <Heading name="lbl_name" size={23} y={NAME} w={176} />
        </Sheet>
      </ListView>
      <RoundButton name="btn_broken" sign="minus" caption="拆除" color={INK.main} tone="sky" size={72} />
      <RoundButton name="btn_clear" sign="refresh" caption="全部清除" color={INK.main} tone="coral" size={72} />
    </node>
    <CloseButton name="view_select_btn_close" x={454} y={H / 2 - 4} />
    <node name="view_select_bubble" active={false}>
      <TerrainLockBubble />
      <Bubble name="Seedhint" w={290} h={84}>
        <Heading name="lbl_name" size={24} y={18} />
        <Reading name="lbl_desc" size={20} y={-18} />
      </Bubble>
    </node>
  </Tray>
);

const Replace = (): Element => (
  <Tray name="view_replace" w={640} h={H} active={false}>
    <Sheet {...CELL} x={-196} />
    <node x={-196}>
      <Ground />
    </node>
    <Picture name="view_replace_img" w={150} h={90} x={-196} y={PICTURE} />
    <Reading name="view_replace_text" size={20} bold x={-196} y={NAME} />
    <node x={110} h={80}>
      <Layout type="horizontal" spacingX={56} resize="container" />
      <RoundButton name="btn_cancel" sign="close" caption="取消" color={INK.main} tone="coral" size={72} />
      <RoundButton name="btn_confim" sign="check" caption="确定" color={INK.main} tone="amber" size={72} />
    </node>
  </Tray>
);

export default prefab(() => (
  <node name="ManorTerrainSelectView" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <ManorTerrainSelectView />
    <node h={H}>
      <Widget bottom={26} />
      <Entry />
      <Select />
      <Replace />
    </node>
  </node>
));
