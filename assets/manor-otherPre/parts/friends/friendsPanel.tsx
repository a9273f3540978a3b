/*
 * Builds the list of friends with its counters, sort menu and buttons for gifts. The player's own
 * line appears a second time as a fixed row over the lower end of the list, built from the same
 * parts as the other rows. Row components sit inside each row, while FriendsPanel sits on the root
 * and the list names its render handler as a string.
 */
import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  EDGE,
  Figures,
  INK,
  ListView,
  Note,
  Nothing,
  Picture,
  PictureButton,
  RedDot,
  RoundButton,
  Sheet,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { FriendSelfItem, FriendsInfoItem } from '#client/src/manor/view_friends/FriendsInfoItem.ts';
import { FriendsPanel } from '#client/src/manor/view_friends/FriendsPanel.ts';
import { Face, FarmName } from './face.tsx';

const { ui, grade } = R.common;
/**
 * The row, its highlight and the fixed own row share this size, so the highlight covers the row
 * exactly.
 */
const ROW = { w: 826, h: 92 };
/**
 * The position in the array follows the place: index 0 is the medal for the first place and index
 * 2 for the third. The pictures are created in this order.
 */
const MEDALS = [grade.rank_medal_1, grade.rank_medal_2, grade.rank_medal_3];

/**
 * Used in the list rows and in the fixed own row, so both have the same node names and positions.
 * Medals and rank number share one spot; the medals start inactive, and a place beyond the third
 * has only the number to show.
 */
const Who = (): Element => (
  <>
    <node name="nd_rank" x={-372} y={2}>
      <node name="medals">
        {MEDALS.map((medal) => (
          <Picture src={medal} w={60} h={60} active={false} />
        ))}
      </node>
      <Figures name="lbl_rank" size={30} w={60} color={INK.soft} />
    </node>
    <Face x={-298} y={2} />
    <FarmName x={-246} />
  </>
);

/**
 * The highlight comes before the texts and buttons, so it covers the row's background but not
 * them. The online and offline notes share x -190, just right of the level, which ends at -246 +
 * 52 = -194; one of the two has to be hidden. The three text buttons stand 102 apart with gaps of
 * 6.
 */
const FriendRow = (): Element => (
  <Picture src={ui.row} {...ROW}>
    <FriendsInfoItem />
    <Picture name="nd_own" src={ui.row_on} {...ROW} active={false} />
    <Who />
    <Note name="lbl_online" text="在线" size={19} bold align="left" x={-190} y={-15} color={INK.good} />
    <Note name="lbl_offline" size={18} align="left" x={-190} y={-15} w={190} h={26} />
    <node name="nd_buttons" y={2}>
      <TextButton name="btn_look" text="查看" tone="sky" size="s" w={96} x={62} />
      <TextButton name="btn_get" text="领取" size="s" w={96} x={164}>
        <RedDot x={42} y={22} />
      </TextButton>
      <TextButton name="btn_give" text="赠送" tone="jade" size="s" w={96} x={266} />
      <RoundButton name="btn_delete" sign="close" tone="wood" size={46} x={356} />
    </node>
  </Picture>
);

/** A caption with its number. */
const Count = ({ name, caption, x }: { name: string; caption: string; x: number }): Element => (
  <node x={x}>
    <Note text={caption} size={21} align="right" />
    <Figures name={name} size={23} align="left" x={8} w={76} />
  </node>
);

/**
 * Order matters for the two parts that lie over the list. The own row spans y -194 to -102, the
 * lower end of the list, and must follow the list to cover it. The sort menu spans 69 to 195,
 * right below the sort button, whose lower edge is at 224 + 5 - 27 = 202; it comes last, so that
 * it opens over the rows. Both start inactive.
 */
export const FriendsPanelNode = (): Element => (
  <node active={false}>
    <FriendsPanel />
    <Well w={844} h={405} y={-4} />
    <ListView name="list" w={832} h={385} y={-4} gap={6} render="onFriendListRender">
      <FriendRow />
    </ListView>
    <Nothing text="暂无好友" />
    <Picture name="nd_self" src={ui.row_on} {...ROW} y={-148} active={false}>
      <FriendSelfItem />
      <Who />
    </Picture>
    <node y={224}>
      <Count name="lbl_count" caption="好友数量:" x={-20} />
      <RoundButton name="btn_desc" sign="help" size={40} x={78} />
      <Count name="lbl_gifts" caption="今日可赠送:" x={322} />
      <PictureButton name="btn_changeSort" face={ui.btn_wood_s} down={ui.btn_wood_s_down} w={210} h={54} x={-318} y={5}>
        <ButtonText name="lbl_curSort" size={22} edge={EDGE.wood} x={-14} y={3} w={150} />
        <Picture src={ui.sign_down} w={24} h={24} x={78} y={3} />
      </PictureButton>
    </node>
    <node y={-243}>
      <TextButton name="btn_allGet" text="一键领取" size="s" w={190} x={105} />
      <TextButton name="btn_allGive" text="一键赠送" tone="jade" size="s" w={190} x={-105} />
    </node>
    <Sheet name="nd_sorts" w={226} h={126} x={-318} y={132} active={false}>
      <TextButton text="等级排序" tone="wood" size="s" w={200} y={29} />
      <TextButton text="最近登录排序" tone="wood" size="s" w={200} y={-29} />
    </Sheet>
  </node>
);
