/*
 * Lays out the game circle task list, where ListDialog turns one row template into tasks through
 * onTask. GameCircleTaskItem sits on the row beside the name, progress, reward and action nodes.
 */
import { prefab } from '#engine';
import { GameCircleDialog } from '#client/activity/gameCircle/GameCircleDialog.ts';
import { GameCircleTaskItem } from '#client/activity/gameCircle/GameCircleTaskItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, GotMark, Heading, ListDialog, Note, Picture, Progress, Row, TextButton } from '#client/kit/index.ts';

/**
 * btn_go, btn_get and nd_finishTag are centred on x 378 and start active, so the state shown is
 * chosen outside this tree. The bar's left edge, -204 - 170 = -374, lines up with the task name.
 */
export default prefab(() => (
  <node name="gameCircleDialog">
    <GameCircleDialog />
    <ListDialog title="游戏圈福利" render="onTask">
      <Row w={980} h={104}>
        <GameCircleTaskItem />
        <Picture src={R['activity-assets'].texture.gift.circle} w={72} h={72} x={-430} />
        <Heading name="lbl_taskName" size={26} align="left" x={-374} y={20} w={420} />
        <Progress name="comp_progressbar" w={340} x={-204} y={-22} />
        <Note name="lbl_progressNum" size={18} bold x={12} y={-22} />
        <Picture name="nd_rewardIcon" w={56} h={56} x={150} />
        <Figures name="lbl_reward" size={24} align="left" x={188} />
        <TextButton name="btn_go" text="前往游戏圈" tone="jade" size="s" w={180} x={378} />
        <TextButton name="btn_get" text="领取" size="s" w={180} x={378} />
        <GotMark name="nd_finishTag" x={378} />
      </Row>
    </ListDialog>
  </node>
));
