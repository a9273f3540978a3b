/*
 * Lays out a general activity page whose title is a picture instead of text, above a scrolling
 * list with one row written out. ActivityArea receives the three possible title pictures, and
 * node_bgTitle has no picture of its own until one is set.
 */
import { prefab } from '#engine';
import { ActivityArea } from '#client/activity/activityCenter/ActivityArea.ts';
import { ActivityItem } from '#client/activity/activityCenter/ActivityItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, INK, Picture, Reading, Tag, TextButton } from '#client/kit/index.ts';
import { ACTIVITY, PageHead, PageList, TaskProgress, TaskRow } from '../../parts/activity.tsx';

/**
 * The order recharge, days, spending is kept in titleSFList, where position is the only key.
 */
const { heading_recharge, heading_days, heading_spending } = R['activity-assets'].texture.heading;

/**
 * node_bgTitle is anchored at its left edge, so titles of different widths all start at x -410.
 * btn_get and node_comp share x 324 and both start active, so the row has to hide one.
 */
export default prefab(() => (
  <node name="activityArea" {...ACTIVITY}>
    <ActivityArea titleSFList={[heading_recharge, heading_days, heading_spending] as never} />
    <Picture name="node_bgTitle" x={-410} y={214} anchorX={0} />
    <PageHead time="lab_time" />
    <PageList name="scrollView">
      <TaskRow name="ActivityItem">
        <ActivityItem />
        <node name="node_icon" y={2}>
          <Picture x={-330} />
          <Picture x={-282} />
        </node>
        <Heading name="lbl_symbol" text="+" x={-324} y={2} size={26} color={INK.gold} />
        <Heading name="lab_title" x={-236} y={30} w={360} size={25} align="left" />
        <Reading name="lab_num" x={-236} y={-2} w={400} h={28} size={19} align="left" color={INK.soft} />
        <TaskProgress x={-56} y={-32} w={360} />
        <TextButton name="btn_get" text="领取" size="s" x={324} y={2} />
        <node name="node_comp" x={324} y={2}>
          <Tag text="已领取" tone="leaf" w={96} />
        </node>
      </TaskRow>
    </PageList>
  </node>
));
