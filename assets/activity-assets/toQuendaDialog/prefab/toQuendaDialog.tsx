/*
 * Builds the friends' gift dialog with a reward row and one action button. The button has no
 * caption here, so it needs one at run time.
 */
import { Layout, prefab } from '#engine';
import { ToQuendaDialog } from '#client/activity/toQuenda/ToQuendaDialog.ts';
import { DialogFrame, Reading, RewardCell, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="toQuendaDialog">
    <ToQuendaDialog />
    <DialogFrame title="好友大礼包" w={640} h={460}>
      <Reading text="点击下方马上参与按钮即可领取斗地主大礼包" size={24} y={118} w={540} />
      <node name="nd_rewardArea" y={12}>
        <Layout spacingX={26} resize="container" />
        <RewardCell size={130} />
      </node>
      <TextButton name="btn_to" w={240} y={-136} />
    </DialogFrame>
  </node>
));
