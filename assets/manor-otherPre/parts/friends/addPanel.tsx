/*
 * Builds the panel for finding new friends, with one tab for adding players and one for incoming
 * requests. Each tab has its own node with a list and footer buttons, so switching a tab means
 * showing one node and hiding the other. Both kinds of row begin with the same face and farm name
 * and differ in what follows.
 */
import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Field, INK, ListView, LitTab, Note, Nothing, Picture, RedDot, TextButton, Well } from '#client/kit/index.ts';
import { AddFriendPanel } from '#client/src/manor/view_friends/AddFriendPanel.ts';
import { FriendsAddItem, FriendsApplyItem } from '#client/src/manor/view_friends/FriendsAddItem.ts';
import { Face, FarmName } from './face.tsx';

const { ui } = R.common;
/**
 * Both kinds of row share this size. The width leaves 3 free on either side of the 832 wide lists,
 * and four rows with three gaps of 6 take 386, about the list's height of 385.
 */
const ROW = { w: 826, h: 92 };

/**
 * A fragment adds no node of its own, so the face and the name become direct children of the row
 * and use its coordinates. The name ends at -306 + 180 = -126, and what follows in a row has to
 * start to the right of that.
 */
const Stranger = (): Element => (
  <>
    <Face x={-358} y={2} />
    <FarmName x={-306} />
  </>
);

/**
 * The send button and the two notes share x 310, as they stand for the states of one request: not
 * sent, sent, or already friends. Only one of them may be visible at a time.
 */
const AddRow = (): Element => (
  <Picture src={ui.row} {...ROW}>
    <FriendsAddItem />
    <Stranger />
    <node y={2}>
      <TextButton name="btn_look" text="查看" tone="sky" size="s" w={106} x={170} />
      <TextButton name="btn_send" text="发送请求" tone="jade" size="s" w={142} x={310} />
      <Note name="nd_applied" text="已申请" size={23} bold x={310} />
      <Note name="nd_friend" text="已是好友" size={23} bold color={INK.good} x={310} />
    </node>
  </Picture>
);

/**
 * Three buttons of 96 stand 104 apart, which leaves gaps of 8; the last one ends at 396, inside
 * the row's half width of 413. Wider captions need these positions worked out anew.
 */
const ApplyRow = (): Element => (
  <Picture src={ui.row} {...ROW}>
    <FriendsApplyItem />
    <Stranger />
    <Note text="请求添加您为好友" size={20} align="left" x={-96} y={18} />
    <Note name="lbl_time" size={18} align="left" x={-96} y={-15} color={INK.faint} />
    <node y={2}>
      <TextButton name="btn_look" text="查看" tone="sky" size="s" w={96} x={140} />
      <TextButton name="btn_ignore" text="忽 略" tone="wood" size="s" w={96} x={244} />
      <TextButton name="btn_agree" text="同 意" tone="jade" size="s" w={96} x={348} />
    </node>
  </Picture>
);

/**
 * The panel starts inactive, with the first tab's node on and the second one's off, so the tree
 * already matches the first tab when it opens. The placeholder for an empty list stands outside
 * both nodes, so that it serves either list and is drawn over it.
 */
export const AddPanelNode = (): Element => (
  <node active={false}>
    <AddFriendPanel />
    <Well w={844} h={405} y={-4} />
    <node name="tabs" x={-326} y={223}>
      <LitTab text="添加好友" w={170} />
      <LitTab text="申请列表" w={170} x={176}>
        <RedDot x={76} y={20} active={false} />
      </LitTab>
    </node>
    <node name="nd_add">
      <ListView name="nd_list" w={832} h={385} y={-4} gap={6} render="onRecommendListRender">
        <AddRow />
      </ListView>
      <Field name="edit_name" w={250} h={52} hint="请输入庄园名称" x={174} y={226} />
      <TextButton name="btn_search" text="搜索" tone="sky" size="s" w={106} x={364} y={226} />
      <TextButton name="btn_change" text="换一批" tone="jade" size="s" w={190} x={-105} y={-243} />
      <TextButton name="btn_allApply" text="一键申请" size="s" w={190} x={105} y={-243} />
    </node>
    <node name="nd_apply" active={false}>
      <ListView name="list_apply" w={832} h={385} y={-4} gap={6} render="onApplyListRender">
        <ApplyRow />
      </ListView>
      <TextButton name="btn_allRefuse" text="一键拒绝" tone="wood" size="s" w={190} x={-105} y={-243} />
      <TextButton name="btn_allAgree" text="一键同意" size="s" w={190} x={105} y={-243} />
    </node>
    <Nothing />
  </node>
);
