/*
 * Builds the dialog for donating an item to a friend: a count line, two reward cells to choose
 * between, and a donate button.
 */
import { type Element, prefab } from '#engine';
import { DialogFrame, Reading, RewardCell, TextButton } from '#client/kit/index.ts';
import { FriendHelpDialog } from '#client/src/manor/view_friends/FriendHelpDialog.ts';

/**
 * The cells differ in nothing but x, so their order under nd_choices tells left from right.
 * Neither starts chosen.
 */
const Choice = ({ x }: { x: number }): Element => (
  <RewardCell size={150} chosen={false} x={x}>
    <Reading name="lbl_name" size={22} bold y={-96} w={190} h={30} />
  </RewardCell>
);

export default prefab(() => (
  <node name="FriendHelpDialog">
    <FriendHelpDialog />
    <DialogFrame title="捐助道具" w={620} h={430}>
      <Reading name="lbl_count" size={24} y={146} />
      <node name="nd_choices" y={34}>
        <Choice x={-120} />
        <Choice x={120} />
      </node>
      <TextButton name="btn_help" text="捐助" y={-146} />
    </DialogFrame>
  </node>
));
