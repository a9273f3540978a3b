/*
 * Builds the panel of tasks that give activity points: a strip with a progress bar and a gift
 * chest on top, and a scrolling list of tasks below. The Row inside sv_list is the pattern for one
 * task and carries DailyItem, while onListRender is named as the list's handler. Each row holds a
 * second list for its rewards, which runs across and names a handler of its own.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  RewardCell,
  Row,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { DailyItem } from '#client/src/manor/view_task/DailyItem.ts';
import { DailyPanel } from '#client/src/manor/view_task/DailyPanel.ts';
import { Chest } from '../../../../parts/chest.tsx';

const MEDAL = R.common.public.items[10004];

/**
 * The chest's node has the same x -20 and y -8 as the bar pb_exp, so places inside nd_gift count
 * from the bar's origin; move both together. In a row, btn_go, btn_get, nd_done and nd_unDone
 * share x 408 and none is set inactive, so code has to hide those that don't fit the task's state.
 * The name pb_exp occurs in the strip and in the row, so a search by name depends on the node
 * where it starts.
 */
export default prefab(() => (
  <node name="DailyPanel" w={1000} h={440}>
    <DailyPanel />
    <node y={166}>
      <Picture name="icon_activity" src={MEDAL} w={60} h={60} x={-462} y={6} />
      <Figures name="lbl_weekAct" size={28} x={-462} y={-30} w={90} />
      <Progress name="pb_exp" w={760} h={22} x={-20} y={-8} />
      <node x={-20} y={-8}>
        <Chest name="nd_gift" />
      </node>
      <Note name="lbl_tips" size={18} x={420} y={80} w={150} />
    </node>
    <Well w={1000} h={326} y={-56} />
    <ListView name="sv_list" w={980} h={306} y={-56} render="onListRender" gap={8} gradual>
      <Row w={980} h={96}>
        <DailyItem />
        <Heading name="lbl_name" size={25} align="left" x={-474} y={22} w={190} />
        <Note name="lbl_desc" size={19} align="left" x={-474} y={-18} w={250} />
        <Progress name="pb_exp" w={180} h={22} x={-110}>
          <Figures name="lbl_exp" size={18} color={INK.white} edge={INK.main} />
        </Progress>
        <Picture src={MEDAL} w={40} h={40} x={20} />
        <Figures name="lbl_act" size={22} x={54} w={46} />
        <ListView name="sv_reward" w={240} h={84} x={208} across gap={6} render="onLiseRender">
          <RewardCell size={74} />
        </ListView>
        <TextButton name="btn_go" text="前往" tone="sky" size="s" x={408} />
        <TextButton name="btn_get" text="领取" size="s" x={408} />
        <Tag name="nd_done" text="已领取" x={408} />
        <Note name="nd_unDone" text="未完成" size={22} x={408} />
      </Row>
    </ListView>
  </node>
));
