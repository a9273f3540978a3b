import { Layout, Mask, prefab, RichText, ScrollView, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Bubble,
  ButtonText,
  EDGE,
  Figures,
  INK,
  Note,
  Picture,
  PictureButton,
  Progress,
  Reading,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import { ResultPanelChange_tl } from '#client/room/main/result/ResultPanelChange_tl.ts';
import { PropSlot } from '../../room-coreAssets/table/props.tsx';
import { Bubbles } from '../panel/bubbles.tsx';
import { Fade, LOOKS, Paper } from '../panel/frame.tsx';
import { Glory, LoseMark, WinMark } from '../panel/marks.tsx';
import { VideoWords } from '../panel/offer.tsx';
import { TopBar } from '../panel/topBar.tsx';

const { ui, title, public: shared } = R.common;
const { heart_full, heart_empty, record_role_0, record_role_1 } = R['room-coreAssets'].texture.mark;
/** Y of the list of results and of the guide over it. */
const MIDDLE = -100;
/** Large enough to cover any window, wherever the hole is. */
const FAR = 6000;
/** Fits four icons. */
const STRIP = { w: 352, h: 130 };

/** The result of a hand in the stamina challenge. */
export default prefab(() => (
  <node name="ResultPanel_tl">
    <ResultPanelChange_tl
      info_bg_sprite={LOOKS.info_bg_sprite}
      winIconItem={R['room-resultAssets'].prefab.winIcon_item}
      heartSp_arr={[heart_full, heart_empty]}
      role_bg={[record_role_0, record_role_1]}
    />
    <Widget left={0} right={0} top={0} bottom={0} />
    <Fade name="fade_node" />
    <Paper behind={<Glory name="nd_glory" x={-87} y={250} active={false} />}>
      <WinMark name="win_settle_node" x={-558} y={-20} />
      <LoseMark name="lose_settle_node" x={-558} y={-20} />
      <node name="nd_info" x={MIDDLE}>
        <node name="info_node" active={false}>
          <Picture name="icon_role" w={50} h={28} x={-302} y={142} opacity={0} />
          <Reading text="本局得分" size={23} color={INK.soft} x={-224} y={142} />
          <Figures name="label_round" size={60} color={INK.gain} x={-224} y={92} w={200} />
          <Reading text="本轮总分" size={23} color={INK.soft} y={142} />
          <Figures name="label_total" size={60} color={INK.gold} y={92} w={200} />
          <Reading name="label_left_tip" text="距离升印还差" size={23} color={INK.soft} x={224} y={142} />
          <Figures name="label_left" size={46} color={INK.loss} x={224} y={92} w={210} />
          <Progress name="scoreProgress" w={600} h={34} x={-30} y={16}>
            <Picture name="nd_glow" src={ui.rays} w={90} h={90} />
          </Progress>
          <Picture name="node_sign" src={title.imprint} w={72} h={72} x={302} y={18} opacity={130} />
          <Note text="总分攒满，头衔升一枚印记" size={20} x={-30} y={-26} />
          <node name="nd_props" x={-30} y={-128} h={104}>
            <Layout resize="container" spacingX={16} />
            {['btn_cardReord', 'btn_lookPoker', 'btn_superDouble', 'btn_propdouble'].map((name) => (
              <PropSlot name={name} onPaper />
            ))}
          </node>
        </node>
      </node>
      <node name="nd_side" x={455}>
        <Sheet w={372} h={330} y={4} />
        <node name="winTips" active={false}>
          <Reading text="得分加成" size={24} bold y={116} />
        </node>
        <Note name="lab_noBonus" text="连胜和更高的场次都有加成" size={20} color={INK.faint} active={false} />
        <node name="node_winIconScroll" y={6} {...STRIP} active={false}>
          <ScrollView horizontal vertical={false} />
          <node name="view" {...STRIP}>
            <Mask />
            <node name="content" h={STRIP.h}>
              <Layout resize="container" spacingX={10} />
            </node>
          </node>
        </node>
        <node name="node_loss" active={false}>
          <Reading text="剩余爱心" size={24} bold y={116} />
          <node name="node_heart" y={26}>
            {[-1, 0, 1].map((place) => (
              <Picture src={heart_full} w={84} h={84} x={place * 98} />
            ))}
          </node>
          <node name="label_lose_count" y={-68}>
            <RichText fontSize={24} />
          </node>
        </node>
      </node>
    </Paper>
    <node name="btn_box" y={-280} active={false}>
      <node h={88}>
        <Layout resize="container" spacingX={20} />
        <TextButton name="goBack_node" text="离 开" tone="wood" w={170} />
        <PictureButton name="btn_func" face={ui.btn_coral_m} down={ui.btn_coral_m_down} w={230} h={72}>
          <VideoWords text="看视频" size={28} y={4} />
          {/* Between the button and the props. */}
          <Sheet tone="amber" w={360} h={48} y={67} active={false}>
            <Reading name="label_reward_descibe" size={20} bold color={INK.gain} w={340} h={32} />
          </Sheet>
        </PictureButton>
        <PictureButton name="btn_revive" face={ui.btn_coral_m} down={ui.btn_coral_m_down} w={230} h={72} active={false}>
          <ButtonText text="复活" size={32} edge={EDGE.coral} x={-48} y={4} />
          <Picture src={shared.items[5]} w={34} h={34} x={16} y={4} />
          <Figures name="price" size={25} color={INK.white} edge={EDGE.coral} x={64} y={4} />
        </PictureButton>
        <TextButton name="btn_nextgame" text="继续游戏" size="l" w={270} />
      </node>
    </node>
    <TopBar />
    <Bubbles />
    <node name="node_guide" x={MIDDLE} w={2200} h={1200} active={false}>
      <node name="rectMask" x={7} y={64} w={686} h={228}>
        <Mask inverted />
        <Picture src={ui.pixel} w={FAR} h={FAR} color={0x0a1c24} opacity={170} />
      </node>
      <Picture name="light" src={ui.cell_chosen} x={7} y={64} w={702} h={244} />
      <Bubble w={520} h={84} x={-217} y={-82} down={false}>
        <Reading size={22} w={490} h={66} />
      </Bubble>
      <TextButton name="btn_know" text="知道了" size="s" w={150} x={3} y={-214} />
    </node>
  </node>
));
