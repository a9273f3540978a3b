/*
 * Lays out the invitation log dialog, a list of invited friends rendered from one row template
 * through onRenderLogs, with an empty message and an invite button.
 */
import { prefab } from '#engine';
import { InviteFriendLogsDialog, InviteFriendLogsItem } from '#client/activity/inviteFriend/InviteFriendLogsDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Avatar, DialogFrame, Figures, Heading, ListView, Note, Row, TextButton, Well } from '#client/kit/index.ts';

/**
 * The row background is a separate child, nd_band, so it can be changed or hidden without touching
 * the row's labels. lbl_empty lies over the middle of the list and starts active. The note about
 * 50 people is plain text; nothing in this tree limits the list.
 */
export default prefab(() => (
  <node name="inviteLogsDialog">
    <InviteFriendLogsDialog />
    <DialogFrame title="邀请记录" size="m">
      <Well w={740} h={330} y={34} />
      <ListView name="list" w={724} h={314} y={34} gap={4} render="onRenderLogs">
        <node w={724} h={64}>
          <InviteFriendLogsItem />
          <Row name="nd_band" w={724} h={64} />
          <Figures name="lbl_number" size={22} x={-326} />
          <Avatar face={R.common.public.texture.special.face} size={46} x={-262} />
          <Heading name="lbl_name" size={23} align="left" x={-216} />
          <Note name="lbl_time" size={19} align="right" x={340} />
        </node>
      </ListView>
      <Note name="lbl_empty" text="您当前还没有成功邀请过好友哦， 快去邀请好友吧！" size={22} y={34} />
      <Note name="lbl_note" text="只展示最近邀请的50人" size={18} align="left" x={-366} y={-190} />
      <TextButton name="btn_invite" text="去邀请" y={-190} />
    </DialogFrame>
  </node>
));
