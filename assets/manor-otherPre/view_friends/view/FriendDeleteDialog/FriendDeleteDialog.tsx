/*
 * Builds one dialog with two faces: a confirmation for deleting a friend, and a table of the
 * friend limit at each manor level. The confirmation starts visible and the table hidden; they
 * share the same area, so showing one means hiding the other.
 */
import { prefab, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, ListView, Picture, Reading, TextButton, Well } from '#client/kit/index.ts';
import { FriendDeleteDialog } from '#client/src/manor/view_friends/FriendDeleteDialog.ts';
import { FriendDescItem } from '#client/src/manor/view_friends/FriendDescItem.ts';

/**
 * Centres of the level and limit columns, used by both the headings and the row cells. The list is
 * centred at x 0, so the same numbers line up in both places.
 */
const COLUMNS = [-110, 110];

/**
 * The frame title is left empty because the two faces share it. Rows are 42 high without gaps, so
 * the 250-high list shows just under six at a time.
 */
export default prefab(() => (
  <node name="FriendDeleteDialog">
    <FriendDeleteDialog />
    <DialogFrame title="" w={560} h={400}>
      <node name="nd_delete">
        <node name="rich_desc" y={40} w={490}>
          <RichText fontSize={24} maxWidth={490} horizontalAlign="center" />
        </node>
        <TextButton name="btn_delete" text="删 除" tone="coral" y={-124} />
      </node>
      <node name="nd_limits" active={false}>
        <Reading text="庄园等级" size={23} bold x={COLUMNS[0]!} y={120} />
        <Reading text="好友上限" size={23} bold x={COLUMNS[1]!} y={120} />
        <Well w={480} h={270} y={-38} />
        <ListView name="list" w={460} h={250} y={-38} gap={0} render="onFriendNumListRender">
          <node w={460} h={42}>
            <FriendDescItem />
            <Picture name="tableitem_bg" src={R.common.ui.pixel} color={0xf3e3c3} w={460} h={42} />
            <Reading name="lbl_level" size={22} x={COLUMNS[0]!} />
            <Figures name="lbl_num" size={23} x={COLUMNS[1]!} />
          </node>
        </ListView>
      </node>
    </DialogFrame>
  </node>
));
