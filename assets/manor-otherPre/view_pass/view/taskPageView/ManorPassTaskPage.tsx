/*
 * Lays out the task page of the pass in two forms that cover the same area: one long list of wide
 * task rows, and a split view with a grid of daily tasks beside a list of task cards. The split
 * view starts hidden, as does the line saying that today's tasks are finished. Each kind of task
 * has its own component on the root of its row, card or slot, next to the named parts it can fill.
 * The header with the refresh time, the score tip and the buy button stands above both forms.
 */
import { type Element, Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Figures,
  GotMark,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  Reading,
  Row,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { ManorPassDayTaskItem } from '#client/src/manor/view_pass/ManorPassDayTaskItem.ts';
import { ManorPassListTaskItem } from '#client/src/manor/view_pass/ManorPassListTaskItem.ts';
import { ManorPassListTaskNewItem } from '#client/src/manor/view_pass/ManorPassListTaskNewItem.ts';
import { ManorPassTaskPage } from '#client/src/manor/view_pass/ManorPassTaskPage.ts';

/**
 * The rename is needed because public is a reserved word in module code and can't be a variable
 * name.
 */
const { ui, public: shared } = R.common;
const art = R['manor-otherPre'].texture.pass;

/**
 * Row of the long list. The go button and the unfinished note both stand at x 470 and are both
 * active here, so one has to be hidden when the row is filled.
 */
const Task = (): Element => (
  <Row w={1130} h={86}>
    <ManorPassListTaskNewItem />
    <Picture name="bg_light" src={ui.row_on} w={1130} h={86} active={false} />
    <Picture src={ui.cell_common} w={72} h={72} x={-512} />
    <Picture name="sp_icon" w={62} h={62} x={-512} y={2} />
    <Heading name="lbl_title" size={26} align="left" x={-460} y={16} w={430} />
    <Progress name="pb_task" w={430} h={20} x={-245} y={-20} tone="leaf" />
    <Figures name="lbl_progress" size={20} align="left" x={-20} y={-19} w={110} />
    <Reading text="奖励:" size={22} x={158} />
    <Picture src={shared.items[10001]} w={46} h={46} x={216} />
    <Figures name="lbl_score" size={26} color={INK.gold} align="left" x={244} w={90} />
    <TextButton name="btn_go" text="去完成" tone="sky" size="s" x={470} />
    <Note name="btn_no" text="未完成" size={22} x={470} w={130} />
  </Row>
);

/**
 * Number of slots built up front for the daily grid: two lines of six.
 */
const SLOTS = 12;
const SLOT = 112;

/**
 * One square of the daily grid. The component sits on the background picture itself, so the slot
 * has no wrapping node. The got mark comes last to be drawn over the icon.
 */
const Slot = (): Element => (
  <Picture src={ui.cell_common} w={SLOT} h={126}>
    <ManorPassDayTaskItem />
    <Picture name="sp_icon" w={64} h={64} y={18} />
    <Progress name="pb_task" w={92} h={18} y={-38} tone="leaf" />
    <Figures name="lbl_progress" size={17} y={-37} w={96} />
    <GotMark name="nd_iconGot" x={38} y={44} active={false} />
  </Picture>
);

/**
 * Card for the list beside the grid. The button and the got mark share the place at x 120, and
 * only the mark starts hidden. Two cards and their gap take 2 * 122 + 10 = 254 of the list's
 * height of 260.
 */
const CardTask = (): Element => (
  <Row w={404} h={122}>
    <ManorPassListTaskItem />
    <Picture src={ui.cell_common} w={70} h={70} x={-152} y={14} />
    <Picture name="sp_icon" w={58} h={58} x={-152} y={16} />
    <Heading name="lbl_name" size={25} align="left" x={-104} y={32} w={150} />
    <Reading text="奖励:" size={20} align="left" x={-104} y={0} w={50} />
    <Picture src={shared.items[10001]} w={34} h={34} x={-36} />
    <Figures name="lbl_score" size={22} color={INK.gold} align="left" x={-16} w={50} />
    <Progress name="pb_task" w={290} h={18} x={-42} y={-38} tone="leaf" />
    <Figures name="lbl_progress" size={18} align="left" x={112} y={-37} w={80} />
    <TextButton name="btn_go" text="立即前往" tone="sky" size="s" w={136} x={120} y={14} />
    <GotMark name="nd_iconGot" x={120} y={14} active={false} />
  </Row>
);

/**
 * The grid's width decides where its lines break: 6 * 112 + 5 * 6 = 702 holds exactly six slots,
 * inside a well of 724. Two lines take 2 * 126 + 6 = 258 of the well's 276. A change to SLOT, the
 * spacing or SLOTS has to be checked against both sizes.
 */
const NewDay = (): Element => (
  <node name="nd_newDay" active={false}>
    <Heading text="每日任务" size={26} align="left" x={-560} y={116} w={300} />
    <Well w={724} h={276} x={-208} y={-44}>
      <node name="nd_dayTaskItem" w={6 * SLOT + 5 * 6}>
        <Layout type="grid" spacingX={6} spacingY={6} resize="container" />
        {Array.from({ length: SLOTS }, () => (
          <Slot />
        ))}
      </node>
    </Well>
    <Heading name="lbl_listTaskTitle" size={26} align="left" x={166} y={116} w={380} />
    <ListView name="comp_listTask" w={404} h={260} x={366} y={-42} gap={10} render="onRenderListTask">
      <CardTask />
    </ListView>
  </node>
);

/**
 * The long list and the split view overlap, so they are not meant to be active together. The
 * finish line lies at the list's own middle, y -26, and comes last so that it is drawn on top.
 */
export default prefab(() => (
  <node name="ManorPassTaskPage">
    <ManorPassTaskPage />
    <Picture src={art.time} w={30} h={30} x={-545} y={165} />
    <Reading text="每日任务刷新" size={20} align="left" x={-522} y={165} />
    <Heading name="lbl_dayTaskTime" size={24} align="left" x={-392} y={165} w={150} />
    <Picture src={art.crown} w={34} h={34} x={-186} y={166} />
    <Reading name="lbl_scoreTip" size={21} color={INK.gold} align="left" x={-160} y={165} w={560} h={30} />
    <TextButton name="btn_buy" tone="coral" size="s" w={126} x={494} y={164} limit={1000} active={false} />
    <ListView name="sv_dayTask" w={1142} h={316} y={-26} gap={8} render="onRenderAllListTask">
      <Task />
    </ListView>
    <NewDay />
    <Heading name="lbl_finishTips" text="今日任务已完成" size={32} color={INK.good} y={-26} active={false} />
  </node>
));
