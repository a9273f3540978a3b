import { type Element, Layout, Mask, prefab, ScrollView, Sprite, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { List } from '#client/framework/list/List.ts';
import { PatternSelectArea } from '#client/hall/main/sceneChange/PatternSelectArea.ts';
import { PatternSelectBottom } from '#client/hall/main/sceneChange/PatternSelectBottom.ts';
import { PatternSelectBtnElliptic } from '#client/hall/main/sceneChange/PatternSelectBtnElliptic.ts';
import {
  EDGE,
  Figures,
  Heading,
  IconButton,
  Picture,
  RoundButton,
  Shade,
  TextButton,
  Title,
  TopRow,
} from '#client/kit/index.ts';
import { Dot } from '../../../../hall-coreAssets/parts/dot.tsx';
import { MoneyBar } from '../../../../hall-coreAssets/parts/money.tsx';
import { FastStart } from '../../../../hall-coreAssets/parts/start.tsx';

const { texture } = R['hall-assets'].secondHall;
const { icon } = R['hall-coreAssets'].texture;
const { ui, title, public: shared } = R.common;
const { titleStage, titleHead } = shared.texture.titleStage;

const DARK = 0x06202c;
const TAB = { w: 210, h: 78 };
const TABS = { w: 270, h: 504 };
const LIST = { w: 1050, h: 436 };

const Tab = ({ text, sign }: { text: string; sign: keyof typeof texture }): Element => (
  <node {...TAB}>
    <Sprite spriteFrame={texture.mode_tab} />
    <PatternSelectBtnElliptic />
    <Picture name="btnbg_selected" src={texture.mode_tab_on} {...TAB} active={false} />
    <Picture src={texture[sign] as never} x={-69} y={5} w={46} h={46} />
    <Heading name="btntxt" text={text} x={30} y={5} size={26} color={0x2f4b7d} />
  </node>
);

const Head = (): Element => (
  <TopRow>
    <node name="nd_left">
      <Widget left={54} top={46} />
      <RoundButton name="btn_quit" sign="back" tone="coral" size={60} />
      <Title name="ltxt_pattern" align="left" x={50} size={42} edge={EDGE.dark} />
      <RoundButton name="btn_rules" sign="help" size={46} x={252} />
      <Shade w={236} h={48} x={416} />
      <Picture name="nd_titleInfo" src={titleStage.titleStage_00} x={364} y={-1}>
        <Picture name="lbl_levelName" src={titleHead.titleHead_00} y={1} scale={0.9} />
      </Picture>
      <Picture src={title.imprint} x={452} w={36} h={36} />
      <Figures name="lbl_titlePrimt" text="x 0" x={498} size={24} color={0xffd76a} w={60} />
      <TextButton name="btn_safeBox" text="保险箱" icon={icon.safe} size="s" tone="jade" w={136} x={610} />
    </node>
    <node name="nd_right">
      <Widget right={32} top={45} />
      <MoneyBar slots={['coin', 'bloodCoin', 'fuquan', 'diamond']} w={176} />
      <RoundButton name="btn_exchangebloodCoin" sign="plus" size={36} x={-212} active={false} />
    </node>
  </TopRow>
);

const Shortcut = ({
  name,
  picture,
  caption,
}: {
  name: string;
  picture: keyof typeof icon;
  caption: string;
}): Element => (
  <IconButton name={name} icon={icon[picture] as never} caption={caption} size={52}>
    <Dot size={52} />
  </IconButton>
);

const Foot = (): Element => (
  <node name="comp_bottom">
    <PatternSelectBottom />
    <Widget left={0} right={0} bottom={52} />
    <node name="nd_row" w={408}>
      <Widget left={34} />
      <Picture name="nd_bg" src={ui.shade} w={408} h={92} anchorX={0} x={-214} />
      <node name="nd_unfolded" anchorX={0} x={-204} h={78}>
        <Layout spacingX={4} resize="container" />
        <node name="nd_btnList" h={78}>
          <Layout resize="container" />
          <Shortcut name="btn_vip" picture="vip" caption="会员" />
          <Shortcut name="btn_firstCharge" picture="firstCharge" caption="首充" />
          <Shortcut name="btn_dailyGift" picture="welfare" caption="福利" />
          <Shortcut name="btn_gameRecord" picture="record" caption="战绩" />
        </node>
        <RoundButton name="btn_arrow" sign="next" size={40} />
      </node>
    </node>
    <node name="nd_start">
      <Widget right={189} />
      <FastStart scale={0.92} />
    </node>
  </node>
);

export default prefab(() => (
  <node name="pre_scendHall">
    <PatternSelectArea
      spf_session={[texture.session_0, texture.session_1, texture.session_2]}
      spf_name={[0, 1, 2, 3, 4, 5].map((level) => texture[`session_name_${level}` as 'session_name_0'])}
      spf_guest={[0, 1, 2, 3, 4, 5].map((level) => texture[`session_guest_${level}` as 'session_guest_0'])}
    />
    <Picture src={ui.pixel} color={DARK} opacity={70}>
      <Widget left={0} right={0} top={0} bottom={0} />
    </Picture>
    <Picture src={ui.foot_shade} h={150}>
      <Widget left={-40} right={-40} bottom={0} />
    </Picture>
    <node name="node_screenScroll" y={55} {...LIST} anchorX={0}>
      <ScrollView horizontal vertical={false} />
      <List
        template={R['hall-assets'].secondHall.prefab.new.pre_scendHallItem as never}
        render={{ method: 'onScreenRender' }}
        direction="horizontal"
        spacing={{ x: -16, y: 0 }}
        mode="keep"
      />
      <node name="view" {...LIST} y={LIST.h / 2} anchorX={0} anchorY={1}>
        <Mask />
        <node name="content" anchorX={0} anchorY={1} />
      </node>
    </node>
    <node name="comp_btnSelectSv" y={5} {...TABS}>
      <ScrollView vertical horizontal={false} />
      <node name="view" {...TABS}>
        <Mask />
        <node name="content" y={TABS.h / 2} w={TABS.w} anchorY={1}>
          <Layout type="vertical" spacingY={6} resize="container" />
          <Tab text="经典玩法" sign="mode_sign_0" />
          <Tab text="癞子玩法" sign="mode_sign_1" />
          <Tab text="天地癞子" sign="mode_sign_2" />
          <Tab text="四人玩法" sign="mode_sign_3" />
          <Tab text="血流玩法" sign="mode_sign_4" />
          <Tab text="连炸玩法" sign="mode_sign_5" />
        </node>
      </node>
    </node>
    <Head />
    <Foot />
  </node>
));
