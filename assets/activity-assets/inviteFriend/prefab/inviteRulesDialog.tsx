/*
 * Lays out the invitation rules dialog. Its label has a fixed 600 by 300 area and no text of its
 * own.
 */
import { prefab } from '#engine';
import { InviteFriendRulesDialog } from '#client/activity/inviteFriend/InviteFriendRulesDialog.ts';
import { DialogFrame, Reading } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="inviteRulesDialog">
    <InviteFriendRulesDialog />
    <DialogFrame title="活动规则" w={720} h={420}>
      <Reading name="lbl_rules" align="left" x={-300} y={-4} w={600} h={300} />
    </DialogFrame>
  </node>
));
