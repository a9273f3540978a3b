import { type Element, prefab, RichText, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { PowerSelectHall } from '#client/hall/main/sceneChange/PowerSelectHall.ts';
import {
  Edge,
  EDGE,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  PictureButton,
  Progress,
  Reading,
  RoundButton,
  Screen,
  Shade,
  Sheet,
  TextButton,
  Title,
  TopRow,
} from '#client/kit/index.ts';
import { Turning } from '#client/kit/Turning.ts';
import { TitleBadge } from '#client/src/common/TitleBadge.tsx';
import { MoneyBar } from '../../../hall-coreAssets/parts/money.tsx';

const { texture } = R['hall-assets'].secondHall;
const { ui, title } = R.common;
const { heart_full, heart_empty } = R['room-coreAssets'].texture.mark;
const LEVELS = [0, 1, 2, 3, 4, 5];
const LIST = { w: 900, h: 436 };

const Head = (): Element => (
  <TopRow>
    <Edge left={54} top={46}>
      <RoundButton name="btn_quit" sign="back" tone="coral" size={60} />
      <Title text="体力赛" align="left" x={50} size={42} edge={EDGE.dark} />
      <RoundButton name="btn_help" sign="help" size={46} x={206} />
    </Edge>
    <Edge right={32} top={45}>
      <MoneyBar slots={['coin', 'diamond']} />
      <PictureButton name="btn_powerInfo" face={ui.pill} w={170} h={48} x={-486}>
        <Figures name="label" size={24} color={INK.white} x={4} />
        <Picture src={heart_full} w={50} h={50} x={-72} />
        <Picture src={ui.round_jade} w={36} h={38} x={66}>
          <Picture src={ui.sign_plus} w={22} h={22} y={1} />
        </Picture>
        <Shade name="node_schedule" w={112} h={28} y={-42} active={false}>
          <Figures size={18} color={INK.white} />
        </Shade>
      </PictureButton>
    </Edge>
  </TopRow>
);

/** The player's title badge with its imprints, and two buttons that help to earn more title score. */
const Badge = (): Element => (
  <Edge left={186}>
    <Picture src={ui.rays} w={420} h={420} y={66} opacity={110}>
      <Turning />
    </Picture>
    <node name="badge_click_area" w={260} h={300} y={40}>
      <TitleBadge name="sp_badge" y={40} />
      <Shade w={168} h={48} y={-108} />
      <Picture src={title.imprint} w={40} h={40} x={-36} y={-108} />
      <Figures name="lbl_titlePrimt" text="x 0" size={26} color={0xffd76a} x={26} y={-108} w={70} />
    </node>
    <TextButton name="btn_upPoints" text="加分攻略" tone="jade" size="s" w={150} y={-172} />
    <TextButton name="btn_bonusGiftBag" text="加分礼包" tone="coral" size="s" w={150} y={-238} />
  </Edge>
);

const Changer = (): Element => (
  <node name="nd_changer" x={150} active={false}>
    <Heading text="选一个场次，开始新的一轮" size={30} color={INK.white} edge={EDGE.dark} name="lbl_choose" y={238} />
    <ListView
      name="changeScroll"
      {...LIST}
      across
      gap={-10}
      render="onChangeRender"
      mode="keep"
      row={R['hall-assets'].secondHall.prefab.powerChange_item}
    />
    <node name="nd_price" y={-256}>
      <Note text="每轮消耗" size={21} bold color={INK.white} edge={EDGE.dark} align="right" x={-20} />
      <Picture src={heart_full} w={34} h={34} />
      <Note text="x 1，赢够分数升一枚印记" size={21} bold color={INK.white} edge={EDGE.dark} align="left" x={20} />
    </node>
  </node>
);

/** The state of the running round. */
const Round = (): Element => (
  <Sheet name="node_power" w={820} h={470} x={170} y={-10} active={false}>
    <Picture name="label_lv" src={texture.session_name_0} x={-270} y={176} />
    <TextButton name="btn_change" text="换场次" tone="jade" size="s" w={120} x={-90} y={176} />
    <node name="node_heart" x={220} y={176}>
      {[-1, 0, 1].map((place) => (
        <Picture src={heart_full} w={64} h={64} x={place * 72} />
      ))}
    </node>
    <Reading text="本轮总分" size={24} color={INK.soft} x={-190} y={90} />
    <Figures name="label_score" size={58} color={INK.gold} x={-190} y={40} w={260} />
    <Reading text="距离升印还差:" size={24} color={INK.soft} x={190} y={90} />
    <Figures name="label_needScore" size={58} color={INK.gain} x={190} y={40} w={260} />
    <Progress name="pb_upStar" w={640} h={36} x={-20} y={-36} />
    <Picture src={title.imprint} w={72} h={72} x={324} y={-34} />
    <node name="label_loseCount" y={-92} color={INK.main}>
      <RichText fontSize={22} />
    </node>
    <TextButton name="btn_giveUp" text="放弃进度" tone="wood" x={-150} y={-166} />
    <TextButton name="btn_continue" text="继续挑战" size="l" x={120} y={-166} />
  </Sheet>
);

export default prefab(() => (
  <node name="PowerSelectHall">
    <PowerSelectHall
      sp_sessionName={LEVELS.map((level) => texture[`session_name_${level}` as 'session_name_0'])}
      spf_guest={LEVELS.map((level) => texture[`session_guest_${level}` as 'session_guest_0'])}
      sp_sessionBg={[texture.session_1, texture.session_2]}
      heartSp_arr={[heart_full, heart_empty]}
    />
    <node name="nd_bg_mask" />
    <node name="nd_main">
      <Screen backdrop={R['hall-coreAssets'].texture.bg_lobby}>
        <Picture src={ui.pixel} color={0x06202c} opacity={120}>
          <Widget left={-200} right={-200} top={-100} bottom={-100} />
        </Picture>
        <Badge />
        <Changer />
        <Round />
        <Head />
        <Picture name="power_ani" src={heart_full} w={72} h={72} active={false} />
      </Screen>
    </node>
  </node>
));
