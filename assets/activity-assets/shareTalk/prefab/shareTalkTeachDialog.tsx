/*
 * Builds the tutorial dialog for topic sharing by handing one hint line to the shared `Teaching`
 * layout.
 */
import { prefab } from '#engine';
import { ShareTalkTeachDialog } from '#client/activity/shareTalk/ShareTalkTeachDialog.ts';
import { Teaching } from '../../parts/steps.tsx';

export default prefab(() => (
  <node name="shareTalkTeachDialog">
    <ShareTalkTeachDialog />
    <Teaching hint="从分享的话题中 点进来即可获得奖励" />
  </node>
));
