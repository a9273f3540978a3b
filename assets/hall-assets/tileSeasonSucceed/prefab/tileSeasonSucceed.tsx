import { BlockInput, type Element, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { TileSeasonRewardItem } from '#client/hall/tileSeasonSucceed/TileSeasonRewardItem.ts';
import { TileSeasonSucceed } from '#client/hall/tileSeasonSucceed/TileSeasonSucceed.ts';
import { EDGE, Figures, Heading, INK, Note, Picture, RoundButton, TextButton, Title } from '#client/kit/index.ts';

const { ui, title, public: shared } = R.common;
const { titleHead } = shared.texture.titleStage;
const { badge } = title.texture;

/** Distance from the middle of the badge to its text. */
const WORDS = -71;

const Rays = ({ size, ...place }: { size: number; x?: number; y?: number }): Element => (
  <Picture src={ui.rays} {...place} w={size} h={size} opacity={150} />
);

const Inherited = ({ caption, x }: { caption: string; x: number }): Element => (
  <node x={x}>
    <Rays size={420} />
    <Picture name="badge_img" src={badge.titlebadge_001} scale={1.2} />
    <Picture name="titletxt_img" src={titleHead.titleHead_00} y={1.2 * WORDS} scale={1.4} />
    <Picture src={title.imprint} x={-24} y={-156} w={46} h={46} />
    <Figures name="printCount" x={8} y={-156} size={32} align="left" color={INK.white} edge={EDGE.dark} />
    <Heading text={caption} y={166} size={28} color={INK.white} edge={EDGE.dark} />
  </node>
);

export default prefab(() => (
  <node name="tileSeasonSucceed" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <TileSeasonSucceed />
    <Picture src={ui.pixel} color={0x0a1c24} opacity={222}>
      <Widget left={0} right={0} top={0} bottom={0} />
      <BlockInput />
    </Picture>
    <node name="nd_result" w={1334} h={750}>
      <Widget left={0} right={0} top={0} bottom={0} />
      <Title text="您上赛季达到的最高头衔为" y={290} size={36} edge={EDGE.amber} />
      <Rays size={560} y={110} />
      <Picture name="nd_badge" src={badge.titlebadge_001} y={116} scale={1.3} />
      <Picture name="nd_titleTxt" src={titleHead.titleHead_00} y={116 + 1.3 * WORDS} scale={1.5} />
      <node name="decorate" y={-62}>
        <Picture name="left" src={ui.pixel} color={0xe8c27a} x={-180} w={200} h={2} opacity={150} />
        <Picture name="right" src={ui.pixel} color={0xe8c27a} x={180} w={200} h={2} opacity={150} />
        <Heading name="reward_write" text="赛季奖励" size={28} color={INK.white} edge={EDGE.amber} />
      </node>
      <node name="nd_rewardArea" y={-158} h={150}>
        <Layout spacingX={18} resize="container" />
        <Picture src={ui.cell_legend} w={130} h={130}>
          <TileSeasonRewardItem />
          <Picture name="nd_rewardImg" y={10} />
          <Figures name="ltxt_rewardCount" y={-46} size={22} w={120} color={INK.white} edge={INK.main} />
          <Note name="ltxt_rewardName" y={-82} size={19} w={150} h={26} color={INK.white} />
        </Picture>
      </node>
      <node y={-310} h={72}>
        <Layout spacingX={40} resize="container" />
        <TextButton name="btn_share" text="炫耀一下" tone="jade" />
        <TextButton name="btn_resSure" text="确 认" />
      </node>
    </node>
    <node name="nd_succeed" w={1334} h={750}>
      <Title text="赛季头衔继承" y={290} size={36} edge={EDGE.amber} />
      <node name="nd_sucBadgeArr" y={60}>
        <Inherited caption="上赛季最终头衔" x={-280} />
        <Inherited caption="本赛季初始头衔" x={280} />
      </node>
      <Picture name="nd_arrow" src={ui.sign_next} y={60} w={96} h={96} />
      <TextButton name="btn_sucSure" text="确 认" y={-270} />
      <RoundButton name="btn_sucRules" sign="help" size={56} x={150} y={-270} />
    </node>
  </node>
));
