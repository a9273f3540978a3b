/*
 * Builds the topic-sharing dialog: an invitation line, a row of rewards, and a tutorial button
 * beside a button that copies the topic or claims the reward.
 */
import { Layout, prefab } from '#engine';
import { ShareTalkDialog } from '#client/activity/shareTalk/ShareTalkDialog.ts';
import { DialogFrame, Note, RewardCell, TextButton } from '#client/kit/index.ts';

const INVITATION = '每天分享话题，从朋友圈话题进入游戏，即可领取奖励';

/**
 * The copy and claim buttons share x 134, y -138 and neither starts inactive, so showing one means
 * hiding the other.
 */
export default prefab(() => (
  <node name="shareTalkDialog">
    <ShareTalkDialog />
    <DialogFrame title="话题分享" w={720} h={460}>
      <Note text={INVITATION} size={21} y={128} w={600} h={30} />
      <node name="nd_rewards" y={18}>
        <Layout spacingX={26} resize="container" />
        <RewardCell size={130} />
      </node>
      <TextButton name="btn_teach" text="看教程" tone="wood" x={-134} y={-138} />
      <TextButton name="btn_copy" text="复制话题" x={134} y={-138} />
      <TextButton name="btn_reward" text="领取奖励" x={134} y={-138} />
    </DialogFrame>
  </node>
));
