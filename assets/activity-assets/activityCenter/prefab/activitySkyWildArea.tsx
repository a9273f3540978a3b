/*
 * Lays out an activity page with a heading, a time line, a help button and a scrolling list, for
 * which one task row is written out. The row holds a title, progress, a small reward and its claim
 * state.
 */
import { prefab } from '#engine';
import { ActivitySkyWildArea } from '#client/activity/activityCenter/ActivitySkyWildArea.ts';
import { ActivitySkyWildItem } from '#client/activity/activityCenter/ActivitySkyWildItem.ts';
import { SkyRewardItem } from '#client/activity/activityCenter/SkyRewardItem.ts';
import { Heading, Note, Tag, TextButton } from '#client/kit/index.ts';
import { ACTIVITY, PageHead, PageList, Rewards, SmallReward, TaskProgress, TaskRow } from '../../parts/activity.tsx';

/**
 * btn_get, btn_noget and node_finish are three states of one spot at x 324, y 2, and they all
 * start active, so the row has to leave one showing. The two buttons have the same text; the
 * second is disabled.
 */
export default prefab(() => (
  <node name="activitySkyWildArea" {...ACTIVITY}>
    <ActivitySkyWildArea />
    <PageHead title="玩天地癞子送好礼" caption="活动时间:" time="lab_time" help="btn_help" />
    <PageList name="scrollView">
      <TaskRow name="ActivitySkyWildItem">
        <ActivitySkyWildItem />
        <Heading name="lab_title" x={-390} y={22} w={390} size={24} align="left" />
        <TaskProgress x={-220} y={-22} w={340} />
        <Rewards x={20} w={200}>
          <SmallReward>
            <SkyRewardItem />
            <Note name="lab_name" active={false} />
          </SmallReward>
        </Rewards>
        <TextButton name="btn_get" text="领取" size="s" x={324} y={2} />
        <TextButton name="btn_noget" text="领取" size="s" x={324} y={2} disable />
        <node name="node_finish" x={324} y={2}>
          <Tag text="已领取" tone="leaf" w={96} />
        </node>
      </TaskRow>
    </PageList>
  </node>
));
