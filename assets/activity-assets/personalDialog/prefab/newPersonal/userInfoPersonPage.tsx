/*
 * The personal page of a player: a panel with the identity at the top, three tabs above it and a
 * changing area below. Career, Farm and nd_medals share that area; only Career starts active,
 * which matches the checked first tab. The tabs call onSwitch with "0", "1" or "2". Career and
 * Farm each carry a panel component of their own, and small helpers such as Feat, Line and Fact
 * draw their repeated parts.
 */
import { type Element, Layout, prefab, type SpriteFrame, ToggleGroup } from '#engine';
import { CareerPanel } from '#client/activity/personalDialog/CareerPanel.ts';
import { FarmPanel } from '#client/activity/personalDialog/FarmPanel.ts';
import { UserInfoPersonPage } from '#client/activity/personalDialog/UserInfoPersonPage.ts';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import {
  DressHolder,
  Figures,
  Heading,
  INK,
  Note,
  Picture,
  Progress,
  RoundButton,
  SectionTitle,
  Sheet,
  Tab,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const { public: shared, member, grade } = R.common;
const { profile } = R['activity-assets'].texture;

type Face = AssetRoute<SpriteFrame>;

/**
 * A balance with its icon; name goes to the figures, not to the well around them.
 */
const Money = ({ name, icon, y }: { name: string; icon: Face; y: number }): Element => (
  <Well w={212} h={44} x={121} y={y}>
    <Picture src={icon} w={40} h={40} x={-80} />
    <Figures name={name} x={16} size={25} w={140} />
  </Well>
);

/**
 * The male and female signs occupy the same spot, so one has to be hidden once the player is
 * known. The account and rights rows are Layouts anchored at their left end, so they grow to the
 * right as their contents widen. The three badges in nd_vip have no names and can be told apart
 * only by their order: free, gold, diamond.
 */
const Person = (): Element => (
  <Sheet name="nd_person" w={810} h={172} y={130}>
    <Picture name="sp_head" w={102} h={102} x={-313} y={2} />
    <DressHolder name="nd_border" size={173} x={-313} y={2} />
    <RoundButton name="btn_changeHead" sign="edit" tone="amber" size={40} x={-257} y={-45} />
    <Picture name="nd_male" src={profile.male} w={32} h={32} x={-203} y={44} />
    <Picture name="nd_female" src={profile.female} w={32} h={32} x={-203} y={44} />
    <Heading name="lbl_name" size={32} align="left" x={-178} y={44} w={560} />
    <node x={-219} y={-2} anchorX={0} h={40}>
      <Layout resize="container" spacingX={8} />
      <Note text="账号：" size={20} />
      <Figures name="lbl_uid" size={21} />
      <RoundButton name="btn_copy" sign="copy" size={34} />
    </node>
    <node x={-219} y={-47} anchorX={0} h={44}>
      <Layout resize="container" spacingX={6} />
      <Note text="权益：" size={20} />
      <node name="nd_vip" h={44}>
        <Layout resize="container" />
        {[member.vip_free, member.vip_gold, member.vip_diamond].map((badge) => (
          <Picture src={badge} w={46} h={46} />
        ))}
      </node>
      <Note name="lbl_noRights" text="暂无" size={20} color={INK.faint} />
    </node>
    <Money name="lbl_beans" icon={shared.items[50]} y={-4} />
    <Money name="lbl_coupons" icon={shared.items[2]} y={-54} />
    <TextButton name="btn_exchange" text="兑换道具" tone="jade" size="s" w={140} x={316} y={-30} />
  </Sheet>
);

/**
 * Here value is the name of the figures node, not the number to show. The figures are aligned
 * right at x 106 and the unit starts at 114, so a longer number grows away from its unit.
 */
const Line = ({ text, value, unit, y }: { text: string; value: string; unit: string; y: number }): Element => (
  <node y={y}>
    <Note text={text} size={22} bold align="left" x={-136} />
    <Figures name={value} size={36} align="right" x={106} color={INK.gold} />
    <Note text={unit} size={20} bold align="left" x={114} y={-2} />
  </node>
);

/**
 * Every count carries the same name, count_label, and the well gets no name, so a counter is found
 * by its position within nd_feats or nd_counters.
 */
const Feat = ({ text, icon, x, count = '' }: { text: string; icon: Face; x: number; count?: string }): Element => (
  <Well w={195} h={74} x={x}>
    <Picture src={icon} w={50} h={50} x={-58} />
    <Note text={text} size={19} align="left" x={-20} y={14} />
    <Figures name="count_label" text={count} align="left" x={-20} y={-14} w={112} />
  </Well>
);

/**
 * The order fixes which child of nd_feats belongs to which feat; keep it in step with the code
 * that fills in the counts.
 */
const FEATS = [
  { text: '春天', icon: profile.spring },
  { text: '胜利', icon: grade.rank_medal_1 },
  { text: '加倍', icon: profile.double },
  { text: '炸弹', icon: profile.bomb },
] as const;

/**
 * The three sheets are 236, 318 and 236 wide with gaps of 10, which adds up to the 810 of the
 * person sheet above. The feats are 195 wide at steps of 205, so index 0 stands at -1.5 * 205 =
 * -307.5 and the row ends at the same edges.
 */
const Career = (): Element => (
  <node name="nd_card">
    <CareerPanel />
    <Sheet w={236} h={214} x={-287} y={-74}>
      <SectionTitle text="段位" x={-98} y={82} />
      <Picture name="sp_grade" w={130} h={130} y={18} />
      <Picture name="sp_gradeName" y={-48} w={140} h={36} />
      <Picture name="sp_subGrade" y={-74} w={50} h={26} />
    </Sheet>
    <Sheet w={318} h={214} y={-74}>
      <Line text="总对局" value="lbl_total" unit="局" y={64} />
      <Line text="胜率" value="lbl_rate" unit="%" y={0} />
      <Line text="最高连胜" value="lbl_streak" unit="局" y={-64} />
    </Sheet>
    <Sheet w={236} h={214} x={287} y={-74}>
      <SectionTitle text="头衔" x={-98} y={82} />
      <node name="btn_title" w={190} h={170} y={-6}>
        <Button tween_transition />
        <Picture name="sp_titleBadge" w={176} h={176} y={4} />
        <Picture name="sp_titleName" w={100} h={40} y={-49} />
      </node>
    </Sheet>
    <node name="nd_feats" y={-226}>
      {FEATS.map((feat, index) => (
        <Feat {...feat} x={(index - 1.5) * 205} />
      ))}
    </node>
  </node>
);

/**
 * As in Line, value names the node that receives the text.
 */
const Fact = ({ text, value, y }: { text: string; value: string; y: number }): Element => (
  <node y={y}>
    <Note text={text} size={22} bold align="left" x={-370} />
    <Heading name={value} align="left" x={-250} size={24} w={260} />
  </node>
);

/**
 * Order matters here as it does for FEATS. The items are looked up by key, so 10006 is not a
 * position in a list.
 */
const FARM = [
  { text: '完成订单', icon: shared.texture.prop.icon_sur },
  { text: '生产物品', icon: profile.farm },
  { text: '好友赠礼', icon: profile.welfare },
  { text: '帮助好友', icon: shared.items[10006] },
] as const;

/**
 * Starts inactive because it covers the same area as Career. Its sheet and counter row use the
 * same y values, so switching tabs does not shift the layout. The counters show "x 0" until they
 * are filled.
 */
const Farm = (): Element => (
  <node name="nd_farm" active={false}>
    <FarmPanel />
    <Sheet w={810} h={214} y={-74}>
      <Fact text="庄园名称:" value="lbl_farmName" y={62} />
      <Fact text="庄园等级:" value="lbl_farmLevel" y={16} />
      <Note text="经验:" size={22} bold align="left" x={-370} y={-30} />
      <Progress name="bar_exp" w={280} h={26} x={-110} y={-30}>
        <Figures name="lbl_exp" size={18} />
      </Progress>
      <node name="nd_title" w={360} h={50} x={200} y={62}>
        <Button tween_transition />
        <Note text="身份头衔" size={22} bold align="left" x={-170} />
        <Heading name="lbl_farmTitle" size={24} align="left" x={-60} w={200} />
      </node>
      <Note text="庄主昵称" size={22} bold align="left" x={30} y={16} />
      <Heading name="lbl_farmer" size={24} align="left" x={140} y={16} w={250} />
      <Note text="合作社" size={22} bold align="left" x={-370} y={-76} />
      <Note text="暂未加入" size={22} align="left" x={-250} y={-76} color={INK.faint} />
      <TextButton name="btn_farmer" text="庄主档案" tone="jade" size="s" w={140} x={316} y={-28} />
    </Sheet>
    <node name="nd_counters" y={-226}>
      {FARM.map((counter, index) => (
        <Feat {...counter} count="x 0" x={(index - 1.5) * 205} />
      ))}
    </node>
  </node>
);

/**
 * The tabs sit under one ToggleGroup, so checking one unchecks the others. The data strings are
 * what onSwitch receives, so they must keep matching the panels.
 */
export default prefab(() => (
  <node name="userInfoPersonPage" w={810} h={522}>
    <UserInfoPersonPage />
    <Person />
    <node name="nd_games" x={-397} y={239} anchorX={0}>
      <ToggleGroup />
      <Layout spacingX={6} resize="container" />
      <Tab text="斗地主" checked data="0" on="onSwitch" />
      <Tab text="我的庄园" data="1" on="onSwitch" />
      <Tab text="勋章" data="2" on="onSwitch" />
    </node>
    <Career />
    <Farm />
    <node name="nd_medals" active={false} />
  </node>
));
