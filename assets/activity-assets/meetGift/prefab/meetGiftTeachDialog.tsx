/*
 * Joins the teaching component to the shared Teaching layout, supplying just the hint for this
 * activity.
 */
import { prefab } from '#engine';
import { MeetGiftTeachDialog } from '#client/activity/meetGift/MeetGiftTeachDialog.ts';
import { Teaching } from '../../parts/steps.tsx';

export default prefab(() => (
  <node name="meetGiftTeachDialog">
    <MeetGiftTeachDialog />
    <Teaching hint="从分享到群里的卡片 点进来即可获得奖励" />
  </node>
));
