/*
 * Lays out an activity page with a heading, a time line and a scrolling list, for which one task
 * row is written out. The page script sits on the root, the row script on the row and the reward
 * script inside the small reward, so each works on its own part of the tree. Node names are the
 * link to those scripts.
 */
import { prefab, Sprite } from '#engine';
import { ActivitySkyWildPokerArea } from '#client/activity/activityCenter/ActivitySkyWildPokerArea.ts';
import { ActivitySkyWildPokerItem } from '#client/activity/activityCenter/ActivitySkyWildPokerItem.ts';
import { SkyPokerRewardItem } from '#client/activity/activityCenter/SkyPokerRewardItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ButtonText, Heading, TextButton } from '#client/kit/index.ts';
import { ACTIVITY, PageHead, PageList, Rewards, SmallReward, TaskProgress, TaskRow } from '../../parts/activity.tsx';

/**
 * Amber comes first and the off face second in getBtnSpArr. The list has no keys, so position
 * alone tells the two apart, and the cast to never keeps the type checker from noticing a wrong
 * entry.
 */
const { btn_amber_s, btn_off_s } = R.common.ui;
const { pokerface_6001_1 } = R.common.dressup.texture.pokerface;

/**
 * btn_get is put together from a Sprite and a Button so that it can hold two labels at the same
 * spot. Both labels start active, as do btn_get, btn_go and btn_share, which share the origin of
 * btn_Layer; the row has to hide those that don't apply.
 */
export default prefab(() => (
  <node name="ActivitySkyWildPokerArea" {...ACTIVITY}>
    <ActivitySkyWildPokerArea />
    <PageHead title="天地癞子活动" caption="活动时间:" time="lab_time" help="btn_help" />
    <PageList name="scrollView">
      <TaskRow name="ActivitySkyWildPokerItem">
        <ActivitySkyWildPokerItem getBtnSpArr={[btn_amber_s, btn_off_s] as never} />
        <Heading name="lab_title" x={-390} y={22} w={390} size={24} align="left" />
        <TaskProgress x={-220} y={-22} w={340} />
        <Rewards x={20} w={200}>
          <SmallReward>
            <SkyPokerRewardItem poker={pokerface_6001_1 as never} />
          </SmallReward>
        </Rewards>
        <node name="btn_Layer" x={324} y={2}>
          <node name="btn_get" w={132} h={54}>
            <Sprite spriteFrame={btn_amber_s} />
            <Button tween_transition />
            <ButtonText name="lbl_text" text="领取" size={25} y={3} />
            <ButtonText name="lbl_text_gray" text="已领取" size={25} y={3} />
          </node>
          <TextButton name="btn_go" text="前往" size="s" tone="jade" />
          <TextButton name="btn_share" text="分享" size="s" tone="sky" />
        </node>
      </TaskRow>
    </PageList>
  </node>
));
