/*
 * Builds the daily lucky number dialog, with three prizes on top, a strip about the last draw in
 * the middle, and yesterday's and today's numbers side by side below. The strip holds both a fixed
 * "not drawn" note and a masked area for moving text. Numbers, date and winner texts are blank
 * here and arrive at run time.
 */
import { type Element, Layout, Mask, prefab } from '#engine';
import { millionsBeansActDialog as MillionsBeansActDialog } from '#client/activity/millionsBeansActDialog/millionsBeansActDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { ScrollTextBar } from '#client/hall/main/scoll-text-bar/ScrollTextBar.ts';
import {
  Figures,
  Heading,
  INK,
  Note,
  Picture,
  Reading,
  RoundButton,
  Shade,
  Sheet,
  Tag,
  TextButton,
} from '#client/kit/index.ts';

const { ui, public: shared, grade } = R.common;

/**
 * Rank picks the medal picture by key, so rank 2 reads grade.rank_medal_2, and rank 1 alone gets
 * the amber sheet.
 */
const Prize = ({ rank, name, x }: { rank: 1 | 2 | 3; name: string; x: number }): Element => (
  <Sheet tone={rank === 1 ? 'amber' : 'paper'} w={236} h={104} x={x} y={108}>
    <Picture src={grade[`rank_medal_${rank}`]} w={54} h={54} x={-82} y={4} />
    <Picture src={shared.items[50]} w={40} h={40} x={-28} y={2} />
    <Figures name={name} size={27} align="left" x={-4} y={2} w={112} color={INK.gain} />
  </Sheet>
);

/**
 * Inside the mask the text holder sits at x 265, half of the 530 width, so left-aligned text
 * begins at the right edge, out of view, and has to move left to appear. The lower sheets are 362
 * wide at x -191 and 191: their outer edges fall at -372 and 372, level with the 744 wide strip.
 * The noOpen note lies within the area of the moving text, so the two are alternatives.
 */
export default prefab(() => (
  <node name="millonBeansDialog" w={790} h={490}>
    <MillionsBeansActDialog />
    <RoundButton name="btn_activityDetails" sign="help" size={52} x={362} y={212} />
    <Reading text="每日抽取三个幸运号，瓜分豆子大奖" size={23} bold y={196} color={INK.gold} />
    <Prize rank={1} name="firstAward" x={-250} />
    <Prize rank={2} name="secendAward" x={0} />
    <Prize rank={3} name="thirdAward" x={250} />
    <Shade w={744} h={38} y={26}>
      <node x={-268} h={30}>
        <Layout resize="container" spacingX={4} />
        <Note text="上期中奖" size={19} bold color={INK.cream} />
        <Note name="lastDate" size={18} color={INK.white} />
      </node>
      <Note name="noOpen" text="未开奖" size={19} color={INK.white} x={90} />
      <node name="move" x={84}>
        <ScrollTextBar />
        <node name="content" w={530} h={30}>
          <Mask />
          <node x={265}>
            <Note name="text1" align="left" color={INK.white} />
            <Note name="text2" align="left" color={INK.white} />
          </node>
        </node>
      </node>
    </Shade>
    <Sheet w={362} h={216} x={-191} y={-116}>
      <Heading text="昨日幸运号" size={26} y={78} />
      <Figures name="yesterdayLuckyNumber" size={30} y={36} />
      <Note name="rewardstateLabel" size={20} y={2} />
      <node name="classPanel" y={2} x={-110}>
        <Tag tone="coral" w={94}></Tag>
        <Note name="class" size={18} bold color={INK.white} />
      </node>
      <TextButton name="btn_getAward" text="领取奖励" tone="jade" y={-56} />
    </Sheet>
    <Sheet tone="sky" w={362} h={216} x={191} y={-116}>
      <Heading text="今日幸运号" size={26} y={78} />
      <Figures name="todayLuckyNumber" size={30} y={36} />
      <Note text="明日开奖" size={20} y={2} />
      <TextButton name="btn_freeLottry" text="免费抽取" icon={ui.sign_play} w={226} y={-56} />
    </Sheet>
  </node>
));
