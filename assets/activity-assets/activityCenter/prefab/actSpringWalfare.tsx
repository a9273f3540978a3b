/*
 * Lays out the New Year page: four task rows on the left and one reward panel with its button on
 * the right. The rows are fixed nodes, not a scrolling list, and each carries its own task script.
 * The reward pictures have no image of their own here, and the "got" stamp starts hidden.
 */
import { type Element, prefab } from '#engine';
import { ActivitySpringWalfare } from '#client/activity/activityCenter/ActivitySpringWalfare.ts';
import { ActivitySpringWalfareTaskItem } from '#client/activity/activityCenter/ActivitySpringWalfareTaskItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Heading, INK, Picture, Progress, Reading, Row, Sheet, TextButton } from '#client/kit/index.ts';
import { ACTIVITY, PageHead } from '../../parts/activity.tsx';

const { ui } = R.common;
/**
 * One size serves the row node and its background, so they can't drift apart. The step of 92 in
 * Task leaves a gap of 8 between rows that are 84 high.
 */
const ROW = { w: 508, h: 84 };

/**
 * The index sets only the position: rows 0 to 3 stand at y 0, -92, -184 and -276 inside
 * nd_taskArea. The nodes have no name, so their order is what tells them apart.
 */
const Task = ({ index }: { index: number }): Element => (
  <node y={-index * 92} {...ROW}>
    <Row {...ROW} />
    <ActivitySpringWalfareTaskItem />
    <Heading name="lbl_task" x={-230} y={16} w={360} size={24} align="left" />
    <Progress name="nd_progress" x={-60} y={-18} w={340} h={22} tone="leaf">
      <Figures name="lbl_progressNum" size={18} color={INK.white} edge={INK.main} y={1} />
    </Progress>
    <Picture name="nd_finishIcon" src={ui.check_on} x={206} w={46} h={46} />
  </node>
);

/**
 * The sentence about finishing one of 4 tasks is fixed text, so a change to the index list needs a
 * matching change there. The stamp lands at page y -44 - 118 = -162, almost level with the claim
 * button at -166.
 */
export default prefab(() => (
  <node name="actSpringWalfare" {...ACTIVITY}>
    <ActivitySpringWalfare />
    <PageHead title="元旦福利" time="lbl_actTime" help="btn_rules" />
    <Reading
      text="活动期间内，完成以下4个任务其中的1个，即可领取元旦奖励"
      x={-410}
      y={168}
      w={820}
      h={30}
      size={21}
      align="left"
      color={INK.soft}
    />
    <node name="nd_taskArea" x={-156} y={94}>
      {[0, 1, 2, 3].map((index) => (
        <Task index={index} />
      ))}
    </node>
    <node name="nd_rewardArea" x={264} y={-44}>
      <Sheet tone="amber" w={296} h={360} />
      <node name="bg_rewardBg" y={62}>
        <Picture src={ui.rays} w={230} h={230} opacity={200} />
        <Picture name="nd_pokerface" />
        <Picture name="nd_rewardIcon" />
        <Heading name="lbl_rewardName" y={-112} size={26} w={270} color={INK.gold} />
      </node>
      <Picture name="icon_got" src={R['activity-assets'].texture.heading.stamp_got} y={-118} active={false} />
    </node>
    <TextButton name="btn_getReward" text="领取" x={264} y={-166} />
  </node>
));
