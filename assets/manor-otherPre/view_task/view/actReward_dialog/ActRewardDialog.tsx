/*
 * Lists the rewards for reaching an activity score under a line of text. Cells are 106 wide, so
 * five take 530 of the 580 units before any gap.
 */
import { prefab } from '#engine';
import { DialogFrame, ListView, Reading, RewardCell } from '#client/kit/index.ts';
import { ActRewardDialog } from '#client/src/manor/view_task/ActRewardDialog.ts';

export default prefab(() => (
  <node name="ActRewardDialog">
    <ActRewardDialog />
    <DialogFrame size="s" title="活跃度奖励" w={640}>
      <Reading name="lbl_tips" size={24} y={92} w={580} h={40} />
      <ListView name="sv_reward" w={580} h={130} y={-30} across render="onRewardRender">
        <RewardCell size={106} />
      </ListView>
    </DialogFrame>
  </node>
));
