/*
 * Shows the current main task as something the butler says: his figure at the left, a speech
 * bubble at the right and a sheet of rewards below it. nd_mainUI holds a task with its progress
 * and rewards, nd_mainTaskTips the text for when there is no main task to take. Both start
 * inactive, so the bubble stays empty until code turns one of them on.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Doll,
  EDGE,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Plate,
  Progress,
  Reading,
  RewardCell,
  SectionTitle,
  Sheet,
  Tag,
  TextButton,
} from '#client/kit/index.ts';
import { MainPanel } from '#client/src/manor/view_task/MainPanel.ts';

const { ui } = R.common;

/** The butler's speech bubble, whose tail points at him. */
const SPEECH = { w: 734, h: 248, x: 143, y: 106 } as const;

/**
 * Drawn from back to front: sheet, faint rays, figure, name plate. At x -360 the 280 wide sheet
 * reaches from -500, the panel's left edge, to -220. The bubble starts at 143 - 367 = -224, so it
 * overlaps the sheet by 4.
 */
const Butler = (): Element => (
  <node x={-360}>
    <Sheet tone="amber" w={280} h={440} />
    <Picture src={ui.rays} w={276} h={276} y={24} opacity={150} />
    <Doll src={R['manor-res'].image.housekeeper.NPC_01guanjia} y={-166} />
    <Plate text="管家" w={130} y={-186} />
  </node>
);

/**
 * The bubble comes after the butler and before the texts, since later siblings lie on top. Both
 * text nodes take their place from SPEECH and so move with the bubble. In the reward sheet
 * lbl_levelTips, btn_go, btn_get and icon_done share x 212 and y -14 and start inactive: they are
 * states of one place, and two at once would cover each other.
 */
export default prefab(() => (
  <node name="MainPanel" w={1000} h={440}>
    <MainPanel />
    <Butler />
    <Picture src={ui.bubble_left} {...SPEECH} />
    <node name="nd_mainUI" active={false}>
      <node x={SPEECH.x} y={SPEECH.y}>
        <Sheet tone="amber" w={148} h={148} x={-240}>
          <Picture name="sp_pic" w={96} h={96} />
        </Sheet>
        <Note name="lbl_name" size={21} align="left" x={-142} y={54} w={450} />
        <Heading name="lbl_task" size={34} align="left" x={-142} y={12} w={450} />
        <Progress name="pb_task" w={450} h={32} x={83} y={-44}>
          <Figures name="lbl_pb" size={20} color={INK.white} edge={INK.main} />
        </Progress>
      </node>
      <Sheet tone="jade" w={704} h={194} x={148} y={-123}>
        <SectionTitle text="任务奖励" x={-322} y={70} color={EDGE.jade} />
        <ListView name="sv_reward" w={400} h={122} x={-122} y={-14} across render="onListReward">
          <RewardCell size={116} />
        </ListView>
        <Reading name="lbl_levelTips" size={24} x={212} y={-14} w={210} h={70} active={false} />
        <TextButton name="btn_go" text="前往" size="l" w={210} x={212} y={-14} active={false} />
        <TextButton name="btn_get" text="领取" size="l" w={210} x={212} y={-14} active={false} />
        <Tag name="icon_done" text="已领取" w={110} x={212} y={-14} active={false} />
      </Sheet>
    </node>
    <node name="nd_mainTaskTips" x={SPEECH.x} y={SPEECH.y} active={false}>
      <Heading text="暂无可接取的主线任务" size={32} y={42} />
      <Reading text="通过农田种植，动物喂养，完成货栈订单既可获取经验提升庄园等级" size={24} y={-26} w={560} h={70} />
    </node>
  </node>
));
