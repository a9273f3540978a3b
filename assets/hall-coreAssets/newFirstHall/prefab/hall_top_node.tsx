import { type Element, Layout, Mask, prefab, RichText, Skeleton, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { NewPlayerActBtn } from '#client/hall/hall_left/EndTimes.ts';
import { HallRadioUI } from '#client/hall/hall_top/HallRadioUI.ts';
import { HallTop } from '#client/hall/hall_top/HallTop.ts';
import { HallTopActivity } from '#client/hall/hall_top/HallTopActivity.ts';
import { UserInfo } from '#client/hall/hall_top/UserInfo.ts';
import {
  BesideMenu,
  EDGE,
  Figures,
  IconButton,
  INK,
  Note,
  Picture,
  Progress,
  Reading,
  RedDot,
  RoundButton,
  Shade,
  TextButton,
} from '#client/kit/index.ts';
import type { MoneyBarProps } from '#client/src/common/MoneyBar.tsx';
import { SevenDayCrl } from '#client/src/manor/core/sevenDay/SevenDayCrl.ts';
import { Dot } from '../../parts/dot.tsx';
import { MoneyBar } from '../../parts/money.tsx';

const { icon } = R['hall-coreAssets'].texture;
const { member, public: shared } = R.common;
const { titleStage, titleHead } = shared.texture.titleStage;
const SIZE = 54;

/** The player card. Positions are relative to its middle. */
const Card = ({ isFarm }: { isFarm: boolean }): Element => (
  <node name="user_info" w={340} h={92}>
    <Widget left={9} top={8} />
    <UserInfo />
    <Shade w={isFarm ? 356 : 300} h={66} x={isFarm ? 57 : 29} y={-1} />
    <Picture name="user_avatar" x={-115} y={-4} w={68} h={68} />
    <node name="border" x={-115} y={-4} w={116} h={116}>
      <node name="spine" active={false}>
        <Skeleton />
      </node>
      <Picture name="img" w={116} h={116} active={false} />
    </node>
    <node name="avatar_node" x={-115} y={-4} w={92} h={92} />
    <Reading name="user_name" align="left" x={-59} y={15} w={138} h={30} bold color={INK.white} />
    {(['vip_free', 'vip_gold', 'vip_diamond'] as const).map((name) => (
      <Picture name={name} src={member[name]} x={96} y={17} w={36} h={36} active={false} />
    ))}
    <Picture name="node_level" src={titleStage.titleStage_00} x={3} y={-17}>
      <Picture name="levelName" src={titleHead.titleHead_00} y={1} scale={0.9} />
    </Picture>
    <node name="nd_manorTitle" x={312} y={-1} w={146} h={42} active={false}>
      <Picture name="bg_titleNode" w={146} h={42} />
      <Picture name="bg_titletxt" w={146} h={42} />
    </node>
    <node name="manorLv" x={54} y={-17} w={250} h={34} active={false}>
      <Picture name="nd_exp" src={shared.items[10001]} w={30} h={30} x={-97} />
      <Figures name="lv" size={19} color={INK.white} align="left" x={-80} w={48} />
      <Progress name="manor_lv" w={126} h={24} x={33} dark>
        <Figures name="lbl_exp" size={18} color={INK.white} edge={EDGE.dark} w={110} />
      </Progress>
      <RoundButton name="but_upgrade" sign="plus" size={28} x={111} />
    </node>
    <Picture name="nd_noble" src={member.noble} x={isFarm ? 210 : 147} y={1} w={54} h={54} active={false}>
      <Figures name="lbl_lv" size={18} y={1} color={INK.white} edge={EDGE.plum} />
      <Dot size={54} lift={0} />
    </Picture>
    <RedDot name="red_point" x={-74} y={38} active={false} />
    <node name="comp_activity" x={182} anchorX={0} h={80}>
      <HallTopActivity />
      <Layout spacingX={6} resize="container" />
      <IconButton name="nd_dailySign" icon={icon.sign} caption="每日签到" size={SIZE}>
        <Dot size={SIZE} />
      </IconButton>
      <IconButton name="nd_sevenDay" icon={icon.sevenDay} caption="七日之约" size={SIZE} active={false}>
        <SevenDayCrl />
        <Note name="lbl_time" size={18} bold y={-45} w={92} color={INK.white} />
        <Dot name="icon_redpoint" size={SIZE} />
      </IconButton>
      <IconButton name="nd_firstCharge" icon={icon.firstCharge} caption="首充礼包" size={SIZE} active={false}>
        <Dot size={SIZE} />
      </IconButton>
      <IconButton name="nd_newPlayer" icon={icon.newPlayer} caption="新手礼包" size={SIZE} active={false}>
        <NewPlayerActBtn />
        <Dot size={SIZE} />
      </IconButton>
    </node>
  </node>
);

/** Broadcasts scroll through it from right to left. */
const Radio = (): Element => (
  <node x={-382} y={-41}>
    <HallRadioUI />
    <Shade name="sp_radioBg" w={560} h={34} />
    <Picture src={icon.notice} w={26} h={26} x={-253} />
    <node name="nd_radioMask" w={496} h={30} x={16}>
      <Mask />
      <node name="lbl_radioContent" anchorX={0} color={INK.white}>
        <RichText fontSize={18} lineHeight={24} />
      </node>
    </node>
  </node>
);

/** The top bar. With the farm's currencies in `slots` it is that of the farm. */
export const HallTopNode = ({ slots }: Partial<Pick<MoneyBarProps, 'slots'>> = {}): Element => (
  <node name="hall_top_node" h={140} y={305}>
    <Widget left={0} right={0} />
    <BesideMenu />
    <HallTop />
    <Card isFarm={slots !== undefined} />
    <node name="nd_right">
      <Widget right={32} />
      <MoneyBar y={26} {...(slots && { slots })} />
      <Radio />
    </node>
    <node>
      <Widget right={80} />
      <TextButton name="btn_quitGame" text="退出" tone="wood" size="s" w={108} y={-42} active={false} />
      <TextButton name="btn_toKsong" text="返回K歌" tone="jade" size="s" w={108} y={-42} active={false} />
    </node>
  </node>
);

export default prefab(HallTopNode);
