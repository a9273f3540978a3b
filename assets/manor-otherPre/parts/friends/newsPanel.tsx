/*
 * Builds the panel with requests for help and news about friendships, each on its own tab with its
 * own list and footer. Both row types show a face at the same place, but a help row also carries
 * the wanted item, the progress and the reward. DynamicPanel sits on the root, and a component on
 * each row stands beside the nodes it belongs to. The remaining time next to the request button
 * comes from the shared TimeLeft part.
 */
import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Figures,
  INK,
  ListView,
  LitTab,
  Note,
  Nothing,
  Picture,
  Progress,
  Reading,
  RedDot,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { DynamicPanel } from '#client/src/manor/view_friends/DynamicPanel.ts';
import { FriendHelpItem } from '#client/src/manor/view_friends/FriendHelpItem.ts';
import { FriendsDymicItem } from '#client/src/manor/view_friends/FriendsDymicItem.ts';
import { TimeLeft } from '../timeLeft.tsx';
import { Face, FarmName } from './face.tsx';

const { ui } = R.common;
/**
 * Help rows are 12 higher than news rows, as they hold an item cell of 72 and rewards of 76; the
 * highlight of an own request uses the same size.
 */
const HELP = { w: 826, h: 104 };
/**
 * The same size as the rows of the other friend lists, so four of them nearly fill the list's
 * height of 385.
 */
const NEWS = { w: 826, h: 92 };

/**
 * One reward with its amount below. The width of 64 is tied to the help row, where three of them
 * fill the list of 192 without gaps.
 */
const RewardMark = (): Element => (
  <node w={64} h={76}>
    <Picture name="sp_icon" w={34} h={34} y={14} />
    <Figures name="lbl_num" size={18} y={-18} w={64} color={INK.soft} />
  </node>
);

/**
 * Rewards can be shown in two ways at the same spot: as cells that a Layout centres and resizes,
 * or as a list that scrolls across when they don't fit. Only one of the two should be visible. The
 * list is centred at 46 + 148 = 194 and ends at 290, which leaves 8 before the buttons, whose left
 * edge is 350 - 52 = 298. The buttons for donating and collecting also share one spot.
 */
const HelpRow = (): Element => (
  <Picture src={ui.row} {...HELP}>
    <FriendHelpItem />
    <Picture name="nd_own" src={ui.row_on} {...HELP} active={false} />
    <Face x={-358} y={2} />
    <Reading name="lbl_name" size={23} bold align="left" x={-306} y={18} w={150} h={30} />
    <Note name="lbl_time" size={18} align="left" x={-306} y={-16} color={INK.faint} />
    <Picture src={ui.cell_common} w={72} h={72} x={-136} y={2} />
    <Picture name="sp_item" w={56} h={56} x={-136} y={2} />
    <Note text="物品请求" size={19} x={-32} y={20} />
    <Progress name="bar" w={124} h={26} tone="leaf" x={-32} y={-14}>
      <Figures name="lbl_progress" size={18} y={1} w={110} />
    </Progress>
    <node name="nd_reward" x={46} y={2}>
      <Note text="奖励:" size={19} align="left" />
      <node name="nd_cells" x={148}>
        <Layout type="horizontal" spacingX={0} resize="container" />
        <RewardMark />
      </node>
      <ListView name="list" across w={192} h={76} x={148} gap={0} render="onListRender">
        <RewardMark />
      </ListView>
    </node>
    <node x={350} y={2}>
      <TextButton name="btn_help" text="捐助" tone="jade" size="s" w={104} />
      <TextButton name="btn_get" text="提取" size="s" w={104} />
    </node>
  </Picture>
);

/**
 * The two messages share one position and neither starts inactive, so the row's code has to choose
 * one for each entry. The time is aligned to the right at 386, which keeps its end 27 from the
 * row's edge however long the text is.
 */
const NewsRow = (): Element => (
  <Picture src={ui.row} {...NEWS}>
    <FriendsDymicItem />
    <Face x={-358} y={2} />
    <FarmName x={-306} />
    <Reading name="nd_accepted" text="同意了您的好友申请" size={23} align="left" x={-70} y={2} color={INK.good} />
    <Reading name="nd_ended" text="与您解除了好友关系" size={23} align="left" x={-70} y={2} color={INK.soft} />
    <Note name="lbl_time" size={19} align="right" x={386} y={2} color={INK.faint} />
  </Picture>
);

/**
 * The first tab can carry a dot or a tag for new requests; they overlap in the same corner and
 * both start inactive. The help node starts on and the news node off, to match the first tab. The
 * line below the news is one sentence in three pieces: its captions end at -20 and begin at 20,
 * which leaves 40 for the number between them, enough for a short number only. The placeholder
 * stands outside both nodes and serves either list.
 */
export const NewsPanelNode = (): Element => (
  <node active={false}>
    <DynamicPanel />
    <Well w={844} h={405} y={-4} />
    <node name="tabs" x={-326} y={223}>
      <LitTab text="互助" w={170}>
        <RedDot name="nd_get" x={76} y={20} active={false} />
        <Tag name="nd_new" text="求助" tone="coral" w={50} x={66} y={20} active={false} />
      </LitTab>
      <LitTab text="消息" w={170} x={176}>
        <RedDot x={76} y={20} active={false} />
      </LitTab>
    </node>
    <node name="nd_help">
      <ListView name="list_help" w={832} h={385} y={-4} gap={6} render="onHelpListRender">
        <HelpRow />
      </ListView>
      <Note text="今日捐助次数:" size={21} align="right" x={330} y={224} />
      <Figures name="lbl_helps" size={23} align="left" x={338} y={224} w={76} />
      <TextButton name="btn_request" text="发起求助" size="s" w={190} y={-243} />
      <TimeLeft name="nd_time" x={190} y={-244} />
    </node>
    <node name="nd_dynamic" active={false}>
      <ListView name="list_dynamic" w={832} h={385} y={-4} gap={6} render="onDynamicListRender">
        <NewsRow />
      </ListView>
      <node x={0} y={-238}>
        <Note text="最多保留" size={21} align="right" x={-20} />
        <Figures name="lbl_limit" size={23} />
        <Note text="条动态" size={21} align="left" x={20} />
      </node>
    </node>
    <Nothing />
  </node>
);
